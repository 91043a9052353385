/*
 * Draws one achievement as a card and lets its reward be taken. Build lays out what stays the same
 * and hands the parts to the component; UpdateDataState redraws what changes, namely the colour,
 * the stars and the box with the reward or the stamp. Taking a reward sends a command to the
 * model, whose events come back to the card and have it redrawn. The events tell of every
 * achievement, so each card picks out its own by the definition id.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Achievements;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Markers;
using Quarrymoor.Ui.Shows;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Achievements;

/// <summary>One honour: its stars, how far the next one is, and the reward once it is reached.</summary>
public sealed class AchievementItemBehaviour : ThornEngineBehavior<PresentationContext>
{
    private AchievementSessionData _sessionData = null!;
    private Image _achievementImage = null!;
    /// <summary>
    /// Two controllers, so that the idle movement can be stopped at each redraw without touching
    /// the star that is falling into place.
    /// </summary>
    private GraphController _animGraphCollectIdle = null!,
        _animGraphCollect = null!;
    /// <summary>
    /// The box of the last redraw, owned by this card; null until the first one.
    /// </summary>
    private SceneObject? _state;
    private LevelHolderBehaviour _levelHolder = null!;

    private static IReadOnlyAchievementsModel Achievements => Context.GameModelContext.AchievementsModelReadOnly;

    internal static void Build(UiBuilder ui, AchievementSessionData achievement) => ui.PinnedSlip(Place.At(0, 0, 460, 210), slip =>
        {
            var row = Context.GameModelContext.Definitions.Get<AchievementDefinition>(achievement.AchievementDefinitionId.Id);
            var picture = slip.Part<Image>("Picture", Place.At(18, 22, 76, 76), static i => (i.KeepAspect, i.Catches) = (true, false));
            Context.AssetManager.SetCatalogSpriteAsync(picture, Context.AssetManager.GetAchievementSpritePath(row.Id));
            var name = slip.Text(
                row.NameLocaKey,
                Styles.Strong with
                {
                    Wraps = false,
                },
                new Place(new(0, 1), Vector2.One, new(0, 1), new(106, -18), new(-222, 32)),
                Align.Left
            );
            // A developer sees the raw id behind the name, to find the row in the definitions.
            if (Context.GameModelContext.IsDeveloperMode)
                name.Object.Get<LocalizationBehaviour>()!.AddSuffix($" [{row.IdRaw}]");
            slip.Text(
                row.DescLocaKey,
                Styles.Small with
                {
                    Wraps = true,
                    Size = 20,
                    Least = 16,
                },
                new Place(new(0, 1), Vector2.One, new(0, 1), new(106, -52), new(-124, 46)),
                new(0, 1)
            );
            var levels = LevelHolderBehaviour.Build(slip, achievement);
            // Adds a new controller at each call, so the two calls below give two separate ones.
            GraphController Graph() => slip.Object.Add<GraphController>(static g => g.Address = "Animations/Board");
            // The fields are filled in this callback because OnCreate already draws with them.
            slip.Object.Add<AchievementItemBehaviour>(i =>
            {
                i._sessionData = achievement;
                i._achievementImage = picture;
                i._levelHolder = levels;
                (i._animGraphCollectIdle, i._animGraphCollect) = (Graph(), Graph());
            });
        });

    protected override void OnCreate()
    {
        RegisterEvent<AchievementsModel.OnAchievementIncreaseProgressEvent>(OnAchievementIncreaseProgress);
        RegisterEvent<AchievementsModel.OnAchievementLevelUpEvent>(OnAchievementLevelUp);
        UpdateDataState();
    }

    /// <summary>
    /// Cards are destroyed whenever the list is filled again, so without this the model's events
    /// would still reach the old ones.
    /// </summary>
    protected override void OnDestroy()
    {
        UnregisterEvent<AchievementsModel.OnAchievementIncreaseProgressEvent>(OnAchievementIncreaseProgress);
        UnregisterEvent<AchievementsModel.OnAchievementLevelUpEvent>(OnAchievementLevelUp);
    }

    private void OnAchievementIncreaseProgress(AchievementsModel.OnAchievementIncreaseProgressEvent e)
    {
        if (e.AchievementDefinitionId == _sessionData.AchievementDefinitionId)
            UpdateDataState();
    }

    /// <summary>The star that was won falls into its place.</summary>
    private void OnAchievementLevelUp(AchievementsModel.OnAchievementLevelUpEvent e)
    {
        if (e.AchievementDefinitionId != _sessionData.AchievementDefinitionId)
            return;
        // The redraw has to come first: it sets the stars to the new level, and only then is the
        // current star the one that was won.
        UpdateDataState();
        _animGraphCollect.Run("CollectAnimation", _levelHolder.GetCurrentStar(_sessionData));
    }

    private void UpdateDataState()
    {
        // The old box goes before a new one is built, or rewards and buttons would lie on top of
        // each other.
        _state?.Destroy();
        bool canCollect = Achievements.CanCollectReward(_sessionData);
        Object.Get<Image>()!.Color = canCollect ? Inks.Leads : Inks.White;
        _animGraphCollectIdle.Stop();
        // The idle movement works on this transform and may be stopped half-way, so the size is
        // set back by hand.
        _achievementImage.Transform.LocalScale = Vector3.One;
        if (canCollect)
            _animGraphCollectIdle.Run("ToCollectIdle", _achievementImage.Transform);
        _levelHolder.Init(_sessionData);
        Object.With(slip => _state = slip.Box("State", Place.Fill(), state =>
            {
                var next = Achievements.GetAchievementLevelDefinition(_sessionData);
                // No next level means that all are reached, and a stamp takes the place of the
                // reward. Any level that does come next must have a reward, as it is read without
                // a check.
                if (next == null)
                    state.Icon("kit/stamp", Place.BottomRight(16, 22, 92, 92));
                else
                {
                    var things = state.Things(Place.BottomLeft(20, 30, 170, 40), next.Reward!.Value.All, Align.Left);
                    if (canCollect)
                        LetTake(state, next.Reward!.Value, things.Transform);
                }
            }).Object);
    }

    /// <summary>
    /// Adds the button that takes the reward and, where the reward allows it, a second one that
    /// doubles it for a video. Both end in Take.
    /// </summary>
    private void LetTake(UiBuilder state, RewardVO reward, Transform things)
    {
        // Declared ahead of the buttons because Take uses both; the second stays null when the
        // reward can't be doubled.
        Button take = null!;
        VideoButtonBehaviour? twice = null;
        take = state.Brass("TAKE_IT", Place.BottomRight(16, 20, 168, 64), () => Take(doubled: false));
        if (!reward.CanBeDoubledWithVideoAd)
            return;
        twice = state.VideoButton(Place.BottomRight(190, 20, 84, 64), "", isOffer: true);
        twice.DoubleKey = "";
        twice.Init(VideoButtonBehaviour.ButtonType.DoubleReward, VideoRewardType.DoubleAchievementReward, DateTime.MinValue, _ =>
            Take(doubled: true)
        );

        void Take(bool doubled)
        {
            // Both are switched off before anything is sent, so that a second tap, or the other
            // button, can't ask for the same reward again.
            take.Interactable = false;
            twice?.VideoRewardButton.Interactable = false;
            var id = _sessionData.AchievementDefinitionId;
            // When the giving is turned down, the redraw builds fresh buttons in place of the
            // disabled ones. Otherwise the redraw is left to the model's events.
            if (
                !Context.GiveFromSlip(reward, doubled, ((RectTransform)things).Center, Object.MiddleOfBoard(), () =>
                    Context.GameModelContext.Process(
                        doubled ? new AchievementLevelUpWithVideoAdInputData(id) : new AchievementLevelUpInputData(id),
                        GameModelContext.CommandProcessorType.Server
                    )
                )
            )
                UpdateDataState();
        }
    }
}
