using Quarrymoor.Model;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Pet;
using Quarrymoor.Model.Values;
using Quarrymoor.Rules.Player;
using Xunit;

namespace Quarrymoor.Rules.Map;

/// <summary>The delver searches two islands with two stones each; it looks for one stone at a time and then rests for 20 minutes.</summary>
public sealed class FinderTests
{
    private static readonly (string, string)[] World =
    [
        ("map", "- { id: 1, quest_id: 1 }\n- { id: 2, quest_id: 2 }"),
        ("map_location", "- { id: 1, location_id: yard, map_id: 1 }\n- { id: 2, location_id: steps, map_id: 2 }"),
        (
            "location_progress",
            """
            - { id: a, location_id: yard, progress: { TotalDestroyableTiles: 2 } }
            - { id: b, location_id: steps, progress: { TotalDestroyableTiles: 2 } }
            """
        ),
        (
            "pet_level",
            "- { level: 1, ltf_number_of_tiles: 1, ltf_cooldown: 1200, ltf_cooldown_price: 1 gem, ltf_seconds_per_unit_price: 450, ltf_activations_limit: 1 }"
        ),
        ("pet_skin", "- { id: 1 }\n- { id: 2, price: 5 coins, is_visible_in_shop: true }\n- { id: 3, price: 5 coins }"),
    ];

    /// <summary>
    /// "1" and "2" send it there, "dig 1" finds a stone there, "rest 10" are minutes; each command is
    /// answered with + or -.
    /// </summary>
    [Theory]
    [InlineData(1, "1, 1, rest 19, 1, rest 1, 1", "+--+", 5)] // once more on the same island needs no second delver
    [InlineData(1, "1, rest 20, 2, dig 1, 2", "+-+", 5)]
    [InlineData(1, "1, dig 1, 2, rest 20, 2", "+-+", 5)]
    [InlineData(1, "dig 1, 1, dig 1, 2, wake, 2", "+-++", 2)] // nothing is left there, and it rests all the same
    [InlineData(1, "wake, 1, wake, wake, rest 20, wake", "-++--", 2)] // 20 minutes are three lampstones
    [InlineData(1, "1, rest 10, wake, 1", "+++", 3)]
    [InlineData(1, "dig 1, dig 1, 1, 3, rest 20, 2", "+-+", 5)] // looking where nothing is left counts as looking, and ends at once
    [InlineData(0, "1, wake, name Ada", "---", 5)]
    [InlineData(1, "name Bartholome, name Bartholomew, name", "+--", 5)] // ten letters, and eleven
    [InlineData(0, "win 3, come, wear 3, wear 1, wear 2", "++-", 5)] // what was won before it came is there
    [InlineData(1, "wear 2, buy 2, buy 2, wear 2, buy 3, buy 9", "-+-+--", 5)]
    public void ItSearchesRestsAndIsPaid(int level, string story, string answers, int lampstones)
    {
        using var game = new TestGame(
            new InitialData
            {
                ["pet"] = new PetSessionData { Level = level, Skins = [new(new(1))] },
                ["material"] = new MaterialsSessionData
                {
                    Materials =
                    [
                        new() { MaterialDefinitionId = (int)MaterialIdEnum.GEM, Amount = 5 },
                        new() { MaterialDefinitionId = (int)MaterialIdEnum.COINS, Amount = 9 },
                    ],
                },
            },
            World
        );
        foreach (int island in new[] { 1, 2 })
            game.Model.MapModel.CreateMapIslandData(new(island));
        string given = "";
        foreach (string[] words in story.Split(", ").Select(static s => s.Split(' ')))
        {
            string what = words.ElementAtOrDefault(1) ?? "";
            ICommandInputData? command = words[0] switch
            {
                "wake" => new PetSpeedUpLtfCooldownInput(),
                "name" => new PetRenameInput(what),
                "wear" => new PetActivateSkinInput(new(int.Parse(what))),
                "buy" => new PetPurchaseSkinInput(new(int.Parse(what))),
                "dig" or "rest" or "win" or "come" => null,
                _ => new PetActivateLtfInput(new(int.Parse(words[0]))),
            };
            if (command != null)
                given += game.Run(command) ? "+" : "-";
            else if (words[0] == "rest")
                game.Time.Now = game.Time.Now.AddMinutes(int.Parse(what));
            else if (words[0] == "win")
                game.Model.PetModel.AddPetSkin(new(int.Parse(what)));
            else if (words[0] == "come")
                game.Model.PetModel.Activate(new() { Level = 1, Skins = [new(new(1))] });
            else
                game.Model.MapModel.GetMapIslandData(new(int.Parse(what)))!.AddDestroyableTileProgress();
        }
        Assert.Equal((answers, lampstones), (given, game.Amount(MaterialIdEnum.GEM)));
    }
}
