using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Surveys;
using Quarrymoor.Model.Utilities;
using Quarrymoor.Ui.Messages;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Hud;

/// <summary>There while the game has a question to the player; says how long it stays open.</summary>
public sealed class SurveyButtonBehaviour : ThornEngineBehavior<PresentationContext>
{
    protected override void OnCreate()
    {
        RegisterEvent<SurveyModel.OnSurveyChangedEvent>(OnSurveyChanged);
        Refresh();
    }

    protected override void OnDestroy() => UnregisterEvent<SurveyModel.OnSurveyChangedEvent>(OnSurveyChanged);

    protected override void Update()
    {
        if (UpdateState.LowPriorityPrimeUpdate)
            Refresh();
    }

    private void OnSurveyChanged(SurveyModel.OnSurveyChangedEvent _) => Refresh();

    private void Refresh()
    {
        var survey = Context.GameModelContext.SurveyModelReadOnly.GetActiveSurvey().Survey;
        Object.Active = survey != null;
        if (survey?.ExpiredAt - Context.ServerTime is { } left)
            Object.Get<Button>()!.Says(Words.Literal(left.FormatHoursAndMinutes()));
    }

    internal static void OnClick()
    {
        if (Context.GameModelContext.SurveyModelReadOnly.GetActiveSurvey().Survey is { } survey)
            Context.PopupManager.Open(new Survey(survey.DefinitionId));
    }
}
