using System.Globalization;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using YamlDotNet.RepresentationModel;

namespace Quarrymoor.Content.Builder.Locations;

// What is heard, where things are and how they look, and which of it the place remembers for the next visit.
internal sealed partial class LocationTables
{
    public const string Tune = "tune";

    /// <summary>Heard everywhere, for as long as the place is, unless the plan says from where, how often and when.</summary>
    private void AddSound(string id, YamlNode written)
    {
        var more = written as YamlMappingNode;
        more?.Only("sound", "at", "volume", "times", "waits");
        string name =
            more == null
                ? written.AsText()
                : more.Text("sound") ?? throw new FormatException($"Nobody says how it sounds: {id}: {{ sound: bell }}");
        int times = int.Parse(more?.Text("times") ?? "0", CultureInfo.InvariantCulture);
        var place = more?.Get("at") is { } at ? Place(at.AsText(), at) : null;
        _tables["location_sound"]
            .Add(
                written.Line(),
                ("id", id),
                (
                    "payload",
                    Json.Write(
                        new SoundDefinitionPayload
                        {
                            DefId = new(_game.Sound(name)),
                            IsLooping = times != 1,
                            LoopCount = times,
                            IsLocalized = place != null,
                            EmissionTarget = place,
                            PlaysOnLocationEntered = more?.Says("waits") != true,
                            Volume = float.Parse(more?.Text("volume") ?? "1", CultureInfo.InvariantCulture),
                            SoundTypeRaw = (int)(
                                id == Tune ? SoundTypeEnum.Music
                                : times > 0 ? SoundTypeEnum.Action
                                : SoundTypeEnum.Ambient
                            ),
                        }
                    )
                )
            );
    }

    /// <summary>A cell, or something or somebody that has a name.</summary>
    public LocationDecorationActionPosition Place(string name, YamlNode at)
    {
        if (_tables["location_tile"].Rows.Exists(r => Equals(r["id"], name)))
            return new() { DecorationActionPositionTypeRaw = (int)DecorationActionPositionTypeEnum.TileId, TileId = new(name) };
        if (_tables["location_actor"].Rows.Exists(r => Equals(r["id"], name)))
            return new() { DecorationActionPositionTypeRaw = (int)DecorationActionPositionTypeEnum.ActorId, ActorId = new(name) };
        if (!name.Contains(' '))
            throw new UnreadableException(at, $"Nothing here is called \"{name}\".{Suggestion.For(name, SavedNames)}");
        var (x, z) = _plan.Cell(name, at);
        return new()
        {
            DecorationActionPositionTypeRaw = (int)DecorationActionPositionTypeEnum.Absolute,
            Absolute = new(x, _plan.Height(x, z) * .01f, z),
        };
    }

    private TableRow? AssetOf(string thing) =>
        _tables["location_asset"].Rows.Find(r => Equals(r["decoration_tile_id"], thing) || Equals(r["tile"], thing));

    /// <summary>"Furniture/tally": what a tile or decoration looks like.</summary>
    public string ModelOf(string thing) =>
        AssetOf(thing) is { } row ? _game.NameOf(Convert.ToInt32(row["asset_theme_id"]), Convert.ToInt32(row["asset_def_id"]))
        : SavedNames.Contains(thing) ? throw new FormatException($"Nobody sees {thing}.")
        : throw new FormatException($"Nothing here is called \"{thing}\".{Suggestion.For(thing, SavedNames)}");

    /// <summary>How far it stands above its cell.</summary>
    public float LiftOf(string thing)
    {
        _ = ModelOf(thing); // it must be seen
        var row = AssetOf(thing)!;
        return (float)((double)row["y"]! - (long)row["grid_y"]! * .01);
    }

    /// <summary>Where a script can change the light, the place remembers which it has.</summary>
    private void KeepLight()
    {
        const string Keeper = "light";
        if (
            _tables["location_decoration_state"]
                .Rows.Find(static r => r.Read<LightState>("payload")?.ActionType == DecorationActionTypeEnum.UnlitOverride)
            is not { } light
        )
            return;
        SavedNames.Add(Keeper);
        AddTile(light.Line, 0, 0, Keeper, TileTypeEnum.Decoration);
        _tables["location"].Rows[0].Set("unlit_override_tile_id", Keeper, light.Line);
    }

    private sealed record LightState(DecorationActionTypeEnum ActionType);

    /// <summary>A thing is found again in the state that it was left in, so saved games know that by name.</summary>
    private void KeepStates() =>
        SavedNames.UnionWith(
            _tables["location_decoration_state"]
                .Rows.Where(static r =>
                    r.Read<LocationDecorationActionPayloadBase>("payload")?.ActionTypeEnum
                        is not (
                            null
                            or (>= DecorationActionTypeEnum.CameraFocus and <= DecorationActionTypeEnum.Animation)
                            or DecorationActionTypeEnum.CameraFocusReturnToNormal
                        )
                )
                .Select(static r => $"{r["id"]}")
        );

    /// <summary>Where a script can change the sounds, the place remembers how each is.</summary>
    private void KeepSounds()
    {
        if (!_tables["location_action"].Rows.Exists(static r => Equals(r["name"], "sound_action")))
            return;
        foreach (var sound in _tables["location_sound"].Rows)
        {
            SavedNames.Add($"{sound["id"]}");
            AddTile(sound.Line, 0, 0, $"{sound["id"]}", TileTypeEnum.Decoration);
        }
    }
}
