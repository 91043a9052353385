/*
 * Opens a bubble at the level counter with the progress to the next level and the rate at which
 * energy returns. LevelInfo builds the bubble and its three lines, and makes the counter a button
 * that calls Toggle. While the bubble is open, Update keeps the lines current and closes it when
 * its time is over.
 */
using System.Globalization;
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Popups;
using Quarrymoor.World;
using Quarrymoor.World.Interface;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Hud;

/// <summary>How far the next level is, and how fast lunch comes back: a tap on the level shows it for a few seconds.</summary>
public sealed class XpEnergyInfoBehaviour : ThornEngineBehavior<PresentationContext>
{
    private const double AUTO_CLOSE_INFO_AFTER_SECONDS = 5;

    private double _openedAt;

    public RectTransform HitButton { get; set; } = null!;
    public TooltipBehaviour InfoHolder { get; set; } = null!;
    public Label XpProgressText { get; set; } = null!;
    public Label NextLevelText { get; set; } = null!;
    public Label EnergyText { get; set; } = null!;

    public void Toggle()
    {
        // A reached level goes first: if its popup opens now, the bubble stays shut. OpenNow is
        // asked only when a level has been reached.
        if (InfoHolder.IsOpen())
            InfoHolder.Close();
        else if (!Context.AutoPopupManager.IsLevelReached || !PopupQueueBehaviour.OpenNow(PopupQueueBehaviour.LevelUpPopupPriority))
        {
            _openedAt = Host.Clock.Time;
            // The lines are written before the bubble opens, so it does not show those of the last
            // time.
            Refresh();
            bool tall = WindowShape.IsTall(Host);
            // The point is given as a share of the button's size, counted from its pivot. With a
            // size of 100 by 40 and the pivot in the middle, a wide window gives (46, 0) and a
            // tall one (0, -16).
            var edge = HitButton.Out(HitButton.Size * ((tall ? new Vector2(.5f, .1f) : new(.96f, .5f)) - HitButton.Pivot));
            InfoHolder.Open(
                closeOnClick: true,
                edge,
                new(380, 124),
                tall ? TooltipBehaviour.ArrowPosition.Top : TooltipBehaviour.ArrowPosition.Left
            );
        }
    }

    private void Refresh()
    {
        var model = Context.GameModelContext;
        int xp = model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.XP);
        var next = model.Definitions.GetNextPlayerLevelDefinition(model.PlayerModelReadOnly.Level);
        if (next == null)
            LocalizationBehaviour.Handle(XpProgressText, "LEVEL_HIGHEST");
        else
            LocalizationBehaviour.Handle(XpProgressText, "GUI128", xp, next.Xp);
        // The subtraction binds before the ??, so without a next level the result is 0. With 420
        // of 500 it is 80, and with 520 it is held at 0.
        LocalizationBehaviour.Handle(NextLevelText, next == null ? null : "GUI129", Math.Max(0, next?.Xp - xp ?? 0));
        LocalizationBehaviour.Handle(
            EnergyText,
            "GUI130",
            model.EnergyBarModelReadOnly.GetRegenerationRatePerHour().ToString("0.#", CultureInfo.InvariantCulture)
        );
    }

    protected override void Update()
    {
        // Checked only in low-priority updates, so the bubble may stay a little longer than its
        // five seconds.
        if (!Client.Framework.UpdateState.LowPriorityPrimeUpdate || !InfoHolder.IsOpen())
            return;
        if (Host.Clock.Time - _openedAt > AUTO_CLOSE_INFO_AFTER_SECONDS)
            InfoHolder.Close();
        else
            Refresh();
    }
}

public static class InfoPieces
{
    /// <summary>Explains the level when its counter is tapped.</summary>
    public static void LevelInfo(this UiBuilder ui, Counter level)
    {
        // Filled in the tooltip's callback, which must have run before the lines are read by index
        // below.
        Label[] lines = [];
        var bubble = ui.Tooltip<TooltipBehaviour>(
            (tooltip, tip) =>
            {
                // The lines start at 10, 44 and 78 and are 32 high, so the last ends at 110,
                // within the height of 124 that Toggle asks for.
                lines =
                [
                    .. Enumerable
                        .Range(0, 3)
                        .Select(i => tip.Label("", Styles.Tip with { Wraps = false, Least = 16 }, Place.At(20, 10 + 34 * i, 340, 32))),
                ];
                tip.Object.Add<Button>().SetClick(tooltip.Close);
            }
        );
        var info = ui.Object.Add<XpEnergyInfoBehaviour>(x =>
        {
            x.HitButton = (RectTransform)level.Transform;
            x.InfoHolder = bubble;
            x.XpProgressText = lines[0];
            x.NextLevelText = lines[1];
            x.EnergyText = lines[2];
        });
        level.Object.Add<Button>(b => (b.Sound, b.Bounces) = ("press", true)).SetClick(info.Toggle);
    }
}
