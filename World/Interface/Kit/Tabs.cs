/*
 * Builds tabs and switches them between their resting and their open look. TabPieces.Tab makes the
 * piece and hangs Show on its WindowShape, so a change of the window's size runs the same code as
 * Select, Deselect and Put. Picture and place come from what the tab remembers: its two resting
 * places and whether it is open. Put has to supply the places, which are default values until
 * then.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.World.Interface.Kit;

/// <summary>
/// A tab at the left edge of a panel, or on top of it in a tall window. Write the tabs before their panel: those that rest lie under it,
/// and the open one comes to lie above.
/// </summary>
public sealed class TabCategoryButton : Component
{
    private Action<TabCategoryButton>? _callback;
    private Place _wide,
        _tall;
    private bool _isSelected;

    internal Image Face { get; set; } = null!;
    public RectTransform Content { get; internal set; } = null!;
    public Button Button { get; internal set; } = null!;

    public void Init(Action<TabCategoryButton> callback, bool active)
    {
        (_callback, Object.Active) = (callback, active);
        // The click reads _callback when it happens, so after DeInit it does nothing, though the
        // handler stays on the button.
        Button.SetClick(() => _callback?.Invoke(this));
    }

    public void DeInit() => _callback = null;

    /// <summary>Where it is while it rests.</summary>
    public void Put(Place wide, Place tall)
    {
        (_wide, _tall) = (wide, tall);
        Show(WindowShape.IsTall(Host));
    }

    public void Select() => Show(isSelected: true, WindowShape.IsTall(Host));

    public void Deselect() => Show(isSelected: false, WindowShape.IsTall(Host));

    private void Show(bool isSelected, bool tall)
    {
        // Set first, because the Show called below reads it for picture and place.
        _isSelected = isSelected;
        Object.Index = isSelected ? Object.Parent!.Children.Count - 1 : 0;
        Show(tall);
    }

    internal void Show(bool tall)
    {
        const float Out = 12,
            Over = 5;
        Face.Picture = Host.Get<Assets>().Get<Picture>($"kit/tab-{(tall ? "top" : "left")}{(_isSelected ? "-on" : "")}");
        var place = tall ? _tall : _wide;
        // Starts from the resting place each time, so repeated calls do not add up. In a wide
        // window a tab at x 0, 214 wide, goes to x -12 and becomes 214 + 12 + 5 = 231 wide.
        if (_isSelected)
            place = tall
                ? place with
                {
                    Position = place.Position + new Vector2(0, 8),
                    SizeDelta = place.SizeDelta + new Vector2(0, 8 + Over),
                }
                : place with
                {
                    Position = place.Position - new Vector2(Out, 0),
                    SizeDelta = place.SizeDelta + new Vector2(Out + Over, 0),
                };
        ((RectTransform)Transform).Set(place);
    }
}

public static class TabPieces
{
    public static TabCategoryButton Tab(this UiBuilder ui, Words text, string icon)
    {
        TabCategoryButton tab = null!;
        ui.Piece("tab-left", Place.At(0, 0, 214, 80), t =>
        {
            var content = t.Box("Content", Place.Fill(14, 0, 8, 4), c =>
            {
                c.Icon(icon, Place.Left(0, 44, 44));
                text.PutInto(c.Label("", Styles.Strong with { Wraps = false, Least = 16 }, Place.Fill(54, 0, 0, 0), Align.Left));
            });
            var button = t.Object.Add<Button>(static b => (b.Sound, b.Bounces) = ("press", false));
            tab = t.Object.Add<TabCategoryButton>(x => (x.Face, x.Content, x.Button) = (t.Object.Get<Image>()!, content, button));
            // Comes last, since tab.Show needs the tab assigned just above. Wide and Tall stay
            // unset: Arrange applies them first, then Changed sets the tab's own place over them.
            t.Object.Add<WindowShape>(s => s.Changed = tab.Show);
        });
        return tab;
    }
}
