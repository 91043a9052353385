/*
 * Turns the scripts of a location into rows of actions, conditions and triggers. Build() sets the
 * order: Add() reads each script, AddAction() writes its steps, AddCondition() what they depend
 * on, and AddTriggers() ties them to an event. Actions that call scripts wait in _callers until
 * all names are known, and JoinTriggers() comes last, when no trigger is still to come. Tiles,
 * actors and areas must stand in their tables before Build(), since Has() looks there for what an
 * event is about. Failures go to findings, so that the other steps and scripts are still read.
 */
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using YamlDotNet.RepresentationModel;
using static Quarrymoor.Model.Location.Definitions.LocationActionConditionTypeEnum;

namespace Quarrymoor.Content.Builder.Locations;

/// <summary>
/// What happens in a location: "on: LeverWasEnabled lever" with the steps that follow. A step is "open_door gate" (several targets with
/// commas), or a list of columns of its action. "if" holds one condition for all steps, or stands beside one step.
///
/// Saved games count how often a script ran and whether it may. So one that happens once, or that others switch on and off, has a name,
/// and its actions keep it wherever the script stands in the file. All others are called by what they do.
/// </summary>
internal sealed class LocationScripts(LocationTables tables, LocationPlan plan, ItemNames items, GameThings game, Findings findings)
{
    /// <summary>The actions of each named script, for those that call it or switch it.</summary>
    private readonly Dictionary<string, List<string>> _named = [];
    /// <summary>
    /// Rows that still lack their action_ids: they name scripts, which may stand further down in
    /// the file.
    /// </summary>
    private readonly List<(TableRow Caller, string[] Scripts, YamlNode At)> _callers = [];
    /// <summary>
    /// The last number given out in each trigger table. Its keys are also the tables that
    /// JoinTriggers() goes through.
    /// </summary>
    private readonly Dictionary<string, int> _triggers = [];
    private readonly ScriptWords _words = new(tables, plan);

    public void Build()
    {
        // The outer Try is for a "scripts" that cannot be read as a list, the inner one for a
        // single script.
        findings.Try(plan.File, 1, () =>
        {
            foreach (var script in plan.Node("scripts").AsList())
                findings.Try(plan.File, script.Line(), () => Add(script.AsMap()));
        });
        foreach (var (caller, scripts, at) in _callers)
            findings.Try(plan.File, at.Line(), () => SetCalled(caller, scripts, at));
        foreach (string table in _triggers.Keys)
            JoinTriggers(tables[table]);
    }

    /// <summary>
    /// Scripts that hear the same become one, which calls them side by side in the order of the file: the game promises no order among
    /// several.
    /// </summary>
    private void JoinTriggers(TableFile table)
    {
        // Only these columns may differ between triggers that hear the same; the event, whom it is
        // about and all others must be equal. Heard() sorts the columns by name, so the order in
        // which they were set plays no part.
        string[] own = ["id", "trigger_id", "actions", "delays", "sequence"];
        string Heard(TableRow row) =>
            string.Join(
                '|',
                row.Cells.Where(c => !own.Contains(c.Key)).OrderBy(static c => c.Key).Select(static c => $"{c.Key} {c.Value.Value}")
            );

        // The groups are copied first, because the loop removes rows from the table they come
        // from.
        foreach (var (first, others) in table.Rows.GroupBy(Heard).Select(static g => (g.First(), g.Skip(1).ToArray())).ToArray())
        {
            if (others.Length == 0)
                continue;
            // Call() must copy the first trigger's actions before they are overwritten below. Two
            // scripts on LeverWasEnabled lever leave one row with the actions onleverwasenabled
            // and onleverwasenabledagain2 and the delays 0 and 0.
            string[] called = [.. others.Prepend(first).Select(Call)];
            first.Set("actions", Json.Write(called), first.Line);
            first.Set("delays", Json.Write(called.Select(static _ => 0)), first.Line);
            first.Set("sequence", "parallel", first.Line);
            table.Rows.RemoveAll(others.Contains);
        }
    }

    /// <returns>an action that does what the trigger would do</returns>
    private string Call(TableRow trigger)
    {
        // The new action takes over the actions, delays and sequence of the trigger, so within one
        // script the steps still follow each other as written, though the scripts now run side by
        // side.
        string id = Unused(Letters($"on {trigger["event"]}"));
        var caller = tables["location_action"].Add(trigger.Line, ("id", id), ("name", "call_actions"), ("is_enabled", true));
        caller.Set("action_ids", trigger["actions"]!, trigger.Line);
        foreach (string column in new[] { "delays", "sequence" })
            caller.Set(column, trigger[column]!, trigger.Line);
        return id;
    }

    private void Add(YamlMappingNode script)
    {
        string? name = script.Text("name");
        bool once = script.Says("once");
        if (once && name == null)
            throw new FormatException("What happens once needs a name, since saved games count it: name: welcome");
        var steps = script.Get("do").AsList();
        var actions = new List<string>();
        var delays = new List<float>();
        foreach (var step in steps)
            findings.Try(plan.File, step.Line(), () =>
            {
                // One step can become several actions, and only the first of them waits: a delay
                // of 2 on a step that makes three gives 2, 0, 0. Actions and delays must stay
                // equally long, as they are matched by position.
                float delay = step is YamlMappingNode map && map.Text("delay") is { } wanted ? float.Parse(wanted) : 0;
                foreach (var (written, condition) in _words.Counted(Written(step)))
                {
                    // A script's only step takes the bare name as its id; with several steps the
                    // name goes before the letters of each.
                    actions.Add(AddAction(step, written, condition, script, steps.Children.Count == 1 ? name : null, name, once));
                    delays.Add(delay);
                    delay = 0;
                }
            });
        if (name != null && !_named.TryAdd(name, actions))
            throw new FormatException($"Two scripts are called {name}.");
        // The ids of unnamed scripts come from their words and change with them, so only those of
        // named ones are kept as saved names.
        if (name != null)
            tables.SavedNames.UnionWith(actions);
        // A script without "on" needs a name by which others can call or switch it. It has no
        // trigger row to take further columns, so only these five keys are allowed.
        if (script.Get("on") is { } on)
            AddTriggers(script, on, Json.Write(actions), Json.Write(delays));
        else if (name == null)
            throw new FormatException("Nobody says when this happens: on: LeverWasEnabled lever");
        else
            script.Only("name", "on", "do", "if", "once");
    }

    private void AddTriggers(YamlMappingNode script, YamlNode on, string actions, string delays)
    {
        // The first word is the event, and the rest names whom it is about, parted by commas:
        // "LeverWasEnabled lever, gate" makes two triggers with the same actions and delays.
        var words = on.AsText().Split(' ', 2);
        var (owner, example) = OwnerOf(Yaml.Word<TriggerEventTypeEnum>(on, words[0], "event"));
        foreach (string? whose in words.Length == 1 ? new string?[] { null } : words[1].Split(',', StringSplitOptions.TrimEntries))
        {
            // An event of the whole place takes no name, and any other needs one. A name is
            // refused when it belongs to another kind of owner, such as an actor where a tile is
            // meant; one that stands in none of these tables is not refused here.
            if (owner == null ? whose != null : whose == null || !Has(owner, whose) && Owners.Any(o => Has(o, whose)))
                throw new UnreadableException(on, $"This is never heard. It is about {example}.");
            AddTrigger(script, on, words[0], owner, whose, actions, delays);
        }
    }

    /// <summary>
    /// OwnerOf() picks from this by position, so the order must stay.
    /// </summary>
    private static readonly string[] Owners = ["location_tile", "location_actor", "location_trigger_area"];

    /// <summary>What an event is about; null: the whole place.</summary>
    private static (string? Table, string Example) OwnerOf(TriggerEventTypeEnum what) =>
        what switch
        {
            TriggerEventTypeEnum.LocationWasVisited or TriggerEventTypeEnum.AllTilesWereDestroyed => (
                null,
                "the whole place: on: LocationWasVisited"
            ),
            TriggerEventTypeEnum.TriggerAreaWasEntered or TriggerEventTypeEnum.TriggerAreaWasLeft => (
                Owners[2],
                "an area: on: TriggerAreaWasEntered plate"
            ),
            TriggerEventTypeEnum.TalkToActorWasStarted
            or TriggerEventTypeEnum.TalkToActorWasFinished
            or TriggerEventTypeEnum.ActorStateWasChanged
            or TriggerEventTypeEnum.SpeechTextIndexWasChanged => (Owners[1], "somebody: on: TalkToActorWasFinished maud"),
            _ => (Owners[0], "a thing: on: LeverWasEnabled lever"),
        };

    /// <param name="owner">the table of what it is about; null: the whole place</param>
    private void AddTrigger(YamlMappingNode script, YamlNode on, string what, string? owner, string? whose, string actions, string delays)
    {
        string table = $"{owner ?? "location"}_action_trigger";
        int number = _triggers[table] = _triggers.GetValueOrDefault(table) + 1;
        // Each table counts from 1. These two take the bare number as id, the others a text: the
        // second trigger in location_tile_action_trigger is t2, with trigger_id 2.
        object id = table is "location_action_trigger" or "location_actor_action_trigger" ? number : $"t{number}";
        var row = tables[table]
            .Add(
                script.Line(),
                ("id", id),
                ("trigger_id", number),
                ("event", what),
                ("actions", actions),
                ("delays", delays),
                ("sequence", script.Text("sequence") ?? "serial")
            );
        // The column is the table's name without its beginning: location_trigger_area gives
        // trigger_area_id.
        if (owner != null)
            row.Set(owner["location_".Length..] + "_id", whose!, on.Line());
        tables[table].Fill(row, script, items, ["name", "on", "do", "if", "once", "sequence"]);
    }

    private bool Has(string table, string id) => tables[table].Rows.Exists(r => Equals(r["id"], id));

    // ---- actions

    private static string Written(YamlNode step) => step is YamlMappingNode map ? map.Text("do") ?? "" : step.AsText();

    /// <param name="condition">one that the words of the step ask for themselves</param>
    /// <param name="own">the name of the only step of a named script</param>
    /// <param name="script">the name before those of several steps</param>
    private string AddAction(
        YamlNode step,
        string written,
        string? condition,
        YamlMappingNode whole,
        string? own,
        string? script,
        bool once
    )
    {
        var words = written.Split(' ', 2);
        // The first word is either one of ScriptWords, which stands for an action and writes its
        // own columns, or the name of an action itself.
        bool isWord = ScriptWords.All.TryGetValue(words[0], out var word);
        string name = isWord ? word!.Action : words[0];
        if (ScriptedActions.Get(name) is not { } action)
            throw new UnreadableException(
                step,
                $"Unknown action \"{name}\".{Suggestion.For(name, ScriptedActions.Names.Concat(ScriptWords.All.Keys))}"
            );
        // The condition of the whole script comes first and that of the step last, so the id below
        // takes the letters of the step's own, if it has one.
        List<YamlNode> conditions = [.. new[] { whole.Get("if"), (step as YamlMappingNode)?.Get("if") }.OfType<YamlNode>()];
        string rest = words.Length > 1 ? words[1] : "";
        string called = isWord ? ScriptWords.WithoutTime(words[0], rest) : written;
        // Built before the condition of the word itself joins the list, so that one never shows in
        // the id. The name of an only step is taken as it is, without asking Unused().
        string id = own ?? Unused(script + Letters(called) + Letters(conditions.LastOrDefault()?.ToString() ?? ""));
        var row = tables["location_action"]
            .Add(step.Line(), ("id", id), ("name", name), ("action_run_count", once ? 1 : null), ("is_enabled", true));
        if (condition != null)
            conditions.Add(new YamlScalarNode(condition));
        // Several conditions are wrapped in a list, which AddCondition() writes as and_composite:
        // all must hold. A single one needs no such row.
        if (conditions.Count > 0)
            row.Set("condition_id", AddCondition(conditions.Count == 1 ? conditions[0] : new YamlSequenceNode(conditions)), step.Line());
        if (isWord)
            _words.Write(words[0], rest, step, row);
        else if (words.Length > 1)
            SetTargets(step, row, action.Declared.Words, words[1].Split(',', StringSplitOptions.TrimEntries));
        if (step is YamlMappingNode map)
            tables["location_action"].Fill(row, map, items, ["do", "if", "delay"]);
        // Tested only now, since the tile can come from the words of the step or from its columns.
        if (action.IsPerTile && row["tile_id"] == null && row["tile_ids"] == null)
            throw new UnreadableException(step, $"Nobody says what {words[0]} is about: {words[0]} gate");
        return id;
    }

    /// <summary>
    /// Keeps ASCII letters and digits only, in lower case: "open_door gate" becomes opendoorgate.
    /// Different texts can fall together in this way, so ids made from it go through Unused().
    /// </summary>
    internal static string Letters(string text) => string.Concat(text.Where(char.IsAsciiLetterOrDigit)).ToLowerInvariant();

    /// <summary>Those that do the same may change places: nobody remembers them.</summary>
    private string Unused(string id)
    {
        // The first keeps the plain id, the second gets again2, the third again3. The number
        // follows the order of the file.
        string free = id;
        for (int i = 2; Has("location_action", free); i++)
            free = $"{id}again{i}";
        return free;
    }

    /// <param name="columns">what the action says about the words behind its name; null: they are tiles</param>
    private void SetTargets(YamlNode step, TableRow row, string[] columns, string[] targets)
    {
        // Scripts are only noted here, since the one that is named may not have been read yet. An
        // empty list of columns means that the words are tiles.
        if (columns is ["action_ids"])
            _callers.Add((row, targets, step));
        else if (columns is ["decoration_states"])
            row.Set("decoration_states", Json.Write(targets), step.Line());
        else if (columns.Length > 0)
        {
            foreach (var (column, word) in columns.Zip(WithCells(targets[0].Split(' '), columns.Length, step)))
                tables["location_action"].Fill(row, column, word, step.Line(), items);
        }
        else if (targets.Length == 1)
            row.Set("tile_id", targets[0], step.Line());
        else
            row.Set("tile_ids", Json.Write(targets), step.Line());
    }

    /// <summary>Where more stands than was asked for, two numbers are a cell: "pell 5 3" is "pell g5x3".</summary>
    private List<string> WithCells(string[] words, int wanted, YamlNode at)
    {
        var all = words.ToList();
        // Pairs are taken from the left, and only while there are too many words. With two wanted,
        // "1 2 3 4" becomes two tiles, but "7 5 3" becomes the cell 7 5 followed by 3; with three
        // wanted it stays as it is.
        for (int i = 0; i + 1 < all.Count && all.Count > wanted; i++)
            if (int.TryParse(all[i], out _) && int.TryParse(all[i + 1], out _))
            {
                all[i] = tables.GroundAt(plan.Cell($"{all[i]} {all[i + 1]}", at));
                all.RemoveAt(i + 1);
            }
        return all;
    }

    private void SetCalled(TableRow caller, string[] scripts, YamlNode at)
    {
        // Puts the actions of the named scripts in place of their names, in the order in which
        // they are called, each with a delay of 0.
        var actions = scripts
            .SelectMany(s =>
                _named.GetValueOrDefault(s)
                ?? throw new UnreadableException(at, $"No script is called \"{s}\".{Suggestion.For(s, _named.Keys)}")
            )
            .ToList();
        caller.Set("action_ids", Json.Write(actions), at.Line());
        caller.Set("delays", Json.Write(actions.ConvertAll(_ => 0)), at.Line());
        // A sequence that the step has written itself is already in the row and stays.
        caller.Cells.TryAdd("sequence", ("serial", at.Line()));
    }

    // ---- conditions

    /// <summary>Composites are written as lists, and nobody counts how often a lever was disabled.</summary>
    internal static bool IsWritten(LocationActionConditionTypeEnum type) =>
        type is not (and_composite or or_composite or lever_disabled_counter_is_equal);

    /// <summary>What stands behind the name of a condition, column by column.</summary>
    internal static string[] ColumnsOf(LocationActionConditionTypeEnum type) =>
        type switch
        {
            is_player_material_amount_less_than or is_player_material_amount_equal or is_player_material_amount_greater_than =>
            [
                "amount",
                "material",
            ],
            is_actor_in_area => ["actor_id", "target_area_id"],
            is_tile_in_area => ["tile_id", "target_area_id"],
            is_drag_with_tags_in_area => ["tags", "target_area_id"],
            is_actor_state_equal => ["actor_id", "actor_state_id"],
            is_actor_speech_text_index_equal => ["actor_id", "speech_text_index"],
            is_quest_completed => ["quest_id"],
            is_quest_step_completed => ["quest_step_id"],
            is_quest_objective_completed => ["quest_objective_id"],
            is_counter_value_equal
            or is_counter_value_not_equal
            or is_counter_value_greater_than
            or is_counter_value_less_than
            or lever_enabled_counter_is_equal => ["tile_id", "counter"],
            is_rotation_equal => ["tile_id", "rotation"],
            is_combination_lock_unlocked_by => ["tile_id", "combination"],
            _ => ["tile_id"],
        };

    /// <summary>
    /// "is_counter_value_equal knocks 3", "is_tile_destroyed stone4x1", "is_player_material_amount_less_than 2 wool". A list holds when
    /// all of it does.
    /// </summary>
    /// <param name="whole">the list that it stands in</param>
    private int AddCondition(YamlNode asked, int whole = 0)
    {
        // Ids count from 1, so that 0 can mean "in no list"; they follow from the number of rows,
        // so none may be removed. The list gets its row before its parts: as the first condition,
        // a list of two is 1, and its parts 2 and 3 point to 1.
        int id = tables["location_action_condition"].Rows.Count + 1;
        var row = tables["location_action_condition"].Add(asked.Line(), ("id", id), ("composite_condition_id", whole == 0 ? null : whole));
        if (asked is not YamlScalarNode)
        {
            // A mapping with "any" holds when one of its parts does, a plain list when all do.
            // Parts may be lists again.
            bool any = asked is YamlMappingNode map && map.Only("any").Get("any") != null;
            row.Set("name", $"{(any ? or_composite : and_composite)}", asked.Line());
            foreach (var part in (any ? asked.AsMap().Get("any") : asked).AsList())
                AddCondition(part, id);
            return id;
        }
        var words = asked.AsText().Split(' ');
        var type = Yaml.Word<LocationActionConditionTypeEnum>(asked, words[0], "condition");
        if (type == lever_disabled_counter_is_equal)
            throw new UnreadableException(asked, "Nobody counts how often a lever was disabled.");
        row.Set("name", words[0], asked.Line());
        // The words after the name are read as one item with its amount: "2 wool" fills both
        // material columns. If that fails, the finding stands at this condition and the action is
        // still written.
        if (type is is_player_material_amount_less_than or is_player_material_amount_equal or is_player_material_amount_greater_than)
        {
            findings.Try(plan.File, asked.Line(), () =>
            {
                var item = items.One(string.Join(' ', words.Skip(1)));
                row.Set("material_id", item.Value, asked.Line());
                row.Set("material_amount", item.Amount, asked.Line());
            });
            return id;
        }
        // A second word that begins with Q is looked up as a quest; anything else goes on to the
        // plain columns below. For an objective, the words after the quest are an item, asked for
        // as "1 wool", while "talk" alone asks for the objective without one.
        if (type is is_quest_completed or is_quest_objective_completed && words is [_, ['Q', ..] quest, .. var what])
        {
            findings.Try(plan.File, asked.Line(), () =>
            {
                if (type == is_quest_completed)
                    row.Set("quest_id", game.Quest(quest), asked.Line());
                else
                    row.Set(
                        "quest_objective_id",
                        game.Objective(quest, what is ["talk"] ? null : items.One($"1 {string.Join(' ', what)}").Value),
                        asked.Line()
                    );
            });
            return id;
        }
        string[] columns = ColumnsOf(type);
        // Each column takes exactly one word: "is_counter_value_equal knocks 3" has three words
        // for two columns, and the words are read one place further on because the name comes
        // first.
        if (words.Length != columns.Length + 1)
            throw new UnreadableException(asked, $"{words[0]} is followed by {string.Join(" and ", columns)}.");
        for (int i = 0; i < columns.Length; i++)
            tables["location_action_condition"].Fill(row, columns[i], words[i + 1], asked.Line(), items);
        return id;
    }
}
