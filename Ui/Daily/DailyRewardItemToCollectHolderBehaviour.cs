/*
 * Draws today's slip while its reward waits, and collects that reward plainly or doubled by a
 * video. Init lays out the rays, the things and the two buttons. Both buttons end in Collect,
 * which differs only in the command sent and in whether the gift is shown doubled. Collect does
 * not redraw the slip; the calendar does that when the model reports the reward as collected.
 */
using System.Numerics;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Achievements;
using Quarrymoor.Ui.Markers;
using Quarrymoor.Ui.Shows;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Daily;

/// <summary>The large slip of today: light turns behind what it gives, once, or twice for a show.</summary>
public sealed class DailyRewardItemToCollectHolderBehaviour : DailyRewardHolderBaseBehaviour
{
    private Button _claimButton = null!;
    private VideoButtonBehaviour _videoDoubleButton = null!;
    /// <summary>
    /// Kept from Init so that Collect gives exactly what the slip shows.
    /// </summary>
    private RewardVO _reward;
    /// <summary>
    /// Kept because its centre is passed to GiveFromSlip when the reward is collected.
    /// </summary>
    private RectTransform _things = null!;

    internal override void Init(UiBuilder card, DailyRewardDefinition day, bool tall)
    {
        _reward = day.Reward!.Value;
        Sun(card, tall ? new(140, -142) : new(132, -136));
        card.Text(
            "CALENDAR_TODAY",
            Styles.Heading with
            {
                Size = 30,
            },
            tall ? Place.TopRight(40, 38, 300, 40) : Place.Top(28, 220, 40),
            Align.Center
        );
        var items = _reward.All.ToArray();
        // The sizes fit the box, which is 240 wide: two things of 92 stand 114 apart and take 206.
        // Both sizes are above 90, so the numbers are drawn large.
        _things = card.Box("Things", tall ? Place.At(20, 60, 240, 220) : Place.Top(74, 240, 200), things =>
            Things(things, items, Vector2.Zero, sideBySide: true, items.Length > 1 ? 92 : 120)
        );
        _claimButton = card.Brass(
            "TAKE_IT",
            tall ? Place.BottomRight(30, 116, 316, 88) : Place.Bottom(98, 232, 80),
            OnClaimButtonClick,
            main: true
        );
        _videoDoubleButton = card.VideoButton(tall ? Place.BottomRight(30, 40, 316, 66) : Place.Bottom(30, 232, 60), "", isOffer: true);
        // A reward that cannot be doubled leaves only the plain button, and the video button is
        // never set up.
        if (_reward.CanBeDoubledWithVideoAd)
            _videoDoubleButton.Init(
                VideoButtonBehaviour.ButtonType.DoubleReward,
                VideoRewardType.DoubleDailyRewards,
                DateTime.MinValue,
                _ => Collect(new DailyRewardCollectWithVideoAdInputData(), doubled: true)
            );
        else
            _videoDoubleButton.Object.Active = false;
    }

    private static void Sun(UiBuilder card, Vector2 middle) => card.Box("Sun", Place.Fill(12), sun =>
        {
            // The rays are a square of 560, larger than the slip in at least one direction, so the
            // mask cuts them off at this box, 12 inside the edge.
            sun.Object.Add<Mask>();
            // Anchored at the upper left corner of the box, which is why the y of middle is
            // negative.
            var rays = sun.Image("art/rays", new Place(new(0, 1), new(0, 1), new(.5f), middle, new(560, 560)));
            (rays.Catches, rays.Color) = (false, Inks.Glow);
            card.Object.Add<GraphController>(static g => g.Address = "Animations/Board").Run("StartRotation", rays.Transform);
        });

    private void OnClaimButtonClick() => Collect(new DailyRewardCollectInputData(), doubled: false);

    private void Collect(ICommandInputData collect, bool doubled)
    {
        // Both buttons go off before anything else, so a second press cannot collect again by
        // either way.
        _claimButton.Interactable = _videoDoubleButton.VideoRewardButton.Interactable = false;
        var model = Context.GameModelContext;
        // The slip may be older than the model's state, so the model is asked once more before
        // anything is given.
        if (!model.DailyRewardsModelReadOnly.HasWaitingReward())
            return;
        // The command goes along as a callback, so GiveFromSlip decides when it is sent.
        Context.GiveFromSlip(_reward, doubled, _things.Center, Object.MiddleOfBoard(), () =>
            model.Process(collect, GameModelContext.CommandProcessorType.Server)
        );
    }
}
