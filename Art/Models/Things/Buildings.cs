using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;

namespace Quarrymoor.Art.Models.Things;

internal static class Buildings
{
    /// <summary>What is left of a hall.</summary>
    public static void Column(MeshBuilder b, Palette palette)
    {
        b.Lathe(8, palette.Wall, (.3f, 0), (.3f, .12f), (.27f, .15f), (0, .15f));
        for (int i = 0; i < 6; i++) b.Put(new(.006f * i, .14f + i * .22f, 0), new(0, 7 * i, 0), () => b.Lathe(8, palette.Wall.Vary(1 - .04f * (i % 2)), (.225f, 0), (.225f, .2f), (.21f, .22f)));
        b.Lathe(8, palette.WallCap, (.25f, 1.46f), (.25f, 1.54f), (.22f, 1.57f), (0, 1.57f));
    }
}
