/*
 * Asks conditions of a small prepared location and compares the answers. `Place` builds the map
 * and writes the state that the rows ask about straight into the session records, so no script has
 * to run first. Single conditions are read from JSON and put to `LocationModel`; composite ones
 * are rows of the script and are asked through an action that depends on them.
 */
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Xunit;

namespace Quarrymoor.Rules.Actions;

/// <summary>
/// What a script may ask for. The player has 60 energy and stands in the area, and so does the heavy stone O, which came there from the
/// right. It counts 4, was enabled twice and dialled with 7, looks left, is on and hidden; the stone x is dug. Maud has said two lines.
/// </summary>
public sealed class ConditionTests
{
    private const string O = "\"TileIdRaw\":\"O2x0\"",
        X = "\"TileIdRaw\":\"x3x0\"",
        Area = "\"TargetAreaIdRaw\":\"area\"",
        Player = "\"ActorIdRaw\":\"player\"",
        Maud = "\"ActorIdRaw\":\"maud\"";

    /// <summary>
    /// Each kind comes with a row that holds and one that fails, the latter mostly just past the
    /// limit: a counter of 4 is greater than 3 but not greater than 4. Directions are compared with
    /// their case, so `Left` is not `left`.
    /// </summary>
    [Theory]
    [InlineData("lever_enabled_counter_is_equal", $"{O},\"Counter\":2", $"{O},\"Counter\":1")]
    [InlineData("is_tile_in_area", $"{O},{Area}", $"{X},{Area}")]
    [InlineData("is_actor_in_area", $"{Player},{Area}", $"{Maud},{Area}")]
    [InlineData("is_drag_with_tags_in_area", $"{Area},\"TagsRaw\":\"[\\\"heavy\\\"]\"", $"{Area},\"TagsRaw\":\"[\\\"light\\\"]\"")]
    [InlineData("is_counter_value_equal", $"{O},\"Counter\":4", $"{O},\"Counter\":3")]
    [InlineData("is_counter_value_not_equal", $"{O},\"Counter\":3", $"{O},\"Counter\":4")]
    [InlineData("is_counter_value_greater_than", $"{O},\"Counter\":3", $"{O},\"Counter\":4")]
    [InlineData("is_counter_value_less_than", $"{O},\"Counter\":5", $"{O},\"Counter\":4")]
    [InlineData("is_actor_state_equal", $"{Maud},\"ActorStateIdRaw\":\"welcome\"", $"{Maud},\"ActorStateIdRaw\":\"bubble\"")]
    [InlineData("is_actor_speech_text_index_equal", $"{Maud},\"SpeechTextIndex\":1", $"{Maud},\"SpeechTextIndex\":0")]
    [InlineData("is_player_material_amount_less_than", "\"MaterialId\":4,\"MaterialAmount\":1", "\"MaterialId\":3,\"MaterialAmount\":60")]
    [InlineData("is_player_material_amount_equal", "\"MaterialId\":3,\"MaterialAmount\":60", "\"MaterialId\":3,\"MaterialAmount\":59")]
    [InlineData(
        "is_player_material_amount_greater_than",
        "\"MaterialId\":3,\"MaterialAmount\":59",
        "\"MaterialId\":3,\"MaterialAmount\":60"
    )]
    [InlineData("is_tile_destroyed", X, O)]
    [InlineData("is_rotation_equal", $"{O},\"RotationRaw\":\"left\"", $"{O},\"RotationRaw\":\"Left\"")]
    [InlineData("is_combination_lock_unlocked_by", $"{O},\"Combination\":7", $"{O},\"Combination\":8")]
    [InlineData("is_bool_counter_enabled", O, X), InlineData("is_bool_counter_disabled", X, O)]
    [InlineData("is_asset_hidden", O, X), InlineData("is_asset_show", X, O)]
    public void AConditionHoldsOrDoesNot(string kind, string holds, string fails)
    {
        var stretch = Place();
        bool Ask(string row) =>
            ((LocationModel)stretch.Location).IsConditionMet(
                Json.Read<LocationActionConditionDefinition>($"{{\"ConditionTypeRaw\":\"{kind}\",{row}}}")!
            );
        Assert.True(Ask(holds));
        Assert.False(Ask(fails));
        // No complaint means that the false answer, too, came from a condition that was
        // understood.
        Assert.Empty(stretch.Complaints);
    }

    /// <summary>The action names the first of two, and the whole tree counts: 4 holds, and 5 does not.</summary>
    [Theory]
    [InlineData("and_composite", "4 4", true), InlineData("and_composite", "4 5", false), InlineData("and_composite", "", true)]
    [InlineData("or_composite", "5 4", true), InlineData("or_composite", "5 5", false), InlineData("or_composite", "", false)]
    public void SeveralConditionsAreOne(string kind, string values, bool holds)
    {
        var stretch = Place(rows =>
        {
            // The composite has id 1 and its parts get 2 and 3, taken from the count of rows
            // before each is added.
            rows.Conditions.Add(new() { Id = 1, ConditionTypeRaw = kind });
            foreach (string value in values.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                rows.Conditions.Add(
                    new()
                    {
                        Id = rows.Conditions.Count + 1,
                        CompositeConditionId = 1,
                        TileIdRaw = "O2x0",
                        ConditionTypeRaw = "is_counter_value_equal",
                        Counter = int.Parse(value),
                    }
                );
        });
        // Without parts only the composite can be named. Otherwise the action names part 2, whose
        // own answer would be wrong in two cases: `4 5` under and, where it holds alone, and `5 4`
        // under or, where it fails alone.
        var action = new LocationActionDefinition { Id = "any", ConditionId = values == "" ? 1 : 2 };
        Assert.Equal(holds, stretch.Location.CanRunLocationAction(action));
    }

    /// <summary>
    /// `script` may add rows while the location is being built; what changes during play is set
    /// afterwards, on the finished session data.
    /// </summary>
    private static Stretch Place(Action<LocationRows>? script = null)
    {
        var stretch = new Stretch(["@aOxM"], script: rows =>
        {
            // Tags belong to the tile's row and not to its record, so they must be there before
            // the location is built.
            rows.Tiles.Find(static t => t.IdRaw == "O2x0")!.TagsRaw = """["heavy"]""";
            script?.Invoke(rows);
        });
        var stone = stretch.Location.GetTileSessionData(new("O2x0"))!;
        // The stone keeps the id `O2x0` although it now stands on `g1x0`, so the area must be
        // judged by its position and not by its name.
        stone.Position = new("g1x0");
        stone.Value = 4;
        stone.EnabledCounter = 2;
        stone.Rotation = "left";
        stone.IsEnabled = true;
        stone.IsAssetHidden = true;
        stone.CombinationIndexes = [7];
        stretch.Location.GetTileSessionData(new("x3x0"))!.IsDestroyed = true;
        stretch.Player.SessionData.CurrentActiveTileDefinitionId = new("g1x0");
        stretch.Actor("maud").SessionData.SpeechTextIndex = 1;
        return stretch;
    }
}
