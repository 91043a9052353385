using System.Numerics;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.Engine;

/// <summary>What the program is told about its window and its surroundings. The window writes it; headless it keeps its defaults.</summary>
public sealed class Application : IHostPart
{
    /// <summary>In pixels of the screen.</summary>
    public Vector2 Size { get; private set; } = new(1280, 720);

    /// <summary>What nothing covers of it, from the lower left corner. All of it, unless whoever opens the window knows better.</summary>
    public Region SafeArea
    {
        get => field == default ? new(0, 0, Size.X, Size.Y) : field;
        set;
    }
    public bool FullScreen { get; private set; }
    public bool Focused { get; private set; } = true;

    /// <summary>Minimised: nothing is drawn, all else goes on.</summary>
    public bool Paused { get; private set; }
    public bool Quitting { get; private set; }

    /// <summary>What the program answers to whoever started it: 0 when all went well.</summary>
    public int Result { get; private set; }

    /// <summary>
    /// A person plays: where the machine cannot keep pace, the picture may grow coarser. Pictures and tests are always whole.
    /// </summary>
    public bool KeepsPace { get; set; }

    /// <summary>
    /// Somebody waits for the game, and sees nothing but a bar: it is drawn seldom where drawing is slow, so that the wait is short.
    /// </summary>
    public bool Hurries { get; set; }

    /// <summary>Frames a second, at most.</summary>
    public int TargetFrameRate { get; set; } = 60;
    public string Version { get; } = typeof(Application).Assembly.GetName().Version?.ToString(3) ?? "0";
    public IReadOnlyList<string> Arguments { get; set; } = [];

    /// <summary>Two small letters: what the machine speaks.</summary>
    public string Language { get; set; } = "en";

    /// <summary>Where this program keeps its files. Whoever starts it says so.</summary>
    public DataFolder DataFolder
    {
        get => field ?? throw new InvalidOperationException("Nobody has said where the game keeps its files.");
        set;
    }

    public event Action? SizeChanged,
        FocusChanged,
        PauseChanged,
        Quit;

    /// <summary>Asks the window to change; the notice comes when it has.</summary>
    public event Action<bool>? FullScreenWanted;

    /// <summary>The game wants a page to be shown outside.</summary>
    public event Action<string>? AddressOpened;

    public void Attach(Host host) { }

    public void Resize(Vector2 size, bool fullScreen)
    {
        if (Size == size && FullScreen == fullScreen)
            return;
        (Size, FullScreen) = (size, fullScreen);
        SizeChanged?.Invoke();
    }

    public void Focus(bool focused)
    {
        if (Focused == focused)
            return;
        Focused = focused;
        FocusChanged?.Invoke();
    }

    public void Pause(bool paused)
    {
        if (Paused == paused)
            return;
        Paused = paused;
        PauseChanged?.Invoke();
    }

    public void WantFullScreen(bool full) => FullScreenWanted?.Invoke(full);

    public void Open(string address) => AddressOpened?.Invoke(address);

    /// <summary>Ends the program after this frame.</summary>
    public void End(int result = 0)
    {
        if (Quitting)
            return;
        (Quitting, Result) = (true, result);
        Quit?.Invoke();
    }
}
