using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Spirits;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Tutorial;
using Quarrymoor.World.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Spirits;

public sealed class SpiritLessonTests
{
    /// <summary>Whoever only taps where the hand points opens a lantern and has somebody in the kiln.</summary>
    [Fact]
    public void TheHandLeadsFromTheFirstLanternToTheFirstPlace()
    {
        using var play = new Playing(content: Camp.RichYard.Build("60 energy, 60 coins"));
        play.Enter();
        play.Presentation.LoadCamp();
        var log = new List<string>();
        play.Host.Log.Written += e => { if (e.Text.Contains("utorial")) log.Add($"{play.Host.Clock.Time:0.00} {e.Text}"); };
        play.Run.RunUntil(() => !play.Has<LoadingPopupBehaviour>());
        foreach (string lesson in new[] { "first_spirit", "first_place" })
        {
            play.Run.Run(3);
            var o = new World.Interface.References.ReferencableSceneObject("camp_LanternRing").GetValues();
            foreach (var x in o) { Span<System.Numerics.Vector2> c = stackalloc System.Numerics.Vector2[4]; ((RectTransform)x.Transform).GetCorners(c); log.Add($"MARKER {x.Path} {x.ActiveInTree} {c[0]} {c[2]}"); }
            try { play.Run.RunUntil(() => play.Presentation.TutorialManager.IsTutorialActive(lesson), 20); }
            catch (TimeoutException) { var m = play.Presentation.GameModelContext; Assert.Fail($"first_ {lesson}: screen {play.Presentation.ScreenManager.ActiveScreen}, popups {string.Join(',', play.Presentation.PopupManager.GetVisibleInstances())}, coins {m.MaterialsModelReadOnly.GetMaterialAmount(Quarrymoor.Model.Values.MaterialIdEnum.COINS)}, spirits {m.SpiritsModelReadOnly.GetAll().Count}, slots {m.EnergyTankModelReadOnly.GetSlotsCount()} " + string.Join(" | ", log)); }
            for (int taps = 0; play.Presentation.TutorialManager.IsTutorialActive(lesson); taps++)
            {
                Assert.InRange(taps, 0, 40);
                play.Run.Run(1);
                if (play.Presentation.TutorialManager.GetTutorialMask().Object is { ActiveInTree: true } hole)
                    play.Run.Tap(((RectTransform)hole.Transform).Center);
            }
        }
        Assert.True(play.Presentation.GameModelContext.GetReadOnly<IReadOnlyEnergyTankModel>()!.HasAnyUsedSlot());
    }
}
