using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Markers;
using Quarrymoor.Ui.Shows;
using Quarrymoor.World.Cinematics;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Location.Rig;
using Quarrymoor.World.Popups;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Map;

/// <summary>Stars of an island whose rewards wait.</summary>
/// <param name="Closed">called in any case, also when nothing was taken</param>
public sealed record WonStars(IReadOnlyList<MapCompletionStarId> Stars, Action? Closed = null) : IShownBy<LocationCompletionPopupBehaviour>;

/// <summary>
/// A star of an island has been won: the last one falls into its place, and one button takes what all of them bring, once. What a show has
/// doubled is the player's at once. A part of an artifact is called by its name; else one line says how far the next star is.
/// </summary>
public sealed class LocationCompletionPopupBehaviour : PopupOf<WonStars>
{
    public readonly record struct LocationCompletionFirstStarEvent : IEvent;

    public readonly record struct LocationCompletionSecondStarEvent : IEvent;

    public readonly record struct LocationCompletionThirdStarEvent : IEvent;

    private const float Above = 338;

    private readonly Image[] _largeStars = new Image[3];
    private Image _sheet = null!;
    private Photograph _photograph = null!;
    private WonStars _won = null!;
    private List<ItemVO> _rewards = [];
    private bool _isPromised;
    private Label _locationNameText = null!,
        _about = null!;
    private LocationProgressBehaviour _locationProgress = null!;
    private RewardsPanelBehaviour _rewardElements = null!;
    private VideoButtonBehaviour _videoButton = null!;
    private Button _claim = null!;
    private GraphController _animGraphController = null!;

    protected override Vector4 Veil => Inks.Dim with { W = .6f };

    private MapCompletionStarDefinition LastStar => Context.GameModelContext.Definitions.GetMapCompletionStarDefinition(_won.Stars[^1]);

    protected override void Build(UiBuilder ui)
    {
        var rays = ui.Image("art/rays", Place.Center(1280, 1280, 0, 150));
        (rays.Catches, rays.Color) = (false, Tint.Of(0xFFC860, .75f));
        _photograph = ui.Photograph(Place.Center(270, 282, -470, 72), Place.Center(336, 350, 0, 322));
        _sheet = ui.Paper(680, 516, null, paper =>
        {
            _largeStars[0] = Star(paper, -184, -78, 150, 12);
            _largeStars[2] = Star(paper, 184, -78, 150, -12);
            _largeStars[1] = Star(paper, 0, -168, 200, 0);
            _locationNameText = paper.Sign("", new(0, -38), 480);
            _locationProgress = paper.IslandProgress(Place.Top(78, 560, 50), hasNumber: false);
            paper.Piece("inset", Place.Top(134, 600, 144), inset => _rewardElements = inset.Rewards(Place.Top(8, 580, 128)));
            _about = paper.Label("", Styles.Body with { Color = Inks.SoftInk, Least = 18 }, Place.Top(280, 600, 54), Align.Center);
            _claim = paper.TakeIt(OnCollectLocationCompletion);
            _videoButton = paper.DoubleIt();
        });
        _animGraphController = Object.Add<GraphController>(static g => g.Address = "Animations/LocationCompletion");
        _animGraphController.On("FillLocationCompletionEvent", _ => OnFillLocationCompletionEvent());
        _animGraphController.On("CollectedLocationCompletionEvent", _ => OnClosePopup());
    }

    /// <summary>Half over the upper edge of the sheet.</summary>
    private static Image Star(UiBuilder ui, float x, float y, float size, float turn)
    {
        var star = ui.Part<Image>("Large star", Place.Top(y, size, size) with { Position = new(x, -y) }, static i =>
            (i.KeepAspect, i.Catches) = (true, false)
        );
        star.Transform.LocalEuler = new(0, 0, turn);
        return star;
    }

    protected override void Init(WonStars won)
    {
        _won = won;
        _isPromised = false;
        _claim.Interactable = won.Stars.Count > 0;
        if (won.Stars.Count == 0)
        {
            Log.Warning("LocationCompletionPopupBehaviour - no stars to colect");
            OnClosePopup();
            return;
        }
        var definitions = Context.GameModelContext.Definitions;
        _locationProgress.Init(LastStar.MapId);
        LocalizationBehaviour.Handle(
            _locationNameText,
            _locationProgress.IsComplete && IsHere(LastStar.MapId)
                ? "POPUP_LOCATION_COMPLETION"
                : definitions.GetMapIslandDefinition(LastStar.MapId)!.LocationNameLocaKey
        );
        _rewards = RewardVO
            .SumRewards(
                won.Stars.Select(definitions.GetMapCompletionStarDefinition)
                    .Where(static s => s.RewardsJson != null)
                    .Select(static s => s.Reward!.Value)
            )
            .Items
            ?? [];
        ShowAbout();
        _photograph.TakeIn(LastStar.MapId);
        bool canBeDoubled = _rewards.Exists(static i => i.CanBeDoubledByVideoAd);
        _sheet.StandAround(_claim, (Above, Above), canBeDoubled);
        _rewardElements.Init(
            _rewards.Where(static i => Context.GameModelContext.MaterialsModelReadOnly.CanBeShown(i)),
            marksDoubleable: canBeDoubled
        );
        if (canBeDoubled)
            _videoButton.Init(
                VideoButtonBehaviour.ButtonType.DoubleReward,
                VideoRewardType.LocationProgressReward,
                DateTime.MinValue,
                OnDoubled
            );
        else
            _videoButton.Object.Active = false;
        ShowStars(LastStar.StarProgression - 1);
        Context.IngameManager.HideUI(HideUISourceType.LOCATION_COMPLETE, stripes: false);
    }

    /// <summary>Elsewhere its name says more than that everything was found.</summary>
    private static bool IsHere(MapIslandId island) =>
        Context.ScreenManager.ActiveScreen == ScreenEnum.InGame
        && Context.GameModelContext.GetCurrentLocation() is { } here
        && Context.GameModelContext.MapModelReadOnly.GetMapIslandIdByLocationId(here.LocationDefinitionId) == island;

    private void ShowAbout()
    {
        var definitions = Context.GameModelContext.Definitions;
        var find = _rewards.Find(static i => i.Id == ItemType.ArtifactPart);
        if (find.Amount > 0 && definitions.GetArtifactPartDefinition(new(find.Value)) is { } part)
        {
            string whole = LocalizationProvider.Translate(definitions.GetArtifactDefinition(part.ArtifactDefinitionId)!.NameLocaKey);
            _about.Text = $"<color=#3A2418>{whole}</color>\n{LocalizationProvider.Translate(part.DescriptionLocaKey)}";
        }
        else if (_locationProgress.FindsToNextStar is > 0 and var missing)
            LocalizationBehaviour.Handle(_about, "STARS_NEXT", missing);
        else
            _about.Text = "";
    }

    private void ShowStars(int last)
    {
        for (int i = 0; i < _largeStars.Length; i++)
            _largeStars[i].Picture = Host.Get<Assets>().Get<Picture>(i <= last ? "icons/star" : "icons/star-empty");
        for (int i = 0; i <= last; i++)
            _locationProgress.SetStar(i, i < last);
        _animGraphController.Send("OpenLocationCompletionEvent", _largeStars[last].Transform);
        if (last == 0)
            Context.EventAggregator.Trigger(new LocationCompletionFirstStarEvent());
        if (last == 1)
            Context.EventAggregator.Trigger(new LocationCompletionSecondStarEvent());
        if (last == 2)
            Context.EventAggregator.Trigger(new LocationCompletionThirdStarEvent());
    }

    private void OnFillLocationCompletionEvent()
    {
        if (IsVisible && _won.Stars.Count > 0)
            _locationProgress.SetStar(LastStar.StarProgression - 1, true);
    }

    private void OnDoubled(DateTime _)
    {
        _videoButton.Object.Active = false;
        _isPromised = Context.Promise(Doubled, () => Claim(static star => new MapIslandClaimCompletionStarRewardsWithVideoAdInput(star)));
        if (_isPromised)
            _rewardElements.AnimateAmountOfDoubleableItems();
    }

    private void OnCollectLocationCompletion()
    {
        _claim.Interactable = false;
        _videoButton.Object.Active = false;
        if (!_isPromised)
            Context.Give(_rewards, RewardsAt, () => Claim(static star => new MapIslandClaimCompletionStarRewardsInput(star)));
        Deliver();
        _animGraphController.Play(_claim.Transform, "CollectLocationCompletionEvent", null, static () => { });
    }

    private Vector2 RewardsAt => ((RectTransform)_rewardElements.Transform).Center;

    private IEnumerable<ItemVO> Doubled => _rewards.Select(static i => i.CanBeDoubledByVideoAd ? i * 2 : i);

    private bool Claim(Func<MapCompletionStarId, ICommandInputData> claim)
    {
        bool isGiven = false;
        foreach (var star in _won.Stars)
            isGiven |= Context.GameModelContext.Process(claim(star), GameModelContext.CommandProcessorType.Server);
        return isGiven;
    }

    private void Deliver()
    {
        if (_isPromised)
            Context.Deliver(Doubled, RewardsAt);
        _isPromised = false;
    }

    // only its button leads on
    public override void OnBackButtonPressed() { }

    protected override void OnClose()
    {
        Deliver();
        _animGraphController.Stop();
        _locationProgress.Deinit();
        Context.IngameManager.ShowUI(HideUISourceType.LOCATION_COMPLETE);
        _won.Closed?.Invoke();
    }
}
