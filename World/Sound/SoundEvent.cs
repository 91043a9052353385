using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Sound;

namespace Quarrymoor.World.Sound;

public enum ChoiceMode
{
    random,
    sequence,
}

public enum CycleMode
{
    cyclic,
    noncyclic,
}

public enum SoundEventType
{
    oneShot,
    loop,
}

public enum EmitterPlayMode
{
    InheritFromEvent,
    ForceLoop,
}

/// <summary>What is played once has only a body; a loop may come and go with more.</summary>
public sealed record SoundVariation(SoundClip? Body, SoundClip? Intro = null, SoundClip? Outro = null);

/// <summary>Something that is heard in the game: its variations, and how they are chosen, mixed and placed.</summary>
public sealed record SoundEvent(string Name, IReadOnlyList<SoundVariation> Variations)
{
    public ChoiceMode ChoiceMode { get; init; }
    public CycleMode CycleMode { get; init; }
    public SoundEventType EventType { get; init; }
    public SoundGroup Mixer { get; init; } = SoundGroup.Effects;

    // each time it is played, somewhere between the two
    public (float Min, float Max) Delay { get; init; }
    public (float Min, float Max) Volume { get; init; } = (1, 1);
    public (float Min, float Max) Pitch { get; init; } = (1, 1);

    public Filter? HighPass { get; init; }
    public Filter? LowPass { get; init; }
    public float SpatialBlend { get; init; }
    public float Attenuation { get; init; } = 100;
    public Curve AttenuationCurve { get; init; } = new((0, 1), (1, 0));

    /// <summary>Larger ones are heard when there are too many.</summary>
    public int Priority { get; init; } = 127;

    /// <summary>How many may sound at a time; more are left out.</summary>
    public int MaxCount { get; init; } = 10;

    /// <summary>Played again in the same place, it cuts itself short instead of sounding twice.</summary>
    public bool LocalKilling { get; init; } = true;

    /// <summary>Kept with the sound; each time any of its variations may come.</summary>
    public bool AvoidLast { get; init; } = true;

    public float GetRandomDelay(Random random) => Between(Delay, random);

    public float GetRandomVolume(Random random) => Between(Volume, random);

    public float GetRandomPitch(Random random) => Between(Pitch, random);

    public SoundVariation GetRandomVariation(Random random) => Variations[random.Next(Variations.Count)];

    internal static float Between((float Min, float Max) range, Random random) => range.Min + (range.Max - range.Min) * random.NextSingle();
}
