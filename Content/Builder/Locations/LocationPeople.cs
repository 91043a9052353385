/*
 * Writes the people of a location into its tables: a row in location_actor, one in
 * location_actor_state for each state, and the asset that shows the person. Add() goes through the
 * states first, since the actor's row names the first of them as its default, and asks SpeechOf()
 * for the payload of each. The rows go into the shared LocationTables, and the state names into
 * its SavedNames.
 */
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using YamlDotNet.RepresentationModel;

namespace Quarrymoor.Content.Builder.Locations;

/// <summary>Who is in a location, what they are about, and what they say then. Everybody begins with their first state.</summary>
internal sealed class LocationPeople(LocationTables tables, LocationPlan plan, GameThings game, ItemNames items)
{
    public void Add(string name, YamlNode written)
    {
        // Without "at" the person stands on the first A of the map, or on 0, 0 where none is
        // drawn.
        var actor = written.AsMap().Only("at", "turn", "type", "asset", "states");
        var (x, z) = actor.Get("at") is { } at ? plan.Cell(at) : plan.Cells('A').FirstOrDefault();
        string? first = null;
        foreach (var (state, words) in actor.Get("states").Parts())
        {
            first ??= state;
            tables.SavedNames.Add(state);
            var says = words.AsMap();
            var row = tables["location_actor_state"].Add(says.Line(), ("id", state), ("actor_id", name), ("payload", SpeechOf(says, name)));
            tables["location_actor_state"].Fill(row, says, items, ["says", "emoticon", "speaker"]);
            row.Texts.AddRange(says.Get("says").AsList().Select(t => (t.AsText(), t.Line())));
        }
        tables["location_actor"]
            .Add(
                actor.Line(),
                ("id", name),
                ("type", actor.Text("type") ?? "ghost"),
                ("start_position", tables.GroundAt((x, z))),
                ("actor_is_active", true),
                ("default_state_id", first)
            );
        // The word none leaves the asset out; where nothing is written, the path comes from the
        // name, so maud gets people/Actor/maud.
        if (actor.Text("asset") != "none")
            tables.AddAsset(actor.Line(), actor.Text("asset") ?? $"people/Actor/{name}", x, z, null, actor.Text("turn"), null, name);
    }

    /// <summary>Who speaks is called like the actor, unless the state names a speaker.</summary>
    private string SpeechOf(YamlMappingNode state, string actor)
    {
        var payload = new ActorStatePayload { EmoticonRaw = (int)state.Get("emoticon").AsOneOf<ActorEmoticon>("emoticon") };
        foreach (var line in state.Get("says").AsList())
            payload.ActorStateSpeeches.Add(new() { LocaId = line.AsText(), NpcId = game.Speaker(state.Text("speaker") ?? actor) });
        return Json.Write(payload);
    }
}
