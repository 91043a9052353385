using Quarrymoor.Engine;

namespace Quarrymoor.World.Sound;

/// <summary>
/// What the sound events have to say to whoever makes sounds: the latest lines, and on demand also in the log of the game.
/// </summary>
public sealed class SoundLog(LogStream log)
{
    private const int Most = 200;
    private readonly Queue<string> _messages = new();

    public IReadOnlyCollection<string> Messages => _messages;
    public bool UseEngineLog { get; set; }

    /// <summary>Sound events are used in a way that cannot work.</summary>
    public void LogImplementationWarning(string message)
    {
        Keep(message);
        if (UseEngineLog)
            log.Error("SoundManager Implementation: " + message);
    }

    public void Write(string message)
    {
        Keep(message);
        if (UseEngineLog)
            log.Warning("SoundManager: " + message);
    }

    private void Keep(string message)
    {
        if (_messages.Count == Most)
            _messages.Dequeue();
        _messages.Enqueue(message);
    }
}
