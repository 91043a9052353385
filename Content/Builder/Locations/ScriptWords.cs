/*
 * Turns one written step of a script into the cells of its action row. Write splits off the time
 * and hands the rest to a method for the word, which checks its form and throws an
 * UnreadableException at the YAML node if it does not fit. Parts and sounds put their payload
 * straight into the row. Words for the camera and for moving things go through SetState, which
 * keeps the payload in a table of decoration states and leaves just its id in the row. A step that
 * shows as many parts as a counter says has to pass through Counted first.
 */
using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using YamlDotNet.RepresentationModel;

namespace Quarrymoor.Content.Builder.Locations;

/// <summary>
/// What scripts say in words where actions and states want numbers: "show_parts tally 3", "play bell", "look_at gate for 0.8". A word fills
/// the same records that a payload would be written into, so there is nothing that could part from them.
/// </summary>
internal sealed partial class ScriptWords(LocationTables tables, LocationPlan plan)
{
    /// <param name="What">what stands between the word and its time</param>
    private readonly record struct Step(YamlNode At, TableRow Row, string What, float Time);

    /// <param name="Action">what it is to the game</param>
    /// <param name="Example">as somebody would write it</param>
    internal sealed record Word(string Action, string Example, string Says)
    {
        /// <summary>
        /// The example has to begin with the word itself, because the word is looked up by this
        /// name.
        /// </summary>
        public string Name { get; } = Example.Split(' ')[0];
    }

    /// <summary>
    /// Looks also decides which words may carry a time: Split searches for one in the words of this
    /// action alone.
    /// </summary>
    private const string Looks = "set_decoration_state",
        Sounds = "sound_action";

    /// <summary>
    /// A word may have several examples. The first is the one that All keeps and that error
    /// messages quote, so the plainest form belongs on top.
    /// </summary>
    public static readonly IReadOnlyList<Word> Examples =
    [
        new(
            "asset_action",
            "show_parts tally 3",
            "the first three parts of a thing are seen, the others not; `all` and `none` are numbers, too"
        ),
        new("asset_action", "show_parts tally knocks", "as many as the counter `knocks` says, at that moment"),
        new(Sounds, "play bell", "one of the `sounds` begins, or `tune`"),
        new(Sounds, "stop air", "it ends"),
        new(Sounds, "set_volume air 0.3", "it gets as loud: 1 is as it was made"),
        new(Sounds, "change_tune other", "another of the `sounds` is the tune from now on"),
        new(Looks, "look_at gate for 0.8", "the camera goes to a thing, a person or a cell in 0.8 seconds, and stays there"),
        new(Looks, "look_back in 0.6", "it goes back to the player"),
        new(Looks, "slide crate to 5 3 in 2", "a `decoration` goes to a cell, in a straight line and in 2 seconds"),
        new(Looks, "turn bench to 90 in 1", "it turns to that angle"),
        new(Looks, "let tower ring", "a thing moves in a way of its own; a wrong one is answered with what it can do"),
    ];

    /// <summary>
    /// Static fields are set in the order in which they are written, so this has to stay below
    /// Examples.
    /// </summary>
    public static readonly IReadOnlyDictionary<string, Word> All = Examples.DistinctBy(static w => w.Name).ToDictionary(static w => w.Name);

    /// <summary>
    /// "crate to 5 3 in 2" gives "crate to 5 3" and 2, and "in 0.6" gives an empty text and 0.6.
    /// The word boundary keeps "cabin 2" from being read as "cab" with a time. A minus sign does
    /// not match, so no time is negative.
    /// </summary>
    [GeneratedRegex(@"^(?<what>.*?)\s*\b(for|in) (?<time>\d*\.?\d+)$")]
    private static partial Regex Timed();

    /// <summary>
    /// Serves two words: "crate to 5 3" names a cell and "bench to 90" an angle. Both forms match
    /// here, so Slide and Turn each have to refuse the other's.
    /// </summary>
    [GeneratedRegex(@"^(?<thing>\S+) to (?<where>-?\d+ -?\d+|-?\d+)$")]
    private static partial Regex Moved();

    /// <summary>Only what is seen takes its time.</summary>
    private static (string What, float Time) Split(string word, string written) =>
        All[word].Action == Looks && Timed().Match(written) is { Success: true } timed
            ? (timed.Groups["what"].Value, float.Parse(timed.Groups["time"].Value, CultureInfo.InvariantCulture))
            : (written.Trim(), 0);

    /// <summary>How long it takes may change at any time: what saved games know is called by the rest.</summary>
    public static string WithoutTime(string word, string written) => $"{word} {Split(word, written).What}";

    /// <param name="written">what stands behind the word</param>
    public void Write(string word, string written, YamlNode at, TableRow row)
    {
        // A word that is not in All throws here, before the switch is reached.
        var (what, time) = Split(word, written);
        var step = new Step(at, row, what, time);
        switch (word)
        {
            case "show_parts":
                ShowParts(step);
                break;
            case "look_at":
                LookAt(step);
                break;
            case "look_back":
                LookBack(step);
                break;
            case "slide":
                Slide(step);
                break;
            case "turn":
                Turn(step);
                break;
            case "let":
                Let(step);
                break;
            // What is left are play, stop, set_volume and change_tune, which share one payload.
            default:
                Sound(step, word);
                break;
        }
    }

    private static UnreadableException Unclear(in Step step, string word) => new(step.At, $"{word} is written as \"{All[word].Example}\".");

    // ---- parts

    /// <summary>"show_parts tally knocks" shows as many as a counter says: a step for each number that there can be.</summary>
    /// <returns>what is to be done, and when</returns>
    public IEnumerable<(string Written, string? Condition)> Counted(string written) =>
        written.Split(' ') is ["show_parts", var thing, var counter]
        && tables["location_tile"].Rows.Exists(r => Equals(r["id"], counter) && r["tile_type_id"] is (long)TileTypeEnum.Counter)
            ? Enumerable
                .Range(0, Props.PartsOf(tables.ModelOf(thing)) + 1)
                .Select(n => ($"show_parts {thing} {n}", (string?)$"is_counter_value_equal {counter} {n}"))
            : [(written, null)];

    /// <summary>
    /// The name of a counter is no count here, and Hidden refuses it. Counted must have replaced it
    /// by numbers before: for a thing with 3 parts it gives four steps, 0 to 3, each with its own
    /// condition.
    /// </summary>
    private void ShowParts(in Step step)
    {
        if (step.What.Split(' ') is not [var thing, var count])
            throw Unclear(step, "show_parts");
        Set(
            step,
            new ActionAssetPayload
            {
                DataVersion = VersionedList.DATA_VERSION,
                DecorationTileIds = [new(thing)],
                ActionAssetTypeRaw = (int)ActionAssetTypeEnum.SetAssetParts,
                AssetHiddenParts = Hidden(tables.ModelOf(thing), count, step.At),
            }
        );
    }

    /// <param name="count">how many of its parts are seen: a number, "all" or "none"</param>
    public static AssetHiddenParts Hidden(string model, string count, YamlNode at)
    {
        int all = Props.PartsOf(model);
        // With no parts, 0 would mean all and none at the same time.
        if (all == 0)
            throw new UnreadableException(at, $"{model} has no parts that could be hidden.");
        int shown = count switch
        {
            "all" => all,
            "none" => 0,
            _ => int.TryParse(count, out int number) && number >= 0 && number <= all
                ? number
                : throw new UnreadableException(at, $"{model} has {all} parts, so \"{count}\" of them cannot be seen."),
        };
        // All and None speak of what is hidden, the reverse of the written words: "all" sets None.
        // Parts are numbered from 0 and seen from the first on, so 3 of 5 hides the parts 3 and 4.
        // The list stays empty where one of the two flags says everything.
        return new()
        {
            All = shown == 0,
            None = shown == all,
            Parts = shown == 0 || shown == all ? [] : [.. Enumerable.Range(shown, all - shown)],
        };
    }

    // ---- sounds

    private static void Sound(in Step step, string word)
    {
        var parts = step.What.Split(' ');
        float volume = 0;
        // Split returns at least one text, so parts[0] exists even if nothing was written. The
        // length is tested before parts[1] is read. Words other than set_volume take a single name
        // and leave the volume at 0.
        if (parts[0] == "" || (word == "set_volume" ? parts.Length != 2 || !float.TryParse(parts[1], out volume) : parts.Length != 1))
            throw Unclear(step, word);
        // The tune is played as music and the rest as sounds, so the same word leads to different
        // action types. change_tune is the exception: it switches the music whatever name follows.
        bool isTune = parts[0] == LocationTables.Tune;
        Set(
            step,
            new ActionSoundPayload
            {
                DataVersion = VersionedList.DATA_VERSION,
                SoundAssetIds = [new(parts[0])],
                Volume = volume,
                ActionSoundTypeRaw = (int)(
                    word switch
                    {
                        "play" => isTune ? ActionSoundTypeEnum.MusicPlay : ActionSoundTypeEnum.SoundPlay,
                        "stop" => isTune ? ActionSoundTypeEnum.MusicStop : ActionSoundTypeEnum.SoundStop,
                        "set_volume" => isTune ? ActionSoundTypeEnum.MusicSetVolume : ActionSoundTypeEnum.SoundSetVolume,
                        _ => ActionSoundTypeEnum.MusicSwitch,
                    }
                ),
            }
        );
    }

    /// <summary>
    /// The payload is stored as JSON, together with the line of the step in the plan, so that later
    /// findings can point there.
    /// </summary>
    private static void Set<T>(in Step step, T payload)
        where T : ActionBasePayload => step.Row.Set("payload", Json.Write(payload), step.At.Line());

    // ---- the camera

    private void LookAt(in Step step)
    {
        // Empty if a time was written without a target, as in "look_at for 2".
        if (step.What == "")
            throw Unclear(step, "look_at");
        // The name comes from the target and leaves out the time. Two looks at the same gate with
        // different times therefore ask for the same id, and SetState tells them apart.
        SetState(
            step,
            "lookat" + LocationScripts.Letters(step.What),
            new ActionPayloadCameraFocus { FocusPosition = tables.Place(step.What, step.At), Time = step.Time },
            DecorationActionTypeEnum.CameraFocus
        );
    }

    private void LookBack(in Step step)
    {
        // The time is already split off, so whatever remains is a target, which this word does not
        // take.
        if (step.What != "")
            throw Unclear(step, "look_back");
        SetState(
            step,
            "lookback",
            new ActionPayloadCameraFocusReturnToNormal { FocusBackToPlayer = true, Time = step.Time },
            DecorationActionTypeEnum.CameraFocusReturnToNormal
        );
    }

    // ---- things that move

    private void Slide(in Step step)
    {
        var way = Moved().Match(step.What);
        // A single number also matches the pattern, but it is an angle; a cell has two numbers
        // with a space between them.
        if (!way.Success || !way.Groups["where"].Value.Contains(' '))
            throw Unclear(step, "slide");
        string thing = way.Groups["thing"].Value;
        // The cell is needed for the name of the state, the place below for the position to which
        // the thing goes.
        var cell = plan.Cell(way.Groups["where"].Value, step.At);
        var to = tables.Place(way.Groups["where"].Value, step.At);
        // The target is raised by the lift of the thing, as the place is worked out from the cell
        // alone and knows nothing of what will stand there.
        to.Absolute += new Vector3(0, tables.LiftOf(thing), 0);
        step.Row.Set("tile_id", thing, step.At.Line());
        SetState(
            step,
            $"slide{thing}{plan.NameOf(cell)}",
            new ActionPayloadMove
            {
                Time = step.Time,
                EaseType = (int)EaseTypeEnum.EaseInOut,
                FinalPosition = to,
            },
            DecorationActionTypeEnum.Move
        );
    }

    private void Turn(in Step step)
    {
        var way = Moved().Match(step.What);
        // Two numbers such as "5 3" match the pattern but do not parse as one, so a cell is
        // refused here.
        if (!way.Success || !int.TryParse(way.Groups["where"].Value, out int angle))
            throw Unclear(step, "turn");
        string thing = way.Groups["thing"].Value;
        _ = tables.ModelOf(thing); // it must be seen
        step.Row.Set("tile_id", thing, step.At.Line());
        // The minus sign is replaced in the id: -90 gives "turnbenchm90", which stays apart from
        // "turnbench90".
        SetState(
            step,
            $"turn{thing}{angle}".Replace('-', 'm'),
            new ActionPayloadRotate
            {
                Time = step.Time,
                EaseType = (int)EaseTypeEnum.EaseInOut,
                IsAxisY = true,
                FinalRotation = new(0, angle, 0),
            },
            DecorationActionTypeEnum.Rotate
        );
    }

    /// <summary>Movements that the model of a thing has, by their names.</summary>
    private void Let(in Step step)
    {
        if (step.What.Split(' ') is not [var thing, var movement])
            throw Unclear(step, "let");
        var known = Props.MovementsOf(tables.ModelOf(thing));
        // The position in the list is the slot that the game gets, the same numbering that
        // ScriptCheck tests. Changing the order of a model's movements changes what a stored
        // number means.
        int slot = known.IndexOf(movement);
        if (slot < 0)
            throw new UnreadableException(
                step.At,
                known.Count == 0 ? $"{thing} cannot move by itself." : $"{thing} cannot {movement}. It can: {string.Join(", ", known)}."
            );
        step.Row.Set("tile_id", thing, step.At.Line());
        SetState(
            step,
            LocationScripts.Letters(movement + thing),
            new ActionPayloadAnimation { SlotId = slot },
            DecorationActionTypeEnum.Animation
        );
    }

    /// <summary>One row for all steps that say the same.</summary>
    private void SetState<T>(in Step step, string name, T state, DecorationActionTypeEnum type)
        where T : LocationDecorationActionPayloadBase
    {
        (state.DataVersion, state.ActionType) = (VersionedList.DATA_VERSION, (int)type);
        // Version and type have to be set before this, since states are compared by their whole
        // text below.
        string payload = Json.Write(state);
        var rows = tables["location_decoration_state"].Rows;
        string id = name;
        // Stops at an id that is free or that already holds the same payload. If "lookback" is
        // stored with 0.6 seconds, a step with 2 seconds becomes "lookbackagain2", and a later one
        // with 0.6 finds the first again. The plain name goes to whichever step is written first,
        // so the order of the steps decides the ids.
        for (int i = 2; rows.Find(r => Equals(r["id"], id)) is { } other && !Equals(other["payload"], payload); i++)
            id = $"{name}again{i}";
        // The id exists at this point only if its payload is the same, so the row is shared and
        // not added twice.
        if (!rows.Exists(r => Equals(r["id"], id)))
            tables["location_decoration_state"].Add(step.At.Line(), ("id", id), ("payload", payload));
        // The column holds a list, so even a single id is written as an array.
        step.Row.Set("decoration_states", Json.Write(new[] { id }), step.At.Line());
    }
}
