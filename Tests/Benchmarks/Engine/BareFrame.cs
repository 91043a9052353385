/*
 * Draws what a SceneRenderer has just drawn again with raylib's DrawMesh, as a yardstick. The
 * constructor turns each item in Seen into a Thing with mesh, material and matrices ready, so the
 * scene must have been drawn before; what appears or moves later isn't followed. Draw goes through
 * the things in that order, reads the material values afresh and ends with the camera's finish.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Quarrymoor.Desktop;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Raylib_cs;
using Camera = Quarrymoor.Engine.Rendering.Camera;
using Mesh = Quarrymoor.Engine.Rendering.Mesh;

namespace Quarrymoor.Benchmarks.Engine;

/// <summary>
/// The world as the window has just drawn it, once more by the library's own call for meshes: the same triangles, shaders, values and
/// textures, and the same finish. Shadow map, interface, lines and particles are left out, so it is never treated worse than ours.
/// </summary>
internal sealed unsafe class BareFrame
{
    /// <summary>
    /// Places holds one matrix for each part, or a single one. Kept keeps the engine's mesh
    /// reachable for as long as the Thing that uses its uploaded array.
    /// </summary>
    private sealed record Thing(SceneRenderer.Item Item, Raylib_cs.Mesh Mesh, Raylib_cs.Material Material, Matrix4x4[] Places, object Kept);

    private readonly SceneRenderer _scene;
    private readonly Uploads _uploads;
    private readonly Camera _camera;
    private readonly RenderTarget _picture;
    private readonly Thing[] _things;

    public BareFrame(Host host, SceneRenderer scene)
    {
        _scene = scene;
        _uploads = new(host);
        _camera = host.Get<Cameras>().Main!;
        _picture = new("Bare", (int)_camera.TargetSize.X, (int)_camera.TargetSize.Y);
        _things = [.. scene.Seen.Select(Make)];
    }

    private Thing Make(SceneRenderer.Item item)
    {
        var (renderer, program) = (item.Renderer, item.Program);
        // the call always begins with the first triangle
        var mesh = new Mesh(
            "Bare",
            renderer.Mesh!.Vertices,
            renderer.Mesh.Triangles[item.First..(item.First + item.Count)],
            renderer.Mesh.Parts
        );
        var material = Raylib.LoadMaterialDefault();
        material.Shader = new() { Id = program.Id, Locs = (int*)NativeMemory.Alloc(32, sizeof(int)) };
        // DrawMesh skips a location of -1, and fresh native memory may hold anything, so the whole
        // table is filled before the entries in use are set.
        new Span<int>(material.Shader.Locs, 32).Fill(-1);
        // DrawMesh writes the model matrix to this place, which makes it the first entry of the
        // parts.
        material.Shader.Locs[(int)ShaderLocationIndex.MatrixModel] = program.Parts;
        // The default material brings a white texture in map 0; with id 0 DrawMesh leaves the map
        // alone if the program has no textures.
        material.Maps[0].Texture.Id = 0;
        for (int i = 0; i < program.Textures.Count; i++)
        {
            var (name, place) = program.Textures[i];
            material.Shader.Locs[(int)ShaderLocationIndex.MapAlbedo + i] = place;
            material.Maps[i].Texture.Id = item.Material.Textures.TryGetValue(name, out var t)
                ? _uploads.Texture(t)
                : Rlgl.GetTextureIdDefault();
        }
        // raylib wants the translation in the last column, System.Numerics has it in the last row,
        // hence the transposing below.
        Matrix4x4[] places = renderer.Parts == null ? [renderer.Transform.Matrix] : [.. renderer.Parts.Select(static p => p.Matrix)];
        // DrawMesh only tests Indices for null, to choose drawing by index; with a vertex array it
        // doesn't follow the pointer, so 1 will do.
        return new(
            item,
            new()
            {
                VaoId = Uploads.Mesh(mesh).Array,
                TriangleCount = item.Count / 3,
                Indices = (ushort*)1,
            },
            material,
            [.. places.Select(Matrix4x4.Transpose)],
            mesh
        );
    }

    public void Draw()
    {
        // What raylib has gathered so far must go out before the target changes, or it would land
        // in this picture.
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableFramebuffer(Uploads.Target(_picture));
        Rlgl.Viewport(0, 0, _picture.Width, _picture.Height);
        Raylib.ClearBackground(Color.Black);
        Rlgl.EnableDepthTest();
        Rlgl.SetCullFace(0);
        ShaderProgram? program = null;
        foreach (var thing in _things)
        {
            var material = thing.Item.Material;
            if (program != thing.Item.Program)
                _scene.BindGlobalTextures(program = thing.Item.Program);
            foreach (var (name, place) in program.Values)
            {
                var value = material[name];
                Raylib.SetShaderValue(thing.Material.Shader, place, &value, ShaderUniformDataType.Vec4);
            }
            // SetShaderValue has left the program in use, which these matrices need. DrawMesh then
            // writes the first one again, with the same value.
            if (thing.Places.Length > 1)
                Rlgl.SetUniformMatrices(program.Parts, thing.Places);
            if (material.BothSides)
                Rlgl.DisableBackfaceCulling();
            else
                Rlgl.EnableBackfaceCulling();
            if (material.Blending < Blending.Transparent)
                Rlgl.DisableColorBlend();
            else
                Rlgl.EnableColorBlend();
            // A blended thing doesn't write depth, even if its material asks for it.
            if (material.WritesDepth && material.Blending < Blending.Transparent)
                Rlgl.EnableDepthMask();
            else
                Rlgl.DisableDepthMask();
            Raylib.DrawMesh(thing.Mesh, thing.Material, thing.Places[0]);
        }
        Rlgl.SetCullFace(1);
        // Clearing the depth has no effect while the mask is off, so a blended thing at the end
        // would spoil the clearing in the next frame.
        Rlgl.EnableDepthMask();
        Rlgl.DisableDepthTest();
        _scene.Pass(_picture, _camera.Finish, Vector2.Zero, _camera.TargetSize);
    }
}
