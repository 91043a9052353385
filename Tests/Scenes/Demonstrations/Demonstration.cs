using System.Numerics;
using Quarrymoor.Engine;

namespace Quarrymoor.Scenes.Demonstrations;

/// <summary>
/// A scene for the eye and a test for the machine. <see cref="Build"/> makes it, <see cref="Walk"/> plays it: each name that
/// it yields is a moment worth a picture. The tests walk it without a window; <c>./go scenes FOLDER [NAME]</c> walks the same
/// steps in a hidden window, saves a picture at each and asks it the few facts that must hold.
/// </summary>
public abstract class Demonstration
{
    /// <summary>Stepped time and input by name: <c>Run.Step()</c>, <c>Run.Run(0.5)</c>, <c>Run.Tap("Buy")</c>.</summary>
    protected internal HeadlessHost Run { get; internal set; } = null!;
    protected Host Host => Run.Host;

    /// <summary>The window that it is played in.</summary>
    public virtual Vector2 Size => new(1280, 720);

    /// <summary>
    /// Also what lies between the pictures is drawn, as for a player, and now and then once more without anything that was kept of the
    /// frames before: both must look the same.
    /// </summary>
    public virtual bool IsDrawnThroughout => false;

    protected internal abstract void Build(SceneObject root);
    protected internal abstract IEnumerable<Shot> Walk();

    /// <summary>Takes a picture at once: for a walk that is deep in its story.</summary>
    protected internal Action<Shot> Show { get; internal set; } = static _ => { };

    /// <summary>What was measured on the way. It is written beside the pictures.</summary>
    protected internal List<string> Account { get; } = [];
}

/// <summary>A moment of a demonstration, with what its picture must show.</summary>
public sealed class Shot(string name)
{
    internal readonly List<(string Text, Func<IPicture, IPicture?, bool> Holds)> Facts = [];

    public string Name { get; } = name;

    /// <summary>Saved together with the moment before, which is not saved by itself.</summary>
    public bool IsPair { get; init; }
    public bool IsFirstOfPair { get; init; }

    public static implicit operator Shot(string name) => new(name);

    /// <summary>The colour at a point (origin lower left), give or take so much in each of its parts.</summary>
    public Shot Shows(int x, int y, uint rgb, int tolerance = 24) => Asks($"#{rgb:X6} at {x}, {y}", (picture, _) =>
        {
            var (r, g, b) = picture[x, y];
            return Math.Abs(r - (int)(rgb >> 16 & 255)) <= tolerance
                && Math.Abs(g - (int)(rgb >> 8 & 255)) <= tolerance
                && Math.Abs(b - (int)(rgb & 255)) <= tolerance;
        });

    /// <summary>At least a few pixels differ from the moment before.</summary>
    public Shot Differs() =>
        Asks("differs from the step before", (picture, before) =>
            before == null
            || Enumerable
                .Range(0, picture.Width * picture.Height)
                .Count(i => picture[i % picture.Width, i / picture.Width] != before[i % picture.Width, i / picture.Width]) > 20
        );

    public Shot Asks(string fact, Func<IPicture, IPicture?, bool> holds)
    {
        Facts.Add((fact, holds));
        return this;
    }
}

/// <summary>What was drawn, to be asked for colours. Origin lower left.</summary>
public interface IPicture
{
    int Width { get; }
    int Height { get; }
    (byte R, byte G, byte B) this[int x, int y] { get; }
}
