using System.Numerics;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Engine.Interface;

/// <summary>
/// Writes down an interface: each call makes a child of the object that it stands for, at a place, and returns the part that
/// is worth keeping. The game adds its own words as extensions.
/// </summary>
public readonly struct UiBuilder(SceneObject at)
{
    public SceneObject Object { get; } = at;
    public Host Host => Object.Host;

    /// <summary>The picture at an address, or its placeholder.</summary>
    public Picture Picture(string address) => Host.Get<Assets>().Get<Picture>(address);

    /// <summary>An empty rectangle, to put things into.</summary>
    public RectTransform Box(string name, in Place place, Action<UiBuilder>? content = null)
    {
        var rect = new RectTransform(place);
        Object.Add(name, rect, o => content?.Invoke(new(o)));
        return rect;
    }

    public T Part<T>(string name, in Place place, Action<T>? values = null, Action<UiBuilder>? content = null)
        where T : Component, new()
    {
        T part = null!;
        var rect = new RectTransform(place);
        Object.Add(name, rect, o =>
        {
            part = o.Add(values);
            content?.Invoke(new(o));
        });
        return part;
    }

    public Image Image(string address, in Place place, Action<UiBuilder>? content = null)
    {
        var picture = Picture(address);
        return Part<Image>(address, place, i => i.Picture = picture, content);
    }

    /// <summary>A plain colour.</summary>
    public Image Fill(Vector4 color, in Place place, Action<UiBuilder>? content = null) =>
        Part<Image>("Fill", place, i => i.Color = color, content);

    /// <summary>Catches taps and shows nothing: for targets larger than what is seen.</summary>
    public Image Target(in Place place) => Part<Image>("Target", place, i => i.Color = Vector4.Zero);

    public Label Label(string text, TextStyle style, in Place place, Align? align = null) => Part<Label>("Label", place, l =>
        {
            l.Text = text;
            l.Style = style;
            l.Align = align ?? Align.Left;
        });

    public Stack Row(in Place place, float spacing, Action<UiBuilder> content, Action<Stack>? values = null) =>
        Part<Stack>(
            "Row",
            place,
            s =>
            {
                s.Spacing = spacing;
                values?.Invoke(s);
            },
            content
        );

    public Stack Column(in Place place, float spacing, Action<UiBuilder> content, Action<Stack>? values = null) =>
        Part<Stack>(
            "Column",
            place,
            s =>
            {
                s.Vertical = true;
                s.Spacing = spacing;
                values?.Invoke(s);
            },
            content
        );

    public Grid Grid(in Place place, Vector2 cell, Vector2 spacing, Action<UiBuilder> content, Action<Grid>? values = null) =>
        Part<Grid>(
            "Grid",
            place,
            g =>
            {
                (g.Cell, g.Spacing) = (cell, spacing);
                values?.Invoke(g);
            },
            content
        );

    /// <summary>A list that is cut to its place and can be moved; the content grows with what is in it.</summary>
    public ScrollView Scroll(in Place place, Action<UiBuilder> content, bool horizontal = false)
    {
        var rect = new RectTransform(place);
        ScrollView view = null!;
        Object.Add("Scroll", rect, o =>
        {
            o.Add<Mask>();
            o.Add<Image>(i => i.Color = Vector4.Zero);
            var inner = new RectTransform(Place.At(0, 0, 0, 0));
            o.Add("Content", inner, c => content(new(c)));
            view = o.Add<ScrollView>(s =>
            {
                s.Content = inner;
                s.Horizontal = horizontal;
                s.Vertical = !horizontal;
            });
        });
        return view;
    }
}

public static class UiStart
{
    /// <summary>A new canvas with an interface on it.</summary>
    public static Canvas AddCanvas(this SceneObject parent, string name, int order, Action<UiBuilder> content)
    {
        Canvas canvas = null!;
        parent.Add(name, new RectTransform(), o =>
        {
            canvas = o.Add<Canvas>(c => c.SortOrder = order);
            o.Layer = SceneObject.InterfaceLayer;
            content(new(o));
        });
        return canvas;
    }
}
