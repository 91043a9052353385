/*
 * Tells how the sounds and the music of a location play, and saves what scripts change about them.
 * GetSound and GetMusic prefer the payload saved in a tile's decoration and otherwise build one
 * from the definitions. ProcessSoundActionCommand starts from their answer, has ChangeMusic or
 * ChangeSound write the wish into it, and hands the result to Save, which goes through
 * UpdateDecoration.
 */
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

public partial interface IReadOnlyLocationModel
{
    /// <summary>Whether a sound of the place goes on, and how loud.</summary>
    SoundInstancedPayload GetSound(SoundAssetId sound);

    /// <summary>Which tune is played.</summary>
    SoundInstancedPayload GetMusic();
    void ProcessSoundActionCommand(ActionBase parent, ActionSoundPayload wanted);
}

// The next visit sounds as this one was left. What scripts have made of a sound stands in the tile that is called like it; where none is,
// it is forgotten with the visit.
public sealed partial class LocationModel
{
    /// <summary>
    /// A tile named for the music comes first, then one with the id of the default tune; null if
    /// the location has neither.
    /// </summary>
    private TileId? MusicTileId =>
        Definitions.GetLocationDefinition().Payload.Music is var music && music.MusicTileId is { } tile ? tile
        : music.DefaultMusicAssetId is { } tune ? new(tune.Id)
        : null;

    public SoundInstancedPayload GetSound(SoundAssetId sound) =>
        SavedSound(new(sound.Id)) ?? new() { IsPlaying = RowOf(sound)?.PlaysOnLocationEntered == true, Volume = RowOf(sound)?.Volume ?? 1 };

    public SoundInstancedPayload GetMusic()
    {
        if (SavedSound(MusicTileId) is { } saved)
            return saved;
        // A default tune plays from the start; unlike in GetSound, PlaysOnLocationEntered is not
        // asked.
        var tune = Definitions.GetLocationDefinition().Payload.Music.DefaultMusicAssetId;
        return new()
        {
            IsPlaying = tune is not null,
            MusicAssetId = tune,
            Volume = tune is null ? 1 : RowOf(tune)?.Volume ?? 1,
        };
    }

    /// <summary>
    /// Each sound named is read, changed and saved by itself; a missing list changes nothing.
    /// Endless means looping with a LoopCount of 0: a sound with LoopCount 3 is not, so playing it
    /// leaves nothing saved.
    /// </summary>
    public void ProcessSoundActionCommand(ActionBase parent, ActionSoundPayload wanted)
    {
        if (wanted.IsMusic)
            Save(parent, MusicTileId, ChangeMusic(GetMusic(), wanted));
        else if (!wanted.IsSound)
            throw new ArgumentOutOfRangeException(nameof(wanted), wanted.ActionSoundTypeRaw, "Nobody does that to a sound.");
        else
            foreach (var sound in wanted.GetSoundAssetIds() ?? [])
                if (ChangeSound(GetSound(sound), wanted, isEndless: RowOf(sound) is { IsLooping: true, LoopCount: 0 }) is { } changed)
                    Save(parent, new(sound.Id), changed);
    }

    private static SoundInstancedPayload ChangeMusic(SoundInstancedPayload now, ActionSoundPayload wanted)
    {
        // Setting the volume does not start or stop the music. Any other wish but a stop starts
        // it, a switch included.
        if (wanted.ActionSoundType == ActionSoundTypeEnum.MusicSetVolume)
            now.Volume = wanted.Volume;
        else
            now.IsPlaying = wanted.ActionSoundType != ActionSoundTypeEnum.MusicStop;
        // Of several tunes the last one wins; with an empty or missing list the old tune stays.
        if (wanted.ActionSoundType == ActionSoundTypeEnum.MusicSwitch && wanted.GetSoundAssetIds() is [.., var last])
            now.MusicAssetId = last;
        return now;
    }

    /// <returns>null for what is over before anybody comes back</returns>
    private static SoundInstancedPayload? ChangeSound(SoundInstancedPayload now, ActionSoundPayload wanted, bool isEndless)
    {
        switch (wanted.ActionSoundType)
        {
            case ActionSoundTypeEnum.SoundSetVolume:
                now.Volume = wanted.Volume;
                return now;
            // The condition holds for both play and stop. A sound that ends by itself falls
            // through to null, and its saved state stays as it was.
            case ActionSoundTypeEnum.SoundPlay or ActionSoundTypeEnum.SoundStop when isEndless:
                now.IsPlaying = wanted.ActionSoundType == ActionSoundTypeEnum.SoundPlay;
                return now;
            default:
                return null;
        }
    }

    /// <summary>
    /// Null for a sound that is not defined, for which the callers have their defaults.
    /// </summary>
    private SoundDefinitionPayload? RowOf(SoundAssetId sound) => Definitions.GetLocationSoundDefinition(sound)?.GetPayload();

    private SoundInstancedPayload? SavedSound(TileId? tile) => GetTileSessionData(tile)?.GetDecorationPayload().SoundInstancedPayload;

    private void Save(ActionBase parent, TileId? tile, SoundInstancedPayload sound)
    {
        if (GetTileSessionData(tile)?.GetDecorationPayload() is not { } document)
            return;
        // Only the sound is replaced; the rest of the decoration is passed on as it was read.
        document.SoundInstancedPayload = sound;
        UpdateDecoration(parent.GetCommandProcessorType(), tile!, document);
    }
}
