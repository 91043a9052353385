using System.Text.Json.Nodes;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using YamlDotNet.RepresentationModel;

namespace Quarrymoor.Content.Builder.Locations;

/// <summary>
/// What happens in a location: "on: LeverWasEnabled lever" with the steps that follow. A step is "open_door gate" (several targets with
/// commas), or a list of columns of its action. "if" holds one condition, "once" makes it happen once, "sequence" is serial where nothing is said.
/// </summary>
internal sealed class LocationScripts(LocationTables tables, LocationPlan plan, ItemNames items, Findings findings)
{
    private static readonly HashSet<LocationActionNameEnum> OfActors =
        [LocationActionNameEnum.activate_actor, LocationActionNameEnum.deactivate_actor, LocationActionNameEnum.move_actor, LocationActionNameEnum.set_actor_state, LocationActionNameEnum.start_talk_to_actor];

    private readonly Dictionary<string, int> _triggers = [];

    public void Build()
    {
        foreach (var node in plan.Node("scripts") as YamlSequenceNode ?? []) if (node is YamlMappingNode script) Add(script);
    }

    private void Add(YamlMappingNode script)
    {
        var on = (script.Text("on") ?? "").Split(' ');
        if (!Enum.TryParse<TriggerEventTypeEnum>(on[0], out _)) { Error(script, $"Nothing happens that is called \"{on[0]}\"."); return; }
        int condition = script.Text("if") is { } asked ? AddCondition(script, asked) : 0;
        var actions = new JsonArray();
        var delays = new JsonArray();
        foreach (var step in script.Get("do") as YamlSequenceNode ?? [])
        {
            if (AddAction(step, condition, script.Text("once") == "true") is not { } id) continue;
            actions.Add(id);
            delays.Add(step is YamlMappingNode map && map.Text("delay") is { } delay ? double.Parse(delay) : 0);
        }
        AddTrigger(script, on[0], on.ElementAtOrDefault(1), actions.ToJsonString(), delays.ToJsonString(), script.Text("sequence") ?? "serial");
    }

    private void AddTrigger(YamlMappingNode script, string what, string? whose, string actions, string delays, string sequence)
    {
        string table = whose == null ? "location_action_trigger" : tables["location_actor"].Rows.Exists(r => Equals(r["id"], whose)) ? "location_actor_action_trigger"
            : tables["location_trigger_area"].Rows.Exists(r => Equals(r["id"], whose)) ? "location_trigger_area_action_trigger" : "location_tile_action_trigger";
        if (whose != null && !tables.Names.ContainsKey(whose) && !tables["location_tile"].Rows.Exists(r => Equals(r["id"], whose))) Error(script, $"Nothing here is called \"{whose}\".");
        int number = _triggers[table] = _triggers.GetValueOrDefault(table) + 1;
        object id = table is "location_action_trigger" or "location_actor_action_trigger" ? number : $"t{number}";
        var row = tables[table].Add(script.Line(), ("id", id), ("trigger_id", number), ("event", what), ("actions", actions), ("delays", delays), ("sequence", sequence));
        string? owner = table switch { "location_tile_action_trigger" => "tile_id", "location_actor_action_trigger" => "actor_id", "location_trigger_area_action_trigger" => "trigger_area_id", _ => null };
        if (owner != null) row.Cells[owner] = (whose!, script.Line());
        if (table == "location_trigger_area_action_trigger") tables[table].Fill(row, script, items, ["on", "do", "if", "once", "sequence"]);
    }

    private string? AddAction(YamlNode step, int condition, bool once)
    {
        string written = (step as YamlScalarNode)?.Value ?? (step as YamlMappingNode)?.Text("do") ?? "";
        var words = written.Split(' ', 2);
        if (!Enum.TryParse<LocationActionNameEnum>(words[0], out var name) || name == LocationActionNameEnum.none) { Error(step, $"Nobody can \"{words[0]}\"."); return null; }
        string id = $"do{tables["location_action"].Rows.Count + 1}";
        var row = tables["location_action"].Add(step.Line(), ("id", id), ("name", words[0]), ("condition_id", condition == 0 ? null : condition), ("action_run_count", once ? 1 : null), ("is_enabled", true));
        if (words.Length > 1) SetTargets(step, row, name, words[1].Split(',', StringSplitOptions.TrimEntries));
        if (step is YamlMappingNode map) tables["location_action"].Fill(row, map, items, ["do", "delay"]);
        return id;
    }

    private void SetTargets(YamlNode step, TableRow row, LocationActionNameEnum name, string[] targets)
    {
        void Set(string column, object value) => row.Cells[column] = (value, step.Line());
        if (name is LocationActionNameEnum.set_decoration_state or LocationActionNameEnum.unset_decoration_state) Set("decoration_states", Json.Write(targets));
        else if (OfActors.Contains(name))
        {
            var words = targets[0].Split(' ');
            Set("actor_id", words[0]);
            if (words.Length > 1) Set(name == LocationActionNameEnum.set_actor_state ? "actor_state_id" : "tile_id", words[1]);
            if (!tables.Names.ContainsKey(words[0])) Error(step, $"Nobody here is called \"{words[0]}\".");
        }
        else
        {
            foreach (string target in targets) if (!tables["location_tile"].Rows.Exists(r => Equals(r["id"], target))) Error(step, $"Nothing here is called \"{target}\".");
            if (targets.Length == 1) Set("tile_id", targets[0]); else Set("tile_ids", Json.Write(targets));
        }
    }

    /// <summary>"is_counter_value_equal knocks 3", "is_tile_destroyed stone4x1", "is_quest_completed 2".</summary>
    private int AddCondition(YamlNode script, string asked)
    {
        var words = asked.Split(' ');
        if (!Enum.TryParse<LocationActionConditionTypeEnum>(words[0], out var type)) { Error(script, $"Nobody can ask for \"{words[0]}\"."); return 0; }
        int id = tables["location_action_condition"].Rows.Count + 1;
        var row = tables["location_action_condition"].Add(script.Line(), ("id", id), ("name", words[0]));
        void Set(string column, object? value) { if (value != null) row.Cells[column] = (value, script.Line()); }
        long? Number(int at) => words.Length > at && long.TryParse(words[at], out long number) ? number : null;
        switch (type)
        {
            case LocationActionConditionTypeEnum.lever_disabled_counter_is_equal: Error(script, "Nobody counts how often a lever was disabled."); break;
            case LocationActionConditionTypeEnum.is_quest_completed: Set("quest_id", Number(1)); break;
            case LocationActionConditionTypeEnum.is_actor_in_area: Set("actor_id", words[1]); Set("target_area_id", words[2]); break;
            case LocationActionConditionTypeEnum.is_actor_state_equal: Set("actor_id", words[1]); Set("actor_state_id", words[2]); break;
            case LocationActionConditionTypeEnum.is_tile_in_area: Set("tile_id", words[1]); Set("target_area_id", words[2]); break;
            default: Set("tile_id", words[1]); Set("counter", Number(2)); break;
        }
        return id;
    }

    private void Error(YamlNode at, string text) => findings.Error(plan.File, at.Line(), text);
}
