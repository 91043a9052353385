using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Art.Models.People;

/// <summary>What somebody looks like: a number in each list of the <see cref="Wardrobe"/> (-1 is nothing), and four colours.</summary>
public sealed record Outfit(int Body = 0, int Head = 0, int Hat = -1, int Back = -1, int LeftHand = -1, int RightHand = -1, int Tail = -1)
{
    public Tone Hair { get; init; } = new(0x7A4A38, 0x64382C, 0x9C6A50, 0x42241E);
    public Tone Skin { get; init; } = new(0xF6D2B0, 0xE6B898, 0xFFE8D0, 0xB88470);
    public Vector4 Eyes { get; init; } = Tint.Of(0x3A2418);
    public Tone Cloth { get; init; } = new(0x2F8C8F, 0x236C7A, 0x66BDB5, 0x1E4A61);

    /// <summary>Hat, scarf and what else is not the coat. Nobody but the surveyor wears red.</summary>
    public Tone Second { get; init; } = new(0xE25A42, 0xC4423A, 0xF08060, 0x84283A);

    /// <summary>The player: a little larger than everybody else, with a rim of light and a pool of it on the ground.</summary>
    public bool Hero { get; init; }

    /// <summary>The hero's hat is tipped so far back that one sees a face from above.</summary>
    private IReadOnlyList<Joint> Bones =>
        [
            new("BootLeft", "", new(-.095f, .02f, 0)),
            new("BootRight", "", new(.095f, .02f, 0)),
            new("Body", "", new(0, .2f, 0)),
            new("Head", "Body", new(0, .32f, .015f)),
            new("Hat", "Head", new(0, .235f, -.05f), new(Hero ? -38 : -20, 0, 0)),
            new("ArmLeft", "Body", new(-.165f, .27f, 0)),
            new("ArmRight", "Body", new(.165f, .27f, 0)),
            new("HandLeft", "ArmLeft", new(0, -.245f, .02f)),
            new("HandRight", "ArmRight", new(0, -.245f, .02f)),
            new("Back", "Body", new(0, .15f, -.17f)),
            new("Slung", "Body", new(-.13f, .05f, -.24f), new(-8, 90, 0)),
            new("Tail", "Body", new(0, .03f, -.13f)),
        ];

    /// <summary>Puts the parts together on their pins.</summary>
    public Being Make()
    {
        var b = new MeshBuilder();
        var bones = Bones;
        void On(string joint, Action<MeshBuilder, Outfit>? part)
        {
            b.Part = (byte)(1 + bones.Select((bone, i) => (bone, i)).First(x => x.bone.Name == joint).i);
            b.At = Matrix4x4.Identity;
            part?.Invoke(b, this);
        }
        On("BootLeft", Wardrobe.Boot);
        On("BootRight", Wardrobe.Boot);
        On("Body", Pick(Wardrobe.Bodies, Body));
        On("Head", Pick(Wardrobe.Heads, Head));
        On("Hat", Pick(Wardrobe.Hats, Hat));
        On("ArmLeft", Wardrobe.Arm);
        On("ArmRight", Wardrobe.Arm);
        On("HandLeft", Pick(Wardrobe.Hands, LeftHand));
        On("HandRight", Pick(Wardrobe.Hands, RightHand));
        On("Back", Pick(Wardrobe.Backs, Back));
        On("Tail", Pick(Wardrobe.Tails, Tail));
        if (RightHand == Wardrobe.Spade)
            On("Slung", Pick(Wardrobe.Hands, Wardrobe.Spade));
        return new Being(
            bones,
            b.Build("person"),
            RightHand == Wardrobe.Spade ? PeopleMoves.Digger : PeopleMoves.Anybody,
            Hero ? 1.85f : 1.45f,
            Hero ? .62f : .42f,
            Hero
        );
    }

    private static Action<MeshBuilder, Outfit>? Pick(IReadOnlyList<Action<MeshBuilder, Outfit>> list, int which) =>
        which >= 0 && which < list.Count ? list[which] : null;
}
