using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Map;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Screens;

namespace Quarrymoor.Ui.Screens;

/// <summary>Over the map: the chapter that is seen, what there is to do, and the ways back.</summary>
public sealed class MapScreenBehaviour : UIScreenBehaviour
{
    private Label _chapterNameText = null!;

    protected override void OnCreate() => Object.With(ui => ScreenPanels.Add(ui.Box("Panels", Place.Fill(), p =>
    {
        _chapterNameText = p.HungSign(16);
        p.Ways(ways =>
        {
            ways.Way("GUI307", "icons/camp", Context.LoadCamp, UiLockNameEnum.camp_button);
            ways.Way("GUI311", "icons/dig", Context.VisitLastLocation);
        });
        p.Piece("panel-plain", Place.At(16, 16, 224, 64), panel =>
            panel.Text("GUI312", Styles.Heading, Place.Fill(16, 8, 16, 8), Align.Center)).Tall(Place.At(16, 92, 224, 64));
    }).Object));

    protected override void OnEnable()
    {
        Context.MapManager.ChapterChanged += UpdateChapterName;
        if (_chapterNameText != null && Context.GameModelContext is { } model
            && model.Definitions.GetQuestActDefinition(model.QuestsModelReadOnly.GetAct().Id)?.QuestChapterId is { } chapter)
            UpdateChapterName(chapter);
    }

    protected override void OnDisable() { if (Context != null) Context.MapManager.ChapterChanged -= UpdateChapterName; }

    /// <summary>It follows the camera.</summary>
    public void UpdateChapterName(QuestChapterId chapter) => LocalizationBehaviour.Handle(_chapterNameText,
        Context.GameModelContext.Definitions.GetQuestChapterDefinition(chapter)?.NameLocaKey);
}
