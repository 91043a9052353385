/*
 * Plays from prepared saves with the built content, to see that quests neither end too early nor
 * pay wrongly. One test talks to Maud with more clay in the bag than she takes. The other claims a
 * finished quest up to a certain moment, kills the game, reopens it and compares the coins of both
 * runs. The saves are written before the game starts, since it reads its state from that folder.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Content.Builder;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Evening;
using Quarrymoor.Scenes.Map;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Quests;
using Quarrymoor.Ui.Shows;
using Xunit;

namespace Quarrymoor.Scenes.Quests;

public sealed class EarnedQuestTests
{
    /// <summary>Whoever has dug everywhere before brings more clay than Maud wants: the job is still about her water.</summary>
    [Fact]
    public void AFullBagDoesNotEndTheJobAtTheSluices()
    {
        // Quests 1 to 5 are done, so that quest 6 is the one to play, and the bag already holds 9
        // of material 104.
        var folder = LongWayDemonstration.Begin(static play =>
        {
            play.Write(
                "quest",
                """{"QuestLines":[{"QuestLineDefinitionId":1,"CompletedQuests":[1,2,3]},{"QuestLineDefinitionId":2,"CompletedQuests":[4,5]}]}"""
            );
            play.Write("material", """{"Materials":[{"MaterialDefinitionId":3,"Amount":50},{"MaterialDefinitionId":104,"Amount":9}]}""");
        });
        using var game = new Playing(folder: folder, content: ContentSources.Built);
        game.Enter();
        var me = new Person(game, static _ => { });
        me.Settle();
        game.Presentation.VisitLocation(new("sluicecourt"));
        me.Until(() => me.View?.GetLocationId().Id == "sluicecourt" && game.Stands, 60);
        for (int talk = 0; talk < 3; talk++)
        {
            me.Settle();
            me.Use("maud");
        }
        me.Settle();
        var quests = game.Presentation.GameModelContext.QuestsModelReadOnly;
        // The talks have completed step 11, yet quest 6 must stay open.
        Assert.Equal((true, false), (quests.IsQuestStepCompleted(new(11)), quests.IsQuestCompleted(new(6))));
        // Of the 9 in the bag 2 were handed over, which leaves 7.
        Assert.Equal(7, game.Presentation.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(104));
    }

    /// <summary>The machine goes out while a finished quest is thanked for: its reward comes once, and doubled if the show was over.</summary>
    [Theory, InlineData("thanked", 30), InlineData("the show runs", 30), InlineData("the show is over", 60)]
    public void AKillTakesNothingFromAFinishedQuest(string moment, int coins)
    {
        // Both steps are done and the quest is marked completed, but its line does not list it
        // yet: so the popup with the reward comes up after entering.
        var folder = LongWayDemonstration.Begin(static play =>
            play.Write(
                "quest",
                """
                {"QuestLines":[{"QuestLineDefinitionId":1,"CompletedQuests":[1]}],
                "Quests":[{"QuestDefinitionId":1,"CompletedQuestSteps":[1,2],"IsCompleted":true}]}
                """
            )
        );
        using var first = new Playing(folder: folder, content: ContentSources.Built);
        first.Enter();
        first.Run.RunUntil(first.Has<QuestCompletedPopupBehaviour>, 30);
        first.Run.Run(1);
        int before = Coins(first);
        // Thanking is only the first of two claims and pays no coins yet; the other two moments
        // start the show instead.
        first.Run.Tap(LocalizationProvider.Translate(moment == "thanked" ? "QUEST_THANK_YOU" : "DOUBLE_BY_SHOW"));
        first.Run.Run(1);
        if (moment == "the show is over")
            first.Run.RunUntil(() => !first.Has<ShadowPlayPopupBehaviour>(), 20);
        first.Run.Run(1);
        // The kill waits until the backend has everything, or the next start might not know what
        // was done here.
        first.Run.RunUntil(() => first.Main.ThornBackend.IsEverythingSent);
        using var next = first.ReopenAfterAKill();
        next.Enter();
        next.Run.Run(6);
        // Before the show is over nothing has been paid, so the popup must come back; afterwards
        // the quest is settled and it must not.
        Assert.Equal(moment != "the show is over", next.Has<QuestCompletedPopupBehaviour>());
        if (next.Has<QuestCompletedPopupBehaviour>())
            next.TakeRewards(); // what a show has doubled brings a level, too, which pays for itself
        // Counted from the first run: 30 come from claiming after the restart, 60 were already
        // paid when the show ended.
        Assert.Equal(before + coins, Coins(next));
    }

    private static int Coins(Playing game) =>
        game.Presentation.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS);
}
