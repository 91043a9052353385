/*
 * Builds the pieces that show quests: objective lines, the panel over the world, cards and medals.
 * The builders create the objects, add the behaviour and hand it its parts; quest texts and
 * pictures stay empty until a caller runs Init on the result. FillObjective serves both popup and
 * panel lines, and Medal serves both cards and medals. ShareRow works on finished lines instead,
 * and rearranges them through the WindowShape on their objects.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Quests;

/// <summary>The words for what quests show.</summary>
internal static class QuestPieces
{
    /// <summary>Icon, words and count in a line as wide as it is told.</summary>
    public static QuestObjectiveViewBehaviour ObjectiveLine(this UiBuilder ui, in Place place, in Place? tall = null)
    {
        QuestObjectiveViewBehaviour view = null!;
        ui.Box("Objective", place, o => view = o.FillObjective(24, 68));
        // This relies on Box having run its callback before it returns, for view is set in there.
        return tall is { } other ? view.Tall(other) : view;
    }

    /// <summary>The same for the panel over the world.</summary>
    public static QuestObjectiveBehaviour PanelObjective(this UiBuilder ui)
    {
        QuestObjectiveBehaviour objective = null!;
        ui.Part<GraphController>(
            "Objective",
            Place.At(0, 0, 252, 56),
            g => g.Address = "Animations/QuestObjective",
            o =>
            {
                var view = o.FillObjective(22, 46);
                // The controller sits on the same object as the line. It has to be handed over
                // before QuestObjectiveBehaviour.Init, which listens to it for ChangeValue.
                objective = o.Object.Add<QuestObjectiveBehaviour>(b =>
                    (b.AnimGraphController, b.QuestObjectiveView) = (o.Object.Get<GraphController>()!, view)
                );
            }
        );
        return objective;
    }

    /// <summary>Those that are seen stand side by side in a tall window: three and more without their words.</summary>
    public static void ShareRow(this IEnumerable<QuestObjectiveBehaviour> objectives)
    {
        // Hidden lines take no share, so this has to be called again whenever a line is shown or
        // hidden, as CheckHiddenTalkToObjectives does.
        QuestObjectiveBehaviour[] seen = [.. objectives.Where(static o => o.Object.Active)];
        bool isCrowded = seen.Length > 2;
        foreach (var objective in seen)
        {
            var view = objective.QuestObjectiveView;
            // With the gap of 24 that QuestPanel sets for tall windows, two lines take 2 * 308 +
            // 24 = 640, the width of a single one, and three take 3 * 196 + 2 * 24 = 636.
            objective.WhenTall(
                Place.At(
                    0,
                    0,
                    seen.Length switch
                    {
                        1 => 640,
                        2 => 308,
                        _ => 196,
                    },
                    48
                )
            );
            // The words keep their place and are only switched off; wide windows show them however
            // many lines there are.
            view.ObjectiveText.WhenTall(null, tall => view.ObjectiveText.Enabled = !tall || !isCrowded);
            // Without words the count moves beside the icon, which ends at 40. When the row is no
            // longer crowded, the null place and the right alignment undo this.
            view.ProgressText.WhenTall(isCrowded ? Place.Left(52, 120, 40) : null, tall =>
                view.ProgressText.Align = tall && isCrowded ? Align.Left : Align.Right
            );
        }
    }

    /// <summary>From now on; without a place it stands where it does in wide windows.</summary>
    private static void WhenTall(this Component part, Place? tall, Action<bool>? changed = null)
    {
        // A new shape takes the present place as its wide one, so this must happen before the part
        // is moved for a tall window. A shape that is there already keeps its wide place; its tall
        // place and callback are replaced, so a callback from an earlier call no longer applies.
        var shape = part.Object.Get<WindowShape>()
            ?? part.Object.Add<WindowShape>(s => s.Wide = s.Tall = ((RectTransform)part.Transform).Place);
        (shape.Tall, shape.Changed) = (tall ?? shape.Wide, changed);
        // Applied at once, as the window may be tall already.
        shape.Arrange();
    }

    /// <summary>What to do next, where the objectives are else: a place to go to, or something that is missing.</summary>
    public static SceneObject PanelLine(this UiBuilder ui, string icon, string key, string count = "")
    {
        SceneObject way = null!;
        ui.Part<Group>(
                "Way",
                Place.At(0, 0, 252, 56),
                static _ => { },
                o =>
                {
                    way = o.Object;
                    o.Icon(icon, Place.Left(0, 40, 40));
                    // The words leave 76 free on the right for the count, or run to the edge when
                    // there is none.
                    o.Text(key, Styles.Body with { Size = 22, Least = 17 }, Place.Fill(50, 0, count == "" ? 0 : 76, 1), Align.Left);
                    if (count != "")
                        o.Label(count, Styles.Strong, Place.Right(0, 76, 40), Align.Right);
                }
            )
            .Tall(Place.At(0, 0, 640, 48));
        // The caller keeps this object to destroy the line when the panel is rebuilt.
        return way;
    }

    /// <summary>
    /// countWidth is the space that the words leave free on the right; the count label itself is 76
    /// wide for both callers.
    /// </summary>
    private static QuestObjectiveViewBehaviour FillObjective(this UiBuilder ui, int size, float countWidth)
    {
        var icon = ui.Part<Image>("Icon", Place.Left(0, 40, 40), i => (i.KeepAspect, i.Catches) = (true, false));
        var text = ui.Label("", Styles.Body with { Size = size, Least = 17 }, Place.Fill(50, 0, countWidth, 1));
        var count = ui.Label("", Styles.Strong, Place.Right(0, 76, 40), Align.Right);
        var kind = ui.Part<Image>("Kind", Place.Corner(new(0, .5f), new(24, -12), new(22, 22)), i =>
            (i.KeepAspect, i.Catches) = (true, false)
        );
        var check = ui.Icon("icons/check", Place.Corner(new(0, .5f), new(22, 10), new(26, 26)));
        return ui.Object.Add<QuestObjectiveViewBehaviour>(v =>
        {
            v.ObjectiveImage = icon;
            v.ObjectiveTypeImage = kind;
            v.ObjectiveText = text;
            v.ProgressText = count;
            v.CheckImage = check;
        });
    }

    /// <summary>The panel over the world, below the counters.</summary>
    public static QuestStepHolderBehaviour QuestPanel(this UiBuilder ui)
    {
        QuestStepHolderBehaviour holder = null!;
        var panel = ui.Piece("panel-plain", Place.At(0, 0, 284, 68), p =>
        {
            var title = p.Label(
                "",
                Styles.Heading with
                {
                    Size = 26,
                    Least = 17,
                },
                new Place(new(0, 1), Vector2.One, new(.5f, 1), new(0, -16), new(-44, 34))
            );
            var list = p.Column(Place.Fill(16, 54, 16, 10), 4, static _ => { });
            list.Tall(Place.Fill(20, 54, 20, 12), tall => list.Turn(!tall, tall ? 24 : 4));
            // QuestObjectiveBgBehaviour looks for this Group in OnCreate, so it has to be added
            // first.
            p.Object.Add<Group>();
            holder = p.Object.Add<QuestStepHolderBehaviour>(h => (h.QuestTitle, h.QuestObjectivesRoot) = (title, list.Object));
            p.Object.Add<QuestObjectiveBgBehaviour>(b => b.QuestObjectiveContent = list.Object);
            // The click binds to the holder at this moment, so the holder must have been added
            // before.
            p.Object.Add<Button>(b => (b.Sound, b.Bounces) = ("press", true)).SetClick(holder.OpenQuestPopup);
        });
        panel.Tall(Place.At(0, 0, 688, 116), tall =>
        {
            // Replaces the 688 of the tall place with the width of the window less its margin. The
            // height of 116 stays, because QuestObjectiveBgBehaviour leaves tall panels alone.
            if (tall)
                panel.Rect.Width = WindowShape.Width(panel.Host) - FitsWindowBehaviour.Margin;
        });
        return holder;
    }

    /// <summary>The card of a quest whose name stands beside it already: its picture, on the colour of its story.</summary>
    public static QuestInfoBehaviour QuestMedal(this UiBuilder ui, in Place place)
    {
        var (medal, picture) = ui.Medal(place);
        // Label and button stay null and the popup kind stays NONE, so Init sets only colour and
        // picture.
        return medal.Object.Add<QuestInfoBehaviour>(q => (q.BgImage, q.QuestImage) = (medal, picture));
    }

    private static (Image Medal, Image Picture) Medal(this UiBuilder ui, in Place place)
    {
        Image picture = null!;
        // The place must carry its real height in SizeDelta.Y, as the picture is measured from it:
        // 84 gives about 57.
        float size = place.SizeDelta.Y * .68f;
        var medal = ui.Piece("medal", place, m =>
            picture = m.Part<Image>("Quest", Place.Center(size, size), static i => (i.KeepAspect, i.Catches) = (true, false))
        );
        medal.Catches = false;
        return (medal, picture);
    }

    /// <summary>The card of a quest; a tap on it opens what it is told to.</summary>
    public static QuestInfoBehaviour QuestCard(this UiBuilder ui, in Place place, QuestInfoBehaviour.QuestInfoOpenEnum opens)
    {
        QuestInfoBehaviour info = null!;
        // A card 100 high gets a medal of 80, and from 104 upward it stays at 84. The name takes
        // the larger letters once the card is higher than 80.
        float size = MathF.Min(84, place.SizeDelta.Y - 20);
        ui.Piece("card", place, card =>
        {
            var (medal, picture) = card.Medal(Place.Left(12, size, size));
            var name = card.Label(
                "",
                Styles.Strong with
                {
                    Size = size > 60 ? 28 : 22,
                    Least = 17,
                    Line = 1,
                },
                Place.Fill(size + 26, 4, 14, 6),
                Align.Left
            );
            // With NONE there is no button, and Init then has nothing to set a click on.
            var button =
                opens == QuestInfoBehaviour.QuestInfoOpenEnum.NONE
                    ? null
                    : card.Object.Add<Button>(static b => (b.Sound, b.Bounces) = ("press", true));
            info = card.Object.Add<QuestInfoBehaviour>(q =>
            {
                q.BgImage = medal;
                q.QuestImage = picture;
                q.QuestText = name;
                q.OpenButton = button;
                q.OpenPopupType = opens;
            });
        });
        return info;
    }
}
