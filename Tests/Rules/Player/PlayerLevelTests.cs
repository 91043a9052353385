/*
 * Checks how levels are bought with experience and which inputs are passed on to the backend.
 * Inputs go through game.Run or Model.Process; handlers registered before the first level-up write
 * down the level and the coins of that moment, which shows the order of steps inside it. A refused
 * level-up throws and leaves its reason in game.Complaints.
 */
using Quarrymoor.Model;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Values;
using Xunit;
using static Quarrymoor.Model.GameModelContext;
using static Quarrymoor.Model.Values.MaterialIdEnum;

namespace Quarrymoor.Rules.Player;

public sealed class PlayerLevelTests
{
    /// <summary>
    /// The xp of a row is the price of that one step, not a running total: 14 + 26 = 40 pays 15 for
    /// level 2, gets 5 back as reward, and the 30 that remain pay for level 3.
    /// </summary>
    private const string Levels = """
        - { level: 1, xp: 0 }
        - { level: 2, xp: 15, reward: "20 coins, 5 xp" }
        - { level: 3, xp: 30 }
        """;

    [Fact]
    public void LevelsCostExperienceOneByOne()
    {
        using var game = new TestGame(new() { ["player"] = new PlayerSessionData { Level = 1 } }, ("player_level", Levels));
        var told = new List<string>();
        game.EventAggregator.Register<PlayerModel.PlayerLevelChangedEvent>(_ =>
            told.Add($"level {game.Model.PlayerModelReadOnly.Level}, {game.Amount(COINS)} coins")
        );
        game.EventAggregator.Register<PlayerModel.PlayerModelLevelChangedEvent>(_ => told.Add($"reward, {game.Amount(COINS)} coins"));
        void Refused() => Assert.Throws<InvalidOperationException>(() => game.Run(new PlayerLevelUpInput()));

        game.Model.MaterialsModel.AddMaterial(XP, 14, MaterialsSourceTypeEnum.LOOT);
        Refused();
        Assert.Equal((1, 14), (game.Model.PlayerModelReadOnly.Level, game.Amount(XP)));
        game.Model.MaterialsModel.AddMaterial(XP, 26, MaterialsSourceTypeEnum.LOOT);
        Assert.True(game.Run(new PlayerLevelUpInput()));
        Assert.Equal((2, 30), (game.Model.PlayerModelReadOnly.Level, game.Amount(XP)));
        Assert.True(game.Run(new PlayerLevelUpInput())); // a level without reward, for exactly what is there
        game.Model.MaterialsModel.AddMaterial(XP, 999, MaterialsSourceTypeEnum.LOOT);
        Refused();

        // The level is raised and announced before its reward is paid: the first event still sees
        // 0 coins, the second sees 20. Level 3 has no reward, and both events come all the same.
        Assert.Equal("level 2, 0 coins; reward, 20 coins; level 3, 20 coins; reward, 20 coins", string.Join("; ", told));
        Assert.Equal(["Player:LevelUp", "Player:LevelUp"], game.Sent);
        Assert.Equal(["Cannot levelup, not enough XP!", "Cannot levelup, max level!"], game.Complaints);
    }

    [Fact]
    public void InTheEditorNothingIsSent()
    {
        using var game = new TestGame();
        game.Model.SetForcedCommandProcessorType(CommandProcessorType.Client);
        Assert.True(game.Model.IsExecutedFromEditor);
        // Run asks for the Server processor, but the forced Client type takes precedence: the
        // language changes and nothing is added to Sent.
        game.Run(new ChangeLanguageInput("DE"));
        game.Model.ResetForcedCommandProcessorType();
        game.Run(new AcceptGdprInput(1));
        Assert.Equal(["Gdpr:Accept"], game.Sent);
        Assert.Equal(("DE", true), (game.Model.PlayerModelReadOnly.Language, game.Model.PlayerModelReadOnly.IsLatestGdprAccepted));
        Assert.Throws<ArgumentOutOfRangeException>(() => game.Model.Process(new AcceptGdprInput(2), (CommandProcessorType)7));
    }
}
