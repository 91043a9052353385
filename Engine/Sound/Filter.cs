namespace Quarrymoor.Engine.Sound;

/// <summary>What lies below (or above) a frequency passes; a resonance above 0.7 lifts what lies around it.</summary>
public readonly record struct Filter(float Cutoff, float Resonance = .7f);

/// <summary>A filter at work on two channels. It stays stable at every frequency, also while that moves.</summary>
internal struct Pass
{
    private float _damp,
        _a1,
        _a2,
        _a3;
    private (float First, float Second) _left,
        _right;

    public void Set(Filter filter)
    {
        float g = MathF.Tan(MathF.PI * Math.Clamp(filter.Cutoff, 10, Mixer.Rate * .49f) / Mixer.Rate);
        _damp = 1 / Math.Clamp(filter.Resonance, .1f, 20);
        _a1 = 1 / (1 + g * (g + _damp));
        _a2 = g * _a1;
        _a3 = g * _a2;
    }

    public void Low(ref float left, ref float right) => (left, right) = (Run(ref _left, left).Low, Run(ref _right, right).Low);

    public void High(ref float left, ref float right) => (left, right) = (Run(ref _left, left).High, Run(ref _right, right).High);

    private readonly (float Low, float High) Run(ref (float First, float Second) state, float input)
    {
        float rest = input - state.Second,
            band = _a1 * state.First + _a2 * rest,
            low = state.Second + _a2 * state.First + _a3 * rest;
        state = (2 * band - state.First, 2 * low - state.Second);
        return (low, input - _damp * band - low);
    }
}
