/*
 * Creates the OpenGL objects for meshes, textures and render targets, and keeps their handles in
 * the Uploaded property of each. Later calls find the handle there and return at once; a texture
 * is sent again when its version has changed, a mesh or target is not. The calls need a current
 * OpenGL context. Free drops a target's objects and clears the handles, so that the next call of
 * Target builds them anew.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Raylib_cs;
using Mesh = Quarrymoor.Engine.Rendering.Mesh;
using Texture = Quarrymoor.Engine.Rendering.Texture;

namespace Quarrymoor.Desktop;

/// <summary>Brings meshes, textures and targets to the graphics card when they are first drawn.</summary>
internal sealed unsafe class Uploads(Host host)
{
    /// <summary>
    /// The layout the card reads: 12 + 12 + 4 + 8 + 4 = 40 bytes without gaps. The offsets given to
    /// Attribute in Mesh must follow any change here.
    /// </summary>
    [StructLayout(LayoutKind.Sequential, Pack = 4)]
    private struct Packed
    {
        public Vector3 Position,
            Normal;
        public uint Color;
        public Vector2 Coordinate;
        public float Part;
    }

    public static MeshBuffer Mesh(Mesh mesh)
    {
        // Changes to the vertices after the first upload go unseen as long as Uploaded holds this
        // buffer.
        if (mesh.Uploaded is MeshBuffer known)
            return known;
        var packed = new Packed[mesh.Vertices.Length];
        for (int i = 0; i < packed.Length; i++)
        {
            ref readonly var v = ref mesh.Vertices[i];
            packed[i] = new()
            {
                Position = v.Position,
                Normal = v.Normal,
                Color = Pack(v.Color),
                Coordinate = v.Texture,
                Part = mesh.Parts?[i] ?? 0,
            };
        }
        uint array = Rlgl.LoadVertexArray(),
            vertices,
            triangles;
        // While the array is bound it records the attributes and the triangle buffer, so both must
        // be set before it is unbound.
        Rlgl.EnableVertexArray(array);
        int size = Unsafe.SizeOf<Packed>();
        fixed (Packed* p = packed)
            vertices = Rlgl.LoadVertexBuffer(p, size * packed.Length, false);
        const int Float = 0x1406,
            Byte = 0x1401;
        Attribute(0, 3, Float, false, 0);
        Attribute(1, 3, Float, false, 12);
        // Normalized: a byte of 255 reaches the shader as 1.
        Attribute(2, 4, Byte, true, 24);
        Attribute(3, 2, Float, false, 28);
        Attribute(4, 1, Float, false, 36);
        // Indices are ushort, two bytes each: 12 triangles are 36 indices and 72 bytes.
        fixed (ushort* t = mesh.Triangles)
            triangles = Rlgl.LoadVertexBufferElement(t, mesh.Triangles.Length * 2, false);
        Rlgl.DisableVertexArray();
        var buffer = new MeshBuffer(array, vertices, triangles, mesh.Triangles.Length);
        mesh.Uploaded = buffer;
        return buffer;

        void Attribute(uint index, int parts, int type, bool normalized, int offset)
        {
            Rlgl.SetVertexAttribute(index, parts, type, normalized, size, offset);
            Rlgl.EnableVertexAttribute(index);
        }
    }

    /// <summary>
    /// Red goes into the lowest byte, which comes first in memory on a little-endian machine.
    /// Opaque red (1, 0, 0, 1) becomes 0xFF0000FF.
    /// </summary>
    private static uint Pack(Vector4 c)
    {
        // Adding .5 makes the cast round: .5 gives 127.5 + .5 = 128. The clamp keeps values
        // outside 0 to 1 from spilling into the neighbouring bytes.
        static uint Part(float f) => (uint)Math.Clamp(f * 255 + .5f, 0, 255);
        return Part(c.X) | Part(c.Y) << 8 | Part(c.Z) << 16 | Part(c.W) << 24;
    }

    /// <summary>Files are kept with their alpha multiplied in, which smoothing needs at soft edges.</summary>
    public uint Texture(Texture texture)
    {
        if (texture.Uploaded is TextureBuffer known && known.Version == texture.Version)
            return known.Id;
        // An outdated buffer is reused, so the texture keeps its id and only its content is
        // replaced.
        var buffer = texture.Uploaded as TextureBuffer ?? new TextureBuffer();
        buffer.Version = texture.Version;
        // A file goes before pixels. Pixels are sent as they are, without multiplying alpha in,
        // and must hold Width * Height * 4 bytes.
        if (texture.File != null)
            Load(texture, buffer);
        else if (texture.Pixels != null)
            fixed (byte* p = texture.Pixels)
                Set(buffer, texture, p);
        texture.Uploaded = buffer;
        return buffer.Id;
    }

    private void Load(Texture texture, TextureBuffer buffer)
    {
        var image = Raylib.LoadImage(texture.File);
        if (!Raylib.IsImageValid(image))
        {
            // A missing or unreadable picture is reported and replaced by pink checks, so drawing
            // goes on.
            host.Get<Assets>().Miss("Picture", texture.Name);
            image = Raylib.GenImageChecked(64, 64, 8, 8, new Color(255, 60, 180, 255), new Color(255, 160, 220, 255));
        }
        // Set reads four bytes per pixel, whatever format the file had.
        Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8A8);
        Raylib.ImageAlphaPremultiply(ref image);
        (texture.Width, texture.Height) = (image.Width, image.Height);
        // Set takes the size from the texture, so that is written first. OpenGL copies the pixels
        // during the call, after which the image can be released.
        Set(buffer, texture, (byte*)image.Data);
        Raylib.UnloadImage(image);
    }

    private static void Set(TextureBuffer buffer, Texture texture, byte* pixels)
    {
        if (buffer.Id == 0)
            fixed (uint* id = &buffer.Id)
                Gl.glGenTextures(1, id);
        Gl.glBindTexture(Gl.Texture2D, buffer.Id);
        Gl.glTexImage2D(Gl.Texture2D, 0, (int)Gl.Rgba8, texture.Width, texture.Height, 0, Gl.Rgba, Gl.UnsignedByte, pixels);
        buffer.Weighs(texture.Width * texture.Height * 4L);
        Filter(texture.Smooth, texture.Repeats);
        Gl.glBindTexture(Gl.Texture2D, 0);
    }

    /// <summary>
    /// Acts on the texture bound at the moment. The smaller-size filter must be set, since OpenGL's
    /// default expects mipmaps and only level 0 is uploaded.
    /// </summary>
    private static void Filter(bool smooth, bool repeats)
    {
        int filter = (int)(smooth ? Gl.Linear : Gl.Nearest),
            wrap = (int)(repeats ? Gl.Repeat : Gl.ClampToEdge);
        Gl.glTexParameteri(Gl.Texture2D, Gl.MinFilter, filter);
        Gl.glTexParameteri(Gl.Texture2D, Gl.MagFilter, filter);
        Gl.glTexParameteri(Gl.Texture2D, Gl.WrapS, wrap);
        Gl.glTexParameteri(Gl.Texture2D, Gl.WrapT, wrap);
    }

    /// <summary>
    /// Creating a target leaves its framebuffer bound, while a known one is returned without
    /// binding anything; callers therefore bind what they need afterwards.
    /// </summary>
    public static uint Target(RenderTarget target)
    {
        if (target.Uploaded is TargetBuffer known)
            return known.Framebuffer;
        var buffer = new TargetBuffer();
        var color = new TextureBuffer();
        fixed (uint* id = &buffer.Framebuffer)
            Gl.glGenFramebuffers(1, id);
        Gl.glBindFramebuffer(Gl.Framebuffer, buffer.Framebuffer);
        // A depth target gets no colour texture. A float target has a single 32-bit channel, other
        // kinds four of 8 bits.
        if (target.Kind != TargetKind.Depth)
        {
            bool real = target.Kind == TargetKind.Float;
            fixed (uint* id = &color.Id)
                Gl.glGenTextures(1, id);
            Gl.glBindTexture(Gl.Texture2D, color.Id);
            Gl.glTexImage2D(
                Gl.Texture2D,
                0,
                (int)(real ? Gl.R32F : Gl.Rgba8),
                target.Width,
                target.Height,
                0,
                real ? Gl.Red : Gl.Rgba,
                real ? Gl.Float : Gl.UnsignedByte,
                null
            );
            Filter(target.Texture.Smooth, target.Texture.Repeats);
            Gl.glFramebufferTexture2D(Gl.Framebuffer, Gl.ColorAttachment, Gl.Texture2D, color.Id, 0);
        }
        fixed (uint* id = &buffer.Depth.Id)
            Gl.glGenTextures(1, id);
        Gl.glBindTexture(Gl.Texture2D, buffer.Depth.Id);
        Gl.glTexImage2D(Gl.Texture2D, 0, (int)Gl.DepthComponent24, target.Width, target.Height, 0, Gl.DepthComponent, Gl.UnsignedInt, null);
        Filter(true, false);
        // Sampling then yields the result of a comparison with a given depth instead of the depth
        // itself; with the linear filter, neighbouring results are blended into softer shadow
        // edges.
        if (target.Kind == TargetKind.Depth)
            Gl.glTexParameteri(Gl.Texture2D, Gl.CompareMode, (int)Gl.CompareRefToTexture);
        Gl.glFramebufferTexture2D(Gl.Framebuffer, Gl.DepthAttachment, Gl.Texture2D, buffer.Depth.Id, 0);
        if (target.Kind == TargetKind.Depth)
        {
            // With no colour attached, drawing and reading colour are switched off, as a
            // framebuffer may otherwise count as incomplete.
            Gl.glDrawBuffer(0);
            Gl.glReadBuffer(0);
            // The target's own texture becomes the depth texture, which is how ShadowMap gets at
            // its ids.
            color = buffer.Depth;
        }
        color.Weighs(target.Width * target.Height * 4L);
        buffer.Depth.Weighs(target.Width * target.Height * 4L);
        target.Texture.Uploaded = color;
        target.Uploaded = buffer;
        Gl.glBindTexture(Gl.Texture2D, 0);
        return buffer.Framebuffer;
    }

    public static void Free(RenderTarget target)
    {
        // A target that was never drawn to has nothing to release.
        if (target.Uploaded is not TargetBuffer buffer)
            return;
        buffer.Free();
        buffer.Depth.Free();
        (target.Texture.Uploaded as TextureBuffer)?.Free();
        target.Uploaded = target.Texture.Uploaded = null;
    }
}
