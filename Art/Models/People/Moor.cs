/*
 * Holds the looks of the people as Outfits, and builds the delver, which has no Outfit, directly
 * as a Being. An Outfit becomes a Being through its Make; what it does not name here keeps
 * Outfit's default, so Pell has the default hair. Delver shapes its mesh with a MeshBuilder whose
 * Part and Glow hold for what is added after them, so the order of its lines matters.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Art.Models.People;

/// <summary>The people of the moor, and the animal that finds what nobody can find.</summary>
public static class Moor
{
    /// <summary>
    /// Has to stand above the outfits: static fields are set in the order of the text, and the
    /// outfits read Grey.
    /// </summary>
    private static readonly Tone Grey = new(0xCFCBCB, 0xB0ACB4, 0xECE8E8, 0x7C7884);

    public static readonly Outfit Surveyor = new(Hat: 0, Back: 0, RightHand: Wardrobe.Spade) { Hero = true },
        Maud =
            new(Body: 1, Head: 1)
            {
                Hair = Grey,
                Cloth = new(0x5F908B, 0x4C7874, 0x8CBCB4, 0x34545C),
                Second = new(0x8C6596, 0x74507E, 0xB48CBC, 0x4C3458),
            },
        Osric =
            new(Body: 2, Head: 2, Hat: 1, LeftHand: 1)
            {
                Hair = Grey,
                Cloth = new(0x74808C, 0x5C6874, 0xA0ACB4, 0x3C4654),
                Second = new(0x4A5462, 0x3C4450, 0x74808C, 0x282E3A),
            },
        Pell =
            new(Body: 0, Head: 0, Hat: 2)
            {
                Cloth = new(0xC87890, 0xA85C78, 0xE8A8B8, 0x6C3850),
                Second = new(0x5F908B, 0x4C7874, 0x8CBCB4, 0x34545C),
            },
        Imke =
            new(Body: 3, Head: 3, Back: 1)
            {
                Hair = new(0xB87848, 0x985C38, 0xD8A070, 0x5C3428),
                Cloth = new(0xEDE4D8, 0xCCC0B8, 0xFFFFFF, 0x8C8088),
                Second = new(0x6C9CB4, 0x54809C, 0x9CC8DC, 0x345468),
            },
        Anselm =
            new(Body: 2, Head: 0, LeftHand: 2)
            {
                Hair = Grey,
                Cloth = new(0x9C7C5C, 0x806248, 0xC4A484, 0x503C34),
                Second = new(0xD8C8A8, 0xBCA888, 0xF4E8CC, 0x847058),
            };

    /// <summary>The skins of the delver by name.</summary>
    public static readonly IReadOnlyDictionary<string, Tone> Furs = new Dictionary<string, Tone>(StringComparer.OrdinalIgnoreCase)
    {
        ["Plain"] = new(0xC4A48E, 0xA88C78, 0xE0C8B0, 0x74585A),
        ["Moss"] = new(0x94A46C, 0x788858, 0xB8C890, 0x4C5C48),
        ["Copper"] = new(0xC8825C, 0xA8684C, 0xE8AC84, 0x6C3C38),
        ["Midnight"] = new(0x5C6488, 0x4A5074, 0x8C94B4, 0x2C3050),
        ["Snow"] = new(0xECE8E8, 0xCCC8D0, 0xFFFFFF, 0x8C8898),
        ["Heather"] = new(0xB68AC6, 0x94699F, 0xE6CFF0, 0x5C3E70),
        ["Festival"] = new(0xC87890, 0xA85C78, 0xE8A8B8, 0x6C3850),
    };

    /// <summary>
    /// Body comes before Head because Figure looks up a parent among the parts already made. The
    /// place in this array plus 1 is the Part in the mesh, as Figure puts its own transform at 0.
    /// </summary>
    private static readonly Joint[] DelverBones = [new("Body", "", new(0, .13f, 0)), new("Head", "Body", new(0, 0, .02f))];

    /// <summary>Round, the size of a boot, with a lamp for a nose.</summary>
    /// <param name="isPet">it goes where it likes, instead of along a path</param>
    public static Being Delver(string fur = "Plain", bool isPet = false)
    {
        // Case does not matter, so "moss" finds "Moss"; an unknown name throws
        // KeyNotFoundException.
        var tone = Furs[fur];
        var dark = Tint.Of(0x3A2418);
        var b = new MeshBuilder { Part = 1 };
        b.Ball(default, new(.14f, .125f, .15f), tone, 9, 6);
        foreach (float x in new[] { -.07f, .07f })
        foreach (float z in new[] { -.07f, .07f })
            b.Block(x, -.13f, z, .07f, .05f, .09f, tone.Vary(.8f), .012f);
        b.Part = 2;
        foreach (float x in new[] { -.08f, .08f })
        {
            b.Ball(new(x, .1f, -.02f), new(.032f, .045f, .02f), tone.Vary(.86f), 5, 4);
            b.Ball(new(x * .8f, .045f, .098f), new(.018f), new Tone(dark, dark, dark, dark), 5, 4);
        }
        // Set last, or the parts before it would glow too.
        b.Glow = 1;
        b.Ball(new(0, .008f, .145f), new(.045f), new(0xFFF0C8, 0xFFD080, 0xFFF8E0, 0xFFB060), 7, 5);
        // The pet's states change by "TDistance" where the others watch "Speed". IsHero stays
        // false, so Figure adds no HeroLight.
        return new Being(DelverBones, b.Build("delver"), isPet ? PeopleMoves.Pet : PeopleMoves.Delver, 1.25f, .2f);
    }
}
