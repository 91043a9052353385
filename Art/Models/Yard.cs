/*
 * Builds the gatehouse yard and everything in it as child objects when the component is created.
 * OnCreate first fills the Terrain from the two drawn maps, then makes the ground meshes, the
 * props, the islets, the people and at last sun and camera; props take their height from the
 * Terrain, so the cells must be set before them. Show is the common way to put a mesh into the
 * scene, and Hinge gives such a mesh a part that can turn. The smaller components here wave the
 * pennant, keep a shadow under each person and let a cracked block be broken once.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models;

/// <summary>
/// The gatehouse yard as it lies in the fog, built from a drawn map: letters are cells, digits below them heights in steps of
/// a quarter. The first place that anybody sees.
/// </summary>
public sealed class Yard : Component
{
    /// <summary>
    /// The first row is the far edge: row 0 becomes z 11 and row 11 becomes z 0. Each row needs
    /// Width characters, and Heights must match it cell by cell.
    /// </summary>
    private const string Map = """
        ~~~~~E~~~~~~
        ~~"##G##~&"~
        ~""b...l..""
        ""........""
        ""........."
        "c...//.1###
        "Mt....##$##
        ........1###
        .l.p....####
        "......1...'
        ~"..r..2..L"
        ~~##...###."
        """;
    private const string Heights = """
        333333333333
        333333333333
        333333333333
        333333333333
        333333333333
        000001100000
        000000000000
        000000000000
        000000000000
        000000000000
        000000000000
        000000000000
        """;

    public const int Width = 12, Depth = 12;

    /// <summary>
    /// Terrain, Sun, Camera and Surveyor are null until OnCreate has run.
    /// </summary>
    public Terrain Terrain { get; private set; } = null!;
    public Sun Sun { get; private set; } = null!;
    public Camera Camera { get; private set; } = null!;
    public Movement Surveyor { get; private set; } = null!;
    /// <summary>
    /// Breaking a block leaves its entry here, so whoever looks one up must also ask whether it is
    /// Broken.
    /// </summary>
    public Dictionary<(int X, int Z), CrackedBlock> Blocks { get; } = [];
    /// <summary>
    /// Read once, in AddView; a value set after creation changes nothing here by itself.
    /// </summary>
    public Mood Mood { get; set; } = Mood.Act1Day;
    /// <summary>Corners around a cell: where somebody is going.</summary>
    public Mesh Mark { get; } = MakeMark();

    /// <summary>
    /// Cells taken by furniture. Cracked blocks are not among them but in Blocks, and the compass
    /// rose is in neither.
    /// </summary>
    private readonly HashSet<(int, int)> _furnished = [];
    public bool IsFurnished(int x, int z) => _furnished.Contains((x, z));

    protected override void OnCreate()
    {
        var palette = Palette.Act1;
        var props = new Props(palette);
        Terrain = new Terrain(Width, Depth, palette);
        string[] rows = Map.Split('\n'), heights = Heights.Split('\n');
        for (int row = 0; row < Depth; row++)
            for (int x = 0; x < Width; x++)
            {
                int z = Depth - 1 - row;
                float height = (heights[row][x] - '0') * .25f;
                // Steps ignore their digit and take .375, halfway between the yard at 0 and the
                // terrace at 3 * .25 = .75.
                Terrain.Set(x, z, rows[row][x] switch { '~' or 'E' or 'G' => Ground.None, '"' or '\'' => Ground.Turf, '#' => row is 1 or >= 11 ? Ground.LowWall : Ground.Wall, '/' => Ground.Steps, _ => Ground.Floor }, rows[row][x] == '/' ? .375f : height);
            }
        // The gate cells are drawn as openings and walls in the map; this second pass lays the
        // floor that leads through them and must therefore follow the loop above.
        foreach (var (x, z) in new[] { (4, 10), (5, 10), (6, 10), (5, 11) }) Terrain.Set(x, z, Ground.Floor, .75f);
        foreach (int x in new[] { 3, 7 }) Terrain.Set(x, 10, Ground.Wall, .75f);
        for (int row = 0; row < Depth; row++)
            for (int x = 0; x < Width; x++) if (rows[row][x] is 'l' or 'p' or 't' or 'M' or 'c' or 'b') Terrain.Stand(new(x, Depth - 1 - row), .15f);

        var ground = Object.Add("Ground");
        // Build gives null for a cell that has nothing to show, and such a cell gets no object.
        for (int z = 0; z < Depth; z++)
            for (int x = 0; x < Width; x++)
                if (Terrain.Build(x, z) is { } mesh) Show(ground, $"{x}, {z}", mesh, default);

        for (int row = 0; row < Depth; row++)
            for (int x = 0; x < Width; x++) Furnish(props, rows[row][x], x, Depth - 1 - row);
        Show(Object, "Gatehouse", props.Gatehouse, new(5, .75f, 10));
        var door = Show(Object, "Gate", props.Door(true), new(5, .75f, 9.95f));
        Hinge(door, new(-.44f, 0, 0));
        var pennant = Show(Object, "Pennant", props.Pennant, new(3.95f, .75f + 3.32f, 10.1f));
        Hinge(pennant, default).Object.Add<Waving>();
        AddIslets(palette, props);
        Show(Object, "Fog", FogSea.Make(new(5.5f, 6), new(26, 20), 4), default, Materials.Sea);

        AddPeople();
        AddView();
    }

    /// <summary>
    /// Position and turn are relative to the parent, the turn in degrees about the upright axis.
    /// The renderer is caught inside the callback, so this relies on Add running it before it
    /// returns. Without a material the mesh is Lit.
    /// </summary>
    public static MeshRenderer Show(SceneObject parent, string name, Mesh mesh, Vector3 at, Material? material = null, float turn = 0, bool moves = false)
    {
        MeshRenderer renderer = null!;
        parent.Add(name, o =>
        {
            o.Transform.LocalPosition = at;
            o.Transform.LocalEuler = new(0, turn, 0);
            renderer = o.Add<MeshRenderer>(r => { r.Mesh = mesh; r.Material = material ?? Materials.Lit; r.Moves = moves; });
        });
        return renderer;
    }

    /// <summary>Gives a mesh with one moving part the object that it hangs on.</summary>
    public static Transform Hinge(MeshRenderer renderer, Vector3 pivot)
    {
        var part = renderer.Object.Add("Part");
        part.Transform.LocalPosition = pivot;
        // The order counts: first the transform of the fixed part, then that of the moving one.
        // Turning the returned transform moves only the second, around the pivot.
        renderer.Parts = [renderer.Transform, part.Transform];
        return part.Transform;
    }

    private void Furnish(Props props, char what, int x, int z)
    {
        var at = new Vector3(x, Terrain.Height(x, z), z);
        // M has no case below: it only keeps the cell at x 1, z 5 taken, where AddPeople puts
        // Maud.
        if ("lbtcp$&LM".Contains(what)) _furnished.Add((x, z));
        switch (what)
        {
            case 'l': Show(Object, "Lamp", props.LampPost(x < 4), at); break;
            case 'b': Show(Object, "Bench", props.Bench, at); break;
            case 't': Show(Object, "Table", props.Table, at + new Vector3(0, 0, .1f)); break;
            case 'c': Show(Object, "Crates", props.Crates, at + new Vector3(.1f, 0, .1f)); break;
            case 'p': Show(Object, "Tripod", props.Tripod, at); break;
            // The letter only calls for the rose; its place is fixed and does not follow the cell.
            case 'r': Show(Object, "Compass", props.CompassRose, new(5, 0, 3)); break;
            case '$' or '&': Hinge(Show(Object, "Chest", props.Chest(), at), new(0, .25f, .23f)); break;
            case 'L': Hinge(Show(Object, "Lever", props.Lever, at), new(0, .1f, 0)).LocalEuler = new(0, 0, -28); break;
            case '1' or '2':
                Object.Add($"Block {x}, {z}", o =>
                {
                    o.Transform.LocalPosition = at;
                    // The three values must be set in this callback because the block cuts its
                    // stone in OnCreate. As z stays below 31, no two cells share a seed: x 8, z 6
                    // gives 254.
                    Blocks[(x, z)] = o.Add<CrackedBlock>(b => (b.Palette, b.Seed, b.Hard) = (Terrain.Palette, x * 31 + z, what == '2'));
                });
                break;
        }
    }

    private void AddPeople()
    {
        Person("Maud", FigureDesign.Maud(), new(1, 0, 5), 200);
        Person("Delver", FigureDesign.Delver(), new(3, 0, 1.6f), 150);
        Surveyor = Person("Surveyor", FigureDesign.Surveyor(), new(4, 0, 1), 195).Get<Movement>()!;
    }

    private SceneObject Person(string name, FigureDesign design, Vector3 at, float turn) => Object.Add(name, o =>
    {
        o.Transform.LocalPosition = at;
        o.Transform.LocalEuler = new(0, turn, 0);
        o.Add<Figure>(f => f.Design = design);
        o.Add<Movement>();
        // The name decides the size of the shadow, so renaming the Delver would give it the wide
        // one.
        o.Add<ContactShadow>(s => s.Radius = name == "Delver" ? .2f : .36f);
    });

    /// <summary>Torn-off pieces of the same place, five to nine cells away and a little lower.</summary>
    private void AddIslets(Palette palette, Props props)
    {
        foreach (var (x, z, turn, map, prop) in new (float, float, float, string, string)[]
        {
            (-5.8f, 4.6f, 18, "\"..\n..\"", "column"), (-9.5f, 9.2f, -24, "\".\n..", ""), (14.2f, 7, -4, "\".\n..", "tree"), (15.8f, 2.2f, 12, "..\n.#", "lamp"), (13.4f, 12.6f, 30, "..", ""),
        })
        {
            // As in the yard, the first row lies farthest back. The first row also sets the width
            // of the piece, so the others must not be longer.
            var rows = map.Split('\n');
            var piece = new Terrain(rows[0].Length, rows.Length, palette);
            for (int r = 0; r < rows.Length; r++)
                for (int c = 0; c < rows[r].Length; c++) piece.Set(c, rows.Length - 1 - r, rows[r][c] switch { '"' => Ground.Turf, '#' => Ground.LowWall, _ => Ground.Floor }, 0);
            Object.Add("Islet", o =>
            {
                o.Transform.LocalPosition = new(x, -1.1f, z);
                o.Transform.LocalEuler = new(0, turn, 0);
                for (int r = 0; r < piece.Depth; r++) for (int c = 0; c < piece.Width; c++) if (piece.Build(c, r) is { } mesh) Show(o, $"{c}, {r}", mesh, default);
                // The three props stand at z 1, which is the first row of a map with two rows; an
                // islet with a single row has no ground there.
                if (prop == "column") Show(o, "Column", props.Column, new(0, .05f, 1));
                if (prop == "tree") Show(o, "Tree", props.Tree(2), new(1, 0, 1));
                if (prop == "lamp") Show(o, "Lamp", props.LampPost(false), new(0, 0, 1));
            });
        }
        Show(Object, "Tree", props.Tree(1), new(1.9f, .75f, 9));
    }

    private void AddView()
    {
        // Sun and camera must exist before Aim and Mood.Apply, which use them.
        Sun = Object.Add("Sun").Add<Sun>(s => s.Center = new(5.5f, 0, 5.5f));
        Camera = Object.Add("Camera").Add<Camera>();
        Aim(42, 52, new(5.5f, 0, 6.55f));
        Mood.Apply(Host, new(5.5f, 5), new(6, 5.5f), Sun, Camera);
    }

    private static Mesh MakeMark()
    {
        var b = new MeshBuilder();
        var color = Engine.Text.Tint.Of(0xFFF3D6);
        // One corner is an L of two strips that touch at z .38 without overlapping; quarter turns
        // make the other three. The outer edge at .46 stays inside the cell.
        for (int i = 0; i < 4; i++)
            b.Put(default, new(0, i * 90, 0), () =>
            {
                b.Quad(new(.2f, 0, .38f), new(.2f, 0, .46f), new(.46f, 0, .46f), new(.46f, 0, .38f), color);
                b.Quad(new(.38f, 0, .2f), new(.38f, 0, .38f), new(.46f, 0, .38f), new(.46f, 0, .2f), color);
            });
        return b.Build("mark");
    }

    /// <summary>Looks at a point from so far away and so steeply.</summary>
    public void Aim(float distance, float tilt, Vector3 point)
    {
        Camera.FieldOfView = 20;
        (Camera.Near, Camera.Far) = (MathF.Max(2, distance - 16), distance + 30);
        // The turn has to be set first, for the next line reads Forward from it. At 42 and 52
        // degrees the camera ends about 33 above the point and 26 away from it along the ground.
        Camera.Transform.LocalEuler = new(tilt, 0, 0);
        Camera.Transform.LocalPosition = point - Camera.Transform.Forward * distance;
    }
}

/// <summary>A pennant in the wind.</summary>
public sealed class Waving : Component
{
    /// <summary>
    /// One swing takes 3 seconds and the other about 2, so the motion does not look like a plain
    /// loop.
    /// </summary>
    protected override void Update() => Transform.LocalEuler = new(0, 14 * MathF.Sin((float)Host.Clock.Time * MathF.Tau / 3), 4 * MathF.Sin((float)Host.Clock.Time * 3.1f));
}

/// <summary>The small dark disc that makes somebody stand on the ground.</summary>
public sealed class ContactShadow : Component
{
    /// <summary>
    /// One mesh with radius 1 serves all shadows; LateUpdate scales it.
    /// </summary>
    private static readonly Mesh Disc = MakeDisc();
    private Transform _disc = null!;

    public float Radius { get; set; } = .36f;

    protected override void OnCreate() => _disc = Yard.Show(Object, "Contact", Disc, new(0, .02f, 0), Materials.Mixed, moves: true).Transform;

    /// <summary>
    /// Set anew in each late update, so a changed Radius shows without further calls.
    /// </summary>
    protected override void LateUpdate() => _disc.LocalScale = new(Radius, 1, Radius);

    private static Mesh MakeDisc()
    {
        const int Sides = 14;
        var dark = Engine.Text.Tint.Of(0x30223E, .5f);
        var vertices = new List<Vertex> { new(default, Vector3.UnitY, dark) };
        var triangles = new List<ushort>();
        for (int i = 0; i < Sides; i++)
        {
            float a = i * MathF.Tau / Sides;
            vertices.Add(new(new(MathF.Cos(a), 0, MathF.Sin(a)), Vector3.UnitY, dark with { W = 0 }));
            // Vertex 0 is the middle and the rim starts at 1; the remainder leads the last
            // triangle back to vertex 1. Naming the next rim point before the current one makes
            // the face look up.
            triangles.AddRange([0, (ushort)(1 + (i + 1) % Sides), (ushort)(1 + i)]);
        }
        return new Mesh("contact", [.. vertices], [.. triangles]);
    }
}

/// <summary>A block of cracked stone that can be dug: its own pieces fly away from the digger, with chips and dust.</summary>
public sealed class CrackedBlock : Component
{
    private CrackedStone _stone = null!;
    private MeshRenderer _whole = null!;

    public Palette Palette { get; set; } = null!;
    public int Seed { get; set; }
    public bool Hard { get; set; }
    public bool Broken { get; private set; }

    protected override void OnCreate()
    {
        // Cut once from the values at creation. A later change of Seed has no effect on the stone.
        _stone = CrackedStone.Make(Palette, Seed, Hard);
        _whole = Yard.Show(Object, "Whole", _stone.Whole, default);
    }

    public void Break(Vector3 digger)
    {
        // A second blow does nothing, so the whole mesh is destroyed and the burst played only
        // once.
        if (Broken) return;
        Broken = true;
        _whole.Object.Destroy();
        // Only the child with the whole mesh is gone; the block's own object remains to carry the
        // pieces. The difference points from the digger to the block, which is the way they fly.
        Burst.Play(Object, _stone, Palette, Hard, Transform.Position - digger);
    }
}
