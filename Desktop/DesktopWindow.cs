using System.Diagnostics;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Raylib_cs;

namespace Quarrymoor.Desktop;

/// <summary>
/// The window: shows a host, feeds it the devices and the time, draws it. One a process, everything on the thread that opened
/// it. Hidden, it serves picture runs: the host is stepped from outside and drawn only when a picture is wanted.
/// </summary>
public sealed unsafe class DesktopWindow : IDisposable
{
    private readonly Uploads _uploads;
    private readonly SceneRenderer _scene;
    private readonly InterfacePainter _painter;
    private readonly Application _application;
    private readonly Host _host;

    /// <summary>While somebody waits for the game, drawing takes so small a part of the time.</summary>
    private const int DrawsOneIn = 4;

    private double _drawing, // in milliseconds, in the last frame that was drawn
        _waited; // for the screen, after the frame before
    private bool _isUnseen;
    private static bool _open;

    private DesktopWindow(Host host)
    {
        _host = host;
        _application = host.Get<Application>();
        _uploads = new Uploads(host);
        _scene = new SceneRenderer(host, _uploads);
        _painter = new InterfacePainter(
            _uploads,
            new Glyphs(letter => host.Get<Assets>().Miss("Letter", $"{letter} (U+{(int)letter:X4})"))
        );
        host.Get<Assets>().Add<Engine.Rendering.Shader>(Shaders.Own);
        host.Get<Snapshots>().Copier = _scene.Copy;
    }

    public static DesktopWindow Open(Host host, string title, bool hidden = false)
    {
        if (!Screen.Available)
            throw new InvalidOperationException("There is no display: start the game where there is one, or on a virtual screen.");
        var size = host.Get<Application>().Size;
        if (!_open)
        {
            Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
            Raylib.SetTraceLogCallback(&Trace);
            // minimised, the library would wait, and the game stand still
            Raylib.SetConfigFlags(
                hidden ? ConfigFlags.HiddenWindow : ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | ConfigFlags.AlwaysRunWindow
            );
            Raylib.InitWindow((int)size.X, (int)size.Y, title);
            Raylib.SetExitKey(KeyboardKey.Null);
            if (!hidden)
                FitScreen(size);
            _open = true;
        }
        else
            ChangeSize((int)size.X, (int)size.Y);
        _log = host.Log;
        return new DesktopWindow(host);
    }

    /// <summary>A screen may be smaller than the window, or higher than wide.</summary>
    private static void FitScreen(Vector2 size)
    {
        int monitor = Raylib.GetCurrentMonitor();
        var screen = new Vector2(Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor));
        if (screen.X <= 0 || screen.X >= size.X && screen.Y >= size.Y)
            return;
        if (screen.Y > screen.X)
            size = new(size.Y, size.X);
        size *= Math.Min(1, Math.Min(screen.X / size.X, screen.Y / size.Y));
        ChangeSize((int)size.X, (int)size.Y);
        var at = Raylib.GetMonitorPosition(monitor) + (screen - size) / 2;
        Raylib.SetWindowPosition((int)at.X, (int)at.Y);
    }

    private static LogStream? _log;

    /// <summary>
    /// What the library has to say goes where everything is logged; about shaders it says much, of which one sentence is wanted.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Trace(int level, sbyte* format, sbyte* arguments)
    {
        string text = Logging.GetLogMessage((nint)format, (nint)arguments);
        if (text.StartsWith("SHADER:", StringComparison.Ordinal))
            Programs.Complaints.Add(text);
        else if (level >= (int)TraceLogLevel.Error)
            _log?.Error(text);
        else
            _log?.Warning(text);
    }

    /// <summary>Draws everything in every frame, for who compares.</summary>
    public bool DrawsInFull
    {
        get => !_scene.Keeps;
        set => _scene.Keeps = !value;
    }

    internal SceneRenderer Scene => _scene;

    /// <summary>A program plays instead of a person.</summary>
    public bool Scripted { get; set; }

    /// <summary>Runs until the window is closed or the game ends itself.</summary>
    public void Run()
    {
        var devices = new WindowDevices();
        QuickTaps.Listen();
        var input = _host.Get<InputState>();
        if (!Scripted)
            (input.Pointer, input.Keyboard) = (devices, devices);
        _host.Get<InterfaceInput>();
        _host.On(Phase.Draw, Draw);
        _application.FullScreenWanted += _ => Raylib.ToggleBorderlessWindowed();
        using var sound = SoundCard.Open(_host);
        int rate = -1;
        double cost = 0;
        long before = Stopwatch.GetTimestamp(),
            shown = before;
        while (!_application.Quitting)
        {
            if (Raylib.WindowShouldClose())
                _application.End();
            int wanted = _application.Hurries ? 0 : _application.TargetFrameRate;
            if (rate != wanted)
                Raylib.SetTargetFPS(rate = wanted);
            Notices();
            devices.Read();
            if (input.Pressed(Key.F11))
                _application.WantFullScreen(!_application.FullScreen);
            long now = Stopwatch.GetTimestamp();
            double passed = Stopwatch.GetElapsedTime(before, now).TotalSeconds;
            before = now;
            _isUnseen = _application.Hurries && FrameNumbers.Since(shown) < cost * DrawsOneIn;
            if (_isUnseen)
            {
                _host.Continuations.Await();
                _host.RunFrame(passed);
                Raylib.PollInputEvents();
                continue;
            }
            Raylib.BeginDrawing();
            _host.RunFrame(passed);
            long drawn = Stopwatch.GetTimestamp();
            Raylib.EndDrawing();
            _waited = FrameNumbers.Since(drawn);
            cost = _drawing + _waited;
            shown = Stopwatch.GetTimestamp();
        }
        _host.Off(Phase.Draw, Draw);
    }

    /// <summary>Draws the host as it stands; the cameras and canvases say what.</summary>
    public void Draw()
    {
        if (_application.Paused || _isUnseen)
            return;
        Raylib.ClearBackground(Color.Black);
        var numbers = _host.Get<FrameNumbers>();
        long begins = Stopwatch.GetTimestamp(),
            began = begins;
        _scene.Draw();
        numbers.Note(Measure.Cameras, FrameNumbers.Since(began));
        began = Stopwatch.GetTimestamp();
        _painter.Begin(_application.Size);
        if (_host.Get<Cameras>().Main is { } camera)
            _host.Get<WorldTexts>().Draw(_painter, camera);
        _host.Get<Canvases>().Draw(_painter);
        _painter.End();
        numbers.Note(Measure.Interface, FrameNumbers.Since(began));
        numbers.Note(Measure.Waiting, _waited);
        numbers.Note(Measure.Draws, _scene.Draws);
        numbers.Note(Measure.Triangles, _scene.Triangles);
        numbers.Note(Measure.Letters, _painter.Letters);
        _drawing = FrameNumbers.Since(begins);
    }

    /// <summary>Draws the host and gives back the pixels, row 0 at the bottom.</summary>
    public Screenshot Picture()
    {
        var size = _application.Size;
        if (Raylib.GetScreenWidth() != (int)size.X || Raylib.GetScreenHeight() != (int)size.Y)
            ChangeSize((int)size.X, (int)size.Y);
        Raylib.BeginDrawing();
        Draw();
        Rlgl.DrawRenderBatchActive();
        var pixels = new byte[(int)size.X * (int)size.Y * 4];
        fixed (byte* p = pixels)
            Gl.glReadPixels(0, 0, (int)size.X, (int)size.Y, Gl.Rgba, Gl.UnsignedByte, p);
        Raylib.EndDrawing();
        return new Screenshot((int)size.X, (int)size.Y, pixels);
    }

    /// <summary>The window system answers in its own time; until then the picture would be stretched.</summary>
    private static void ChangeSize(int width, int height)
    {
        Raylib.SetWindowSize(width, height);
        for (int i = 0; i < 10; i++)
        {
            Raylib.WaitTime(.01);
            Raylib.PollInputEvents();
        }
        // what is drawn into grows with the next swap only
        Raylib.BeginDrawing();
        Raylib.EndDrawing();
    }

    public void Save(string file) => Picture().Save(file);

    private void Notices()
    {
        _application.Resize(new(Raylib.GetScreenWidth(), Raylib.GetScreenHeight()), Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode));
        _application.Focus(Raylib.IsWindowFocused());
        _application.Pause(Raylib.IsWindowMinimized());
    }

    public void Dispose() { }

    /// <summary>Closes the one window; the process can open no other.</summary>
    public static void Close()
    {
        if (_open)
            Raylib.CloseWindow();
        _open = false;
    }
}
