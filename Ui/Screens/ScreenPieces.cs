using System.Numerics;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Locks;
using Quarrymoor.Ui.Marks;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Screens;

/// <summary>What the screens have in common.</summary>
internal static class ScreenPieces
{
    /// <summary>
    /// The name of a place, hung from the upper edge of the window so far from its right one; in a tall window from its left corner.
    /// </summary>
    public static Label HungSign(this UiBuilder ui, float right)
    {
        var name = ui.Sign("", Vector2.Zero, 420);
        var sign = (RectTransform)name.Transform.Parent!;
        sign.LocalScale = new(.84f);
        sign.Set(new Place(Vector2.One, Vector2.One, Vector2.One, new(-right, -14), new(0, 60)));
        sign.Object.Get<SignWidth>()!
            .Tall(new Place(new(0, 1), new(0, 1), new(0, 1), new(16, -14), new(0, 60)), _ => sign.Object.Get<SignWidth>()!.Fit());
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
        var column = ui.Column(Place.BottomRight(12, 12, 80, 600), 10, ways, c => (c.Align, c.FitsWidth) = (new(1, 0), true));
        column.Object.Add<FitsWindowBehaviour>();
        return column.Tall(Place.BottomRight(16, 16, 688, 116), tall => column.Turn(!tall, tall ? 12 : 10));
    }

    /// <summary>A token that leads to another screen. With a lock it is not there before it has a use.</summary>
    public static Button Way(this UiBuilder ui, string key, string icon, Action go, UiLockNameEnum isLockedBy = UiLockNameEnum.none)
    {
        var token = ui.Token(key, icon, Place.At(0, 0, 80, 80), go).Tall(Place.At(0, 0, 128, 116));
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

    /// <summary>To the question that the game has at the moment.</summary>
    public static SurveyButtonBehaviour SurveyWay(this UiBuilder ui) =>
        ui.Way("SURVEY_GO", "icons/question", SurveyButtonBehaviour.OnClick).Object.Add<SurveyButtonBehaviour>();
}
