/*
 * Builds the lessons from an id, a trigger with its conditions, and steps, each an array of
 * actions that belong together. Entries that share an id teach the same thing from different
 * starting points, and their conditions decide which one fits what the player already has. The
 * helpers below make the actions and the runs of steps that such entries share. InCamp fills in
 * what the lessons of the camp have in common.
 */
using Quarrymoor.Model;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Spirits;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Spirits;
using Quarrymoor.Ui.Tutorial.Actions;
using Quarrymoor.World.Popups;
using static Quarrymoor.Ui.Tutorial.TutorialDialogBehaviour;
using static Quarrymoor.Ui.Tutorial.TutorialHandBehavior;

namespace Quarrymoor.Ui.Tutorial;

/// <summary>
/// All that the game teaches with a hand. Each lesson begins only when the player can pay for its end and when what it speaks of is there.
/// Things are named where they are built, with <c>Named("…")</c>.
/// </summary>
internal static class Lessons
{
    /// <summary>
    /// Each call builds new triggers and actions, which Lesson.AddTo then adds to scene objects.
    /// The four first_well entries divide by no slot or one empty slot, and by a matching facility
    /// owned or not, so at most one of their AlsoNeeds holds at a time. Each asks only for what is
    /// still to be paid: the first wants materials 101 and 104 and 40 coins, an owned bucket drops
    /// the coins, and an existing slot drops the materials. Keep conditions and steps in line when
    /// changing either.
    /// </summary>
    public static Lesson[] All() =>
        [
            new(
                "first_stone",
                new()
                {
                    EventType = typeof(TutorialScreenOrPopupChangedEvent),
                    // the camera is back, the news of the quest has been read
                    SecondsToCheck = 3.5f,
                    ScreenCondition = ScreenEnum.InGame,
                    IsAllPopupsClosed = true,
                    QuestStepsFinishedCondition = [1], // Maud has said her first words
                    AlsoNeeds = static game => game.MapModelReadOnly.GetMapIslandsReadOnlyDatas().Sum(static i => i.CurrentProgress) == 0,
                },
                [
                    Point(Stone("stone5x1"), HandDirection.Left, isDark: false, isAdvice: true),
                    Say("LESSON_FIRST_STONE", "icons/maud", BubblePositionEnum.TOP_CENTER),
                    Until<MapIslandData.MapProgressChangedEvent>(),
                    Count, // any stone
                ],
                Learnt
            ),
            new(
                "first_spirit",
                InCamp(
                    new()
                    {
                        SpiritPurchaseStatusCondition = SpiritPurchaseStatusConditionEnum.IS_NONE_BOUGHT,
                        MaterialConditions = [new(MaterialIdEnum.COINS, 40)],
                    }
                ),
                // Osric knows more about it, but nobody may have met him yet
                [
                    .. Tap(House<SpiritSummoningBuildingBehaviour>()),
                    Say("LESSON_FIRST_SPIRIT", "icons/maud", BubblePositionEnum.BOTTOM_RIGHT),
                ],
                [WaitFor("spirit_box_lesson")],
                Tap(Button("spirit_box_lesson")),
                [WaitFor("spirit_take")],
                Tap(Button("spirit_take"), isDark: false),
                Learnt
            ),
            new(
                "first_place",
                InCamp(
                    new()
                    {
                        SpiritPurchaseStatusCondition = SpiritPurchaseStatusConditionEnum.IS_ANY_BOUGHT,
                        SpiritPlaceStatusCondition = SpiritPlaceStatusConditionEnum.IS_NONE_PLACED,
                        MaterialConditions = [new(MaterialIdEnum.COINS, 10)],
                        AlsoNeeds = static game =>
                            HasSomebodyWaiting(game) && game.GetReadOnly<IReadOnlyEnergyTankModel>()!.GetSlotsCount() == 0,
                    }
                ),
                [ToTheKiln, [WaitFor("kiln_place")], Tap(Button("kiln_place")), .. IntoTheKiln]
            ),
            // somebody has bought the place, and left
            new(
                "first_place",
                InCamp(
                    new()
                    {
                        SpiritPurchaseStatusCondition = SpiritPurchaseStatusConditionEnum.IS_ANY_BOUGHT,
                        SpiritPlaceStatusCondition = SpiritPlaceStatusConditionEnum.IS_NONE_PLACED,
                        SpiritSlotStatusCondition = SpiritSlotStatusConditionEnum.IS_ANY_EMPTY,
                        AlsoNeeds = HasSomebodyWaiting,
                    }
                ),
                [ToTheKiln, .. IntoTheKiln]
            ),
            new(
                "first_well",
                InCamp(
                    new()
                    {
                        PlayerLevelCondition = 5,
                        MaterialConditions = [new(101, 2), new(104, 1), new(MaterialIdEnum.COINS, 40)], // wool and clay
                        AlsoNeeds = static game => HasNoWell(game) && !HasSomethingForIt(game),
                    }
                ),
                [ToTheWell, [WaitFor("well_site")], Tap(Button("well_site")), .. ABucketForTheWell]
            ),
            // somebody has bought a bucket first
            new(
                "first_well",
                InCamp(
                    new()
                    {
                        PlayerLevelCondition = 5,
                        MaterialConditions = [new(101, 2), new(104, 1)],
                        AlsoNeeds = static game => HasNoWell(game) && HasSomethingForIt(game),
                    }
                ),
                [ToTheWell, [WaitFor("well_site")], Tap(Button("well_site")), .. ItLiesInStore]
            ),
            // somebody has made room for it, and left
            new(
                "first_well",
                InCamp(
                    new()
                    {
                        MaterialConditions = [new(MaterialIdEnum.COINS, 40)],
                        AlsoNeeds = static game => HasOnlyAnEmptyWell(game) && !HasSomethingForIt(game),
                    }
                ),
                [ToTheWell, .. ABucketForTheWell]
            ),
            // or has bought a bucket, too, and left before it arrived
            new(
                "first_well",
                InCamp(new() { AlsoNeeds = static game => HasOnlyAnEmptyWell(game) && HasSomethingForIt(game) }),
                [ToTheWell, .. ItLiesInStore]
            ),
        ];

    // ---- what steps are made of

    private static ReferencableTutorialObject Stone(string tile) => new(InteractionFilterType.LocationTile, tile, new());

    /// <summary>
    /// Buildings are found like buttons, by the name that MarkerOf makes from their type. Find then
    /// turns a marker into the button below it, if it has one, so the hand and the filter both get
    /// the part that is pressed.
    /// </summary>
    private static ReferencableTutorialObject House<T>()
        where T : CampBaseBuildingBehaviour => Button(CampBaseBuildingBehaviour.MarkerOf(typeof(T)));

    /// <summary>
    /// The index stays at 0 and there is no fallback, so of several active objects with this name
    /// the topmost is taken, and the leftmost among equals. With none active the result is null and
    /// no error is logged, which lets a waiting step go on asking.
    /// </summary>
    private static ReferencableTutorialObject Button(string name) => new(InteractionFilterType.CustomWithoutFallback, "", new(name, name));

    /// <summary>
    /// The type of highlight stays at its default, a hand with a mask. A light one therefore still
    /// has its mask, only made invisible, and its hand comes after 1.3 seconds instead of .4.
    /// </summary>
    private static TutorialActionHighlightObject Point(
        ReferencableTutorialObject at,
        HandDirection from,
        bool isDark = true,
        bool isAdvice = false
    ) =>
        new()
        {
            IsAdvice = isAdvice,
            ObjectToHighlight = at,
            HandDirection = from,
            ShowDelay = isDark ? .4f : 1.3f,
            IsMaskInvisible = !isDark,
        };

    private static TutorialActionShowTutorialDialog Say(string key, string face, BubblePositionEnum where) =>
        new()
        {
            BodyLocaKeys = [key],
            Face = face,
            BubblePosition = where,
        };

    private static TutorialActionProceedOnEvent Until<TEvent>() => new() { EventType = typeof(TEvent) };

    /// <summary>
    /// Belongs in a step of its own before the Tap on the same name, since the filter in Tap looks
    /// for its target only when its step begins.
    /// </summary>
    private static TutorialActionProceedWhenObjAvailable WaitFor(string name) => new() { ObjectReference = Button(name) };

    /// <summary>The hand shows it, nothing else can be pressed, and the press leads on.</summary>
    /// <param name="isDark">not where somebody has just arrived</param>
    private static TutorialActionBehaviourBase[] Tap(ReferencableTutorialObject what, bool isDark = true) =>
        [Point(what, HandDirection.Top, isDark), new TutorialActionInteractionFilter { InteractableObject = what }, Count];

    /// <summary>So that we learn where players stop.</summary>
    private static TutorialActionSendAnalyticInfo Count => new();

    /// <summary>
    /// The dialog is added to the same step as the tap, so it is there while the hand points at the
    /// building, and the press on the building ends both.
    /// </summary>
    private static TutorialActionBehaviourBase[] ToTheKiln =>
        [.. Tap(House<EnergyTankBuildingBehaviour>()), Say("LESSON_FIRST_PLACE", "icons/maud", BubblePositionEnum.BOTTOM_CENTER)];
    /// <summary>
    /// Shared by both first_place entries, which differ in whether kiln_place still has to be
    /// pressed. In the step with the spirits the hand points at kiln_spirits, while the filter lets
    /// presses through to kiln_list without leading on; the step ends with the event that a spirit
    /// was selected. If the filter led on as well, a press in the list that selects nobody would
    /// end the step too early.
    /// </summary>
    private static TutorialActionBehaviourBase[][] IntoTheKiln =>
        [
            [WaitFor("kiln_add")],
            Tap(Button("kiln_add")),
            // whichever of them the player likes
            [WaitFor("kiln_spirits")],
            [
                Point(Button("kiln_spirits"), HandDirection.Top),
                new TutorialActionInteractionFilter { InteractableObject = Button("kiln_list"), ProceedAfterInteraction = false },
                Until<TutorialEnergyTankSelectSpiritEvent>(),
                Count,
            ],
            [WaitFor("kiln_put")],
            Tap(Button("kiln_put")),
            Learnt,
        ];

    private static TutorialActionBehaviourBase[] ToTheWell =>
        [.. Tap(House<EnergyRechargeBuildingBehaviour>()), Say("LESSON_FIRST_WELL", "icons/pell", BubblePositionEnum.BOTTOM_CENTER)];
    /// <summary>
    /// For a player who owns no matching facility yet, whether the slot is new or was left empty.
    /// The step after the purchase has two ways out, and the first to come wins: the change of the
    /// energy bar, or the time of 2 seconds plus 2000 milliseconds. The timer on the screen is
    /// started with 2, so the other two seconds pass unseen.
    /// </summary>
    private static TutorialActionBehaviourBase[][] ABucketForTheWell =>
        [
            [WaitFor("well_shop")],
            Tap(Button("well_shop")),
            [WaitFor("shop_bucket")],
            Tap(Button("shop_bucket")),
            [WaitFor("shop_buy")],
            Tap(Button("shop_buy")),
            // the wagon delivers when the clock has run down; a slow machine has some time more
            [
                Until<EnergyBarModel.EnergyCapacityOrRegenerationChangedEvent>(),
                new TutorialActionProceedOnTime
                {
                    Seconds = 2,
                    Milliseconds = 2000,
                    ShowTimer = true,
                },
            ],
            Learnt,
        ];

    /// <summary>
    /// Takes the place of ABucketForTheWell when CountFacilitiesOfType already finds one: the way
    /// leads to the store instead of the shop, with nothing to buy and no delivery to wait for.
    /// </summary>
    private static TutorialActionBehaviourBase[][] ItLiesInStore =>
        [
            [WaitFor("well_store")],
            Tap(Button("well_store")),
            Learnt,
        ];

    /// <summary>Whoever came first may be dust by now, and the kiln has no place for nobody.</summary>
    private static bool HasSomebodyWaiting(IGameModelContext game) =>
        game.GetReadOnly<IReadOnlySpiritsModel>()!.GetAll().Any(static s => s.Amount > 0);

    /// <summary>
    /// Counts slots of every type, so a single slot of another kind is enough to make this false.
    /// </summary>
    private static bool HasNoWell(IGameModelContext game) => game.GetReadOnly<IReadOnlyFacilitySlotsModel>()!.GetAllSlots().Count == 0;

    /// <summary>
    /// The list pattern wants exactly one slot with no facility in it; two slots fail even if both
    /// are empty. The slot's building must also be of type Regen, and a definition that is not
    /// found counts as no match.
    /// </summary>
    private static bool HasOnlyAnEmptyWell(IGameModelContext game) =>
        game.GetReadOnly<IReadOnlyFacilitySlotsModel>()!.GetAllSlots() is [{ FacilityDefinition: null } slot]
        && game.Definitions.GetFacilityBuildingSlotDefinition(slot.DefinitionId)?.Type == FacilityTypeEnum.Regen;

    /// <summary>
    /// Tells the entries that lead to the shop from those that lead to the store. It looks at what
    /// is owned, not at what is placed in a slot.
    /// </summary>
    private static bool HasSomethingForIt(IGameModelContext game) =>
        game.GetReadOnly<IReadOnlyFacilitiesModel>()!.CountFacilitiesOfType(FacilityTypeEnum.Regen) > 0;

    /// <summary>
    /// Marking the lesson as completed does not stand alone: the second action, with no seconds and
    /// no milliseconds, leads out of the step at once.
    /// </summary>
    private static TutorialActionBehaviourBase[] Learnt => [new TutorialActionMarkSequenceAsCompleted(), new TutorialActionProceedOnTime()];

    /// <summary>
    /// Changes the trigger it is given and returns the same one. Event, seconds, screen and the
    /// rule on popups are overwritten, so setting these in the initializer at the call has no
    /// effect; all other conditions stay as they were.
    /// </summary>
    private static TutorialTriggerBehaviour InCamp(TutorialTriggerBehaviour begins)
    {
        (begins.EventType, begins.SecondsToCheck) = (typeof(TutorialScreenOrPopupChangedEvent), .5f);
        (begins.ScreenCondition, begins.IsAllPopupsClosed) = (ScreenEnum.Camp, true);
        return begins;
    }
}
