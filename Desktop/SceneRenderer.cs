/*
 * Draws one whole frame: the sun's shadow map, the cameras that draw into textures, the snapshots,
 * then the other cameras. For each camera Collect sorts what it sees into solid, clear and glass
 * items and builds a signature of what stands still; if that has stayed alike long enough,
 * CopyStill supplies the still part and the rest is drawn over it. All drawing of items lies
 * between Begin and End, which reset the remembered program, material and mesh and the state of
 * the card. The item lists, the signature and the chosen shadow texture are shared and belong to
 * the camera being drawn.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Raylib_cs;
using Camera = Quarrymoor.Engine.Rendering.Camera;
using Material = Quarrymoor.Engine.Rendering.Material;
using Mesh = Quarrymoor.Engine.Rendering.Mesh;

namespace Quarrymoor.Desktop;

/// <summary>
/// Draws the world: the sun's shadow map, then each camera. What a camera sees is sorted by shader, material and mesh and
/// drawn one by one, which costs less than the library's own call and keeps every tile a thing of its own. Transparent things
/// follow from far to near, then lines and particles, then glass. While a camera rests, what stands still before it is copied
/// and not drawn: see <see cref="KeptPicture"/>.
/// </summary>
internal sealed unsafe class SceneRenderer(Host host, Uploads uploads)
{
    /// <param name="First">the first corner of its triangles, of which <paramref name="Count"/> are drawn</param>
    internal readonly record struct Item(
        MeshRenderer Renderer,
        Material Material,
        ShaderProgram Program,
        long Key,
        float Distance,
        int First,
        int Count,
        Share Share
    );

    /// <summary>What is kept; what is kept, but a shadow moves over it; what is drawn every frame.</summary>
    internal enum Share
    {
        Still,
        /// <summary>
        /// Stands in the kept picture with the still shadows alone, and is drawn over it every
        /// frame with the full shadow map. Both have the same depth, which raylib's depth test lets
        /// through.
        /// </summary>
        Shaded,
        Living,
    }

    /// <summary>What lies on a thing, or on a part of it.</summary>
    [Flags]
    private enum Touch
    {
        /// <summary>
        /// The values 0, 1 and 2 come from the order, and both touches together are 3. A further
        /// flag would need an explicit 4.
        /// </summary>
        None,
        Pool,
        MovingShadow,
    }

    /// <summary>Steps a second of what drifts.</summary>
    private const float DriftSteps = 4;

    private readonly Programs _programs = new(host);
    private readonly LoosePainter _loose = new();
    private readonly List<Item> _solid = [],
        _clear = [],
        _glass = [];
    /// <summary>
    /// As long as the array Parts[32] in the vertex shader; the two must change together.
    /// </summary>
    private readonly Matrix4x4[] _parts = new Matrix4x4[32];
    private readonly Dictionary<object, int> _numbers = [];
    private readonly ShadowMap _shadows = new();
    /// <summary>
    /// It knows one camera at a time; a call for another starts its count of like frames anew.
    /// </summary>
    private readonly KeptPicture _kept = new();
    private readonly MovingShadows _movingShadows = new();
    private Signature _signature;
    private uint _shadow;
    /// <summary>
    /// Goes up whenever a texture may have been drawn into. It is part of the signature, so a kept
    /// picture that might show such a texture is given up.
    /// </summary>
    private int _copies;
    private RenderTarget? _picture;

    /// <summary>Copies what stands still; without it every frame is drawn in full.</summary>
    public bool Keeps { get; set; } = true;

    /// <summary>What the last camera saw, in the order of drawing.</summary>
    internal IEnumerable<Item> Seen => _solid.Concat(_clear).Concat(_glass);
    /// <summary>
    /// Counts shadows too, and glass twice for its two rounds, but not the sheets that Blit draws.
    /// </summary>
    public int Draws { get; private set; }
    public int Triangles { get; private set; }

    /// <summary>
    /// Once a frame. Cameras with a target must stand first in the list, since the first loop ends
    /// at the first one without.
    /// </summary>
    public void Draw()
    {
        (Draws, Triangles) = (0, 0);
        // Finalizers such as that of ShaderProgram merely hand in their ids, as they run on a
        // thread that has no graphics context. So this belongs on the thread that draws.
        Card.FreeUnused();
        host.Get<Renderers>().Settle();
        if (host.Get<Suns>().Current is { } sun)
            DrawShadows(sun);
        var cameras = host.Get<Cameras>().All;
        int first = 0;
        for (; first < cameras.Count && cameras[first].Target != null; first++)
            Draw(cameras[first]);
        host.Get<Snapshots>().Run();
        // Here first is still the number of cameras with a target. While there is even one, the
        // signature differs every frame and no picture holds.
        _copies += first; // what they drew may be seen by others
        for (; first < cameras.Count; first++)
            Draw(cameras[first]);
        // After the last camera, because it frees the picture if no camera has asked for it since
        // the last call.
        if (Keeps)
            _kept.Settle();
        Finish();
    }

    // ---- one camera

    private void Draw(Camera camera)
    {
        var (low, size) = camera.Area;
        if (size.X < 1 || size.Y < 1)
            return;
        // A finish needs the picture as a texture, and so does a smaller scale: at .5 an area of
        // 1920 by 1080 is drawn as 960 by 540 and then stretched over its place.
        bool passes = camera.Target == null && (camera.Finish != null || camera.RenderScale < 1);
        var through = passes ? Through(size * camera.RenderScale) : camera.Target;
        var area = passes ? (Low: Vector2.Zero, Size: new Vector2(through!.Width, through.Height)) : (Low: low, Size: size);
        var view = camera.ViewProjection;
        var eye = camera.Transform.Position;
        // At 4 steps a second a time of 10.6 becomes 42.4, then 42, then 10.5. The kept picture is
        // redrawn when this value changes, not at every frame.
        float time = (float)host.Clock.Time,
            drift = MathF.Floor(time * DriftSteps) / DriftSteps;
        // The numbers are places in Programs.BuiltIn and must follow its order. Begin brings the
        // values to the card, so they are set before it.
        _programs.Set(0, new(time, host.Clock.Delta, 0, 0));
        _programs.Set(1, new(eye, 1));
        _programs.Set(2, new(size, 1 / size.X, 1 / size.Y));
        _programs.Set(3, new(time, 0, 0, 0));
        _programs.Set(4, new(drift, 0, 0, 0));
        // Telling still from living costs work, so it is done when this frame may hold. A new
        // signature counts 0, the next two frames 1 and 2, and the fourth is the first that can be
        // copied.
        Collect(camera, eye, view, Keeps && passes && _kept.MayHold);
        Rlgl.Viewport((int)area.Low.X, (int)area.Low.Y, (int)area.Size.X, (int)area.Size.Y);
        _signature.Add((ulong)area.Size.X << 32 | (uint)area.Size.Y);
        // Without a clear colour the picture also depends on what the target held before, so it is
        // not kept. The size has joined the signature just above, and a resized picture starts
        // anew.
        bool holds = Keeps && passes && camera.ClearColor != null && _kept.Holds(camera, _signature.Value);
        if (holds)
            CopyStill(camera, through!, view, drift);
        else
        {
            Gl.glBindFramebuffer(Gl.Framebuffer, through == null ? 0 : Uploads.Target(through));
            Clear(camera, area.Low, area.Size);
        }
        // CopyStill may have left the still shadows here. Begin forgets the program, so the next
        // draw binds this texture afresh.
        _shadow = _shadows.Texture;
        Begin();
        foreach (ref readonly var item in CollectionsMarshal.AsSpan(_solid))
            if (!holds || item.Share != Share.Still)
                Draw(item, view);
        foreach (ref readonly var item in CollectionsMarshal.AsSpan(_clear))
            Draw(item, view);
        End();
        DrawLoose(camera, view);
        // Glass writes depth, so it comes last: earlier it would hide the particles and clear
        // things behind it.
        DrawGlass(view);
        if (passes)
            Pass(through!, camera.Finish, low, size);
    }

    /// <summary>
    /// Redraws the kept picture if its size, its drift or the signature is new, then copies it into
    /// the camera's picture. The viewport set by Draw fits both, as they are equally large.
    /// </summary>
    private void CopyStill(Camera camera, RenderTarget to, in Matrix4x4 view, float drift)
    {
        if (_kept.Begin(to.Width, to.Height, drift))
        {
            Clear(camera, Vector2.Zero, new(to.Width, to.Height));
            _shadow = _shadows.Still;
            Begin();
            foreach (ref readonly var item in CollectionsMarshal.AsSpan(_solid))
                if (item.Share != Share.Living)
                    Draw(item, view);
            End();
        }
        // Depth is copied with the colour, so what moves is still hidden by what stands in front
        // of it.
        _kept.CopyTo(to);
    }

    private static void Clear(Camera camera, Vector2 low, Vector2 size)
    {
        // Clearing obeys the depth mask and the scissor: with the mask off the old depth would
        // stay, and without the scissor the areas of other cameras would be wiped.
        Gl.glDepthMask(1);
        Rlgl.EnableScissorTest();
        Rlgl.Scissor((int)low.X, (int)low.Y, (int)size.X, (int)size.Y);
        if (camera.ClearColor is { } c)
            Gl.glClearColor(c.X, c.Y, c.Z, c.W);
        Gl.glClear(Gl.DepthBufferBit | (camera.ClearColor != null ? Gl.ColorBufferBit : 0));
        Rlgl.DisableScissorTest();
    }

    /// <param name="keeps">its picture may be kept, so what stands still is told from what does not</param>
    private void Collect(Camera camera, Vector3 eye, in Matrix4x4 view, bool keeps)
    {
        _solid.Clear();
        _clear.Clear();
        _glass.Clear();
        // they only bring equal things together; kept, they would hold every place that ever stood
        _numbers.Clear();
        var ahead = camera.Transform.Forward;
        var all = host.Get<Renderers>().All;
        var pools = host.Get<Pools>();
        // Without a sun given it finds no casters, so meshes are not cut up for moving shadows
        // when nothing is to be kept.
        _movingShadows.Find(all, keeps ? host.Get<Suns>().Current : null);
        _signature = default;
        _signature.Add(host, camera, view);
        _signature.Add((ulong)_copies);
        for (int i = 0; i < all.Count; i++)
        {
            var renderer = all[i];
            if (renderer.Mesh == null || (camera.Layers & 1 << renderer.Object.Layer) == 0)
                continue;
            var (center, radius) = renderer.Bounds;
            if (!IsSeen(center, radius, view, camera))
                continue;
            // Measured along the view, not straight from the eye, so things in one plane parallel
            // to the screen are equally far.
            float distance = Vector3.Dot(center - eye, ahead);
            // What moves or changes is drawn every frame anyway; in the signature it would keep
            // any picture from holding.
            if (!renderer.IsMoving && !renderer.IsChanging)
                _signature.Add(renderer);
            // The box of the whole is asked first, and the pieces are looked at when something
            // touches it.
            var touch = On(renderer.Box);
            if (touch == Touch.None || renderer.Mesh.Pieces is not { } pieces)
                Collect(renderer, distance, touch, 0, renderer.Mesh.Triangles.Length, keeps);
            else
                for (int first = 0, next; first < pieces.Length; first = next) // as many at once as share their light
                {
                    touch = OnPiece(pieces[first]);
                    // If five pieces have none, none, pool, pool, none, the runs are 0 to 1, 2 to
                    // 3 and 4, so three draws.
                    for (next = first + 1; next < pieces.Length && OnPiece(pieces[next]) == touch; next++) { }
                    // The count runs from the start of the first piece to the end of the last: 30
                    // with 12 corners and 42 with 6 give 42 + 6 - 30 = 18. Pieces must therefore
                    // follow one another without gaps.
                    Collect(
                        renderer,
                        distance,
                        touch,
                        pieces[first].First,
                        pieces[next - 1].First + pieces[next - 1].Count - pieces[first].First,
                        keeps
                    );
                }

            Touch OnPiece(in MeshPiece piece) => On(renderer.BoxOf(piece.Middle, piece.Half));
        }
        _solid.Sort(static (a, b) => a.Key.CompareTo(b.Key));
        // The queue decides first; within it the farther comes first, since blending needs what
        // lies behind to be there already.
        _clear.Sort(static (a, b) => a.Key != b.Key ? a.Key.CompareTo(b.Key) : b.Distance.CompareTo(a.Distance));

        Touch On((Vector3 Middle, Vector3 Half) box) =>
            (pools.Touch(box.Middle, box.Half) ? Touch.Pool : Touch.None)
            | (_movingShadows.Touch(box.Middle, box.Half) ? Touch.MovingShadow : Touch.None);
    }

    private void Collect(MeshRenderer renderer, float distance, Touch touch, int first, int count, bool keeps)
    {
        for (int m = 0; m < renderer.Materials.Count; m++)
        {
            var material = renderer.Materials[m];
            // What a pool of light touches gets the shader with the pool feature, or the plain one
            // if its text does not know that feature.
            var program = _programs.Get(material.Shader, (touch & Touch.Pool) != 0);
            bool clear = material.Blending >= Blending.Transparent;
            // Clear things carry just their queue. For solid ones the queue stands on top, then 12
            // bits for the program, 16 for the material and 20 for the mesh, so sorting puts
            // together what needs the fewest changes on the card. Numbers too large for their bits
            // would run into the field above.
            long key = clear
                ? (long)material.Queue << 32
                : ((long)material.Queue + 1000) << 48
                    | (long)Number(program) << 36
                    | (long)Number(material) << 20
                    | (uint)Number(renderer.Mesh!) & 0xFFFFF;
            // Still is a mere default unless keeps is set. A frame cannot hold without it, because
            // Holds needs the same count that MayHold looked at, so then everything is drawn
            // whatever its share.
            var item = new Item(renderer, material, program, key, distance, first, count, Share.Still);
            if (material.Blending == Blending.Glass)
                _glass.Add(item);
            else if (clear)
                _clear.Add(item);
            else if (!keeps)
                _solid.Add(item);
            else
                AddShares(item, shaded: program.TakesShadows && (touch & Touch.MovingShadow) != 0);
        }
    }

    private void AddShares(in Item item, bool shaded)
    {
        var (renderer, material, program) = (item.Renderer, item.Material, item.Program);
        // What does not test or write depth cannot be put in its place by a copied depth; it has
        // to be drawn in its turn.
        bool lives = renderer.IsMoving || renderer.IsChanging || program.Lives || !material.TestsDepth || !material.WritesDepth;
        // Corners before Firm do not sway. With Firm 60, an item from 30 with 90 corners has 30
        // still ones, and the other 60 live. The clamp gives 0 or the whole count where Firm lies
        // outside the item.
        int still =
            lives ? 0
            : program.Sways ? Math.Clamp(renderer.Mesh!.Firm - item.First, 0, item.Count)
            : item.Count;
        if (still > 0)
            _solid.Add(item with { Count = still, Share = shaded ? Share.Shaded : Share.Still });
        if (still < item.Count)
            _solid.Add(item with { First = item.First + still, Count = item.Count - still, Share = Share.Living });
    }

    private int Number(object thing)
    {
        if (_numbers.TryGetValue(thing, out int number))
            return number;
        // The count is read before the entry is made, so the first thing gets 0. Programs,
        // materials and meshes share one row of numbers.
        return _numbers[thing] = _numbers.Count;
    }

    /// <summary>Against the sides of the view: a point on a side has |x| = w there.</summary>
    private static bool IsSeen(Vector3 center, float radius, in Matrix4x4 m, Camera camera)
    {
        // The lengths of the matrix columns tell how fast x and y grow for each unit moved, and so
        // how far a radius reaches beyond a side. With W 10, radius 1 and x 1.5 the limit is 10 +
        // 1 * (1.5 + 1) = 12.5. Some things just outside pass, and the far end is not tested.
        var c = Vector4.Transform(new Vector4(center, 1), m);
        float x = new Vector3(m.M11, m.M21, m.M31).Length(),
            y = new Vector3(m.M12, m.M22, m.M32).Length(),
            w = camera.Orthographic ? 0 : 1;
        return MathF.Abs(c.X) <= c.W + radius * (x + w)
            && MathF.Abs(c.Y) <= c.W + radius * (y + w)
            && (camera.Orthographic || c.W > -radius);
    }

    /// <summary>
    /// What the card has at present, to spare repeated changes. It holds true between Begin and
    /// End, as others change the card in between.
    /// </summary>
    private ShaderProgram? _program;
    private Material? _material;
    private MeshBuffer? _mesh;

    private void Begin()
    {
        // The library's waiting batch goes out first, or it would be drawn later with the state
        // set here.
        Rlgl.DrawRenderBatchActive();
        _programs.Upload();
        _program = null;
        _material = null;
        _mesh = null;
        Rlgl.EnableDepthTest();
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetCullFace(0); // the library is right-handed: what it takes for a back is our front
        Rlgl.DisableColorBlend();
    }

    /// <summary>
    /// Puts back the state that the library's own drawing expects. The blend function was set
    /// behind its back in Use, so it is restored the same way.
    /// </summary>
    private static void End()
    {
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.SetCullFace(1);
        Rlgl.EnableColorBlend();
        Gl.glBlendFunc(Gl.SourceAlpha, Gl.OneMinusSourceAlpha);
        Rlgl.DisableDepthTest();
        Gl.glDepthMask(1);
        Rlgl.ActiveTextureSlot(0);
    }

    private void Draw(in Item item, in Matrix4x4 view)
    {
        var program = item.Program;
        if (program != _program)
        {
            _program = program;
            // Values and sampler places belong to a program, so the same material must be set
            // again for a new one.
            _material = null;
            Rlgl.EnableShader(program.Id);
            Set(program.View, view);
            BindGlobalTextures(program);
        }
        if (item.Material != _material)
            Use(program, item.Material);
        var mesh = Uploads.Mesh(item.Renderer.Mesh!);
        if (mesh != _mesh)
            Rlgl.EnableVertexArray((_mesh = mesh).Array);
        int parts = 1;
        if (item.Renderer.Parts is { } carried)
        {
            // More matrices than the shader has room for are not sent: of 40 parts 32 go.
            parts = Math.Min(carried.Length, _parts.Length);
            for (int i = 0; i < parts; i++)
                _parts[i] = carried[i].Matrix;
        }
        else
            _parts[0] = item.Renderer.Transform.Matrix;
        fixed (Matrix4x4* m = _parts)
            Gl.glUniformMatrix4fv(program.Parts, parts, 0, (float*)m);
        Rlgl.DrawVertexArrayElements(item.First, item.Count, null);
        Draws++;
        Triangles += item.Count / 3;
    }

    /// <summary>
    /// The program must be in use already, since the values go to whichever is. Its own textures
    /// take units from 0 upward, while the global ones come down from 15.
    /// </summary>
    private void Use(ShaderProgram program, Material material)
    {
        _material = material;
        foreach (var (name, place) in program.Values)
        {
            var value = material[name];
            Gl.glUniform4f(place, value.X, value.Y, value.Z, value.W);
        }
        for (int unit = 0; unit < program.Textures.Count; unit++)
        {
            var (name, place) = program.Textures[unit];
            Rlgl.ActiveTextureSlot(unit);
            Rlgl.EnableTexture(
                material.Textures.TryGetValue(name, out var texture) ? uploads.Texture(texture) : Rlgl.GetTextureIdDefault()
            );
            Gl.glUniform1i(place, unit);
        }
        Rlgl.ActiveTextureSlot(0);
        if (material.BothSides)
            Rlgl.DisableBackfaceCulling();
        else
            Rlgl.EnableBackfaceCulling();
        if (material.TestsDepth)
            Rlgl.EnableDepthTest();
        else
            Rlgl.DisableDepthTest();
        // Glass blends and yet writes depth, which its first round in DrawGlass relies on.
        bool hides = material.WritesDepth && material.Blending is < Blending.Transparent or Blending.Glass;
        Gl.glDepthMask(hides ? (byte)1 : (byte)0);
        if (material.Blending < Blending.Transparent)
        {
            Rlgl.DisableColorBlend();
            return;
        }
        Rlgl.EnableColorBlend();
        // not through the library: it would draw its own batch first and leave our shader
        Gl.glBlendFunc(Gl.SourceAlpha, material.Blending == Blending.Additive ? Gl.One : Gl.OneMinusSourceAlpha);
    }

    internal void BindGlobalTextures(ShaderProgram program)
    {
        var textures = host.Get<Globals>().Textures;
        foreach (var (name, unit) in program.GlobalTextures)
        {
            Rlgl.ActiveTextureSlot(unit);
            // The shadow map comes from the field, not from the globals, because the kept picture
            // is drawn with the still shadows and all else with the full map.
            Rlgl.EnableTexture(
                name == "_GShadowMap" ? _shadow
                : textures.TryGetValue(name, out var texture) ? uploads.Texture(texture)
                : Rlgl.GetTextureIdDefault()
            );
        }
        Rlgl.ActiveTextureSlot(0);
    }

    /// <summary>
    /// System.Numerics stores rows for vectors on the left; the shader reads the same numbers as
    /// columns for vectors on the right. So nothing is turned round, and the third argument stays
    /// 0.
    /// </summary>
    private static void Set(int at, Matrix4x4 matrix) => Gl.glUniformMatrix4fv(at, 1, 0, (float*)&matrix);

    private void DrawLoose(Camera camera, in Matrix4x4 view)
    {
        var all = host.Get<Renderers>().Loose;
        if (all.Count == 0)
            return;
        _loose.Begin(view);
        for (int i = 0; i < all.Count; i++)
            if ((camera.Layers & 1 << all[i].Object.Layer) != 0)
                all[i].Draw(_loose, camera);
        _loose.End();
    }

    /// <summary>Its near side is found first: only that has a colour.</summary>
    private void DrawGlass(in Matrix4x4 view)
    {
        if (_glass.Count == 0)
            return;
        Begin();
        // Round 0 writes depth alone; in round 1 just the nearest surface still passes the test
        // and gets its colour. The last round also leaves the colour mask open for whatever
        // follows.
        for (byte color = 0; color <= 1; color++)
        {
            Gl.glColorMask(color, color, color, color);
            foreach (ref readonly var item in CollectionsMarshal.AsSpan(_glass))
                Draw(item, view);
        }
        End();
    }

    // ---- the sun's shadows

    private void DrawShadows(Sun sun)
    {
        var all = host.Get<Renderers>();
        var view = sun.Matrix;
        _shadows.Prepare(sun.Texels);
        var globals = host.Get<Globals>();
        globals.Set("_GSun", Engine.Space.Normalize(sun.Towards));
        // Turned round, each row holds what makes one coordinate, so a shader gets it as the dot
        // product of one vec4 with the point and 1.
        var columns = Matrix4x4.Transpose(view);
        globals["_GSunMatrix0"] = new(columns.M11, columns.M12, columns.M13, columns.M14);
        globals["_GSunMatrix1"] = new(columns.M21, columns.M22, columns.M23, columns.M24);
        globals["_GSunMatrix2"] = new(columns.M31, columns.M32, columns.M33, columns.M34);
        // Still casters are drawn again when the shadow map asks for it, given the version of the
        // renderers, the sun's layers and its matrix; moving ones follow every frame.
        if (_shadows.BeginStill((all.Version, sun.Layers), view))
            DrawCasters(all.All, view, sun.Layers, moving: false);
        _shadows.BeginMoving();
        DrawCasters(all.All, view, sun.Layers, moving: true);
        _shadows.End();
    }

    private void DrawCasters(IReadOnlyList<MeshRenderer> all, in Matrix4x4 view, int layers, bool moving)
    {
        var program = _programs.Get(Shadow.Shader);
        Begin();
        Gl.glEnable(Gl.PolygonOffsetFill);
        // Pushes the depths a little away from the light, more on steep slopes. Without it lit
        // surfaces would throw striped shadows on themselves.
        Gl.glPolygonOffset(1.6f, 2);
        for (int i = 0; i < all.Count; i++)
        {
            var renderer = all[i];
            if (renderer.IsMoving == moving && MovingShadows.Casts(renderer, layers))
                Draw(new Item(renderer, Shadow, program, 0, 0, 0, renderer.Mesh!.Triangles.Length, Share.Living), view);
        }
        Gl.glDisable(Gl.PolygonOffsetFill);
        End();
    }

    /// <summary>
    /// Stands in for a thing's own materials in the shadow map. Both sides count, so an open mesh
    /// throws its shadow whichever way it faces the light.
    /// </summary>
    private static readonly Material Shadow = new("shadow") { BothSides = true };

    // ---- through a texture onto the screen

    private RenderTarget Through(Vector2 size)
    {
        // Fractions are cut off, so 640.5 becomes 640, and a tiny area still gets one pixel.
        int width = Math.Max(1, (int)size.X),
            height = Math.Max(1, (int)size.Y);
        if (_picture is { } p && p.Width == width && p.Height == height)
            return p;
        // One picture serves all cameras in turn, so each must have passed it on before the next
        // asks. Another size frees the old one.
        if (_picture != null)
            Uploads.Free(_picture);
        return _picture = new RenderTarget("Picture", width, height);
    }

    private static readonly Material Plain = new("plain")
    {
        TestsDepth = false,
        WritesDepth = false,
        BothSides = true,
    };
    /// <summary>
    /// Its corners run from -1 to 1, the whole viewport in clip space; Blit sends no matrices for
    /// it.
    /// </summary>
    private static readonly Mesh Sheet = new(
        "Sheet",
        [
            new(new(-1, -1, 0), default, Vector4.One, new(0, 0)),
            new(new(1, -1, 0), default, Vector4.One, new(1, 0)),
            new(new(1, 1, 0), default, Vector4.One, new(1, 1)),
            new(new(-1, 1, 0), default, Vector4.One, new(0, 1)),
        ],
        [0, 1, 2, 0, 2, 3]
    );

    /// <summary>Draws a texture over a part of the screen through a material.</summary>
    internal void Pass(RenderTarget from, Material? material, Vector2 low, Vector2 size)
    {
        Gl.glBindFramebuffer(Gl.Framebuffer, 0);
        Rlgl.Viewport((int)low.X, (int)low.Y, (int)size.X, (int)size.Y);
        Blit(from.Texture, material ?? Plain);
    }

    /// <summary>Draws one texture into another through a material, for example a blur.</summary>
    public void Copy(Engine.Rendering.Texture from, RenderTarget to, Material? material)
    {
        // The texture has new content, so a kept picture that may show it must not hold.
        _copies++;
        Gl.glBindFramebuffer(Gl.Framebuffer, Uploads.Target(to));
        Rlgl.Viewport(0, 0, to.Width, to.Height);
        Blit(from, material ?? Plain);
        Gl.glBindFramebuffer(Gl.Framebuffer, 0);
    }

    private void Blit(Engine.Rendering.Texture from, Material material)
    {
        Begin();
        var program = _programs.Get(material.Shader);
        Rlgl.EnableShader(program.Id);
        BindGlobalTextures(program);
        Use(program, material);
        // Use has just followed the material's wishes; a sheet over the whole viewport needs none
        // of these, so they are overruled after it.
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthTest();
        Gl.glDepthMask(0);
        Rlgl.DisableColorBlend();
        // The source takes the first unit after the material's textures: with two of them, on 0
        // and 1, it gets 2.
        Rlgl.ActiveTextureSlot(program.Textures.Count);
        Rlgl.EnableTexture(uploads.Texture(from));
        Gl.glUniform1i(program.Source, program.Textures.Count);
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableVertexArray(Uploads.Mesh(Sheet).Array);
        Rlgl.DrawVertexArrayElements(0, 6, null);
        End();
    }

    /// <summary>
    /// Leaves the window bound and its full size as viewport for whoever draws next.
    /// </summary>
    private void Finish()
    {
        Gl.glBindFramebuffer(Gl.Framebuffer, 0);
        var size = host.Get<Application>().Size;
        Rlgl.Viewport(0, 0, (int)size.X, (int)size.Y);
    }
}
