/*
 * Shows one quest in a popup: who asks, the story and hint of one step, its objectives and the
 * rewards. Build lays out empty parts and keeps those that Init fills, so it has to come first.
 * Init chooses the step, sets texts and pictures and makes the objective lines anew. It reads the
 * models at that moment and does not follow later changes.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Quests;

/// <summary>What a quest is about.</summary>
public sealed record QuestInfo(QuestId QuestId) : IShownBy<QuestPopupBehaviour>;

/// <summary>
/// Who asks, for what, and what it brings: the step that the player is at, or the first one of a quest that has not begun.
/// </summary>
public sealed class QuestPopupBehaviour : PopupOf<QuestInfo>
{
    private Image _actorImage = null!;
    private Label _title = null!,
        _questStepDescText = null!,
        _questStepHintText = null!;
    private QuestInfoBehaviour _card = null!;
    private Stack _questObjectiveContent = null!;
    private RewardsPanelBehaviour _rewards = null!;

    protected override void Build(UiBuilder ui) =>
        ui.Paper(880, 550, null, paper =>
            {
                _actorImage = paper
                    .Part<Image>("Actor", Place.BottomLeft(24, 8, 300, 380), i => (i.KeepAspect, i.Catches) = (true, false))
                    .Tall(Place.Top(48, 240, 288));
                paper.Fill(Inks.Ink, Place.BottomLeft(40, 20, 268, 4)).Tall(Place.Top(334, 320, 4)); // what the cut of the picture stands on
                paper
                    .Column(
                        Place.At(336, 56, 504, 330),
                        14,
                        text =>
                        {
                            _questStepDescText = text.Label("", Styles.Story with { Size = 30 }, Place.At(0, 0, 0, 0), Align.TopLeft);
                            _questStepHintText = text.Label(
                                "",
                                Styles.Body with
                                {
                                    Color = Inks.SoftInk,
                                },
                                Place.At(0, 0, 0, 0),
                                Align.TopLeft
                            );
                            // Both labels are placed without a size, since the length of their
                            // texts is known only in Init; the layout of the column has to give
                            // them one.
                            foreach (var label in new[] { _questStepDescText, _questStepHintText })
                                label.Object.Add<LayoutItem>();
                            // Starts with no height and grows with its lines, as their number
                            // differs from step to step.
                            _questObjectiveContent = text.Column(
                                Place.At(0, 0, 504, 0),
                                0,
                                static _ => { },
                                c => (c.FitsHeight, c.Stretches) = (true, true)
                            );
                        },
                        c => c.Stretches = true
                    )
                    .Tall(Place.Top(348, 576, 350));
                _card = paper.QuestMedal(Place.At(40, 36, 84, 84)).Tall(Place.At(44, 52, 84, 84));
                _rewards = paper.Rewards(Place.At(336, 390, 504, 128)).Tall(Place.Top(676, 576, 128));
                _title = paper.Sign("", Vector2.Zero, 700);
                paper.Close(Place.Corner(Vector2.One, new(32, 32), new(64, 64)), OnClosePopup);
            })
            .Tall(Place.Center(656, 840));

    protected override void Init(QuestInfo quest)
    {
        var (definitions, quests) = (Context.GameModelContext.Definitions, Context.GameModelContext.QuestsModelReadOnly);
        var definition = definitions.GetQuestDefinition(quest.QuestId)!;
        // The first step is taken both when the model does not hold the quest and when the quest
        // has no active step. The index needs at least one step definition and throws on an empty
        // list.
        var step = quests.GetQuest(quest.QuestId)?.GetActiveQuestStepId() is { } active
            ? definitions.GetQuestStepDefinition(active)!
            : definitions.GetQuestStepDefinitionsByQuestId(quest.QuestId)[0];
        Context.AssetManager.SetCatalogSpriteAsync(_actorImage, Context.AssetManager.GetActorSpritePath(step.ActorSprite));
        // The medal has no label, so this sets its colour and picture only; the name goes to the
        // title below.
        _card.Init(quest.QuestId);
        LocalizationBehaviour.Handle(_title, definition.NameLocaKey);
        LocalizationBehaviour.Handle(_questStepDescText, step.DescLocaKey).UseSmart = true;
        LocalizationBehaviour.Handle(_questStepHintText, step.HintLocaKey).AddPrefix($"{LocalizationProvider.Translate("GUI184")}: ");
        // Reward is read only when there is raw data for it. Without any, the panel still gets an
        // empty list, so it is set up either way.
        _rewards.Init(definition.RewardsJsonRaw == null ? [] : definition.Reward!.Value.All);
        // Init only adds lines, so those of an earlier call would otherwise stay beside the new
        // ones.
        _questObjectiveContent.Object.DestroyChildren();
        // A step that the model does not hold gives null and so false, which leaves the talk
        // objectives out. The panel over the world hides them by the same test.
        bool isTimeToTalk = quests.GetQuestStep(step.Id)?.IsAllNonTalkToObjectiveCompleted() == true;
        var objectives = definitions.GetQuestObjectivesInQuestStepDefinition(step.Id);
        // Each line is filled as soon as it is built. The first place is for wide windows and the
        // second for tall ones, matching the column's widths of 504 and 576.
        foreach (var objective in objectives)
            if (objective.Type != QuestObjectiveTypeEnum.talk || isTimeToTalk)
                new UiBuilder(_questObjectiveContent.Object)
                    .ObjectiveLine(Place.At(0, 0, 504, 48), Place.At(0, 0, 576, 48))
                    .Init(objective.Id);
    }
}
