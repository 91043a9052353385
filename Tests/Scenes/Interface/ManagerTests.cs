/*
 * Checks helpers of the interface on a headless host: the energy estimate, notices, recipe slots,
 * fading, tooltips and stored preferences. The constructor puts a LocationPlay of the test yard on
 * the host, and most tests reach the managers through its Context, while the widgets are built on
 * a canvas of their own. Some managers notice changes as time passes, so tests change the data,
 * let seconds go by and ask afterwards. Host and play are new for each test case, and so nothing
 * stored by one is there in the next.
 */
using System.Numerics;
using Quarrymoor.Art;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Location;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World.Interface;
using Quarrymoor.World.Settings;
using Xunit;
using static Quarrymoor.World.Interface.TooltipBehaviour;
using static Quarrymoor.World.Interface.TooltipBehaviour.ArrowPosition;

namespace Quarrymoor.Scenes.Interface;

/// <summary>Small helpers of the interface that others ask.</summary>
public sealed class ManagerTests : IDisposable
{
    private readonly HeadlessHost _run = new();
    private readonly LocationPlay _play;

    public ManagerTests()
    {
        ArtCatalogue.AddTo(_run.Host, TestContent.Folder);
        _play = new(_run.Host.Create("Test"), TestContent.Yard);
    }

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// Capacity less energy, divided by the rate per hour: (100 - 40) / 30 is two hours, or 7200
    /// seconds. Energy above capacity gives a negative time, (100 - 110) / 30 or -1200 seconds,
    /// which is not cut off at 0. A rate of 0 gives 0 instead of a division.
    /// </summary>
    [Theory, InlineData(100, 0, 40, 0), InlineData(100, 30, 40, 7200), InlineData(100, 30, 110, -1200)]
    public void TheBoxSaysWhenItIsFull(int capacity, int regeneration, int energy, int seconds)
    {
        var player = _play.Model.GetPlayerData();
        // With two dollar signs the double braces are the places to fill in, and single ones
        // belong to the JSON. The last generation is set to the present server time, so no energy
        // has grown since that would shift the result.
        player["energy_bar"] = Json.Read<EnergyBarSessionData>(
            $$"""{"Capacity":{{capacity}},"RegenerationRatePerHour":{{regeneration}},"LastGeneratedAt":"{{_play.Context.ServerTime:O}}"}"""
        )!;
        player["material"] = Json.Read<MaterialsSessionData>($$"""{"Materials":[{"MaterialDefinitionId":3,"Amount":{{energy}}}]}""")!;
        _play.Model.LoadPlayerData(player);
        Assert.Equal(seconds, _play.Context.EnergyManager.GetFullEnergyRaiseEstimateSeconds());
    }

    /// <summary>The second half of a double tap belongs to the first, which was answered with it.</summary>
    [Theory, InlineData(.2, true), InlineData(1, false)]
    public void ANoticeStaysUntilItIsReadOrTheNextTap(double tapAfter, bool stays)
    {
        FloatingNotificationTextProvider.ShowText("RING_PLACES", .5f, 30);
        var notice = _run.Host.Root.GetBelow<FloatingNotificationTextBehaviour>()!.Object.Get<Group>()!;
        // A tap .2 seconds after the notice came leaves it standing, one after a second sends it
        // away. Both are judged two seconds later, when a fade has had time to end.
        _run.Run(tapAfter);
        _run.Tap(new Vector2(5, 5));
        _run.Run(2);
        Assert.Equal(stays ? 1 : 0, notice.Alpha);
        // About ten seconds after it came the notice has gone by itself, tapped or not.
        _run.Run(8);
        Assert.Equal(0, notice.Alpha);
    }

    /// <summary>A recipe whose time comes while nothing happens is noticed; whoever looks without being shown it is told again.</summary>
    [Fact]
    public void AReadyRecipeWaitsToBeSeen()
    {
        var recipes = _play.Context.LaboratorySlotManager;
        int rested = 0;
        _play.Context.EventAggregator.Register<LaboratorySlotManagerBehaviour.LaboratorySlotRestedEvent>(_ => rested++);
        // The manager looks at its slots from time to time, so slightly more than a second passes
        // before it is asked.
        _run.Run(1.1);
        recipes.SetSeenSlots();
        Assert.True(recipes.IsAllSlotsSeen);
        // The slot is ready in two seconds. It goes straight into the model's list, through a cast
        // that works as long as GetSlots returns a List, so no event tells the manager and it has
        // to find out by the clock.
        var slot = new LaboratorySlotData { DefinitionId = new(1), RecipeAvailableFrom = _play.Context.ServerTime.AddSeconds(2) };
        ((List<LaboratorySlotData>)_play.Model.LaboratorySlotModelReadOnly.GetSlots()).Add(slot);
        _run.Run(1);
        Assert.Equal((true, 0), (recipes.IsAllSlotsSeen, rested));
        _run.Run(3);
        Assert.Equal((false, 1), (recipes.IsAllSlotsSeen, rested));
        // Marking the slots as seen does not last while the recipe itself was not presented: a
        // second later the manager reports it again. Once IsRecipePresented is set, the same call
        // holds.
        recipes.SetSeenSlots();
        _run.Run(1.1);
        Assert.False(recipes.IsAllSlotsSeen);
        slot.IsRecipePresented = true;
        recipes.SetSeenSlots();
        _run.Run(1.1);
        Assert.True(recipes.IsAllSlotsSeen);
    }

    [Fact]
    public void ThingsFadeAndGo()
    {
        AnimateAlphaBehaviour fading = null!;
        AutoHideBehaviour text = null!;
        _run.Host.Create("Page")
            .AddCanvas("Page", 0, ui =>
            {
                var group = ui.Part<Group>("Fading", Place.Fill());
                fading = group.Object.Add<AnimateAlphaBehaviour>(a => (a.CanvasGroup, a.DisableSceneObject) = (group, true));
                var label = ui.Label("", Quarrymoor.World.Interface.Kit.Styles.Tip, Place.Fill());
                label.Object.Add<Group>();
                text = label.Object.Add<AutoHideBehaviour>(a => a.Text = label);
            });
        _run.Step();
        fading.AnimateAlpha(AnimateAlphaBehaviour.AnimationAlphaType.FadeOut, .3f);
        // Of a fade of .3 seconds, .2 have passed, so the alpha lies in between. After .4 the
        // object is switched off as well, because DisableSceneObject was set.
        _run.Run(.2);
        Assert.InRange(fading.CanvasGroup.Alpha, .01f, .9f);
        _run.Run(.2);
        Assert.False(fading.Object.Active);
        // A time of 0 takes effect within the call, without a frame, and also wakes the object
        // that the fade before had switched off.
        fading.AnimateAlpha(AnimateAlphaBehaviour.AnimationAlphaType.FadeIn, 0);
        Assert.Equal((true, 1), (fading.Object.Active, fading.CanvasGroup.Alpha));
        text.Show("GUI306");
        _run.Run(1.9);
        // Shown again 1.9 seconds after the first time, with another text. By 2.1 seconds after
        // this second call the label has hidden itself.
        text.Show("GUI307");
        _run.Run(1);
        _run.Shown("Camp");
        _run.Run(1.1);
        Assert.False(text.Object.Active);
    }

    /// <summary>It turns away from the nearest edge, stays in the window, and points at its place from there.</summary>
    [Fact]
    public void ANotePointsAtItsPlaceFromInsideTheWindow()
    {
        TextTooltipBehaviour note = null!;
        _run.Host.Create("Page").AddCanvas("Page", 0, ui => note = ui.TextTooltip());
        // The note is 200 by 100. Its middle keeps 25 beyond its half size from the place: 100 +
        // 125 = 225. The arrow sits 6 outside the edge, at 106 or 56. At (50, 400) the window
        // holds the middle at 105, so the arrow moves by 50 - 105 = -55. At (640, 30) the middle
        // is held at 55; the arrow would need -25 but stops at -22, short of the corner.
        foreach (
            var (at, asked, middle, arrow) in new (Vector2, ArrowPosition, Vector2, Vector2)[]
            {
                (new(100, 500), Auto, new(225, 500), new(-106, 0)),
                (new(640, 700), Auto, new(640, 625), new(0, 56)),
                (new(1250, 100), Auto, new(1125, 100), new(106, 0)),
                (new(640, 20), Auto, new(640, 95), new(0, -56)),
                (new(50, 400), Top, new(105, 325), new(-55, 56)),
                (new(640, 30), Left, new(765, 55), new(-106, -22)),
            }
        )
        {
            note.Open(true, at, new(200, 100), asked, "GUI094");
            Assert.Equal((middle, arrow), (((RectTransform)note.Transform).Center, note.Arrow.Rect.AnchoredPosition));
        }
    }

    /// <summary>Each player on this device accepts for themselves, and nobody hears of it before they are told.</summary>
    [Fact]
    public void ADisclaimerIsAcceptedByOnePlayer()
    {
        var (prefs, told) = (_play.Context.PrefsManager, new List<string>());
        _play.Context.EventAggregator.Register<PrefsManager.OnPrefsChangedEvent>(e => told.Add(e.Key));
        // The key carries the player's name, so what somebody else accepted must not count here.
        _run.Host.Get<Preferences>().Set("DISCLAIMER_KEY, Pid: somebody", 1);
        Assert.False(prefs.IsDisclaimerAccepted());
        // Accepting stores the answer without raising the event; whoever needs listeners to hear
        // of it calls DispatchPrefsChangedEvent afterwards.
        prefs.AcceptDisclaimer();
        Assert.True(prefs.IsDisclaimerAccepted());
        Assert.Empty(told);
        prefs.DispatchPrefsChangedEvent(PrefsManager.DisclaimerKey);
        Assert.Equal([PrefsManager.DisclaimerKey], told);
    }

    /// <summary>Another player on this device keeps what they have seen, and everybody keeps their settings.</summary>
    [Fact]
    public void WhatWasSeenIsForgottenForOnePlayer()
    {
        var prefs = _run.Host.Get<Preferences>();
        _play.Context.PrefsManager.SetBool("COUNTER_SEEN_2", true);
        _play.Context.PrefsManager.SetBool("SETTING_SOUND", false);
        prefs.Set("COUNTER_SEEN_2, Pid: somebody", 1);
        _play.Context.PrefsManager.ForgetWhatWasSeen();
        // The setting is asked for with Has, as its stored value is false and a lost entry could
        // read the same.
        Assert.Equal(
            (false, true, 1),
            (
                _play.Context.PrefsManager.GetBool("COUNTER_SEEN_2"),
                prefs.Has(_play.Context.PrefsManager.SaltWithPid("SETTING_SOUND")),
                prefs.Int("COUNTER_SEEN_2, Pid: somebody")
            )
        );
    }
}
