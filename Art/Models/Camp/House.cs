/*
 * Builds one house of the camp from a table of designs looked up by name. OnCreate sets place,
 * turn and scale, then makes one mesh for the walls and two for the windows, dark and lit. After
 * that a change of Waits or IsCovered only switches objects on and off, apart from the tarpaulin,
 * which is made when first needed. Name and Palette have to be set before OnCreate, and IsCovered
 * may change only after it, because covering reaches for objects made there.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Camp;

namespace Quarrymoor.Art.Models.Camp;

/// <summary>
/// A house of the camp. It lights its windows when something waits inside, and stands under a tarpaulin until it opens. What it is for
/// says the class of Ui/Camp that names it.
/// </summary>
public sealed class House : Component, ICampHouse
{
    private delegate void Recipe(MeshBuilder builder, Palette palette);

    /// <param name="At">its place in the camp</param>
    /// <param name="Panes">what is lit, drawn apart from the rest</param>
    /// <param name="Lamp">where its light falls from</param>
    /// <param name="Top">how high a mark over it hangs</param>
    private sealed record Design(Vector3 At, float Turn, Recipe Build, Action<MeshBuilder, Palette, bool> Panes, Vector3 Lamp, float Top)
    {
        public Vector3? Smoke { get; init; }
        /// <summary>
        /// Applied to the whole house, so the other measures here are in the model's own units. The
        /// kiln's mark at 2.7 hangs 2.7 × 1.3 = 3.51 above its foot.
        /// </summary>
        public float Scale { get; init; } = 1.3f;

        /// <summary>How much room it takes, from left to right.</summary>
        public float Wide { get; init; } = 1.9f;

        /// <summary>Where a small sign stands before it.</summary>
        public Vector3 Door { get; init; } = new(.6f, .1f, -.8f);
    }

    /// <summary>
    /// One recipe shared by the houses that smoke. The puffs start and end fully transparent, so
    /// none pops in or out.
    /// </summary>
    private static readonly ParticleRecipe Steam = new()
    {
        Rate = 2.4f,
        Life = (2, 3),
        Speed = (.3f, .45f),
        Spread = 10,
        Size = (.4f, .65f),
        Box = new(.06f, 0, .06f),
        WarmStart = true,
        SizeOverLife = new Curve((0, .3f), (1, 1)),
        ColorOverLife = new Gradient((0, Tint.Of(0xF4EAE4, 0)), (.25f, Tint.Of(0xF4EAE4, .3f)), (1, Tint.Of(0xE8E4E8, 0))),
    };

    /// <summary>
    /// The key is what Name must hold; an unknown one throws in OnCreate. Lamp, Smoke and the
    /// places of the panes are tied to the shapes the recipes draw, so move them together.
    /// </summary>
    private static readonly Dictionary<string, Design> Designs = new()
    {
        ["kiln"] = new(
            new(3.3f, .75f, 10.3f),
            0,
            Houses.Kiln,
            Window(.26f, .26f, new(.52f, .98f, -.73f), new(-14, -35, 0)),
            new(0, .4f, -1.3f),
            2.7f
        )
        {
            // The height of the chimney's rim in Houses.Kiln.
            Smoke = new(0, 2.5f, 0),
        },
        ["kettlehouse"] = new(
            new(8.4f, .75f, 10.5f),
            0,
            Houses.KettleHouse,
            Window(.3f, .3f, new(.1f, .93f, -1.03f)),
            new(.1f, 1, -1.5f),
            2.5f
        )
        {
            // Just past the tip of the spout, which Houses.KettleHouse ends at about (1.36, 1.35).
            Smoke = new(1.42f, 1.42f, -.1f),
        },
        ["cabinet"] = new(
            new(13.5f, .75f, 10.2f),
            0,
            Houses.Cabinet,
            (b, p, lit) =>
            {
                // One pane for each of the two bays between the posts of Houses.Cabinet.
                foreach (float x in new[] { -.31f, .31f })
                    b.Put(new(x, .79f, -.36f), default, () => Handwork.Panes(b, p, .5f, .88f, lit));
            },
            new(0, 1.1f, -.9f),
            2.75f
        ),
        ["woodpile"] = new(
            new(1.9f, 0, 5.3f),
            12,
            Houses.Woodpile,
            (b, p, lit) => b.Put(new(-.86f, .12f, -.62f), default, () => Lights.WallLamp(b, p, lit)),
            new(-.86f, .6f, -.7f),
            1.8f
        )
        {
            Door = new(.35f, .3f, -.75f),
        },
        ["well"] = new(
            new(15.2f, 0, 5),
            -10,
            Houses.Well,
            (b, p, lit) => b.Put(new(.56f, .5f, -.52f), default, () => Lights.WallLamp(b, p, lit)),
            new(.56f, 1, -.6f),
            2.2f
        ),
        ["lanternring"] = new(new(3.1f, 0, 2.2f), 0, Houses.LanternRing, Houses.Lanterns, new(0, 1, 0), 1.7f) { Door = new(0, .1f, -1) },
        ["wagon"] = new(
            new(13.4f, 0, 1.9f),
            -16,
            Furniture.Wagon,
            (b, p, lit) => b.Put(new(-.5f, .28f, -.72f), default, () => Lights.WallLamp(b, p, lit)),
            new(-.6f, .9f, -1.2f),
            1.3f
        )
        {
            Door = new(.3f, .1f, -.45f),
            Scale = 1.8f,
        },
        ["board"] = new(
            new(5.7f, 0, 4.7f),
            14,
            Landmarks.NoticeBoard,
            (b, p, lit) => b.Put(new(.52f, .62f, -.16f), default, () => Lights.WallLamp(b, p, lit)),
            new(.5f, .7f, -.6f),
            1.55f
        )
        {
            Scale = 1.2f,
            Wide = 1.5f,
            Door = new(0, .2f, -.45f),
        },
    };

    /// <summary>All that are drawn.</summary>
    public static IReadOnlyCollection<string> Names => Designs.Keys;

    /// <summary>
    /// The frame goes into both the dark and the lit mesh, so it stays whichever of them is shown.
    /// </summary>
    private static Action<MeshBuilder, Palette, bool> Window(float width, float height, Vector3 at, Vector3 turn = default) =>
        (b, p, lit) => b.Put(at, turn, () =>
            {
                Handwork.Frame(b, p, width, height);
                Handwork.Panes(b, p, width, height, lit);
            });

    private Design _design = null!;
    /// <summary>
    /// Empty until OnCreate. _lit is assigned after _dark, so once _lit is there Light can use
    /// both.
    /// </summary>
    private SceneObject _dark = null!,
        _lit = null!,
        _open = null!;
    /// <summary>
    /// Null until the house is covered for the first time, then kept.
    /// </summary>
    private SceneObject? _tarpaulin;

    public string Name { get; set; } = "kiln";
    /// <summary>
    /// Read whenever a mesh is made. A later change doesn't recolour what is already built.
    /// </summary>
    public Palette Palette { get; set; } = Palette.Act1;
    /// <summary>
    /// May be set before OnCreate: Light then does nothing, and OnCreate calls it again at its end.
    /// </summary>
    public bool Waits
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                Light();
            }
        }
    }
    /// <summary>
    /// Starts as false, so setting false on a new house is no change and never reaches Cover.
    /// </summary>
    public bool IsCovered
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                Cover();
            }
        }
    }

    /// <summary>Its light has changed.</summary>
    public Action? Changed { get; set; }

    public Vector3 Top => Transform.PointOut(new Vector3(0, _design.Top, 0));

    public Vector3 Door => Transform.PointOut(_design.Door);

    /// <summary>Where its light falls from, in the world.</summary>
    public Vector3 Lamp => Transform.PointOut(_design.Lamp);

    protected override void OnCreate()
    {
        _design = Designs[Name];
        Transform.LocalPosition = _design.At;
        Transform.LocalEuler = new(0, _design.Turn, 0);
        Transform.LocalScale = new(_design.Scale);
        // The centre lies at half the height, so the box stands on the ground: the kiln's runs
        // from 0 to 2.7 around 1.35.
        Object.Add<Collider>(c => (c.Size, c.Center) = (new(_design.Wide, _design.Top, 1.9f), new(0, _design.Top / 2, 0)));
        // Walls, windows and steam hang below this object, so Cover hides them with one switch.
        // The tarpaulin hangs beside it and stays visible.
        _open = Object.Add("Open");
        _open.Show("Walls", Make((b, p) => _design.Build(b, p)));
        _dark = _open.Show("Windows", Make((b, p) => _design.Panes(b, p, false))).Object;
        _lit = _open.Show("Lit windows", Make((b, p) => _design.Panes(b, p, true))).Object;
        // A child of the lit windows, so it goes out with them. The front is towards -Z, and
        // adding .3 draws it back to the wall: -1.3 becomes -1 for the kiln.
        _lit.Add("Halo", o =>
        {
            o.Transform.LocalPosition = _design.Lamp with { Z = _design.Lamp.Z + .3f };
            o.Add<Halo>(h => (h.Color, h.Radius, h.Strength) = (new(1, .72f, .38f), .6f, .3f));
        });
        if (_design.Smoke is { } smoke)
            _open.Add("Steam", o =>
            {
                o.Transform.LocalPosition = smoke;
                o.Add<Particles>(p => p.Recipe = Steam);
            });
        // Comes last because it needs both sets of windows. It also tells a listener that is
        // already there about the first state.
        Light();
    }

    private void Light()
    {
        if (_lit == null)
            return;
        (_lit.Active, _dark.Active) = (Waits, !Waits);
        Changed?.Invoke();
    }

    /// <summary>
    /// The tarpaulin is as wide as the design and .8 of its height, 2.16 for the kiln. Uncovering
    /// only hides it, so covering again builds nothing.
    /// </summary>
    private void Cover()
    {
        _open.Active = !IsCovered;
        if (IsCovered)
            _tarpaulin ??= Object.Show("Tarpaulin", Make((b, _) => Handwork.Tarpaulin(b, _design.Wide, _design.Top * .8f))).Object;
        if (_tarpaulin != null)
            _tarpaulin.Active = IsCovered;
    }

    /// <summary>
    /// A new builder for each mesh keeps settings such as Glow from passing from one to the next.
    /// </summary>
    private Mesh Make(Recipe recipe)
    {
        var builder = new MeshBuilder();
        recipe(builder, Palette);
        return builder.Build(Name);
    }
}
