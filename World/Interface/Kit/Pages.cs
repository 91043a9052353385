using System.Numerics;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.World.Interface.Kit;

/// <summary>What takes a whole screen: a house of the camp, the shop.</summary>
public static class Pages
{
    public static readonly Vector2 Size = new(1232, 624),
        TallSize = new(688, 1148);

    /// <summary>Paper almost as large as the window, its sign half over the upper edge, the way out in the corner of the screen.</summary>
    /// <param name="title">its words can change: see what is returned</param>
    public static Label Page(this UiBuilder ui, Words title, Action close, Action<UiBuilder> content)
    {
        Label sign = null!;
        ui.Piece("panel-plain", Place.Center(Size.X, Size.Y, 0, -36), page =>
            {
                content(page);
                sign = page.Sign(title, new(0, 18), 600);
            })
            .Tall(Place.Center(TallSize.X, TallSize.Y, 0, -50));
        ui.Close(Place.TopRight(16, 12, 64, 64), close);
        return sign;
    }

    /// <summary>A wall of the one material that a house has for itself, with round corners.</summary>
    /// <param name="shade">how much darker than its picture, so that cards stand out</param>
    public static Image Wall(this UiBuilder ui, string material, in Place place, Action<UiBuilder> content, float shade = 0)
    {
        var picture = ui.Picture("kit/" + material);
        return ui.Part<Image>(
            "Wall",
            place,
            i => (i.Picture, i.Mode, i.Color) = (picture, ImageMode.Tiled, new(1 - shade, 1 - shade, 1 - shade, 1)),
            wall =>
            {
                content(wall);
                wall.Piece("wall-frame", Place.Fill()).Catches = false;
            }
        );
    }
}
