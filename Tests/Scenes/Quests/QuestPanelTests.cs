/*
 * Plays quests and reads from the screen what the player is told about them. Most tests start a
 * game, let materials come in through Gain or commands through the model, run the clock and
 * compare the text that Asked collects from the panel. The model changes at once while the panel
 * waits until things have flown to the bag, so the waiting times between the steps matter. Other
 * tests look at a popup, a notice or a single objective built by View.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Content.Builder;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Daily;
using Quarrymoor.Scenes.Location;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Achievements;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Levels;
using Quarrymoor.Ui.Map;
using Quarrymoor.Ui.Markers;
using Quarrymoor.Ui.Quests;
using Quarrymoor.Ui.Shop;
using Quarrymoor.Ui.Shows;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Location.Tiles;
using Quarrymoor.World.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Quests;

/// <summary>The first quest in the real game with its backend: what is asked, counted, finished, paid and celebrated.</summary>
public sealed class QuestPanelTests
{
    /// <summary>
    /// Joins the visible objectives in the order of the scene, such as "Heather wool done, Talk to
    /// Maud 0/1". Where the tick is shown, "done" takes the place of the count; with no objective
    /// visible the result is empty.
    /// </summary>
    private static string Asked(Playing game) =>
        string.Join(
            ", ",
            game.Host.Root.AllBelow<QuestObjectiveBehaviour>()
                .Where(o => o.Object.ActiveInTree)
                .Select(o =>
                    $"{o.QuestObjectiveView.ObjectiveText.Text} "
                    + $"{(o.QuestObjectiveView.CheckImage.Object.Active ? "done" : o.QuestObjectiveView.ProgressText.Text)}"
                )
        );

    /// <summary>
    /// Adds to the model directly, without a command. The place in the world gives the material
    /// somewhere to fly from, so the panel counts it later than the model does.
    /// </summary>
    private static void Gain(Playing game, int material, int amount) =>
        ((MaterialsModel)game.Presentation.GameModelContext.MaterialsModelReadOnly).AddMaterial(
            material,
            amount,
            MaterialsSourceTypeEnum.PICKUP,
            new(new System.Numerics.Vector3(5, 0, 5), isWorldPosition: true)
        );

    /// <summary>
    /// Tells the game that the player's talk with Maud has ended, without playing the talk.
    /// </summary>
    private static void HearMaudOut(Playing game) =>
        game.Presentation.EventAggregator.Trigger(new ActorModel.ActorTalkChangedEvent(false, new("player"), new("maud")));

    /// <summary>Finds count when they have come to the bag; the finished quest pays once, and its reward brings the next level.</summary>
    [Fact]
    public void AQuestIsCountedFinishedAndPaid()
    {
        using var game = new Playing(expectsErrors: true); // the backend knows nothing of the wool
        game.Enter();
        var model = game.Presentation.GameModelContext;
        int Has(MaterialIdEnum material) => model.MaterialsModelReadOnly.GetMaterialAmount(material);
        game.Run.RunUntil(() => Asked(game) == "Heather wool 0/2");
        Gain(game, 101, 1);
        // After .8 seconds the wool is in the model but still on its way, so the panel must not
        // count it; after 2.3 it has arrived.
        game.Run.Run(.8);
        Assert.Equal("Heather wool 0/2", Asked(game));
        game.Run.Run(1.5);
        Assert.Equal("Heather wool 1/2", Asked(game));
        model.MaterialsModel.RemoveMaterial(101, 1, MaterialsSourceTypeEnum.PRICE_PROCESS); // spent on something else
        // What leaves the bag does not fly first: two steps are enough for the panel to go back to
        // 0.
        game.Run.Step(2);
        Assert.Equal("Heather wool 0/2", Asked(game));
        Gain(game, 101, 1);
        game.Run.RunUntil(() => Asked(game) == "Heather wool 1/2");
        game.Run.Tap("Heather wool");
        game.Run.Run(.5);
        Assert.True(game.Has<QuestPopupBehaviour>());
        game.Presentation.PopupManager.CloseAll();
        // The second piece completes the first step and brings up the next one. The 10 XP are
        // given now so that the reward of the quest will be enough for a level.
        Gain(game, 101, 1);
        Gain(game, (int)MaterialIdEnum.XP, 10);
        game.Run.RunUntil(() => Asked(game) == "Heather wool done, Talk to Maud 0/1");
        HearMaudOut(game);
        game.Run.RunUntil(() =>
            game.Host.Root.AllBelow<Label>().Any(static l => l.Text == LocalizationProvider.Translate("QUEST_THANKS_WAIT"))
        ); // until there is time for them
        game.Run.RunUntil(game.Has<QuestCompletedPopupBehaviour>);
        game.Run.Run(2);
        // Read while the popup is open but before anything is claimed, so that the sums below
        // count only what the claims bring.
        int coins = Has(MaterialIdEnum.COINS),
            fame = Has(MaterialIdEnum.FAME);
        // what can be doubled waits for the second claim, and with it the rest
        foreach (var (button, given) in new[] { ("Thank you", 0), ("Take it", 30) })
        {
            // The place is kept before the first tap, because the button may be gone afterwards.
            // Enter and a second tap in the same place must neither claim twice nor press what
            // comes next.
            var there = ((RectTransform)game.Run.Shown(button).Transform).Center;
            game.Run.Tap(there);
            game.Run.Press(Engine.Input.Key.Enter);
            game.Run.Tap(there);
            game.Run.Run(.6);
            // "Thank you" leaves the coins as they were, "Take it" adds 30.
            Assert.Equal(coins + given, Has(MaterialIdEnum.COINS));
        }
        game.Run.RunUntil(game.Has<LevelUpPopupBehaviour>); // which it has brought
        game.TakeRewards();
        // 30 of the 50 coins came from the quest above; the other 20 came while TakeRewards went
        // through what was still open.
        Assert.Equal((coins + 50, fame + 5), (Has(MaterialIdEnum.COINS), Has(MaterialIdEnum.FAME)));
        Assert.Equal(2, model.PlayerModelReadOnly.Level);
        Assert.True(game.Presentation.IngameManager.IsUIVisible());
        Assert.False(game.Presentation.PopupManager.IsAnyVisibleInstance());
        // No finished quest may be left waiting for its reward, or it would be paid again later.
        Assert.Empty(game.Presentation.GameModelContext.QuestsModelReadOnly.GetFinishedButNotClaimedQuests());
        game.Run.Tap("icons/signpost"); // the panel says where the story goes on
        game.Run.Run(.5);
        Assert.True(game.Has<LocationPopupBehaviour>());
    }

    /// <summary>
    /// Takes a quest through the model as play would: accept it, then for each step fulfil the
    /// objectives, then complete the step. The rewards are left to the caller.
    /// </summary>
    private static void Finish(Playing game, QuestDefinition quest)
    {
        var model = game.Presentation.GameModelContext;
        void Do(Model.Framework.ICommandInputData command) => model.Process(command, Model.GameModelContext.CommandProcessorType.Client);
        Do(new QuestAcceptInput(quest.Id));
        foreach (var step in model.Definitions.GetQuestStepDefinitionsByQuestId(quest.Id))
        {
            foreach (var objective in model.Definitions.GetQuestObjectivesInQuestStepDefinition(step.Id))
            {
                // An id of 0 means that the objective asks for no material, such as a talk.
                if (objective.RequiredMaterialId != 0)
                    Gain(game, objective.RequiredMaterialId, objective.RequiredMaterialAmount);
                Do(new QuestObjectiveCompleteInput(objective.Id));
            }
            Do(new QuestStepCompleteInput(step.Id));
            // Lets the game react to the completed step before the next one begins.
            game.Run.Step();
        }
    }

    /// <summary>Whoever has done all of an act is told what the next one waits for.</summary>
    [Fact]
    public void ThePanelSaysThatGoodWordIsMissing()
    {
        using var game = new Playing(expectsErrors: true);
        game.Enter();
        var model = game.Presentation.GameModelContext;
        foreach (var quest in model.Definitions.GetQuestDefinitions().TakeWhile(static q => q.QuestLineIdRaw < 3))
            Finish(game, quest);
        game.TakeRewards();
        // Fills up to exactly 3, whatever the rewards gave: with 1 there, 2 are added. The button
        // tapped below is found by the text "3/20" and would be missed with any other amount.
        Gain(game, (int)MaterialIdEnum.FAME, 3 - model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.FAME));
        game.Run.Run(1);
        game.Run.Tap("3/20");
        game.Run.Run(.5);
        Assert.True(game.Has<QuestActLockedPopupBehaviour>());
    }

    /// <summary>Several things to do and a long text: nothing of it lies behind the reward.</summary>
    [Theory, InlineData(1280, 720), InlineData(720, 1280)]
    public void ALongQuestStandsAboveItsReward(int width, int height)
    {
        using var game = new Playing(expectsErrors: true, content: ContentSources.Built);
        game.Enter();
        // The size and the language are set before the popup is opened, so it is laid out for them
        // from the start.
        game.Host.Get<Application>().Resize(new(width, height), false);
        game.Presentation.SettingsManager.SetLanguage("DE", save: false);
        var model = game.Presentation.GameModelContext;
        void Do(Model.Framework.ICommandInputData command) => model.Process(command, Model.GameModelContext.CommandProcessorType.Client);
        var quest = new QuestId(10);
        Do(new QuestAcceptInput(quest));
        var steps = model.Definitions.GetQuestStepDefinitionsByQuestId(quest);
        // The first step is completed by commands. The second only gets its materials and stays
        // open, so that the popup has its objectives to list.
        foreach (var objective in model.Definitions.GetQuestObjectivesInQuestStepDefinition(steps[0].Id))
            Do(new QuestObjectiveCompleteInput(objective.Id));
        Do(new QuestStepCompleteInput(steps[0].Id));
        foreach (var objective in model.Definitions.GetQuestObjectivesInQuestStepDefinition(steps[1].Id))
            if (objective.RequiredMaterialId != 0)
                Gain(game, objective.RequiredMaterialId, objective.RequiredMaterialAmount);
        // Time for the materials to reach the bag before the popup shows their counts.
        game.Run.Run(3);
        game.Presentation.PopupManager.Open(new QuestInfo(quest));
        game.Run.Run(.6);
        var popup = game.Presentation.PopupManager.Get<QuestPopupBehaviour>();
        // The height of one corner of a part. Corner 0 serves as the lower edge and corner 2 as
        // the upper one, with y growing upwards.
        static float Edge(Component part, int corner)
        {
            Span<System.Numerics.Vector2> corners = stackalloc System.Numerics.Vector2[4];
            ((RectTransform)part.Transform).GetCorners(corners);
            return corners[corner].Y;
        }
        // The last objective is the lowest: if its lower edge is not below the upper edge of the
        // reward, those above it are clear as well.
        Assert.True(
            Edge(popup.Object.AllBelow<QuestObjectiveViewBehaviour>()[^1], 0) >= Edge(popup.Object.GetBelow<RewardsPanelBehaviour>()!, 2)
        );
    }

    /// <summary>Where the name of the place hangs there may be something below: then the notice comes elsewhere.</summary>
    [Fact]
    public void ANoticeHidesNothingThatCanBeTapped()
    {
        using var game = new Playing(content: GamePlace.Folder("mirrorrow")).Pretend();
        // This place starts with the intro, which has to be agreed to before there is anything to
        // tap.
        game.Run.RunUntil(game.Has<IntroPopupBehaviour>, 60);
        game.Run.Run(.5);
        game.AgreeAndSkipTheStory();
        game.Run.RunUntil(() => game.Stands, 60);
        game.Run.Run(6);
        // The banner is in the scene before there is anything to announce, so it can be held here
        // and watched until it appears.
        var notice = game.Host.Root.AllBelow<BannerBehaviour>().First();
        BoardDemonstration.WinHonour(game.Presentation.GameModelContext);
        // Only at full alpha has it come in completely, and its place can be judged.
        game.Run.RunUntil(() => notice.Object.Get<Group>()!.Alpha == 1);
        var view = game.Presentation.LocationInitializerManagerBehaviour!;
        // Collects where on the screen the things lie that answer a tap, taken .4 above their
        // foot, where a finger would aim.
        var things = view
            .AssetsHolder.AllBelow<LocationTileBaseBehaviour>()
            .Where(static t => t is LocationTileLaserBehaviour || t.IsReactingToPlayerInput())
            .Select(t => view.Camera.ToScreen(t.Transform.Position + new System.Numerics.Vector3(0, .4f, 0)))
            .ToList();
        var place = (RectTransform)notice.Transform;
        // Only x and y count; how far a thing is from the camera plays no part.
        bool HidesSomething() => things.Exists(t => place.Contains(new(t.X, t.Y)));
        Assert.False(HidesSomething());
        // The counter-check: moved to where the name of the place hangs, the notice must cover
        // something. If it did not, the assertion before would hold for any position and prove
        // nothing.
        place.Set(Place.TopRight(96, 112, 380, 76));
        Assert.True(HidesSomething(), "Nothing lies below the name of the place any more: try another one.");
    }

    /// <summary>What covers the whole screen while a notice is read takes it along: nothing stays and catches taps.</summary>
    [Fact]
    public void ANoticeGoesWithWhatCoversIt()
    {
        using var game = new Playing().Pretend();
        game.Enter();
        var notice = game.Host.Root.AllBelow<BannerBehaviour>().First();
        float Seen() => notice.Object.Get<Group>()!.Alpha;
        BoardDemonstration.WinHonour(game.Presentation.GameModelContext);
        // The notice has to be fully there first, otherwise the popup would cover one that had not
        // begun.
        game.Run.RunUntil(() => Seen() == 1);
        game.Presentation.PopupManager.Open<AchievementsPopupBehavior>();
        game.Run.Run(1);
        game.Presentation.PopupManager.CloseAll();
        // Long enough for a notice left behind to show itself again; its alpha must still be 0.
        game.Run.Run(3);
        Assert.True(game.Presentation.IngameManager.IsUIVisible());
        Assert.Equal(0, Seen());
    }

    /// <summary>Whoever watches to the end gets twice as much; whoever leaves before gets nothing for it, and may come again.</summary>
    [Theory, InlineData(true, 60), InlineData(false, 30)]
    public void AShadowPlayDoublesTheReward(bool isWhole, int coins)
    {
        using var game = new Playing(expectsErrors: true);
        game.Enter();
        game.Run.RunUntil(() => Asked(game) == "Heather wool 0/2");
        // Two pieces fulfil the first step, so that the talk below finishes the quest.
        Gain(game, 101, 2);
        game.Run.Run(.5);
        HearMaudOut(game);
        game.Run.RunUntil(game.Has<QuestCompletedPopupBehaviour>);
        game.Run.Run(1);
        int Coins() => game.Presentation.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS);
        // Taken before the show, as its reward is paid the moment it ends and not when the popup
        // is thanked.
        int before = Coins();
        game.Run.Tap(LocalizationProvider.Translate("DOUBLE_BY_SHOW"));
        game.Run.Run(2);
        Assert.True(game.Has<ShadowPlayPopupBehaviour>());
        // Watched whole, the show closes by itself, within 20 seconds; otherwise the cross ends it
        // after 2.
        if (isWhole)
            game.Run.RunUntil(() => !game.Has<ShadowPlayPopupBehaviour>(), 20);
        else
            game.Run.Tap("icons/close");
        game.Run.Run(1);
        Assert.Equal(isWhole ? before + coins : before, Coins()); // whoever closes the game now has watched for it
        // After leaving early the offer must still be there, so that the show can be watched
        // again.
        if (!isWhole)
            Assert.NotNull(game.Run.Shown(LocalizationProvider.Translate("DOUBLE_BY_SHOW")));
        // Both ways go on through the same two claims. After a whole show they add no coins to the
        // 60 already paid; after one that was left they bring the plain 30.
        game.Run.Tap("Thank you");
        game.Run.Run(1);
        game.Run.Tap("Take it");
        game.Run.Run(2);
        Assert.Equal(before + coins, Coins());
    }

    /// <summary>
    /// Builds one objective on a canvas of its own, apart from the panel of the game, so that a
    /// test can choose what it shows. The view is empty until the caller gives it an objective with
    /// Init.
    /// </summary>
    private static QuestObjectiveViewBehaviour View(Playing game)
    {
        QuestObjectiveViewBehaviour view = null!;
        game.Host.Create("Panel")
            .AddCanvas("Panel", 50, ui => view = ui.Object.Add<QuestObjectiveViewBehaviour>(v =>
                {
                    v.ObjectiveImage = ui.Icon("icons/tallies", default);
                    v.ObjectiveTypeImage = ui.Icon("icons/talk", default);
                    v.CheckImage = ui.Icon("icons/check", default);
                    v.ObjectiveText = ui.Label("", Styles.Body, default);
                    v.ProgressText = ui.Label("", Styles.Body, default);
                }));
        return view;
    }

    /// <summary>In a tall window they stand in a row, also when one of them is there and another is not.</summary>
    [Fact]
    public void WhatIsDoneStaysBesideWhatIsMissing()
    {
        using var game = new Playing(expectsErrors: true);
        game.Enter();
        // The upright window makes the panel set its objectives side by side; stacked, they would
        // share the same x.
        game.Host.Get<Engine.Application>().Resize(new(720, 1280), false);
        var quests = game.Presentation.GameModelContext.QuestsModel;
        // Quest 2 is put straight into the model, for its step 8 asks for two things at once. It
        // must be added before it can be looked up, and its step set before the active steps are
        // refreshed. The event comes last, as the panel then reads what the model holds.
        quests.CreateQuest(new(2), createFinished: false, addToModel: true);
        quests.GetQuestModel(new(2))!.SessionData.ActiveQuestStepDefinitionId = new(8);
        quests.RefreshActiveSteps();
        quests.SetActiveQuest(new(2));
        game.Presentation.EventAggregator.Trigger(new QuestsModel.QuestActiveChangedEvent(new(2)));
        game.Run.RunUntil(() => Asked(game) == "Clay 0/1, Heather wool 0/2");
        // One piece of clay fulfils its objective while the wool stays open, which gives one
        // ticked entry beside an unticked one.
        Gain(game, 104, 1);
        game.Run.RunUntil(() => Asked(game) == "Clay done, Heather wool 0/2");
        // Leaves the entries time to reach their places before these are measured.
        game.Run.Run(2);
        float[] at =
        [
            .. game
                .Host.Root.AllBelow<QuestObjectiveBehaviour>()
                .Where(static o => o.Object.ActiveInTree)
                .Select(static o => o.Transform.Position.X),
        ];
        // More than 200 apart means that neither has slipped onto the other. The positions are in
        // the message to show where they stood.
        Assert.True(at[1] - at[0] > 200, string.Join(", ", at));
    }

    /// <summary>Thirty tallies came in, and ten of them went again: no tick, but what is missing.</summary>
    [Fact]
    public void WhatWasSpentAgainIsAskedForAgain()
    {
        using var game = new Playing(expectsErrors: true);
        game.Enter();
        var model = game.Presentation.GameModelContext;
        var take = model.Definitions.GetQuestObjectiveDefinition(new(21))!;
        // An objective knows only its step, and the step its quest, so the quest is found through
        // both.
        var step = model.Definitions.GetQuestStepDefinition(take.QuestStepId)!;
        model.QuestsModel.CreateQuest(step.QuestId, createFinished: false, addToModel: true);
        // Sets the count to 30 without putting anything into the bag, which is 10 short of that.
        // So the view reads 30/30 and still asks for 10 more.
        model.Process(new QuestObjectiveSetAmountInput(take.Id, 30), Model.GameModelContext.CommandProcessorType.Client);
        var view = View(game);
        view.Init(take.Id);
        Assert.Equal(("Bring 10 more", "30/30", false), (view.ObjectiveText.Text, view.ProgressText.Text, view.CheckImage.Object.Active));
        // With these 10 the bag holds enough again. They need time to arrive, and the view is set
        // up anew to read them.
        Gain(game, take.RequiredMaterialId, 10);
        game.Run.Run(3);
        view.Init(take.Id);
        Assert.Equal(("Fresh tallies", true), (view.ObjectiveText.Text, view.CheckImage.Object.Active));
    }

    /// <summary>Somebody looks into the wagon while it still flies.</summary>
    [Fact]
    public void ThePanelKnowsWhatCameAfterItWasBack()
    {
        using var game = new Playing(expectsErrors: true);
        game.Enter();
        game.Run.RunUntil(() => Asked(game) == "Heather wool 0/2");
        Gain(game, 101, 2);
        // Two steps are far too short for the wool to arrive: the model has both pieces, the panel
        // none.
        game.Run.Step(2);
        game.Presentation.PopupManager.Open<ShopPopupBehaviour>();
        game.Run.Step(2);
        game.Presentation.PopupManager.CloseAll();
        game.Run.Step(2);
        // The model has already moved on to the talk, so both entries are listed, but coming back
        // from the shop must not count the wool before it lands.
        Assert.Equal("Heather wool 0/2, Talk to Maud 0/1", Asked(game));
        game.Run.RunUntil(() => Asked(game) == "Heather wool done, Talk to Maud 0/1");
    }

    /// <summary>What was handed over at once is not missing while it still flies to the bag.</summary>
    [Fact]
    public void WhatWasGivenIsNeverLessThanNothing()
    {
        using var game = new Playing(expectsErrors: true);
        game.Enter();
        var model = game.Presentation.GameModelContext;
        var give = model.Definitions.GetQuestObjectiveDefinition(new(16))!;
        var step = model.Definitions.GetQuestStepDefinition(give.QuestStepId)!;
        model.QuestsModel.CreateQuest(step.QuestId, createFinished: false, addToModel: true);
        // Gained and handed over without a step in between, so the bag is empty again while the
        // pieces are still flying towards it.
        Gain(game, give.RequiredMaterialId, give.RequiredMaterialAmount);
        model.Process(new QuestObjectiveCompleteInput(give.Id), Model.GameModelContext.CommandProcessorType.Client);
        game.Run.Step(3);
        Assert.Equal(0, model.MaterialsModelReadOnly.GetMaterialAmount(give.RequiredMaterialId));
        var view = View(game);
        view.Init(give.Id);
        // Taking 2 flying pieces from an empty bag would give -2; the view has to stop at 0.
        Assert.Equal("0/2", view.ProgressText.Text);
    }

    /// <summary>Who asks stands there: what they wanted flies out of the bag to them.</summary>
    [Fact]
    public void WhatIsGivenFliesToWhoeverAskedForIt()
    {
        using var game = new Playing(expectsErrors: true);
        game.Enter();
        var model = game.Presentation.GameModelContext;
        var give = model
            .Definitions.GetQuestObjectiveDefinitions()
            .First(o => o.Type == QuestObjectiveTypeEnum.give && o.ActorIds.Contains(new("maud")));
        var step = model.Definitions.GetQuestStepDefinition(give.QuestStepId)!;
        model.QuestsModel.CreateQuest(step.QuestId, createFinished: false, addToModel: true);
        // Not through Gain, which would let the material fly to the bag as well: Single below must
        // find just the piece that goes to Maud.
        model.MaterialsModel.AddMaterial(give.RequiredMaterialId, give.RequiredMaterialAmount, MaterialsSourceTypeEnum.PRICE_PROCESS);
        model.Process(new QuestObjectiveCompleteInput(give.Id), Model.GameModelContext.CommandProcessorType.Client);
        // The marker is there as soon as the command has been processed, before the game makes a
        // step.
        var clay = Assert.Single(game.Presentation.MarkerManager.GetMarkers<LootMarkerBehaviour>());
        game.Run.Step(2);
        var bag = game.Presentation.LootFloatManager.GetLootTargetPosition(new(ItemType.Material, give.RequiredMaterialId, 1));
        // After two steps the piece has hardly left, so it must still be within 60 of the bag.
        Assert.InRange(System.Numerics.Vector3.Distance(bag, clay.Container!.Position), 0, 60);
        game.Run.Run(1);
        // A second later it has come to the place of its marker, to within 1 sideways; height is
        // not compared.
        Assert.InRange(MathF.Abs(clay.Transform.Position.X - clay.Container.Position.X), 0, 1);
        game.Run.Run(1);
        // Once arrived the piece has to remove itself, or it would hang over Maud for good.
        Assert.False(clay.Alive());
    }
}
