/*
 * Makes repeatable random numbers from a seed of three integers. Every draw moves the state on, so
 * a copy of the struct repeats the same draws; pass it by ref to share one sequence.
 */
namespace Quarrymoor.Art.Models.Kit;

/// <summary>Chance that belongs to a place: the same wherever and whenever it is asked for.</summary>
public struct Chance(int x, int z = 0, int kind = 0)
{
    private uint _state = Mix((uint)(x * 73856093) ^ (uint)(z * 19349663) ^ (uint)(kind * 83492791) ^ 0x9E3779B9);

    public float Next()
    {
        _state = Mix(_state + 0x6D2B79F5);
        // The upper 24 bits over 2^24 give 0 up to, but never, 1.
        return (_state >> 8) / 16777216f;
    }

    public float Between(float low, float high) => low + (high - low) * Next();

    public float Around(float middle, float share) => middle * Between(1 - share, 1 + share);

    /// <summary>
    /// Needs a count of at least 1; 0 would give -1.
    /// </summary>
    public int Below(int count) => Math.Min(count - 1, (int)(Next() * count));

    private static uint Mix(uint v)
    {
        v ^= v >> 16;
        v *= 0x7FEB352D;
        v ^= v >> 15;
        v *= 0x846CA68B;
        v ^= v >> 16;
        return v;
    }
}
