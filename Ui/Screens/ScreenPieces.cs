using System.Numerics;
using Quarrymoor.Engine.Interface;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Screens;

/// <summary>What the screens have in common.</summary>
internal static class ScreenPieces
{
    private const int Ways = 5;

    /// <summary>The name of a place, hung from the upper edge of the window so far from its right one; in a tall window from its left corner.</summary>
    public static Label HungSign(this UiBuilder ui, float right)
    {
        var name = ui.Sign("", Vector2.Zero, 420);
        var sign = (RectTransform)name.Transform.Parent!;
        sign.Set(new Place(Vector2.One, Vector2.One, Vector2.One, new(-right, -16), new(0, 60)));
        sign.Object.Get<SignWidth>()!.Tall(new Place(new(0, 1), new(0, 1), new(0, 1), new(16, -16), new(0, 60)), _ => sign.Object.Get<SignWidth>()!.Fit());
        new UiBuilder(sign.Object).Hangers();
        return name;
    }

    private static void Hangers(this UiBuilder sign)
    {
        sign.Piece("hanger", Place.Corner(new(0, 1), new(34, 22), new(12, 26)));
        sign.Piece("hanger", Place.Corner(Vector2.One, new(-34, 22), new(12, 26)));
    }

    /// <summary>A token that leads to another screen: the first at the left, the others together at the right; side by side in a tall window.</summary>
    public static Button Way(this UiBuilder ui, string key, string icon, int index, Action go)
    {
        var wide = index == 0 ? Place.BottomLeft(16, 16, 96, 96) : Place.BottomRight(16 + (Ways - 1 - index) * 108, 16, 96, 96);
        return ui.Token(key, icon, wide, go).Tall(Place.BottomLeft(16 + index * 140, 16, 128, 116));
    }
}
