/*
 * Opens one shadow play after another in a running game and takes a picture of each line, until a
 * play begins with a line already told. Every line told goes into one set, which both detects that
 * return and proves that no line is used twice before it.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Shows;
using Quarrymoor.World.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Shows;

/// <summary>
/// All that Pell can play, one after the other: eight and more before anything comes again, each over in about ten seconds.
/// </summary>
public class ShowsDemonstration : Demonstration
{
    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        using var game = new Playing(Run);
        game.Enter();
        var told = new HashSet<string>();
        int plays = 0;
        while (true)
        {
            bool isOver = false;
            double begins = Host.Clock.Time;
            var play = (ShadowPlayPopupBehaviour)game.Presentation.PopupManager.Open(new ShadowPlay(_ => isOver = true));
            Run.Run(1.6);
            string first = Line(play);
            // The repeated play is left before it is counted, as plays goes up only in the loop
            // below.
            if (told.Contains(first))
                break;
            for (plays++; !isOver; Run.Run(3.2))
            {
                Assert.True(told.Add(Line(play)), Line(play));
                yield return $"{plays} {Line(play)}";
            }
            // The first 1.6 seconds and three steps of 3.2 make 11.2; a fourth step would make
            // 14.4 and fail.
            Assert.InRange(Host.Clock.Time - begins, 8, 13);
        }
        Assert.InRange(plays, 8, 99);
    }

    private static string Line(ShadowPlayPopupBehaviour play) => play.Object.AllBelow<Label>().First(static l => l.Text != "").Text;
}

public sealed class TallShowsDemonstration : ShowsDemonstration
{
    public override Vector2 Size => new(720, 1280);
}
