using System.Numerics;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.Ui.Shop;

/// <summary>
/// Puts cards of different sizes below one another until the shelf is full, and goes on beside them; in a tall window the other way round.
/// All together stand in the middle.
/// </summary>
public sealed class ShopShelf : LayoutGroup
{
    private const float Gap = 12;

    private readonly List<(RectTransform Card, Vector2 At)> _places = [];

    /// <summary>What is seen of it at once.</summary>
    public Vector2 Room { get; set; }
    public bool IsTall { get; set; }

    public override Vector2 Needed => Fill();

    private Vector2 Fill()
    {
        _places.Clear();
        var (along, across) = IsTall ? (0, 1) : (1, 0);
        Vector2 at = default,
            all = default;
        float thick = 0;
        foreach (var child in Object.Children)
        {
            if (!Counts(child))
                continue;
            var card = (RectTransform)child.Transform;
            if (at[along] > 0 && at[along] + card.Size[along] > Room[along])
            {
                at[along] = 0;
                at[across] += thick + Gap;
                thick = 0;
            }
            _places.Add((card, at));
            thick = MathF.Max(thick, card.Size[across]);
            all = Vector2.Max(all, at + card.Size);
            at[along] += card.Size[along] + Gap;
        }
        return Vector2.Max(Room, all + new Vector2(Gap));
    }

    protected override void Arrange()
    {
        var whole = Fill();
        Rect.Size = whole;
        var used = Vector2.Zero;
        foreach (var (card, at) in _places)
            used = Vector2.Max(used, at + card.Size);
        // cards begin at the top, unless one row is all there is
        var from = (whole - used) / 2;
        if (IsTall)
            from.Y = Gap;
        foreach (var (card, at) in _places)
            card.Set(Place.At(from.X + at.X, from.Y + at.Y, card.Size.X, card.Size.Y));
    }
}
