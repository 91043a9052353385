using Quarrymoor.Content.Builder;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Evening;
using Quarrymoor.Scenes.Map;
using Quarrymoor.Scenes.Start;
using Xunit;

namespace Quarrymoor.Scenes.Quests;

public sealed class EarnedQuestTests
{
    /// <summary>Whoever has dug everywhere before brings more clay than Maud wants: the job is still about her water.</summary>
    [Fact]
    public void AFullBagDoesNotEndTheJobAtTheSluices()
    {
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
        Assert.Equal((true, false), (quests.IsQuestStepCompleted(new(11)), quests.IsQuestCompleted(new(6))));
        Assert.Equal(7, game.Presentation.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(104));
    }
}
