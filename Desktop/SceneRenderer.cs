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
/// follow from far to near, then lines and particles.
/// </summary>
internal sealed unsafe class SceneRenderer(Host host, Uploads uploads)
{
    /// <param name="First">the first corner of its triangles, of which <paramref name="Count"/> are drawn</param>
    private readonly record struct Item(
        MeshRenderer Renderer, Material Material, ShaderProgram Program, long Key, float Distance, int First, int Count);

    private readonly Programs _programs = new(host);
    private readonly LoosePainter _loose = new();
    private readonly List<Item> _solid = [], _clear = [];
    private readonly Matrix4x4[] _parts = new Matrix4x4[32];
    private readonly Dictionary<object, int> _numbers = [];
    private readonly ShadowMap _shadows = new();
    private RenderTarget? _picture;

    public int Draws { get; private set; }
    public int Triangles { get; private set; }

    public void Draw()
    {
        (Draws, Triangles) = (0, 0);
        Card.FreeUnused();
        if (host.Get<Suns>().Current is { } sun) DrawShadows(sun);
        var cameras = host.Get<Cameras>().All;
        int first = 0;
        for (; first < cameras.Count && cameras[first].Target != null; first++) Draw(cameras[first]);
        host.Get<Snapshots>().Run();
        for (; first < cameras.Count; first++) Draw(cameras[first]);
        Finish();
    }

    // ---- one camera

    private void Draw(Camera camera)
    {
        var (low, size) = camera.Area;
        if (size.X < 1 || size.Y < 1) return;
        var through = camera.Target == null && (camera.Finish != null || camera.RenderScale < 1) ? Through(size * camera.RenderScale)
            : camera.Target;
        Gl.glBindFramebuffer(Gl.Framebuffer, through == null ? 0 : Uploads.Target(through));
        var area = through != null && camera.Target == null ? (Low: Vector2.Zero, Size: new Vector2(through.Width, through.Height))
            : (Low: low, Size: size);
        Rlgl.Viewport((int)area.Low.X, (int)area.Low.Y, (int)area.Size.X, (int)area.Size.Y);
        Clear(camera, area.Low, area.Size);

        var view = camera.ViewProjection;
        var eye = camera.Transform.Position;
        _programs.Set(0, new((float)host.Clock.Time, host.Clock.Delta, 0, 0));
        _programs.Set(1, new(eye, 1));
        _programs.Set(2, new(size, 1 / size.X, 1 / size.Y));
        Collect(camera, eye, view);
        Begin();
        foreach (ref readonly var item in CollectionsMarshal.AsSpan(_solid)) Draw(item, view);
        foreach (ref readonly var item in CollectionsMarshal.AsSpan(_clear)) Draw(item, view);
        End();
        DrawLoose(camera, view);
        if (through != null && camera.Target == null) Pass(through, camera.Finish, low, size);
    }

    private static void Clear(Camera camera, Vector2 low, Vector2 size)
    {
        Gl.glDepthMask(1);
        Rlgl.EnableScissorTest();
        Rlgl.Scissor((int)low.X, (int)low.Y, (int)size.X, (int)size.Y);
        if (camera.ClearColor is { } c) Gl.glClearColor(c.X, c.Y, c.Z, c.W);
        Gl.glClear(Gl.DepthBufferBit | (camera.ClearColor != null ? Gl.ColorBufferBit : 0));
        Rlgl.DisableScissorTest();
    }

    private void Collect(Camera camera, Vector3 eye, in Matrix4x4 view)
    {
        _solid.Clear();
        _clear.Clear();
        // they only bring equal things together; kept, they would hold every place that ever stood
        _numbers.Clear();
        var ahead = camera.Transform.Forward;
        var all = host.Get<Renderers>().All;
        var pools = host.Get<Pools>();
        for (int i = 0; i < all.Count; i++)
        {
            var renderer = all[i];
            if (renderer.Mesh == null || (camera.Layers & 1 << renderer.Object.Layer) == 0) continue;
            var (center, radius) = renderer.Bounds;
            if (!IsSeen(center, radius, view, camera)) continue;
            float distance = Vector3.Dot(center - eye, ahead);
            var (middle, half) = renderer.Box;
            if (!pools.Touch(middle, half)) Collect(renderer, distance, false, 0, renderer.Mesh.Triangles.Length);
            else if (renderer.Mesh.Pieces is not { } pieces) Collect(renderer, distance, true, 0, renderer.Mesh.Triangles.Length);
            else for (int first = 0, next; first < pieces.Length; first = next)                    // as many at once as share their light
            {
                bool inPool = IsInPool(pieces[first]);
                for (next = first + 1; next < pieces.Length && IsInPool(pieces[next]) == inPool; next++) { }
                Collect(renderer, distance, inPool, pieces[first].First,
                    pieces[next - 1].First + pieces[next - 1].Count - pieces[first].First);
            }

            bool IsInPool(in MeshPiece piece)
            {
                var (middle, half) = renderer.BoxOf(piece.Middle, piece.Half);
                return pools.Touch(middle, half);
            }
        }
        _solid.Sort(static (a, b) => a.Key.CompareTo(b.Key));
        _clear.Sort(static (a, b) => a.Key != b.Key ? a.Key.CompareTo(b.Key) : b.Distance.CompareTo(a.Distance));
    }

    private void Collect(MeshRenderer renderer, float distance, bool inPool, int first, int count)
    {
        for (int m = 0; m < renderer.Materials.Count; m++)
        {
            var material = renderer.Materials[m];
            var program = _programs.Get(material.Shader, inPool);
            bool clear = material.Blending >= Blending.Transparent;
            long key = clear ? (long)material.Queue << 32
                : ((long)material.Queue + 1000) << 48 | (long)Number(program) << 36 | (long)Number(material) << 20 | (
                uint)Number(renderer.Mesh!) & 0xFFFFF;
            (clear ? _clear : _solid).Add(new(renderer, material, program, key, distance, first, count));
        }
    }

    private int Number(object thing)
    {
        if (_numbers.TryGetValue(thing, out int number)) return number;
        return _numbers[thing] = _numbers.Count;
    }

    /// <summary>Against the sides of the view: a point on a side has |x| = w there.</summary>
    private static bool IsSeen(Vector3 center, float radius, in Matrix4x4 m, Camera camera)
    {
        var c = Vector4.Transform(new Vector4(center, 1), m);
        float x = new Vector3(m.M11, m.M21, m.M31).Length(), y = new Vector3(m.M12, m.M22, m.M32).Length(), w = camera.Orthographic ? 0 : 1;
        return MathF.Abs(c.X) <= c.W + radius * (x + w) && MathF.Abs(c.Y) <= c.W + radius * (y + w)
            && (camera.Orthographic || c.W > -radius);
    }

    private ShaderProgram? _program;
    private Material? _material;
    private MeshBuffer? _mesh;

    private void Begin()
    {
        Rlgl.DrawRenderBatchActive();
        _programs.Upload();
        (_program, _material, _mesh) = (null, null, null);
        Rlgl.EnableDepthTest();
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetCullFace(0);                                  // the library is right-handed: what it takes for a back is our front
        Rlgl.DisableColorBlend();
    }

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
            _material = null;
            Rlgl.EnableShader(program.Id);
            Set(program.View, view);
            BindGlobalTextures(program);
        }
        if (item.Material != _material) Use(program, item.Material);
        var mesh = Uploads.Mesh(item.Renderer.Mesh!);
        if (mesh != _mesh) Rlgl.EnableVertexArray((_mesh = mesh).Array);
        int parts = 1;
        if (item.Renderer.Parts is { } carried)
        {
            parts = Math.Min(carried.Length, _parts.Length);
            for (int i = 0; i < parts; i++) _parts[i] = carried[i].Matrix;
        }
        else _parts[0] = item.Renderer.Transform.Matrix;
        fixed (Matrix4x4* m = _parts) Gl.glUniformMatrix4fv(program.Parts, parts, 0, (float*)m);
        Rlgl.DrawVertexArrayElements(item.First, item.Count, null);
        Draws++;
        Triangles += item.Count / 3;
    }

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
            Rlgl.EnableTexture(material.Textures.TryGetValue(name, out var texture) ? uploads.Texture(texture)
                : Rlgl.GetTextureIdDefault());
            Gl.glUniform1i(place, unit);
        }
        Rlgl.ActiveTextureSlot(0);
        if (material.BothSides) Rlgl.DisableBackfaceCulling(); else Rlgl.EnableBackfaceCulling();
        if (material.TestsDepth) Rlgl.EnableDepthTest(); else Rlgl.DisableDepthTest();
        Gl.glDepthMask(material.WritesDepth && material.Blending < Blending.Transparent ? (byte)1 : (byte)0);
        if (material.Blending < Blending.Transparent) { Rlgl.DisableColorBlend(); return; }
        Rlgl.EnableColorBlend();
        // not through the library: it would draw its own batch first and leave our shader
        Gl.glBlendFunc(Gl.SourceAlpha, material.Blending == Blending.Additive ? Gl.One : Gl.OneMinusSourceAlpha);
    }

    private void BindGlobalTextures(ShaderProgram program)
    {
        var textures = host.Get<Globals>().Textures;
        foreach (var (name, unit) in program.GlobalTextures)
        {
            Rlgl.ActiveTextureSlot(unit);
            Rlgl.EnableTexture(name == "_GShadowMap" ? _shadows.Texture : textures.TryGetValue(name, out var texture)
                ? uploads.Texture(texture) : Rlgl.GetTextureIdDefault());
        }
        Rlgl.ActiveTextureSlot(0);
    }

    private static void Set(int at, Matrix4x4 matrix) => Gl.glUniformMatrix4fv(at, 1, 0, (float*)&matrix);

    private void DrawLoose(Camera camera, in Matrix4x4 view)
    {
        var all = host.Get<Renderers>().Loose;
        if (all.Count == 0) return;
        _loose.Begin(view);
        for (int i = 0; i < all.Count; i++) if ((camera.Layers & 1 << all[i].Object.Layer) != 0) all[i].Draw(_loose, camera);
        _loose.End();
    }

    // ---- the sun's shadows

    private void DrawShadows(Sun sun)
    {
        var all = host.Get<Renderers>();
        all.Settle();
        var view = sun.Matrix;
        _shadows.Prepare(sun.Texels);
        var globals = host.Get<Globals>();
        globals.Set("_GSun", Engine.Space.Normalize(sun.Towards));
        var columns = Matrix4x4.Transpose(view);
        globals["_GSunMatrix0"] = new(columns.M11, columns.M12, columns.M13, columns.M14);
        globals["_GSunMatrix1"] = new(columns.M21, columns.M22, columns.M23, columns.M24);
        globals["_GSunMatrix2"] = new(columns.M31, columns.M32, columns.M33, columns.M34);
        if (_shadows.BeginStill((all.Version, sun.Layers), view)) DrawCasters(all.All, view, sun.Layers, moving: false);
        _shadows.BeginMoving();
        DrawCasters(all.All, view, sun.Layers, moving: true);
        _shadows.End();
    }

    private void DrawCasters(IReadOnlyList<MeshRenderer> all, in Matrix4x4 view, int layers, bool moving)
    {
        var program = _programs.Get(Shadow.Shader);
        Begin();
        Gl.glEnable(Gl.PolygonOffsetFill);
        Gl.glPolygonOffset(1.6f, 2);
        for (int i = 0; i < all.Count; i++)
        {
            var renderer = all[i];
            if (renderer.IsMoving != moving || !renderer.CastsShadow || renderer.Mesh == null || renderer.Materials.Count == 0
                || (layers & 1 << renderer.Object.Layer) == 0) continue;
            var material = renderer.Materials[0];
            if (material.CastsShadow && material.Blending < Blending.Transparent)
                Draw(new Item(renderer, Shadow, program, 0, 0, 0, renderer.Mesh.Triangles.Length), view);
        }
        Gl.glDisable(Gl.PolygonOffsetFill);
        End();
    }

    private static readonly Material Shadow = new("shadow") { BothSides = true };

    // ---- through a texture onto the screen

    private RenderTarget Through(Vector2 size)
    {
        int width = Math.Max(1, (int)size.X), height = Math.Max(1, (int)size.Y);
        if (_picture is { } p && p.Width == width && p.Height == height) return p;
        if (_picture != null) Uploads.Free(_picture);
        return _picture = new RenderTarget("Picture", width, height);
    }

    private static readonly Material Plain = new("plain") { TestsDepth = false, WritesDepth = false, BothSides = true };
    private static readonly Mesh Sheet = new("Sheet",
        [new(new(-1, -1, 0), default, Vector4.One, new(0, 0)), new(new(1, -1, 0), default, Vector4.One, new(1, 0)),
        new(new(1, 1, 0), default, Vector4.One, new(1, 1)), new(new(-1, 1, 0), default, Vector4.One, new(0, 1))],
        [0, 1, 2, 0, 2, 3]);

    /// <summary>Draws a texture over a part of the screen through a material.</summary>
    private void Pass(RenderTarget from, Material? material, Vector2 low, Vector2 size)
    {
        Gl.glBindFramebuffer(Gl.Framebuffer, 0);
        Rlgl.Viewport((int)low.X, (int)low.Y, (int)size.X, (int)size.Y);
        Blit(from.Texture, material ?? Plain);
    }

    /// <summary>Draws one texture into another through a material, for example a blur.</summary>
    public void Copy(Engine.Rendering.Texture from, RenderTarget to, Material? material)
    {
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
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthTest();
        Gl.glDepthMask(0);
        Rlgl.DisableColorBlend();
        Rlgl.ActiveTextureSlot(program.Textures.Count);
        Rlgl.EnableTexture(uploads.Texture(from));
        Gl.glUniform1i(program.Source, program.Textures.Count);
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableVertexArray(Uploads.Mesh(Sheet).Array);
        Rlgl.DrawVertexArrayElements(0, 6, null);
        End();
    }

    private void Finish()
    {
        Gl.glBindFramebuffer(Gl.Framebuffer, 0);
        var size = host.Get<Application>().Size;
        Rlgl.Viewport(0, 0, (int)size.X, (int)size.Y);
    }
}
