using System.Numerics;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Locks;
using Quarrymoor.Ui.Marks;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Screens;

/// <summary>What the screens have in common.</summary>
internal static class ScreenPieces
{
    /// <summary>How wide a token of the bar is in a wide window, and how far the next one: a tag fits between them.</summary>
    private const float Wide = 88,
        Gap = 24;

    /// <summary>The same in a tall one, where six of them stand side by side.</summary>
    private const float TallWide = 108,
        TallGap = 8;

    /// <summary>
    /// The name of a place, hung from the upper edge of the window beside the settings; in a tall window from its left corner.
    /// </summary>
    public static Label HungSign(this UiBuilder ui)
    {
        var name = ui.Sign("", Vector2.Zero, 420);
        var sign = (RectTransform)name.Transform.Parent!;
        sign.LocalScale = new(.84f);
        sign.Set(Overlay.Sign.Wide);
        sign.Object.Get<SignWidth>()!.Tall(Overlay.Sign.Tall, _ => sign.Object.Get<SignWidth>()!.Fit());
        new UiBuilder(sign.Object).Hangers();
        return name;
    }

    private static void Hangers(this UiBuilder sign)
    {
        sign.Piece("hanger", Place.Corner(new(0, 1), new(34, 22), new(12, 26)));
        sign.Piece("hanger", Place.Corner(Vector2.One, new(-34, 22), new(12, 26)));
    }

    /// <summary>
    /// Where one can go from here: a column that grows out of the lower right corner, in a tall window a row. The first is the farthest
    /// from it.
    /// </summary>
    public static Stack Ways(this UiBuilder ui, Action<UiBuilder> ways)
    {
        var column = ui.Column(Overlay.Ways.Wide, Gap, ways, c => (c.Align, c.FitsWidth) = (new(1, 0), true));
        column.Object.Add<FitsWindowBehaviour>();
        return column.Tall(Overlay.Ways.Tall, tall => column.Turn(!tall, tall ? TallGap : Gap));
    }

    /// <summary>A token that leads to another screen. With a lock it is not there before it has a use.</summary>
    public static Button Way(this UiBuilder ui, string key, string icon, Action go, UiLockNameEnum isLockedBy = UiLockNameEnum.none)
    {
        var token = ui.Token(key, icon, Place.At(0, 0, Wide, 80), go).Tall(Place.At(0, 0, TallWide, 116));
        if (isLockedBy != UiLockNameEnum.none)
            token.Object.Add<UILockBehaviour>(l => l.UiLockName = isLockedBy);
        return token;
    }

    /// <summary>To the camp. It says from afar that something can be taken there.</summary>
    public static Button CampWay(this UiBuilder ui, Action go) =>
        ui.Way("GUI307", "icons/camp", go, UiLockNameEnum.camp_button)
            .Marks(
                GameNotificationTypeEnum.DAILY_REWARD,
                GameNotificationTypeEnum.DAILY_TASKS,
                GameNotificationTypeEnum.ACHIEVEMENT_REWARD,
                GameNotificationTypeEnum.ARTIFACT_COMPLETE
            );

    /// <summary>
    /// Hangs on the upper edge of a token, for what only comes now and then: over no name, and hardly over the world.
    /// </summary>
    /// <param name="isRight">
    /// a long one grows to the left in a tall window, too, and hangs higher there: the neighbour may wear a seal
    /// </param>
    public static Button Tag(this Button token, string? icon, Action click, bool isRight = false)
    {
        const float Margin = 10,
            Icon = 30,
            Over = -9, // it covers the brass edge, not the picture
            Finger = 6; // more than is seen
        float left = icon == null ? Margin : Margin + Icon;
        Button button = null!;
        token.Object.With(ui =>
        {
            var area = ui.Target(new Place(Vector2.One, Vector2.One, new(1, 0), new(Finger, Over - Finger), new(0, 28 + 2 * Finger)));
            button = area.Object.Add<Button>(static b => (b.Sound, b.Bounces) = ("press", true));
            button.SetClick(click);
            SignWidth width = null!;
            area.Object.With(room => button.Content = room.Piece("tip", Place.Fill(Finger), tag =>
                {
                    if (icon != null)
                        tag.Icon(icon, Place.Left(Margin - 2, 26, 26));
                    var text = tag.Label(
                        "",
                        Styles.Tip with
                        {
                            Size = 20,
                            Wraps = false,
                        },
                        Place.Fill(left, 0, Margin - 1, 2),
                        Align.Center
                    );
                    width = area.Object.Add<SignWidth>(w => (w.Label, w.Most, w.Margin) = (text, 260, left + Margin + 2 * Finger));
                }).Rect);
            float side = isRight ? 1 : 0,
                lift = isRight ? 26 : 0;
            area.Tall(
                new Place(
                    new(side, 1),
                    new(side, 1),
                    new(side, 0),
                    new(isRight ? Finger : -Finger, Over - Finger + lift),
                    new(0, 40 + 2 * Finger)
                ),
                tall =>
                {
                    width.Least = (tall ? TallWide : Wide) + 2 * Finger;
                    width.Fit();
                }
            );
        });
        return button;
    }
}
