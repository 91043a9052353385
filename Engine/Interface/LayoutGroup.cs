using System.Numerics;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Engine.Interface;

/// <summary>What a child of a row or column asks for; without one it keeps its size.</summary>
public sealed class LayoutItem : Component
{
    public Vector2 Least { get; set; }

    /// <summary>0 takes the size that its text, picture or own layout wants.</summary>
    public Vector2 Wanted { get; set; }

    /// <summary>Its share of the room that is left over.</summary>
    public Vector2 Spare { get; set; }
    public bool StaysOut { get; set; }
}

/// <summary>
/// Base of what gives its children their places: once a frame, after a change, and at once with <see cref="RebuildNow"/>.
/// </summary>
public abstract class LayoutGroup : Component
{
    private bool _asked;

    public Border Padding { get; set; }
    public Align Align { get; set; } = new(0, 1);

    /// <summary>Grows and shrinks its own rectangle to what the children need.</summary>
    public bool FitsWidth { get; set; }
    public bool FitsHeight { get; set; }

    public RectTransform Rect => (RectTransform)Transform;

    protected override void OnEnable() => Ask();

    /// <summary>Something that it arranges has changed.</summary>
    public void Ask()
    {
        if (_asked || Object == null || !Working)
            return;
        _asked = true;
        Host.Get<Layouts>().Ask(this);
        Object.Parent?.Get<LayoutGroup>()?.Ask();
    }

    public void RebuildNow()
    {
        _asked = false;
        Spread();
        var children = Object.Children;
        for (int i = 0; i < children.Count; i++)
            if (children[i].Active)
                children[i].Get<LayoutGroup>()?.RebuildNow();
        Arrange();
    }

    /// <summary>Before the children arrange their own: they have to know how broad they will be.</summary>
    protected virtual void Spread() { }

    /// <summary>What the children need, padding included.</summary>
    public abstract Vector2 Needed { get; }
    protected abstract void Arrange();

    internal void RebuildIfAsked()
    {
        if (!_asked)
            return;
        if (this.Alive() && Working)
            RebuildNow();
        else
            _asked = false;
    }

    protected void FitSelf(Vector2 needed)
    {
        if (FitsWidth)
            Rect.Width = needed.X;
        if (FitsHeight)
            Rect.Height = needed.Y;
    }

    protected static bool Counts(SceneObject child) =>
        child.Active && child.Transform is RectTransform && child.Get<LayoutItem>() is not { StaysOut: true };

    /// <summary>The size that a child wants on both axes.</summary>
    protected static Vector2 Wish(SceneObject child, float width)
    {
        var item = child.Get<LayoutItem>();
        var wish = item?.Wanted ?? default;
        var own =
            child.Get<LayoutGroup>() is { } inner ? inner.Needed
            : item != null && child.Get<Label>() is { } label ? label.Wanted(width)
            : ((RectTransform)child.Transform).Size;
        if (wish.X <= 0)
            wish.X = own.X;
        if (wish.Y <= 0)
            wish.Y = own.Y;
        return item == null ? wish : Vector2.Max(wish, item.Least);
    }
}

/// <summary>Rebuilds in the layout phase what has changed in the frame: a new list item has its place before the next update.</summary>
public sealed class Layouts : IHostPart
{
    private readonly List<LayoutGroup> _asked = [];
    private Host _host = null!;
    private bool _isResized;

    public void Attach(Host host)
    {
        _host = host;
        host.On(Phase.Layout, Run);
        host.Get<Application>().SizeChanged += () => _isResized = true;
    }

    internal void Ask(LayoutGroup group) => _asked.Add(group);

    private void Run()
    {
        if (_isResized)
            foreach (var group in Enumerable.Reverse(_host.Root.AllBelow<LayoutGroup>()))
                group.Ask();
        _isResized = false;
        // outer groups were asked after the inner ones, and arrange them anew themselves
        for (int i = _asked.Count - 1; i >= 0; i--)
            _asked[i].RebuildIfAsked();
        _asked.Clear();
    }
}

/// <summary>A row or a column: children beside or below one another.</summary>
public sealed class Stack : LayoutGroup
{
    public bool Vertical { get; set; }
    public float Spacing { get; set; }

    /// <summary>Children take the whole breadth across the direction.</summary>
    public bool Stretches { get; set; }

    /// <summary>The same things below one another instead of side by side, or the other way.</summary>
    public void Turn(bool vertical, float spacing)
    {
        (Vertical, Spacing) = (vertical, spacing);
        Ask();
    }

    private int Along => Vertical ? 1 : 0;
    private int Across => Vertical ? 0 : 1;

    public override Vector2 Needed
    {
        get
        {
            var needed = Vector2.Zero;
            int count = 0;
            foreach (var child in Object.Children)
            {
                if (!Counts(child))
                    continue;
                var wish = Wish(child, WrapAt);
                needed[Along] += wish[Along];
                needed[Across] = MathF.Max(needed[Across], wish[Across]);
                count++;
            }
            needed[Along] += Spacing * Math.Max(0, count - 1);
            return needed + new Vector2(Padding.Left + Padding.Right, Padding.Top + Padding.Bottom);
        }
    }

    /// <summary>Texts wrap only where something else has set the width.</summary>
    private float WrapAt => Vertical && !FitsWidth ? Inner.X : float.MaxValue;
    private Vector2 Inner => Rect.Size - new Vector2(Padding.Left + Padding.Right, Padding.Top + Padding.Bottom);

    protected override void Spread()
    {
        if (!Vertical || !Stretches || FitsWidth)
            return;
        float width = Inner.X;
        foreach (var child in Object.Children)
            if (Counts(child))
                ((RectTransform)child.Transform).Width = width;
    }

    protected override void Arrange()
    {
        var needed = Needed;
        FitSelf(needed);
        var inner = Inner;
        var room = inner[Along] - (needed[Along] - (Vertical ? Padding.Top + Padding.Bottom : Padding.Left + Padding.Right));
        float spare = 0;
        foreach (var child in Object.Children)
            if (Counts(child))
                spare += child.Get<LayoutItem>()?.Spare[Along] ?? 0;
        float at = spare > 0 ? 0 : room * (Vertical ? 1 - Align.Y : Align.X);
        foreach (var child in Object.Children)
        {
            if (!Counts(child))
                continue;
            var size = Wish(child, WrapAt);
            if (spare > 0)
                size[Along] += MathF.Max(0, room) * (child.Get<LayoutItem>()?.Spare[Along] ?? 0) / spare;
            if (Stretches)
                size[Across] = inner[Across];
            float across = (inner[Across] - size[Across]) * (Vertical ? Align.X : 1 - Align.Y);
            Put((RectTransform)child.Transform, Vertical ? new(across, at) : new(at, across), size);
            at += size[Along] + Spacing;
        }
    }

    /// <summary>Counted from the upper left corner inside the padding.</summary>
    private void Put(RectTransform rect, Vector2 at, Vector2 size)
    {
        var corner = new Vector2(0, 1);
        rect.Set(
            new Place(
                corner,
                corner,
                rect.Pivot,
                new(Padding.Left + at.X + size.X * rect.Pivot.X, -Padding.Top - at.Y - size.Y * (1 - rect.Pivot.Y)),
                size
            )
        );
    }
}

/// <summary>Equal cells, row by row.</summary>
public sealed class Grid : LayoutGroup
{
    public Vector2 Cell { get; set; } = new(100);
    public Vector2 Spacing { get; set; }

    /// <summary>0: as many as fit.</summary>
    public int Columns { get; set; }

    private int Count => Object.Children.Count(Counts);
    private int PerRow =>
        Columns > 0 ? Columns : Math.Max(1, (int)((Rect.Size.X - Padding.Left - Padding.Right + Spacing.X + .01f) / (Cell.X + Spacing.X)));

    public override Vector2 Needed
    {
        get
        {
            int count = Count,
                columns = Math.Min(PerRow, Math.Max(1, count)),
                rows = (count + columns - 1) / columns;
            return new(
                Padding.Left + Padding.Right + columns * (Cell.X + Spacing.X) - Spacing.X,
                Padding.Top + Padding.Bottom + MathF.Max(0, rows * (Cell.Y + Spacing.Y) - Spacing.Y)
            );
        }
    }

    protected override void Arrange()
    {
        FitSelf(Needed);
        int columns = PerRow,
            index = 0;
        foreach (var child in Object.Children)
        {
            if (!Counts(child))
                continue;
            var at = new Vector2(index % columns, index / columns) * (Cell + Spacing) + new Vector2(Padding.Left, Padding.Top);
            ((RectTransform)child.Transform).Set(Place.At(at.X, at.Y, Cell.X, Cell.Y));
            index++;
        }
    }
}
