/*
 * Binds the OpenGL functions and constants that the desktop code calls directly, beside Raylib's
 * own layer. They work on the context that is current on the calling thread, so the window must be
 * open first. Many act on what an earlier call bound, as glTexParameteri does on the texture of
 * glBindTexture, so their order matters. Pointers go straight to the driver, and the caller must
 * provide enough room behind them. Uniform adds the one piece of logic: it turns a C# string into
 * the bytes that glGetUniformLocation reads.
 */
using System.Runtime.InteropServices;

namespace Quarrymoor.Desktop;

/// <summary>What the window library does not offer of the graphics card.</summary>
internal static unsafe partial class Gl
{
    /// <summary>
    /// The methods below are looked up in it by their own C# names, so renaming one breaks its
    /// import.
    /// </summary>
    private const string Library = "libGL.so.1";

    /// <summary>
    /// Kept as uint, the type of the enum parameters; where OpenGL takes a plain int, as in the
    /// value of glTexParameteri, callers cast.
    /// </summary>
    public const uint UniformBuffer = 0x8A11,
        DynamicDraw = 0x88E8,
        Framebuffer = 0x8D40,
        ReadFramebuffer = 0x8CA8,
        DrawFramebuffer = 0x8CA9,
        DepthAttachment = 0x8D00,
        ColorAttachment = 0x8CE0,
        Texture2D = 0x0DE1,
        DepthComponent = 0x1902,
        DepthComponent24 = 0x81A6,
        UnsignedInt = 0x1405,
        Float = 0x1406,
        DepthBufferBit = 0x100,
        ColorBufferBit = 0x4000,
        Nearest = 0x2600,
        Linear = 0x2601,
        ClampToEdge = 0x812F,
        Repeat = 0x2901,
        MinFilter = 0x2801,
        MagFilter = 0x2800,
        WrapS = 0x2802,
        WrapT = 0x2803,
        CompareMode = 0x884C,
        CompareRefToTexture = 0x884E,
        SwizzleRgba = 0x8E46,
        Green = 0x1904,
        PolygonOffsetFill = 0x8037,
        Rgba8 = 0x8058,
        Rgba = 0x1908,
        R32F = 0x822E,
        Red = 0x1903,
        UnsignedByte = 0x1401,
        Dither = 0x0BD0,
        One = 1,
        SourceAlpha = 0x0302,
        OneMinusSourceAlpha = 0x0303;

    [LibraryImport(Library)]
    public static partial void glGenBuffers(int n, uint* ids);

    [LibraryImport(Library)]
    public static partial void glBindBuffer(uint kind, uint id);

    /// <summary>
    /// The size is in bytes. With null data the memory is reserved but not filled.
    /// </summary>
    [LibraryImport(Library)]
    public static partial void glBufferData(uint kind, nint size, void* data, uint usage);

    /// <summary>
    /// The slot is the meeting point: a block tied to slot 2 by glUniformBlockBinding reads the
    /// buffer that is bound to slot 2 here.
    /// </summary>
    [LibraryImport(Library)]
    public static partial void glBindBufferBase(uint kind, uint slot, uint id);

    /// <summary>
    /// The name must end in a zero byte. An unknown block gives 0xFFFFFFFF, not -1 as a uniform
    /// does.
    /// </summary>
    [LibraryImport(Library)]
    public static partial uint glGetUniformBlockIndex(uint program, byte* name);

    [LibraryImport(Library)]
    public static partial void glUniformBlockBinding(uint program, uint block, uint slot);

    [LibraryImport(Library)]
    public static partial int glGetUniformLocation(uint program, byte* name);

    /// <summary>
    /// Sets the program in use, 16 floats a matrix; with transpose 0 they are taken column by
    /// column. A place of -1 is silently ignored.
    /// </summary>
    [LibraryImport(Library)]
    public static partial void glUniformMatrix4fv(int at, int count, byte transpose, float* values);

    [LibraryImport(Library)]
    public static partial void glUniform4f(int at, float x, float y, float z, float w);

    [LibraryImport(Library)]
    public static partial void glUniform1i(int at, int value);

    [LibraryImport(Library)]
    public static partial void glGenTextures(int n, uint* ids);

    [LibraryImport(Library)]
    public static partial void glDeleteTextures(int n, uint* ids);

    [LibraryImport(Library)]
    public static partial void glBindTexture(uint kind, uint id);

    /// <summary>
    /// The inner format says how the card stores the picture, format and type how data is laid out.
    /// The border must be 0, and null data leaves the contents undefined.
    /// </summary>
    [LibraryImport(Library)]
    public static partial void glTexImage2D(
        uint kind,
        int level,
        int inner,
        int width,
        int height,
        int border,
        uint format,
        uint type,
        void* data
    );

    [LibraryImport(Library)]
    public static partial void glTexParameteri(uint kind, uint name, int value);

    [LibraryImport(Library)]
    public static partial void glTexParameteriv(uint kind, uint name, int* values);

    [LibraryImport(Library)]
    public static partial void glGenFramebuffers(int n, uint* ids);

    [LibraryImport(Library)]
    public static partial void glDeleteFramebuffers(int n, uint* ids);

    /// <summary>
    /// Id 0 stands for the window's own framebuffer.
    /// </summary>
    [LibraryImport(Library)]
    public static partial void glBindFramebuffer(uint kind, uint id);

    [LibraryImport(Library)]
    public static partial void glFramebufferTexture2D(uint kind, uint at, uint texture, uint id, int level);

    /// <summary>
    /// Depth can be copied with Nearest only; another filter makes the call fail without copying.
    /// </summary>
    [LibraryImport(Library)]
    public static partial void glBlitFramebuffer(int x0, int y0, int x1, int y1, int u0, int v0, int u1, int v1, uint mask, uint filter);

    [LibraryImport(Library)]
    public static partial void glDrawBuffer(uint mode);

    [LibraryImport(Library)]
    public static partial void glReadBuffer(uint mode);

    /// <summary>
    /// With Rgba and UnsignedByte it writes width * height * 4 bytes, the bottom row first.
    /// </summary>
    [LibraryImport(Library)]
    public static partial void glReadPixels(int x, int y, int width, int height, uint format, uint type, void* data);

    [LibraryImport(Library)]
    public static partial void glEnable(uint what);

    [LibraryImport(Library)]
    public static partial void glDisable(uint what);

    /// <summary>
    /// Has an effect on filled triangles only while PolygonOffsetFill is enabled.
    /// </summary>
    [LibraryImport(Library)]
    public static partial void glPolygonOffset(float factor, float units);

    /// <summary>
    /// Obeys the masks: after glDepthMask(0) the depth is not cleared.
    /// </summary>
    [LibraryImport(Library)]
    public static partial void glClear(uint mask);

    [LibraryImport(Library)]
    public static partial void glClearColor(float r, float g, float b, float a);

    [LibraryImport(Library)]
    public static partial void glDepthMask(byte on);

    [LibraryImport(Library)]
    public static partial void glColorMask(byte red, byte green, byte blue, byte alpha);

    /// <summary>
    /// The result is the new colour times from plus the old one times to.
    /// </summary>
    [LibraryImport(Library)]
    public static partial void glBlendFunc(uint from, uint to);

    [LibraryImport(Library)]
    public static partial void glActiveTexture(uint unit);

    /// <summary>The place of a uniform, or -1.</summary>
    public static int Uniform(uint program, string name)
    {
        // One byte more than the name has letters, for the zero that ends a C string: "tint" takes
        // 5. Names in GLSL are ASCII, so a byte holds each letter.
        Span<byte> text = stackalloc byte[name.Length + 1];
        for (int i = 0; i < name.Length; i++)
            text[i] = (byte)name[i];
        text[name.Length] = 0;
        fixed (byte* p = text)
            return glGetUniformLocation(program, p);
    }
}
