/*
 * Shows a tag on a button while a survey is active, with the time that is left for it. Build makes
 * the tag and its timer; Refresh shows or hides the tag when it is created, when surveys change
 * and when the countdown ends.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Surveys;
using Quarrymoor.Ui.Messages;
using Quarrymoor.Ui.Screens;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Hud;

/// <summary>There while the game has a question to the player; says how long it stays open.</summary>
public sealed class SurveyButtonBehaviour : ThornEngineBehavior<PresentationContext>
{
    private TimerBehaviour _timer = null!;

    internal static void Build(Button bag)
    {
        var tag = bag.Tag("icons/question", OnClick, isRight: true).Object;
        var timer = tag.Add<TimerBehaviour>(t => t.Label = tag.GetBelow<Label>()!);
        // Refresh needs the timer as soon as a survey is active, so it is made first and handed
        // over here.
        tag.Add<SurveyButtonBehaviour>(s => s._timer = timer);
    }

    protected override void OnCreate()
    {
        // Held until OnDestroy and not only while enabled: Refresh switches this very object off,
        // and the event must still reach it to bring it back.
        RegisterEvent<SurveyModel.OnSurveyChangedEvent>(OnSurveyChanged);
        Refresh();
    }

    protected override void OnDestroy() => UnregisterEvent<SurveyModel.OnSurveyChangedEvent>(OnSurveyChanged);

    private void OnSurveyChanged(SurveyModel.OnSurveyChangedEvent _) => Refresh();

    private void Refresh()
    {
        var survey = Context.GameModelContext.SurveyModelReadOnly.GetActiveSurvey().Survey;
        Object.Active = survey != null;
        if (survey != null)
            _timer.Init(survey.ExpiredAt, onCountdown: Refresh);
    }

    private static void OnClick()
    {
        // Asked again at the tap, and nothing opens if the survey has gone since the last Refresh.
        if (Context.GameModelContext.SurveyModelReadOnly.GetActiveSurvey().Survey is { } survey)
            Context.PopupManager.Open(new Survey(survey.DefinitionId));
    }
}
