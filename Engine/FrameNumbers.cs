/*
 * Keeps a ring of rows, one per frame, with a column for each phase and then each measure.
 * Host.RunFrame calls Begin, then Note after each phase, then End; other measures can be noted in
 * between. Averages, maxima and last values are read from the same array.
 */
using System.Diagnostics;

namespace Quarrymoor.Engine;

/// <summary>What can be asked of the last frames besides the time of each phase. Times are milliseconds.</summary>
public enum Measure
{
    Whole,
    Cameras,
    Interface,
    Waiting,
    Draws,
    Triangles,
    Letters,
    Bytes,
    Collections,
}

/// <summary>The cost of the last 120 frames. Writing it costs nothing worth measuring, so it is always on.</summary>
public sealed class FrameNumbers : IHostPart
{
    public const int Kept = 120;

    /// <summary>
    /// Enum values serve as column numbers, so both enums must run from 0 without gaps: 14 phases
    /// and 9 measures make 23 columns.
    /// </summary>
    private static readonly int Phases = Enum.GetValues<Phase>().Length,
        Width = Phases + Enum.GetValues<Measure>().Length;

    /// <summary>
    /// With Frames at 125 the row is 5, and Draws lies at 5 * 23 + 14 + 4 = 133.
    /// </summary>
    private readonly float[] _values = new float[Kept * Width];
    private long _began,
        _bytes;
    private int _collections;

    /// <summary>Frames so far.</summary>
    public int Frames { get; private set; }

    public void Attach(Host host) { }

    public double Average(Phase phase) => Average((int)phase);

    public double Average(Measure measure) => Average(Phases + (int)measure);

    /// <summary>Of the last whole frame.</summary>
    public double Last(Measure measure) => Frames == 0 ? 0 : _values[(Frames - 1) % Kept * Width + Phases + (int)measure];

    /// <summary>
    /// DefaultIfEmpty gives 0 before the first frame, where Max alone would throw.
    /// </summary>
    public double Most(Measure measure) =>
        Enumerable.Range(0, Math.Min(Frames, Kept)).Select(f => _values[f * Width + Phases + (int)measure]).DefaultIfEmpty().Max();

    /// <summary>Called by who draws.</summary>
    public void Note(Measure measure, double value) => _values[Frames % Kept * Width + Phases + (int)measure] = (float)value;

    public static double Since(long timestamp) => Stopwatch.GetElapsedTime(timestamp).TotalMilliseconds;

    internal void Begin()
    {
        // Once the ring is full, this row holds the frame from 120 ago; a measure not noted now
        // must read 0.
        Array.Clear(_values, Frames % Kept * Width, Width);
        _began = Stopwatch.GetTimestamp();
        _bytes = GC.GetAllocatedBytesForCurrentThread();
        _collections = GC.CollectionCount(0);
    }

    internal void Note(Phase phase, long began) => _values[Frames % Kept * Width + (int)phase] = (float)Since(began);

    internal void End()
    {
        Note(Measure.Whole, Since(_began));
        Note(Measure.Bytes, GC.GetAllocatedBytesForCurrentThread() - _bytes);
        Note(Measure.Collections, GC.CollectionCount(0) - _collections);
        // Comes last, since Note writes to the row that Frames selects.
        Frames++;
    }

    private double Average(int column)
    {
        int frames = Math.Min(Frames, Kept);
        double sum = 0;
        for (int i = 0; i < frames; i++)
            sum += _values[i * Width + column];
        return frames == 0 ? 0 : sum / frames;
    }
}
