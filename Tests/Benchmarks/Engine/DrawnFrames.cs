/*
 * Times whole frames in a hidden window and prints the results. Run draws the tiles with the
 * engine and with the nested Bare, compares sampled colours from Looks, and only then lets Time
 * measure both. Locations then times the game itself, and LitFrames makes its own comparison. The
 * window of the tiles is disposed before the next is opened, and DesktopWindow.Close comes last.
 * Without a screen Run returns at once and prints nothing.
 */
using System.Diagnostics;
using System.Numerics;
using Quarrymoor.Art;
using Quarrymoor.Content.Builder;
using Quarrymoor.Desktop;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Scenes.Start;
using Quarrymoor.World.Popups;
using Raylib_cs;
using Camera = Quarrymoor.Engine.Rendering.Camera;
using Material = Quarrymoor.Engine.Rendering.Material;
using Mesh = Quarrymoor.Engine.Rendering.Mesh;

namespace Quarrymoor.Benchmarks.Engine;

/// <summary>
/// Frames in a window, timed by hand since a window wants one thread: 900 tiles beside the library drawing the same picture
/// bare (budget: 1.3 times), and the yard of the game.
/// </summary>
internal static unsafe class DrawnFrames
{
    private const int Frames = 100,
        Columns = 36,
        Rows = 25;

    public static void Run()
    {
        if (!Screen.Available)
            return;
        using var host = new Host();
        ArtCatalogue.AddTo(host, ContentSources.Built);
        var mesh = Mesh.Box("Tile", new(.9f, .8f, .7f, 1));
        var tiles = host.Create("Tiles");
        var camera = tiles.Add("Camera").Add<Camera>(c => (c.FieldOfView, c.Far) = (40, 200));
        camera.Transform.LocalPosition = new(0, 28, -22);
        camera.Transform.LocalEuler = new(52, 0, 0);
        for (int i = 0; i < Columns * Rows; i++)
        {
            var tile = tiles.Add($"{i}").Add<MeshRenderer>(r => (r.Mesh, r.Material) = (mesh, Plain));
            tile.Transform.LocalPosition = At(i);
            tile.Transform.LocalScale = new(.9f);
        }
        var window = DesktopWindow.Open(host, "Benchmark", hidden: true);
        host.On(Phase.Draw, window.Draw);
        var bare = new Bare(mesh, camera.ViewProjection);
        // The engine's side is a whole frame of the host, updates included; the drawing is the
        // part hooked into Phase.Draw.
        void Frame() => host.RunFrame(1 / 60.0);
        // Red may differ by 2 of 255. The lower bound catches two black pictures, which would
        // agree as well: a tile has a red of at least .9 x .6 x 255, about 138, the background 0.
        if (Looks(Frame).Zip(Looks(bare.Draw)).Any(p => Math.Abs(p.First.R - p.Second.R) > 2 || p.First.R < 50))
            throw new InvalidOperationException("Both must draw the same picture.");
        var (ours, theirs) = Time(Frame, bare.Draw);
        // The bare drawing doesn't run the host, so this is the number of the engine's last frame.
        double bytes = host.Get<FrameNumbers>().Last(Measure.Bytes);
        Console.WriteLine(
            $"\n{Columns * Rows} tiles drawn: {ours:0.00} ms, {bytes:0} bytes; the library bare: {theirs:0.00} ms; {ours / theirs:0.00} "
                + $"times"
        );

        window.Dispose();
        Locations();
        LitFrames.Run();
        DesktopWindow.Close();
    }

    /// <summary>The game itself, standing still in each of its locations: without drawing (budget: 1 ms, 0 bytes) and drawn.</summary>
    private static void Locations()
    {
        using var game = new Playing(content: ContentSources.Built);
        long began = Stopwatch.GetTimestamp();
        game.Enter();
        Console.WriteLine($"from the first frame to the first location: {FrameNumbers.Since(began) / 1000:0.0} s of stepped play");
        var numbers = game.Host.Get<FrameNumbers>();
        foreach (string location in new[] { "gatehouseyard", "heathersteps" })
        {
            // The game may already stand in this location; then no visit is made.
            if (game.Presentation.GameModelContext.GetCurrentLocation()!.LocationDefinitionId.Id != location)
            {
                game.Presentation.VisitLocation(new(location));
                // Some play first, so that the loading popup can appear: if it weren't there yet,
                // the wait below would end at once.
                game.Run.Run(1);
                game.Run.RunUntil(() => !game.Has<LoadingPopupBehaviour>(), 30);
            }
            game.Run.Run(6); // the card of the quest has gone
            // Taken while no window is hooked into the draw phase.
            double quiet = numbers.Average(Measure.Whole),
                bytes = numbers.Average(Measure.Bytes);
            using var window = DesktopWindow.Open(game.Host, "Benchmark", hidden: true);
            game.Host.On(Phase.Draw, window.Draw);
            var (drawn, _) = Time(() => game.Run.Step());
            // Unhooked before the window is disposed at the end of the round, so that the steps
            // for the next location don't draw into it.
            game.Host.Off(Phase.Draw, window.Draw);
            Console.WriteLine(
                $"{location}: a quiet frame {quiet:0.00} ms, {bytes:0} bytes; drawn {drawn:0.0} ms with {numbers.Last(Measure.Draws):0} "
                    + $"draws of {numbers.Last(Measure.Triangles):0} triangles, {numbers.Last(Measure.Bytes):0} bytes"
            );
        }
    }

    private static readonly Material Plain = new("color");

    /// <summary>
    /// Row by row around the origin: x runs from -18 to 17 and z from -12 to 12. Tile 0 lies at
    /// (-18, -12), tile 37 at (-17, -11).
    /// </summary>
    private static Vector3 At(int i) => new(i % Columns - Columns / 2, 0, i / Columns - Rows / 2);

    /// <summary>
    /// The middle one of many frames, the picture itself included. Both take turns, so that a busy machine treats them alike.
    /// </summary>
    internal static (double, double) Time(Action frame, Action? other = null)
    {
        double[] times = new double[Frames],
            others = new double[Frames];
        // The ten rounds below zero are drawn but not kept, so that first-time work such as
        // compiling stays out of the numbers.
        for (int i = -10; i < Frames; i++)
        {
            double one = Draw(frame),
                two = other == null ? 0 : Draw(other);
            if (i >= 0)
                (times[i], others[i]) = (one, two);
        }
        Array.Sort(times);
        Array.Sort(others);
        // Of 100 sorted times the one at index 50, the upper of the two in the middle: a few slow
        // frames don't shift it as they would an average. Without a second action its time is 0.
        return (times[Frames / 2], others[Frames / 2]);
    }

    private static double Draw(Action frame)
    {
        Raylib.BeginDrawing();
        long began = Stopwatch.GetTimestamp();
        frame();
        // raylib gathers small shapes in a batch; sent here, before EndDrawing swaps the buffers,
        // they count in the time as the swap does. The result is in milliseconds.
        Rlgl.DrawRenderBatchActive();
        Raylib.EndDrawing();
        return FrameNumbers.Since(began);
    }

    /// <summary>The colours of a few tiles.</summary>
    internal static Color[] Looks(Action frame)
    {
        Raylib.BeginDrawing();
        frame();
        Rlgl.DrawRenderBatchActive();
        // Read before EndDrawing swaps the buffers, since the content of the back buffer isn't
        // defined after that.
        var image = Raylib.LoadImageFromScreen();
        Raylib.EndDrawing();
        // Twenty points on a slanting line from (340, 200) to (910, 485), so the picture must be
        // larger than that.
        Color[] colors = [.. Enumerable.Range(0, 20).Select(i => Raylib.GetImageColor(image, 340 + i * 30, 200 + i * 15))];
        // The pixels lie in native memory that the garbage collector doesn't free; the colours
        // have been copied by now.
        Raylib.UnloadImage(image);
        return colors;
    }

    /// <summary>The same tiles with nothing but the library: its mesh, its shader call, its own loop.</summary>
    private sealed class Bare
    {
        private readonly Raylib_cs.Mesh _mesh;
        private readonly Raylib_cs.Material _material;
        private readonly Matrix4x4[] _places;
        private readonly Matrix4x4 _view;

        public Bare(Mesh from, Matrix4x4 view)
        {
            _view = view;
            // raylib counts triangles where the engine counts indices: 36 indices make 12
            // triangles. The Alloc calls take their sizes from these counts.
            _mesh = new Raylib_cs.Mesh(from.Vertices.Length, from.Triangles.Length / 3);
            _mesh.AllocVertices();
            _mesh.AllocNormals();
            _mesh.AllocColors();
            _mesh.AllocIndices();
            for (int i = 0; i < from.Vertices.Length; i++)
            {
                var v = from.Vertices[i];
                _mesh.VerticesAs<Vector3>()[i] = v.Position;
                _mesh.NormalsAs<Vector3>()[i] = v.Normal;
                _mesh.ColorsAs<Color>()[i] = Raylib.ColorFromNormalized(v.Color);
            }
            from.Triangles.CopyTo(_mesh.IndicesAs<ushort>());
            // UploadMesh writes the ids of its buffers back into the struct, so it gets the
            // address of the field itself, pinned for the call; a copy would leave the field
            // without them.
            fixed (Raylib_cs.Mesh* m = &_mesh)
                Raylib.UploadMesh(m, false);
            _material = Raylib.LoadMaterialDefault();
            // raylib finds the attributes and matrices by these names, so they can't be renamed
            // freely. The light runs from .6 to 1 and must agree with the engine's, or Run refuses
            // to time the two.
            _material.Shader = Raylib.LoadShaderFromMemory(
                """
                #version 330
                in vec3 vertexPosition; in vec3 vertexNormal; in vec4 vertexColor;
                uniform mat4 mvp; uniform mat4 matModel;
                out vec4 tone;
                void main() {
                  float light = .6 + .4 * max(0., dot(normalize(mat3(matModel) * vertexNormal), normalize(vec3(-.5, .8, -.4))));
                  tone = vec4(vertexColor.rgb * light, vertexColor.a);
                  gl_Position = mvp * vec4(vertexPosition, 1.);
                }
                """,
                "#version 330\nin vec4 tone; out vec4 pixel; void main() { pixel = tone; }"
            );
            // Scaled first and moved after, so that the scale doesn't shrink the distances between
            // tiles. Made once, to keep this work out of the timed frames.
            _places =
            [
                .. Enumerable
                    .Range(0, Columns * Rows)
                    .Select(i => Matrix4x4.Transpose(Matrix4x4.CreateScale(.9f) * Matrix4x4.CreateTranslation(At(i)))),
            ];
        }

        public void Draw()
        {
            Raylib.ClearBackground(Color.Black);
            Rlgl.DrawRenderBatchActive();
            // Put back at the end, since raylib's own batch draws with them.
            var (projection, view) = (Rlgl.GetMatrixProjection(), Rlgl.GetMatrixModelview());
            // This matrix holds view and projection together, so it goes in as the projection and
            // the other becomes the identity; mvp is then the place of the tile followed by this
            // matrix.
            Rlgl.SetMatrixProjection(Matrix4x4.Transpose(_view));
            Rlgl.SetMatrixModelView(Matrix4x4.Identity);
            Rlgl.EnableDepthTest();
            // 0 culls the faces that OpenGL counts as fronts, 1 the backs, which is raylib's usual
            // setting and is restored below.
            Rlgl.SetCullFace(0);
            foreach (var place in _places)
                Raylib.DrawMesh(_mesh, _material, place);
            Rlgl.SetCullFace(1);
            Rlgl.DisableDepthTest();
            Rlgl.SetMatrixProjection(projection);
            Rlgl.SetMatrixModelView(view);
        }
    }
}
