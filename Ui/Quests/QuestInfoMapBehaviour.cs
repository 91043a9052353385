/*
 * Puts a quest card on the map and hides or allows its notification mark. QuestOfMap builds the
 * card and its mark, and Init later fills the card and judges the mark once, from the island's
 * visited state at that moment.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Marks;
using Quarrymoor.World;
using static Quarrymoor.Ui.Tutorial.TutorialHandBehavior;

namespace Quarrymoor.Ui.Quests;

/// <summary>A quest on the map, with a mark while the player has not been on its island.</summary>
public sealed class QuestInfoMapBehaviour : ThornEngineBehavior<PresentationContext>
{
    public QuestInfoBehaviour QuestInfo { get; set; } = null!;
    public GameNotificationBehaviour GameNotification { get; set; } = null!;

    public void Init(QuestId questId)
    {
        QuestInfo.Init(questId);
        var model = Context.GameModelContext;
        // A quest without an island counts as known, so its mark is hidden. An island without data
        // counts as not visited, because null == true is false.
        bool isKnown =
            model.Definitions.GetMapIslandDefinitionByQuestId(questId) is not { } island
            || model.MapModelReadOnly.GetMapIslandReadOnlyData(island.Id)?.IsVisited == true;
        GameNotification.SetHiddenByOverride(isKnown);
    }
}

internal static class QuestMapPieces
{
    public static QuestInfoMapBehaviour QuestOfMap(this UiBuilder ui, in Place place)
    {
        var info = ui.QuestCard(place, QuestInfoBehaviour.QuestInfoOpenEnum.LOCATION_POPUP);
        // The button exists because LOCATION_POPUP makes QuestCard add one; with NONE it would be
        // null.
        info.OpenButton!.MarksWithHand(GameNotificationTypeEnum.MAP_NEW_LOCATION, HandDirection.Left, HandDirection.Left);
        return info.Object.Add<QuestInfoMapBehaviour>(m =>
            (m.QuestInfo, m.GameNotification) = (info, info.Object.Get<GameNotificationBehaviour>()!)
        );
    }
}
