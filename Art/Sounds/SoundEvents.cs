/*
 * Ties the addresses that the game asks for to recipe names and playback settings. The helpers
 * build entries whose events have no variations yet; Find looks an entry up, copies its event and
 * fills in the clips that the caller's function returns. The table itself is not changed by that,
 * so each call asks for the clips anew.
 */
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Sound;
using Quarrymoor.World.Sound;

namespace Quarrymoor.Art.Sounds;

/// <summary>
/// What the game asks for by an address, made of the recipes: which of them, how loud beside the others, how much by chance.
/// </summary>
public static class SoundEvents
{
    /// <param name="Clips">a recipe each; of a loop the part before "-intro", "-body" and "-outro"</param>
    public sealed record Entry(string Address, string[] Clips, SoundEvent Event);

    /// <summary>Everything that a player sees is near enough to be heard; the camera hangs high.</summary>
    private static readonly Curve Near = new((0, 1), (.6f, 1), (1, 0));

    /// <summary>Clear while it is in the middle of the picture, faint at its edge.</summary>
    private static readonly Curve Beside = new((0, 1), (.45f, 1), (.8f, .2f), (1, 0));

    /// <summary>
    /// Counts from 1, as Recipes.Several does: Kinds("swing", 3) gives swing-1, swing-2 and
    /// swing-3. The count must not exceed the one there, or a clip is asked for that no recipe
    /// makes.
    /// </summary>
    private static string[] Kinds(string name, int count) => [.. Enumerable.Range(1, count).Select(i => $"{name}-{i}")];

    /// <summary>
    /// Both ends of the volume range are equal, so nothing is left to chance. The ".asset" belongs
    /// to the key of the entry, not to the address inside the event.
    /// </summary>
    private static Entry Flat(string address, float volume, params string[] clips) =>
        new(address + ".asset", clips, new(address, []) { Volume = (volume, volume), MaxCount = 4 });

    /// <summary>
    /// The volume given is the upper end: .8 means from .68 to .8. Together with the pitch range
    /// this keeps repeated steps and blows from sounding alike.
    /// </summary>
    private static Entry Placed(string address, float volume, params string[] clips) =>
        new(
            address + ".asset",
            clips,
            new(address, [])
            {
                Volume = (volume * .85f, volume),
                Pitch = (.95f, 1.06f),
                SpatialBlend = 1,
                AttenuationCurve = Near,
                MaxCount = 6,
            }
        );

    /// <summary>
    /// The clip is the bare name, without "-intro", "-body" or "-outro"; Find adds those because
    /// the event type is loop.
    /// </summary>
    private static Entry Loop(string address, float volume, string clip, SoundGroup mixer) =>
        new(
            address + ".asset",
            [clip],
            new(address, [])
            {
                EventType = SoundEventType.loop,
                Volume = (volume, volume),
                Mixer = mixer,
                Priority = 200,
                MaxCount = 2,
            }
        );

    /// <summary>
    /// Near and Beside must stay above this field, since static fields are set in the order of the
    /// text and the entries take the curves at once. An address listed twice makes ToDictionary
    /// throw, and then the whole class cannot be used. Airs are split in two: those of things get a
    /// place and a curve on top of what Loop sets. They need to be in Airs.Names too, because the
    /// recipes are made from that list.
    /// </summary>
    public static readonly IReadOnlyDictionary<string, Entry> All = (
        (Entry[])
            [
                Flat("sounds-ui/universal_click", .9f, "press"),
                Flat("sounds-ui/go_click", .9f, "brass"),
                Flat("sounds-ui/negative_response", .9f, "refusal"),
                Flat("sounds-ui/popup_open", .6f, "popup-open"),
                Flat("sounds-ui/popup_close", .6f, "popup-close"),
                Flat("sounds-ui/level_up", .8f, "level-up"),
                Flat("sounds-ui/arrival", .55f, "arrival"),
                Flat("sounds-ui/find_bounce", .7f, Kinds("find-bounces", 3)),
                Flat("sounds-ui/find_arrive", .5f, Kinds("find-arrives", 3)),
                Placed("sounds-characters/footstep_stone", .8f, Kinds("step-stone", 4)),
                Placed("sounds-characters/footstep_grass", 1, Kinds("step-grass", 4)),
                Placed("sounds-characters/footstep_wood", .8f, Kinds("step-wood", 4)),
                Placed("sounds-characters/swing", .8f, Kinds("swing", 3)),
                Placed("sounds-tiles/stone_break", .85f, Kinds("stone-breaks", 3)),
                Placed("sounds-tiles/rock_break", 1, Kinds("rock-breaks", 3)),
                Placed("sounds-tiles/chest", .65f, "chest-opens"),
                Placed("sounds-tiles/lever", .75f, "lever"),
                Placed("sounds-tiles/door", .9f, "door"),
                Placed("sounds-tiles/refusal", .9f, "refusal"),
                Placed("sounds-tiles/bell", .6f, "bell"),
                Loop("sounds-tiles/drag", .9f, "drag", SoundGroup.Effects),
                Loop("sounds-tiles/turn", .9f, "turn", SoundGroup.Effects),
                .. Airs
                    .Names.Except(Airs.OfThings)
                    .Select(static name => Loop($"sounds-ambients/{name}", 1, $"air-{name}", SoundGroup.Effects)),
                .. Airs
                    .OfThings.Select(static name => Loop($"sounds-things/{name}", 1, $"air-{name}", SoundGroup.Effects))
                    .Select(static e => e with { Event = e.Event with { SpatialBlend = 1, Attenuation = 26, AttenuationCurve = Beside } }),
                .. Tunes.All.Keys.Select(static name => Loop($"sound-music/music_{name}", 1, $"music-{name}", SoundGroup.Music)),
            ]
    ).ToDictionary(e => e.Address);

    /// <param name="clip">finds a rendered recipe</param>
    public static SoundEvent? Find(string address, Func<string, SoundClip?> clip)
    {
        // The address must be written exactly as the key, ".asset" included; an unknown one gives
        // null.
        if (All.GetValueOrDefault(address) is not { } entry)
            return null;
        bool loops = entry.Event.EventType == SoundEventType.loop;
        // A copy, so that the shared entry keeps its empty list. The body comes first here, then
        // intro and outro, unlike the order in the recipes: for "drag" it asks for drag-body,
        // drag-intro, drag-outro. A clip that is not found is passed on as null.
        return entry.Event with
        {
            Variations =
            [
                .. entry.Clips.Select(c =>
                    loops ? new SoundVariation(clip(c + "-body"), clip(c + "-intro"), clip(c + "-outro")) : new SoundVariation(clip(c))
                ),
            ],
        };
    }
}
