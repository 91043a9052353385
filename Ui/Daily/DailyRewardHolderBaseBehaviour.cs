/*
 * Draws the inside of a calendar slip for the different states of a day. The base class holds the
 * shared drawing, which is the line with the day's number and the row or column of reward
 * pictures. Each subclass calls these helpers from its Init with its own sizes, colours and
 * direction. Here are the slips for a day still to come and for one already collected; the
 * collected one can also play its stamp animation, which needs Init to have run first.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Daily;

/// <summary>How a day of the calendar looks in one of its states.</summary>
public abstract class DailyRewardHolderBaseBehaviour : ThornEngineBehavior<PresentationContext>
{
    /// <summary>
    /// Draws straight into the given card and clears nothing, so it is meant to run once on a fresh
    /// slip. The day must have a reward, and tall tells which window layout to draw for.
    /// </summary>
    internal abstract void Init(UiBuilder card, DailyRewardDefinition day, bool tall);

    protected static void DayText(UiBuilder card, DailyRewardDefinition day, Vector4 color) =>
        LocalizationBehaviour.Handle(
            card.Label("", Styles.Small with { Color = color, Least = 16 }, Place.Top(28, 96, 30), Align.Center),
            "GUI163",
            day.Ordering
        );

    /// <summary>Pictures with their numbers, from a point at the upper edge on.</summary>
    protected static void Things(
        UiBuilder card,
        ItemVO[] items,
        Vector2 at,
        bool sideBySide,
        float size,
        float alpha = 1,
        bool withAmounts = true
    )
    {
        // Height of one step when the things are stacked: the picture plus 34 for the number below
        // it.
        float line = size + 34;
        for (int i = 0; i < items.Length; i++)
        {
            var item = items[i];
            // Side by side, the row is centred on the given point: three things of size 56 with
            // numbers are 78 apart, at -78, 0 and 78. Stacked, they go down from it in steps of
            // 90, at 0, -90 and -180.
            var place = at + (sideBySide ? new((i - (items.Length - 1) / 2f) * (size + (withAmounts ? 22 : 0)), 0) : new(0, -i * line));
            var picture = card.Part<Image>("Thing", Place.Top(0, size, size) with { Position = place }, image =>
                (image.KeepAspect, image.Alpha) = (true, alpha)
            );
            Context.AssetManager.SetItemVoSpriteUI(picture, item);
            picture.Explains(item);
            // The number sits one picture height below the picture's own position. Pictures larger
            // than 90 get the big digits.
            if (withAmounts)
                card.Label(
                    Styles.Thousands(item.Amount),
                    Styles.Number with
                    {
                        Size = size > 90 ? 52 : 28,
                    },
                    Place.Top(0, size + 40, size > 90 ? 56 : 32) with
                    {
                        Position = place - new Vector2(0, size),
                    },
                    Align.Center
                );
        }
    }
}

public sealed class DailyRewardItemNextDayHolderBehaviour : DailyRewardHolderBaseBehaviour
{
    internal override void Init(UiBuilder card, DailyRewardDefinition day, bool tall)
    {
        var items = day.Reward!.Value.All.ToArray();
        DayText(card, day, Inks.Ink);
        // In a wide window the slip is only 106 across, too narrow for two pictures of 56 with
        // their numbers, which need 134. They are stacked there and start higher up to make room;
        // a tall window has slips of 186 and sets them side by side.
        Things(card, items, new(0, items.Length > 1 && !tall ? -62 : -84), sideBySide: tall, size: items.Length > 1 ? 56 : 68);
    }
}

/// <summary>Pale, and stamped.</summary>
public sealed class DailyRewardItemCollectedHolderBehaviour : DailyRewardHolderBaseBehaviour
{
    private Image _stamp = null!;
    private GraphController _animGraphController = null!;

    internal override void Init(UiBuilder card, DailyRewardDefinition day, bool tall)
    {
        var items = day.Reward!.Value.All.ToArray();
        DayText(card, day, Inks.SoftInk);
        // Without numbers the pictures need no gap, so two of 44 take 88 and fit side by side even
        // on the narrow slip.
        Things(
            card,
            items,
            tall ? new(0, -64) : new(0, -62),
            sideBySide: true,
            size: items.Length > 1 ? 44 : 58,
            alpha: .4f,
            withAmounts: false
        );
        _stamp = card.Icon("kit/stamp", Place.Top(124, 96, 96));
        // Only prepared here; the stamp stays still until RunCollectAnimation is called.
        _animGraphController = card.Object.Add<GraphController>(static g => g.Address = "Animations/Board");
    }

    /// <summary>The stamp falls onto it.</summary>
    public void RunCollectAnimation() => _animGraphController.Run("CollectAnimation", _stamp.Transform);
}
