/*
 * Fills one quest card from the quest's definition. The builder hands in the parts and the popup
 * kind first; Init then stores the id that GetQuestId and Open rely on, so it has to run before
 * either. Name and click are optional: a card without label or button skips them.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Map;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Quests;

/// <summary>A quest in one line: its picture and its name, in the colour of its story. A tap on it may tell more.</summary>
public sealed class QuestInfoBehaviour : ThornEngineBehavior<PresentationContext>
{
    public enum QuestInfoOpenEnum
    {
        NONE = 0,
        LOCATION_POPUP = 1,
        QUEST_POPUP = 2,
    }

    private QuestId _questId = null!;

    public Image BgImage { get; set; } = null!;
    public Image QuestImage { get; set; } = null!;

    /// <summary>None where there is only room for the picture.</summary>
    public Label? QuestText { get; set; }
    public Button? OpenButton { get; set; }
    public QuestInfoOpenEnum OpenPopupType { get; set; }

    public QuestId GetQuestId() => _questId;

    public void Init(QuestId questId)
    {
        _questId = questId;
        var definitions = Context.GameModelContext.Definitions;
        var quest = definitions.GetQuestDefinition(questId)!;
        // White stands in when no quest line definition is found.
        BgImage.Color = definitions.GetQuestLineDefinition(quest.QuestLineId)?.UiFilterColor ?? Inks.White;
        Context.AssetManager.SetCatalogSpriteAsync(QuestImage, Context.AssetManager.GetQuestSpritePath(questId));
        if (QuestText != null)
            LocalizationBehaviour.Handle(QuestText, quest.NameLocaKey);
        OpenButton?.SetClick(Open);
    }

    private void Open()
    {
        // NONE opens nothing, and LOCATION_POPUP opens nothing either when no island belongs to
        // the quest, since the pattern then fails on null.
        if (OpenPopupType == QuestInfoOpenEnum.QUEST_POPUP)
            Context.PopupManager.Open(new QuestInfo(_questId));
        else if (
            OpenPopupType == QuestInfoOpenEnum.LOCATION_POPUP
            && Context.GameModelContext.Definitions.GetMapIslandDefinitionByQuestId(_questId) is { } island
        )
            Context.PopupManager.Open(new IslandInfo(island.Id));
    }
}
