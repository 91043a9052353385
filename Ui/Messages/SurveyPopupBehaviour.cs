/*
 * Offers the player a survey with a picture, two texts and a reward, and opens its web page on
 * request. Init gets the survey's id and reads what is shown from the survey definition. The
 * address is not in that definition row's use here: GoToSurvey takes it from the survey model,
 * reports the opening to the server and closes the popup.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Surveys;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Messages;

/// <summary>
/// Carries the id alone; texts, picture and reward are looked up by it in Init.
/// </summary>
public sealed record Survey(SurveyId SurveyId) : IShownBy<SurveyPopupBehaviour>;

/// <summary>Asks the player to answer some questions on a page of the web, and says what that is worth.</summary>
public sealed class SurveyPopupBehaviour : PopupOf<Survey>
{
    /// <summary>
    /// Set by Init and needed again by GoToSurvey, both to find the address and to name the survey
    /// in the command.
    /// </summary>
    private SurveyId _survey = null!;
    private Label _titleText = null!,
        _body1Text = null!,
        _body2Text = null!;
    private Image _actorImage = null!;
    private RewardsPanelBehaviour _rewardContent = null!;

    protected override void Build(UiBuilder ui) =>
        ui.Paper(880, 500, null, p =>
            {
                // The first place is for the wide layout, the one given to Tall for the upright
                // one. There the picture moves to the top and the texts, rewards and button follow
                // below it. A part moved in one layout has to be checked in the other.
                _actorImage = p.Part<Image>("Actor", Place.BottomLeft(24, 17, 300, 380), i => (i.KeepAspect, i.Catches) = (true, false))
                    .Tall(Place.Top(48, 240, 288));
                _body1Text = p.Label("", Styles.Story with { Size = 30 }, Place.At(336, 56, 504, 80), Align.TopLeft)
                    .Tall(Place.Top(348, 576, 80));
                _body2Text = p.Label("", Styles.Body, Place.At(336, 140, 504, 64), Align.TopLeft).Tall(Place.Top(436, 576, 64));
                _rewardContent = p.Rewards(Place.At(336, 216, 504, 128)).Tall(Place.Top(520, 576, 128));
                p.Brass("SURVEY_GO", Place.BottomRight(120, 40, 320, 84), GoToSurvey, main: true).Tall(Place.Bottom(44, 512, 96));
                _titleText = p.Sign("", default, 700);
                p.Close(Place.Corner(new(1), new(32, 32), new(64, 64)), OnClosePopup);
            })
            .Tall(Place.Center(656, 840));

    protected override void Init(Survey survey)
    {
        _survey = survey.SurveyId;
        // The id must have a definition; without one the next line would throw.
        var row = Context.GameModelContext.Definitions.GetSurveyDefinition(_survey)!;
        LocalizationBehaviour.Handle(_titleText, row.TitleLocaKey);
        LocalizationBehaviour.Handle(_body1Text, row.Body1LocaKey);
        LocalizationBehaviour.Handle(_body2Text, row.Body2LocaKey);
        Context.AssetManager.SetCatalogSpriteAsync(_actorImage, Context.AssetManager.GetActorSpritePath(row.ActorSprite));
        // A survey without a reward gives an empty list, so the panel is still initialised and
        // shows nothing left from before.
        _rewardContent.Init(row.Reward?.All ?? []);
    }

    /// <summary>Its address goes with the survey, so it is looked up before.</summary>
    private void GoToSurvey()
    {
        var offered = Context.GameModelContext.SurveyModelReadOnly.GetSurvey(_survey);
        // Sent whether or not the survey was found in the model, and before the page opens.
        Context.GameModelContext.Process(new SurveyOpenInput(_survey), GameModelContext.CommandProcessorType.Server);
        // Without an offered survey there is no address: a debug line is logged, no page opens,
        // and the popup closes all the same.
        if (offered != null)
            Host.Get<Application>().Open(offered.Link);
        else
            Log.Debug($"Can't find data to SurveyDefinitionID:{_survey.Id}");
        OnClosePopup();
    }
}
