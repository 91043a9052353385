/*
 * Guides a pupil through the first purchase and gives developers a test button. BuildLesson makes
 * a layer with an extra button, and ShowLesson, called on every Update of the popup, shows the
 * layer during a tutorial and keeps the button over the price of the middle lantern. A tap on it
 * is passed on to that lantern's own OnBuyButton.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Tutorial;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.References;
using Quarrymoor.World.Interface.Sequences;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Spirits;

/// <summary>Whoever is being taught pays for the middle lantern of the first page. Developers can see the banner of an honour.</summary>
public sealed partial class SpiritSummoningPopupBehaviour
{
    /// <summary>
    /// Index 1 of the three lanterns 0, 1 and 2.
    /// </summary>
    private const int LanternsOfLesson = 3,
        MiddleOne = 1;

    private SceneObject _tutorialLayer = null!;
    private Button _tutorialBuyBoxButton = null!,
        _debugButton = null!;

    private void BuildLesson(UiBuilder ui)
    {
        _tutorialLayer = ui.Box("Lesson", Place.Fill(), layer =>
        {
            _tutorialBuyBoxButton = layer.Target(Place.Center(296, 62)).Object.Add<Button>();
            _tutorialBuyBoxButton.SetClick(OnTutorialBuyBoxButtonClicked);
            _tutorialBuyBoxButton.Named("spirit_box_lesson");
        }).Object;
        _debugButton = ui.Slate(Words.Literal("Honour"), Place.BottomRight(16, 16, 150, 56), OnDebugButtonClicked);
    }

    private void ShowLesson()
    {
        _tutorialLayer.Active = Context.TutorialManager.IsTutorialActive();
        // A first page with fewer than two lanterns has no middle one to cover, so the button
        // stays where it was.
        if (!_tutorialLayer.Active || _pages is not [{ Count: > MiddleOne } first, ..])
            return;
        // Copied anew on every call, so the button follows when the page scrolls or the lanterns
        // are rebuilt.
        var (button, price) = (_tutorialBuyBoxButton.Rect, first[MiddleOne].BuyButton);
        (button.Size, button.Position) = (price.Size, new(price.Center, 0));
    }

    public void OnTutorialBuyBoxButtonClicked()
    {
        if (_pages is [{ Count: LanternsOfLesson } first, ..])
            first[MiddleOne].OnBuyButton();
        else
            Log.Error("Summoning needs exactly 3 boxes in first page to properly work with tutorial!");
    }

    /// <summary>
    /// Queues the banner for the fixed id 1 without asking AchievementCompletedNotification.Take,
    /// as real progress does.
    /// </summary>
    private void OnDebugButtonClicked() =>
        _sequenceController.RunOrScheduleSequence(AchievementCompleted, new SequenceData().Add("AchievementId", new AchievementId(1)));
}
