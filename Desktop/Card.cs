using System.Collections.Concurrent;
using Raylib_cs;

namespace Quarrymoor.Desktop;

internal enum CardKind
{
    Array,
    Buffer,
    Texture,
    Framebuffer,
    Program,
}

/// <summary>
/// Memory of the graphics card. It goes with the object that stands for it here, so nobody has to say that a place, a picture
/// or a whole window is gone; but only the thread that draws may free it.
/// </summary>
internal static unsafe class Card
{
    private static readonly ConcurrentQueue<(CardKind Kind, uint Id)> Unused = new();

    /// <summary>From any thread, finalizers too.</summary>
    public static void Drop(CardKind kind, uint id)
    {
        if (id != 0)
            Unused.Enqueue((kind, id));
    }

    public static void FreeUnused()
    {
        while (Unused.TryDequeue(out var unused))
        {
            uint id = unused.Id;
            switch (unused.Kind)
            {
                case CardKind.Array:
                    Rlgl.UnloadVertexArray(id);
                    break;
                case CardKind.Buffer:
                    Rlgl.UnloadVertexBuffer(id);
                    break;
                case CardKind.Texture:
                    Gl.glDeleteTextures(1, &id);
                    break;
                case CardKind.Framebuffer:
                    Gl.glDeleteFramebuffers(1, &id);
                    break;
                case CardKind.Program:
                    Rlgl.UnloadShaderProgram(id);
                    break;
            }
        }
    }
}

internal sealed class MeshBuffer(uint array, uint vertices, uint triangles, int count)
{
    public uint Array => array;
    public int Count => count;

    ~MeshBuffer()
    {
        Card.Drop(CardKind.Array, array);
        Card.Drop(CardKind.Buffer, vertices);
        Card.Drop(CardKind.Buffer, triangles);
    }
}

internal sealed class TextureBuffer
{
    private long _bytes;

    public uint Id;
    public int Version;

    /// <summary>The collector sees only a few bytes here; told of the others, it comes in time.</summary>
    public void Weighs(long bytes)
    {
        if (bytes == _bytes)
            return;
        if (_bytes > 0)
            GC.RemoveMemoryPressure(_bytes);
        if ((_bytes = bytes) > 0)
            GC.AddMemoryPressure(bytes);
    }

    public void Free()
    {
        Card.Drop(CardKind.Texture, Id);
        Id = 0;
        Weighs(0);
    }

    ~TextureBuffer() => Free();
}

internal sealed class TargetBuffer
{
    public uint Framebuffer;
    public readonly TextureBuffer Depth = new();

    public void Free()
    {
        Card.Drop(CardKind.Framebuffer, Framebuffer);
        Framebuffer = 0;
    }

    ~TargetBuffer() => Free();
}
