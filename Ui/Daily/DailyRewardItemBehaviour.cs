using System.Numerics;
using Quarrymoor.Client.Framework;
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
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Daily;

/// <summary>One day of the calendar: taken, to be taken now, or still to come.</summary>
public sealed class DailyRewardItemBehaviour : ThornEngineBehavior<PresentationContext>
{
    private Button _claimButton = null!;
    private VideoButtonBehaviour _videoDoubleButton = null!;
    private RewardVO _reward;
    private RectTransform _things = null!;

    /// <param name="isToday">it waits to be taken</param>
    /// <returns>the stamp of a day that was taken</returns>
    internal static Image? Build(UiBuilder ui, Place place, DailyRewardDefinition day, DailyRewardDefinition today, bool isToday,
        bool isLast, bool tall)
    {
        bool isTaken = !isToday && day.Ordering <= today.Ordering;
        Image? stamp = null;
        var slip = ui.PinnedSlip(place, card =>
        {
            if (isToday) card.Object.Add<DailyRewardItemBehaviour>(i => i._reward = day.Reward!.Value).BuildToday(card, tall);
            else stamp = BuildDay(card, day, isTaken, tall);
        });
        slip.Color = isToday ? Inks.Leads : isLast ? BoardPieces.LastOfWeek : Inks.White;
        return stamp;
    }

    private static Image? BuildDay(UiBuilder card, DailyRewardDefinition day, bool isTaken, bool tall)
    {
        var label = card.Label("", Styles.Small with { Color = isTaken ? Inks.SoftInk : Inks.Ink, Least = 16 }, Place.Top(28, 96, 30),
            Align.Center);
        Client.Texts.LocalizationBehaviour.Handle(label, "GUI163", day.Ordering);
        var items = day.Reward!.Value.All.ToArray();
        if (isTaken)
        {
            Things(card, items, tall ? new(0, -64) : new(0, -62), sideBySide: true, size: items.Length > 1 ? 44 : 58, alpha: .4f,
                withAmounts: false);
            return card.Icon("kit/stamp", Place.Top(124, 96, 96));
        }
        Things(card, items, new(0, items.Length > 1 && !tall ? -62 : -84), sideBySide: tall, size: items.Length > 1 ? 56 : 68);
        return null;
    }

    /// <summary>Pictures with their numbers, from a point at the upper edge on.</summary>
    private static void Things(UiBuilder card, ItemVO[] items, Vector2 at, bool sideBySide, float size, float alpha = 1,
        bool withAmounts = true)
    {
        float line = size + 34;
        for (int i = 0; i < items.Length; i++)
        {
            var item = items[i];
            var place = at + (sideBySide ? new((i - (items.Length - 1) / 2f) * (size + (withAmounts ? 22 : 0)), 0) : new(0, -i * line));
            Context.AssetManager.SetItemVoSpriteUI(card.Part<Image>("Thing", Place.Top(0, size, size) with { Position = place }, image =>
                (image.KeepAspect, image.Catches, image.Alpha) = (true, false, alpha)), item);
            if (withAmounts)
                card.Label(Styles.Thousands(item.Amount), Styles.Number with { Size = size > 90 ? 52 : 28 },
                    Place.Top(0, size + 40, size > 90 ? 56 : 32) with { Position = place - new Vector2(0, size) }, Align.Center);
        }
    }

    private void BuildToday(UiBuilder card, bool tall)
    {
        var middle = tall ? new Vector2(140, -142) : new(132, -136);
        card.Box("Sun", Place.Fill(12), sun =>
        {
            sun.Object.Add<Mask>();
            var rays = sun.Image("art/rays", new Place(new(0, 1), new(0, 1), new(.5f), middle, new(560, 560)));
            (rays.Catches, rays.Color) = (false, Inks.Glow);
            card.Object.Add<GraphController>(static g => g.Address = "Animations/Board").Run("StartRotation", rays.Transform);
        });
        card.Text("CALENDAR_TODAY", Styles.Heading with { Size = 30 }, tall ? Place.TopRight(40, 38, 300, 40) : Place.Top(28, 220, 40),
            Align.Center);
        var items = _reward.All.ToArray();
        float size = items.Length > 1 ? 92 : 120;
        _things = card.Box("Things", tall ? Place.At(20, 60, 240, 220) : Place.Top(74, 240, 200), things =>
            Things(things, items, Vector2.Zero, sideBySide: true, size));
        _claimButton = card.Brass("TAKE_IT", tall ? Place.BottomRight(30, 116, 316, 88) : Place.Bottom(98, 232, 80), () => Collect(false),
            main: true);
        _videoDoubleButton = card.VideoButton(tall ? Place.BottomRight(30, 40, 316, 66) : Place.Bottom(30, 232, 60), "");
        _videoDoubleButton.Init(VideoButtonBehaviour.ButtonType.DoubleReward, VideoRewardType.DoubleDailyRewards, DateTime.MinValue, _ =>
            Collect(true));
    }

    private void Collect(bool doubled)
    {
        _claimButton.Interactable = _videoDoubleButton.VideoRewardButton.Interactable = false;
        var model = Context.GameModelContext;
        if (!model.DailyRewardsModelReadOnly.HasWaitingReward()) return;
        ICommandInputData collect = doubled ? new DailyRewardCollectWithVideoAdInputData() : new DailyRewardCollectInputData();
        Context.GiveFromSlip(_reward, doubled, _things.Center, Object.MiddleOfBoard(), () =>
            model.Process(collect, GameModelContext.CommandProcessorType.Server));
    }
}
