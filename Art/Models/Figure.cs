/*
 * Draws people and animals part by part into one mesh and gives each part a transform to move it
 * by. FigureDesign.Add lists a part and draws it under its number; Figure.OnCreate makes the child
 * objects in the same order and hands their transforms to the renderer. Number 0 is the figure
 * itself and the first part is 1, so the two orders must stay in step. Design has to be set before
 * OnCreate, which reads it at once. Shapes are drawn around their pivot, looking towards negative
 * z.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Art.Models;

/// <summary>
/// Somebody: big hands and boots, a small body, readable from above. Each moving part is a child object by its name; what is
/// worn or held hangs on the pins. The whole is one mesh and one draw.
/// </summary>
public sealed class Figure : Component
{
    /// <summary>
    /// Pivots and vertices are both multiplied by it in FigureDesign.Add; scaling only one would
    /// pull the parts off their joints.
    /// </summary>
    public const float Scale = 1.35f;

    private readonly Dictionary<string, (Transform Part, Vector3 At)> _parts = [];

    public MeshRenderer Renderer { get; private set; } = null!;
    public FigureDesign Design { get; set; } = null!;

    /// <summary>
    /// Throws for a part the design lacks, as Rest does. Maud has no Hat or Spade and the delver
    /// only a Body, so movements meant for everybody should ask Has first.
    /// </summary>
    public Transform this[string part] => _parts[part].Part;
    /// <summary>Where a part rests; movements add to it.</summary>
    public Vector3 Rest(string part) => _parts[part].At;
    public bool Has(string part) => _parts.ContainsKey(part);

    protected override void OnCreate()
    {
        // The figure's own transform takes place 0, since vertices are numbered from 1 for the
        // first part.
        var transforms = new List<Transform> { Transform };
        foreach (var part in Design.Parts)
        {
            // A parent must stand before its children in Parts, or this lookup throws. An empty
            // name hangs the part on the figure itself, as with the boots, which therefore stay
            // put when the Body moves.
            var parent = part.Parent == "" ? Object : _parts[part.Parent].Part.Object;
            var child = parent.Add(part.Name);
            child.Transform.LocalPosition = part.Pivot;
            _parts[part.Name] = (child.Transform, part.Pivot);
            transforms.Add(child.Transform);
        }
        Renderer = Object.Add<MeshRenderer>(r =>
        {
            r.Mesh = Design.Mesh;
            r.Material = Materials.Lit;
            r.Parts = [.. transforms];
            r.Moves = true;
        });
        Pose();
    }

    /// <summary>Everything back to where it rests.</summary>
    public void Pose()
    {
        // The figure's own transform is not among the parts, so its place and heading in the world
        // are left alone.
        foreach (var (part, rest) in _parts.Values)
        {
            part.LocalPosition = rest;
            part.LocalRotation = Quaternion.Identity;
            part.LocalScale = Vector3.One;
        }
    }
}

/// <summary>How somebody is made: the parts with their pivots, and the mesh whose vertices hang on them.</summary>
public sealed class FigureDesign
{
    /// <summary>
    /// The pivot is measured from the parent's pivot. The surveyor's hat thus rests (.2 + .32 +
    /// .235) * 1.35, or about 1.02, above the feet.
    /// </summary>
    public sealed record Part(string Name, string Parent, Vector3 Pivot);

    private readonly MeshBuilder _builder = new();
    private Mesh? _mesh;

    public List<Part> Parts { get; } = [];
    /// <summary>
    /// Built at the first reading and kept, so figures of one design share it. A part added later
    /// would get a transform but no vertices.
    /// </summary>
    public Mesh Mesh => _mesh ??= _builder.Build("figure");

    /// <summary>Measures are those of the design; the figure stands larger in the world.</summary>
    private FigureDesign Add(string name, string parent, Vector3 pivot, Action<MeshBuilder> shape)
    {
        // Z is mirrored to agree with the half turn below, while x is kept, so left parts stay at
        // negative x: the right arm at .165 comes to about .223. Within a shape, the half turn
        // swaps the sides as well.
        Parts.Add(new(name, parent, pivot * new Vector3(1, 1, -1) * Figure.Scale));
        // Taken after the part is listed, so the first gets 1. A byte holds no more than 255
        // parts.
        _builder.Part = (byte)Parts.Count;
        _builder.At = Matrix4x4.CreateScale(Figure.Scale) * Matrix4x4.CreateRotationY(MathF.PI);       // drawn facing the viewer, walking ahead
        shape(_builder);
        return this;
    }

    /// <summary>
    /// Shared by several designs, and not only for what they are named after: Boots also colours
    /// the belt of the surveyor's coat, Gloves its collar and Handle the satchel.
    /// </summary>
    private static readonly Tone Skin = new(0xF6D2B0, 0xE0B090, 0xFFE8D0, 0xA87868), Gloves = new(0xF7E3B4, 0xDCC290, 0xFFF6DC, 0x9C8060), Boots = new(0x8E5C48, 0x7A4A38, 0xB88068, 0x4A2C28), Eyes = new(0x3A2418, 0x3A2418, 0x3A2418, 0x3A2418), Steel = new(0x9FB4C4, 0x7E93A6, 0xDCE8F0, 0x4E6276), Handle = new(0xAE7C54, 0x855845, 0xD6A67A, 0x553B3C);

    private static void Boot(MeshBuilder b, Tone tone)
    {
        // The sole lies .02 below the pivot, which itself stands at .02, so it touches the ground.
        // The toe reaches to -.17 and the heel only to .1, since negative z is ahead.
        b.Prism(Shape.Rounded(-.08f, -.17f, .08f, .1f, .035f), -.02f, .085f, .03f, tone);
        b.Lathe(7, tone, (.08f, .06f), (.075f, .2f), (0, .2f));
    }

    /// <summary>
    /// The hair is a second ball set back by .045: its front ends near -.1 and the face reaches to
    /// about -.15, so the face stays free.
    /// </summary>
    private static void Head(MeshBuilder b, Tone hair, float size = .16f)
    {
        b.Ball(new(0, .15f, 0), new Vector3(1, 1, .95f) * size, Skin, 9, 7);
        b.Ball(new(0, .13f, -size), new(.04f), Skin.Vary(1.04f), 6, 4);
        foreach (float x in new[] { -.06f, .06f }) b.Ball(new(x, .17f, -size * .9f), new(.02f, .028f, .02f), Eyes, 5, 4);
        b.Ball(new(0, .19f, .045f), new Vector3(1.03f, .95f, .9f) * size, hair, 9, 6);
    }

    /// <summary>
    /// The pivot is the shoulder, so turning the part swings the whole arm. The hand hangs at
    /// -.245, and the spade's pivot at -.24 puts it in the grip.
    /// </summary>
    private static void Arm(MeshBuilder b, Tone sleeve, Tone glove)
    {
        b.Lathe(6, sleeve, (0, -.2f), (.055f, -.19f), (.05f, .02f), (0, .05f));
        b.Ball(new(0, -.245f, 0), new(.10f, .095f, .09f), glove, 7, 5);
    }

    private static void Spade(MeshBuilder b)
    {
        // Drawn upright and then laid along z by a quarter turn. Shaft, blade and tip overlap by
        // .02, so that no gap shows between them.
        b.Put(default, new(-90, 0, 0), () =>
        {
            b.Lathe(5, Handle, (.024f, -.24f), (.024f, .36f));
            b.Block(0, -.28f, 0, .15f, .045f, .04f, Handle);
            b.Prism([new(-.095f, -.014f), new(.095f, -.014f), new(.095f, .014f), new(-.095f, .014f)], .34f, .58f, .006f, Steel);
            b.Prism([new(-.07f, -.012f), new(.07f, -.012f), new(.07f, .012f), new(-.07f, .012f)], .56f, .65f, .006f, Steel.Vary(1.1f));
        });
    }

    /// <summary>Coat, hat and how the parts of a surveyor stand; nobody else wears red.</summary>
    public static FigureDesign Surveyor(Tone? coat = null, Tone? hat = null)
    {
        // Osric, Pell and Imke are this same design in other tones, so a change of shape or parts
        // here changes them too.
        var c = coat ?? new Tone(0x2F8C8F, 0x236C7A, 0x66BDB5, 0x1E4A61);
        var h = hat ?? new Tone(0xD8503C, 0xA73C38, 0xF07C5C, 0x74283A);
        var d = new FigureDesign();
        d.Add("BootLeft", "", new(-.095f, .02f, 0), b => Boot(b, Boots)).Add("BootRight", "", new(.095f, .02f, 0), b => Boot(b, Boots));
        d.Add("Body", "", new(0, .2f, 0), b =>
        {
            // Flattens the body from front to back before the scale and half turn apply. Add sets
            // At afresh for each part, so head and arms keep their depth.
            b.At = Matrix4x4.CreateScale(1, 1, .82f) * b.At;
            b.Lathe(9, c, (.195f, -.05f), (.17f, .08f));
            b.Lathe(9, Boots, (.178f, .075f), (.178f, .115f));
            b.Lathe(9, c, (.17f, .11f), (.135f, .3f), (.06f, .33f), (0, .33f));
            b.Block(0, .02f, .2f, .2f, .2f, .12f, Handle.Vary(1.05f), .025f);                         // the satchel
            b.Lathe(8, Gloves, (.12f, .29f), (.11f, .34f), (0, .34f));
        });
        d.Add("Head", "Body", new(0, .32f, -.015f), b => Head(b, new Tone(0x7A4A38, 0x64382C, 0x9C6A50, 0x42241E)));
        d.Add("Hat", "Head", new(0, .235f, .05f), b => b.Put(default, new(-12, 0, 0), () =>
        {
            b.Lathe(11, h, (.1f, -.02f), (.27f, -.015f), (.275f, .01f), (.16f, .035f));
            b.Lathe(9, h.Vary(.62f), (.165f, .03f), (.163f, .065f));
            b.Lathe(9, h, (.162f, .06f), (.15f, .15f), (.1f, .185f), (0, .19f));
        }));
        d.Add("ArmLeft", "Body", new(-.165f, .27f, 0), b => Arm(b, c, Gloves)).Add("ArmRight", "Body", new(.165f, .27f, 0), b => Arm(b, c, Gloves));
        return d.Add("Spade", "ArmRight", new(0, -.24f, -.02f), Spade);
    }

    /// <summary>Grey bun with a pencil, violet scarf, wide skirt, apron.</summary>
    public static FigureDesign Maud()
    {
        Tone skirt = new(0x8C6596, 0x74507E, 0xB48CBC, 0x4C3458), sleeves = new(0x5F908B, 0x4C7874, 0x8CBCB4, 0x34545C), grey = new(0xC8C4C4, 0xA8A4AC, 0xE8E4E4, 0x74707C), apron = new(0xEFE2CC, 0xD4C4B0, 0xFFF8EC, 0x9C8C84);
        var d = new FigureDesign();
        d.Add("BootLeft", "", new(-.08f, .02f, 0), b => Boot(b, Boots)).Add("BootRight", "", new(.08f, .02f, 0), b => Boot(b, Boots));
        d.Add("Body", "", new(0, .2f, 0), b =>
        {
            b.Lathe(10, skirt, (.235f, -.13f), (.2f, .05f), (.14f, .16f));
            b.Lathe(9, sleeves, (.14f, .15f), (.125f, .3f), (0, .32f));
            b.Put(new(0, -.1f, -.205f), new(-12, 0, 0), () => b.Block(0, 0, 0, .22f, .28f, .02f, apron, .01f));
            b.Lathe(9, skirt.Vary(1.1f), (.17f, .24f), (.13f, .32f), (.07f, .34f));
        });
        d.Add("Head", "Body", new(0, .32f, -.015f), b =>
        {
            Head(b, grey);
            b.Ball(new(0, .33f, .05f), new(.09f, .08f, .09f), grey, 7, 5);
            // Pencil and bun share a centre; the pencil runs from -.16 to .18, past the bun's
            // radius of .09 at both ends.
            b.Put(new(0, .33f, .05f), new(0, 0, 70), () => b.Lathe(5, new Tone(0xFFC878, 0xD89850, 0xFFE0A8, 0x8C6040), (.012f, -.16f), (.012f, .14f), (0, .18f)));
        });
        d.Add("ArmLeft", "Body", new(-.15f, .27f, 0), b => Arm(b, sleeves, Skin));
        return d.Add("ArmRight", "Body", new(.15f, .27f, 0), b => Arm(b, sleeves, Skin));
    }

    /// <summary>A round little animal, the size of a boot, with a lamp for a nose.</summary>
    public static FigureDesign Delver()
    {
        Tone fur = new(0xC4A48E, 0xA48874, 0xE0C8B0, 0x6C5450), lamp = new(0xFFE8A8, 0xFFC860, 0xFFF8D8, 0xD89040);
        var d = new FigureDesign();
        d.Add("Body", "", new(0, .13f, 0), b =>
        {
            b.Ball(default, new(.14f, .125f, .15f), fur, 9, 6);
            foreach (float x in new[] { -.08f, .08f })
            {
                b.Ball(new(x, .1f, .01f), new(.03f, .045f, .02f), fur.Vary(.85f), 5, 4);
                b.Ball(new(x * .75f, .045f, -.12f), new(.016f), Eyes, 5, 4);
                b.Block(x, -.13f, -.08f, .07f, .04f, .1f, fur.Vary(.75f), .01f);
            }
            // Add does not reset the glow, so whatever is drawn after this line shines as well;
            // the lamp has to come last.
            b.Glow = 1;
            b.Ball(new(0, .005f, -.165f), new(.045f), lamp, 7, 5);
        });
        return d;
    }

    /// <summary>Lamplighter: long grey coat, stove-pipe hat.</summary>
    public static FigureDesign Osric() => Surveyor(new(0x74808C, 0x5C6874, 0xA0ACB4, 0x3C4654), new(0x4A5462, 0x3C4450, 0x74808C, 0x282E3A));
    /// <summary>Pedlar: striped in pink and cream.</summary>
    public static FigureDesign Pell() => Surveyor(new(0xC87890, 0xA85C78, 0xE8A8B8, 0x6C3850), new(0xE8D0A8, 0xC8A880, 0xFFF0D0, 0x846448));
    /// <summary>Doctor of the kettle: a white coat with tea on it.</summary>
    public static FigureDesign Imke() => Surveyor(new(0xEDE4D8, 0xCCC0B8, 0xFFFFFF, 0x8C8088), new(0xB07850, 0x8C5C40, 0xD8A478, 0x54342C));
}
