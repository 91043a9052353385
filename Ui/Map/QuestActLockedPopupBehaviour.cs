/*
 * Lays out and fills the popup for an act that is still closed. Build makes the paper with empty
 * labels and keeps in fields the pieces that depend on the act, so it has to run before Init,
 * which fills them from the act's definition and the player's progress. The row for the quest is
 * shown only where one is found. Nothing here follows later changes: texts and check marks stand
 * as they were when Init ran.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Map;

/// <summary>An act behind its barrier.</summary>
public sealed record LockedAct(QuestActId QuestActId) : IShownBy<QuestActLockedPopupBehaviour>;

/// <summary>Says which act waits behind a barrier, and what it waits for: good word, and the quest before it.</summary>
public sealed class QuestActLockedPopupBehaviour : PopupOf<LockedAct>
{
    private Label _headerText = null!,
        _subheaderText = null!,
        _fameCountText = null!,
        _questText = null!;
    private Image _quest = null!,
        _questDone = null!,
        _fameDone = null!;

    protected override void Build(UiBuilder ui) => ui.Paper(620, 420, null, paper =>
        {
            _subheaderText = paper.Label("", Styles.Heading, Place.Top(48, 540, 40), Align.Center);
            paper.Piece("inset", Place.Top(106, 540, 80), row =>
            {
                row.Icon("icons/word", Place.Left(20, 52, 52));
                row.Text("ACT_NEEDS_FAME", Styles.Body, Place.Fill(88, 0, 170, 2), Align.Left);
                _fameCountText = row.Label("", Styles.Number, Place.Right(60, 110, 48), Align.Right);
                _fameDone = row.Icon("icons/check", Place.Right(14, 40, 40));
            });
            _quest = paper.Piece("inset", Place.Top(200, 540, 80), row =>
            {
                row.Icon("icons/quest", Place.Left(20, 52, 52));
                _questText = row.Label("", Styles.Body, Place.Fill(88, 0, 62, 2), Align.Left);
                _questDone = row.Icon("icons/check", Place.Right(14, 40, 40));
            });
            paper.Slate("GUI305", Place.Bottom(34, 240, 72), OnClosePopup);
            _headerText = paper.Sign("", System.Numerics.Vector2.Zero, 480);
            paper.Close(Place.Corner(System.Numerics.Vector2.One, new(32, 32), new(64, 64)), OnClosePopup);
        });

    protected override void Init(LockedAct locked)
    {
        var model = Context.GameModelContext;
        // The id has to belong to a defined act, as its values are read without a check.
        var act = model.Definitions.GetQuestActDefinition(locked.QuestActId)!;
        LocalizationBehaviour.Handle(_headerText, act.NameLocaKey);
        _subheaderText.Text = $"{LocalizationProvider.Translate("GUI079")} {act.Id.Id}";
        int fame = model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.FAME);
        // With 30 where 50 are asked it reads 30 / 50 and the check mark is hidden; from 50 on the
        // mark is shown.
        _fameCountText.Text = $"{fame} / {act.RequiredFameAmount}";
        _fameDone.Object.Active = fame >= act.RequiredFameAmount;
        // Null if the act names no quest or no definition is found for it; either way the row is
        // hidden.
        var quest = act.RequiredQuestId is { } id ? model.Definitions.GetQuestDefinition(id) : null;
        _quest.Object.Active = quest != null;
        LocalizationBehaviour.Handle(_questText, quest?.NameLocaKey);
        // The test for null comes first because quest.Id is read after it.
        _questDone.Object.Active = quest != null && model.QuestsModelReadOnly.IsQuestCompleted(quest.Id);
    }
}
