/*
 * Runs small made-up lessons inside a headless location and checks when they begin, how their
 * steps change and which taps they let through. Add turns a trigger and arrays of actions into a
 * live lesson under the tutorial manager. Tests then start it through an event or StartSequence,
 * move time with the host, and compare Active, StepIndex and counters. Only one lesson can be
 * active at a time, and that place is a static property, so several checks depend on it being
 * empty again before the next start.
 */
using System.Numerics;
using Quarrymoor.Art;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Tutorial;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Location;
using Quarrymoor.Ui.Settings;
using Quarrymoor.Ui.Tutorial;
using Quarrymoor.Ui.Tutorial.Actions;
using Quarrymoor.World.Interface;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.References;
using Xunit;
using static Quarrymoor.Ui.Tutorial.Actions.TutorialActionHighlightObject;

namespace Quarrymoor.Scenes.Tutorial;

/// <summary>Lessons of the tests: when they begin, how they go from step to step, and what they hold back.</summary>
public sealed class TutorialTests : IDisposable
{
    /// <summary>
    /// Being private to these tests, this event is raised by nothing else, so a lesson waiting for
    /// it begins exactly when a test triggers it.
    /// </summary>
    private readonly record struct Bell : IEvent;

    private readonly HeadlessHost _run = new();
    private readonly LocationPlay _play;

    public TutorialTests()
    {
        ArtCatalogue.AddTo(_run.Host, TestContent.Folder);
        _play = new(_run.Host.Create("Test"), TestContent.Yard);
        _play.HearOut(_run);
        _run.Host.Create("Tutorial", null, TutorialScene.Build);
        // Recorded as completed before any test adds lessons of its own: if first_stone began, it
        // would occupy the single active place.
        _play.Model.TutorialModel.CompleteTutorialSequence(new("first_stone"));
    }

    public void Dispose() => _run.Dispose();

    private static TutorialSequenceBehaviour? Active => TutorialSequenceBehaviour.ActiveInstance;

    /// <summary>
    /// Each array is one step, and an empty array is a step without actions that stays until
    /// something moves it on. A null trigger becomes one that listens for Bell. An Empty screen
    /// condition is replaced, in the caller's object, by the screen now active, while a condition
    /// that names a screen is kept. The sequence is read from the trigger's own object, so the
    /// lesson has to be added to the tree first; three frames pass before it is handed back.
    /// </summary>
    private TutorialSequenceBehaviour Add(string id, TutorialTriggerBehaviour? begins, params TutorialActionBehaviourBase[][] steps)
    {
        begins ??= new() { EventType = typeof(Bell) };
        if (begins.ScreenCondition == ScreenEnum.Empty)
            begins.ScreenCondition = _play.Context.ScreenManager.ActiveScreen;
        new Lesson(id, begins, steps).AddTo(_play.Context.TutorialManager.ActiveBehaviour!.AllActiveTutorialsHolder);
        _run.Step(3);
        return begins.Object.Get<TutorialSequenceBehaviour>()!;
    }

    // ---- when they begin

    private void Finish(params int[] quests)
    {
        // The cases for a quest, a step and an objective share this helper: creating quest 1 as
        // finished is expected to satisfy step 1 and objective 1 as well.
        foreach (int id in quests)
            _play.Model.QuestsModel.CreateQuest(new(id), createFinished: true, addToModel: true);
    }

    private void Gain(MaterialIdEnum material, int amount) =>
        _play.Model.MaterialsModel.AddMaterial(material, amount, MaterialsSourceTypeEnum.PICKUP);

    /// <summary>What is asked, whether it holds at first, and what changes that.</summary>
    private static (TutorialTriggerBehaviour Ask, bool HoldsAtFirst, Action<TutorialTests> Change) Condition(string name) =>
        name switch
        {
            "another lesson" => (new() { CompletedTutorialSequences = ["first_well"] }, false, static t =>
                t._play.Model.TutorialModel.CompleteTutorialSequence(new("first_well"))
            ),
            "no other lesson" => (new() { IncompleteTutorialSequences = ["first_well"] }, true, static t =>
                t._play.Model.TutorialModel.CompleteTutorialSequence(new("first_well"))
            ),
            "level" => (new() { PlayerLevelCondition = 2 }, false, static t => t._play.Model.PlayerModel.IncrementLevel()),
            "highest level" => (new() { PlayerLevelMaxCondition = 1 }, true, static t => t._play.Model.PlayerModel.IncrementLevel()),
            "few quests" => (new() { QuestsCountFinishedMaxCondition = 1 }, true, static t => t.Finish(1, 2)),
            "quest" => (new() { QuestsFinishedCondition = [1] }, false, static t => t.Finish(1)),
            "step" => (new() { QuestStepsFinishedCondition = [1] }, false, static t => t.Finish(1)),
            "objective" => (new() { QuestObjectivesFinishedCondition = [1] }, false, static t => t.Finish(1)),
            "materials" => (new() { MaterialConditions = [new(MaterialIdEnum.COINS, 5)] }, false, static t =>
                t.Gain(MaterialIdEnum.COINS, 5)
            ),
            "a spirit" => (new() { SpiritPurchaseStatusCondition = SpiritPurchaseStatusConditionEnum.IS_ANY_BOUGHT }, false, static t =>
                t._play.Model.SpiritsModel.AddSpirit(new(1), 1)
            ),
            "no spirit" => (new() { SpiritPurchaseStatusCondition = SpiritPurchaseStatusConditionEnum.IS_NONE_BOUGHT }, true, static t =>
                t._play.Model.SpiritsModel.AddSpirit(new(1), 1)
            ),
            "money for a spirit" => (
                new() { SpiritPurchaseAvailableCondition = SpiritPurchaseAvailableConditionEnum.IS_ANY_AVAILABLE_TO_PURCHASE },
                false,
                static t => t.Gain(MaterialIdEnum.COINS, 40)
            ),
            "an empty place" => (new() { SpiritSlotStatusCondition = SpiritSlotStatusConditionEnum.IS_ANY_EMPTY }, false, static t =>
                t._play.Model.EnergyTankModel.BuySlot(1)
            ),
            "a spirit in its place" => (
                new() { SpiritPlaceStatusCondition = SpiritPlaceStatusConditionEnum.IS_ANY_PLACED },
                false,
                static t => t._play.Model.EnergyTankModel.AddSpiritToSlot(1, new(1))
            ),
            "no money for a place" => (
                new() { SpiritSlotPurchaseAvailableCondition = SpiritSlotPurchaseAvailableConditionEnum.IS_NONE_AVAILABLE_TO_PURCHASE },
                true,
                static t => t.Gain(MaterialIdEnum.COINS, 10)
            ),
            "a puzzle" => (new() { HasValidDailyPuzzleChallenge = true }, false, static t =>
                ((DailyPuzzleChallengesModel)t._play.Model.DailyPuzzleChallengesModelReadOnly).AddDailyPuzzleChallenge(
                    new() { ChallengeDefinitionId = new(7), ExpireAt = t._play.Context.ServerTime.AddHours(1) }
                )
            ),
            "screen" => (new() { ScreenCondition = ScreenEnum.Camp }, false, static t =>
                t._play.Context.ScreenManager.ShowScreen(ScreenEnum.Camp)
            ),
            "any other screen" => (new() { ScreenCondition = ScreenEnum.Camp, ExcludeChosenScreen = true }, true, static t =>
                t._play.Context.ScreenManager.ShowScreen(ScreenEnum.Camp)
            ),
            "popup" => (new() { PopupCondition = typeof(SettingsPopupBehaviour) }, false, static t =>
                t._play.Context.PopupManager.Open<SettingsPopupBehaviour>()
            ),
            "no popup" => (new() { IsAllPopupsClosed = true }, true, static t =>
                t._play.Context.PopupManager.Open<SettingsPopupBehaviour>()
            ),
            _ => throw new ArgumentOutOfRangeException(nameof(name)),
        };

    [Theory]
    [
        InlineData("another lesson"),
        InlineData("no other lesson"),
        InlineData("level"),
        InlineData("highest level"),
        InlineData("few quests"),
        InlineData("quest"),
        InlineData("step"),
        InlineData("objective")
    ]
    [
        InlineData("materials"),
        InlineData("a spirit"),
        InlineData("no spirit"),
        InlineData("money for a spirit"),
        InlineData("an empty place"),
        InlineData("a spirit in its place"),
        InlineData("no money for a place")
    ]
    [InlineData("a puzzle"), InlineData("screen"), InlineData("any other screen"), InlineData("popup"), InlineData("no popup")]
    public void ALessonAsksBeforeItBegins(string what)
    {
        // Every case is a switch that flips once. With "few quests" the limit is 1: no finished
        // quest lets the lesson begin, and finishing quests 1 and 2 makes two and forbids it. With
        // "level" the condition is 2, so the lesson is refused until the level is raised.
        var (ask, holdsAtFirst, change) = Condition(what);
        // Add chooses Bell only when it is given no trigger at all, so a trigger from Condition
        // needs its event set here.
        ask.EventType = typeof(Bell);
        var lesson = Add(
            "test",
            ask,
            [
                [],
            ]
        );
        bool Begins()
        {
            _play.Context.EventAggregator.Trigger(new Bell());
            bool begins = Active == lesson;
            // A lesson begun by the first call would still be active during the second, and the
            // comparison would then be true whatever the change did. Breaking it off makes the
            // second answer depend on the conditions alone.
            if (begins)
                lesson.BreakOff();
            return begins;
        }
        Assert.Equal(holdsAtFirst, Begins());
        change(this);
        // Gives the change, such as a newly shown screen or an opened popup, one frame before the
        // question is asked again.
        _run.Step();
        Assert.Equal(!holdsAtFirst, Begins());
    }

    [Fact]
    public void AScriptBeginsItsLessonAndNoOther()
    {
        var lesson = Add(
            "test",
            new()
            {
                EventType = typeof(TutorialSequenceTriggerEvent),
                StartOnlyFromTrigger = true,
                RemainingFramesToCheck = 2,
            },
            [
                [],
            ]
        );
        void Call(string id)
        {
            _play.Context.EventAggregator.Trigger(new TutorialSequenceTriggerEvent(id));
            _run.Step();
        }
        Call("another");
        // Together with the frame inside Call this makes four, more than the two the trigger
        // waits, so a null here means the other id was refused and not merely delayed.
        _run.Step(3);
        Assert.Null(Active);
        Call("test");
        // The trigger waits two frames. Call has run the first, so nothing is active yet; the
        // single Step below runs the second, and the lesson begins.
        Assert.Null(Active);
        _run.Step();
        Assert.Same(lesson, Active);
    }

    // ---- from step to step

    private sealed class Note(string name, List<string> notes) : TutorialActionBehaviourBase
    {
        /// <summary>
        /// Entering a step writes its name and leaving it writes the name with a minus, so "a -a b"
        /// proves that a was left before b was entered.
        /// </summary>
        public override void Activate() => notes.Add(name);

        public override void Deactivate() => notes.Add($"-{name}");
    }

    /// <summary>
    /// Steps are numbered from 1, and a start outside the lesson is moved to the nearest end: -5
    /// begins at a like 1 does, and 99 begins at the last step, c.
    /// </summary>
    [Theory, InlineData(-5, "a -a b -b c -c"), InlineData(1, "a -a b -b c -c"), InlineData(99, "c -c")]
    public void StepsFollowOneAnotherFromAnyBeginning(int first, string expected)
    {
        List<string> notes = [];
        int finished = 0;
        var lesson = Add("test", null, [new Note("a", notes)], [new Note("b", notes)], [new Note("c", notes)]);
        var next = Add("next", null, [new Note("next", notes)]);
        (lesson.NextSequence, lesson.OnFinished) = (next, () => finished++);
        lesson.StartSequence(first);
        // Must be ignored while the first lesson runs. Otherwise "next" would appear in the notes
        // ahead of the other steps.
        next.StartSequence(1); // one at a time
        // Leaving the last step hands the active place to NextSequence, which is what ends this
        // loop.
        while (Active == lesson)
            lesson.ActivateNextStep();
        // The callback was set on the first lesson, yet it waits for the whole chain: the count is
        // still 0 when that lesson gives way, and 1 only after the following one has ended too.
        Assert.Equal((0, next), (finished, Active));
        next.ActivateNextStep();
        Assert.Equal((1, null, $"{expected} next -next"), (finished, Active, string.Join(' ', notes)));
    }

    /// <summary>The tool of testers: what was learnt is taught again, also when a lesson runs just now.</summary>
    [Fact]
    public void AllLessonsCanBeginAnew()
    {
        var (learnt, runs) = (
            Add(
                "first_well",
                null,
                [
                    [],
                ]
            ),
            Add(
                "first_place",
                null,
                [
                    [],
                ]
            )
        );
        _play.Model.TutorialModel.CompleteTutorialSequence(new("first_well"));
        runs.StartSequence(1);
        // Has two effects to prove: the running lesson is dropped, leaving no active one, and the
        // completion of first_well is forgotten, so that it can begin again.
        _play.Context.TutorialManager.DEBUG_ResetAllTutorialSequences();
        Assert.Null(Active);
        _play.Context.EventAggregator.Trigger(new Bell());
        // Both lessons listen for Bell and only one can run. The one expected is first_well, which
        // was added first.
        Assert.Same(learnt, Active);
    }

    [Fact]
    public void ALessonThatBeginsAnewLeavesItsStepFirst()
    {
        List<string> notes = [];
        var lesson = Add("test", null, [new Note("a", notes)], [new Note("b", notes)]);
        lesson.StartSequence(2);
        lesson.RestartSequence();
        // The start at step 2 writes "b"; the restart must leave that step, "-b", before it enters
        // the first, "a".
        Assert.Equal("b -b a", string.Join(' ', notes));
    }

    // ---- what they show and hold back

    /// <summary>
    /// Only what the hand shows can be pressed; when it goes, nothing is held back, and a lesson with nothing to show ends.
    /// </summary>
    [Fact]
    public void OnlyTheHoleTakesTaps()
    {
        var pressed = "";
        _run.Host.Create("Page")
            .AddCanvas("Page", 15, ui =>
            {
                foreach (var (name, x) in new[] { ("one", 100), ("two", 182) })
                    ui.Brass("", Place.At(x, 300, 72, 72), () => pressed += name).Named(name).Object.Name = name;
            });
        var one = new ReferencableTutorialObject(InteractionFilterType.Custom, "", new("one"));
        // Step 1 joins a highlight with a filter that moves on when its object is pressed. Step 2
        // has the highlight alone, so nothing in it reacts to a press and the test can watch what
        // the mask itself blocks.
        var lesson = Add(
            "test",
            null,
            [
                new TutorialActionHighlightObject { ObjectToHighlight = one },
                new TutorialActionInteractionFilter { InteractableObject = one },
            ],
            [new TutorialActionHighlightObject { ObjectToHighlight = one, TypeOfHighlight = HighlightType.RectangularMask }]
        );
        void Tap(string name) => _run.Tap(((RectTransform)_run.Shown(name).Transform).Center);
        lesson.StartSequence(1);
        _run.Run(.7); // a finger that comes sooner was on its way before
        Tap("two");
        // The buttons span 100 to 172 and 182 to 254 across, only ten units apart, so this also
        // shows that the hole does not reach its neighbour.
        Assert.Equal(("", 1), (pressed, lesson.StepIndex));
        Tap("one");
        _run.Step(2);
        Assert.Equal(("one", 2), (pressed, lesson.StepIndex));
        Tap("two");
        Assert.Equal("one", pressed);
        _run.Shown("one").Active = false;
        _run.Run(1); // sooner it would be the second half of a double tap
        Tap("two");
        // With its target hidden the mask lets every tap through, although the lesson is still
        // active one second later.
        Assert.Equal(("onetwo", lesson), (pressed, Active));
        _run.Run(4);
        // After about five seconds without anything to show, the lesson gives up by itself.
        Assert.Null(Active);
        _run.Host.Root.Find("one")!.Active = true;
        lesson.StartSequence(1);
        _run.Step(2);
        // Escape is the other way out: the lesson started again just above ends, and the tap on
        // "two" gets through at once even though "one" is visible again.
        _run.Press(Engine.Input.Key.Escape);
        Tap("two");
        Assert.Equal(("onetwotwo", null), (pressed, Active));
    }

    /// <summary>A tap anywhere, a press that the lesson makes itself, a time, and something that has yet to come.</summary>
    [Fact]
    public void EachStepWaitsForItsOwn()
    {
        int presses = 0;
        void Show(string name, float x) =>
            _run.Host.Create(name).AddCanvas(name, 15, ui => ui.Brass("", Place.At(x, 300, 72, 72), () => presses++).Named(name));
        Show("one", 100);
        ReferencableTutorialObject Named(string name) => new(InteractionFilterType.CustomWithoutFallback, "", new(name));
        // Five steps, each left for a different reason: a tap anywhere, a press the lesson makes
        // after .5 seconds, one second passing, and "two" appearing. The empty fifth step only
        // gives the index somewhere to rest.
        var lesson = Add(
            "test",
            null,
            [new TutorialActionClickAnywhere()],
            [
                new TutorialActionClickOnObject
                {
                    InteractableObject = Named("one"),
                    ClickInSeconds = .5f,
                    ProceedAfterClick = true,
                },
            ],
            [new TutorialActionProceedOnTime { Seconds = 1, ShowTimer = true }],
            [new TutorialActionProceedWhenObjAvailable { ObjectReference = Named("two") }],
            []
        );
        var timer = _play.Context.TutorialManager.GetTutorialTimer();
        lesson.StartSequence(1);
        // This point lies outside the buttons, so the tap moves the lesson to step 2 without
        // adding to presses.
        _run.Tap(new Vector2(900, 200));
        _run.Run(.4);
        Assert.Equal((2, 0), (lesson.StepIndex, presses));
        _run.Run(.3);
        // At .4 seconds the lesson had not pressed yet; by .7 it has, exactly once, and the step
        // that follows has switched the timer on.
        Assert.Equal((3, 1, true), (lesson.StepIndex, presses, timer.Object.Active));
        _run.Run(1);
        // Step 3 began at roughly .5 seconds and lasts one, so by 1.7 it is over and its timer is
        // gone. Step 4 then holds, because "two" does not exist until the next line creates it.
        Assert.Equal((4, false), (lesson.StepIndex, timer.Object.Active));
        Show("two", 300);
        _run.Step(3);
        Assert.Equal(5, lesson.StepIndex);
    }

    /// <summary>A note stands beside what it explains for its step, or until the next tap; that can be pressed through it.</summary>
    [Fact]
    public void ANoteStandsInNobodysWay()
    {
        int presses = 0;
        _run.Host.Create("Page").AddCanvas("Page", 15, ui => ui.Brass("", Place.At(100, 300, 90, 90), () => presses++).Named("one"));
        // Here Note is a local function that builds a tooltip step, not the nested class of the
        // same name.
        TutorialActionShowTooltip Note(bool autoClose) =>
            new()
            {
                Target = new("one"),
                LocaKeys = ["GUI094"],
                AutoClose = autoClose,
            };
        var lesson = Add("test", null, [Note(false)], [Note(true)], []);
        int Notes() => _run.Host.Root.AllBelow<TextTooltipBehaviour>().Count;
        lesson.StartSequence(1);
        _run.Tap(new Vector2(180, 375));
        // The button spans 100 to 190 across, so the tap lands near its right edge. It is counted
        // as a press, and the note stays open.
        Assert.Equal((1, 1), (presses, Notes()));
        lesson.ActivateNextStep();
        lesson.ActivateNextStep();
        _run.Step();
        // Two steps have been left by now. The first note went with its step; the one with
        // AutoClose outlives its own step and is the one counted here.
        Assert.Equal(1, Notes());
        _run.Tap(new Vector2(900, 200));
        _run.Step();
        // A tap on empty ground is enough to close that note, and the frame before the count lets
        // it leave the tree.
        Assert.Equal(0, Notes());
    }
}
