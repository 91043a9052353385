/*
 * Checks how locked parts of the interface open as the player gets on. One test asks a condition
 * of the UiLockManager directly and listens for its event, the other watches scene objects that
 * carry a UILockBehaviour. Both change the model of the location that the constructor plays on a
 * headless host, and let some steps pass before they look.
 */
using Quarrymoor.Art;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Location;
using Quarrymoor.Ui.Locks;
using Xunit;

namespace Quarrymoor.Scenes.Hud;

/// <summary>Parts of the interface that come when there is a first reason for them.</summary>
public sealed class LockTests : IDisposable
{
    private readonly HeadlessHost _run = new();
    private readonly LocationPlay _play;

    public LockTests()
    {
        ArtCatalogue.AddTo(_run.Host, TestContent.Folder);
        _play = new LocationPlay(_run.Host.Create("Test"), TestContent.Yard);
        _play.HearOut(_run);
    }

    public void Dispose() => _run.Dispose();

    /// <summary>The player gets a level and some wool and learns a lesson: which locks open, and do they say so themselves?</summary>
    [Theory]
    [InlineData(UiLockConditionEnum.player_level, "2", true), InlineData(UiLockConditionEnum.player_level, "3", false)]
    [InlineData(UiLockConditionEnum.player_level, "two", false), InlineData(UiLockConditionEnum.none, "0", false)]
    [InlineData(UiLockConditionEnum.material_gained, "101", true), InlineData(UiLockConditionEnum.material_gained, "102", false)]
    [InlineData(UiLockConditionEnum.inventory_material_gained, "", true)]
    [InlineData(UiLockConditionEnum.tutorial_sequence_completed, "first_well", true)]
    [InlineData(UiLockConditionEnum.quest_completed, "1", false), InlineData(UiLockConditionEnum.tile_destroyed, "1", false)]
    public void ALockOpensWhenItsConditionSaysSo(UiLockConditionEnum kind, string value, bool opens)
    {
        bool told = false;
        var condition = _play.Context.UiLockManager.GetUiLockCondition(kind);
        // Conditions of another kind may raise this event too, so only the kind under test counts,
        // and once heard it stays heard.
        _play.Context.EventAggregator.Register<UiLockConditionChangedEvent>(e => told |= e.UiLockCondition == kind);
        Assert.False(condition.IsUnlocked(value));
        // The experience is added before the level-up is processed. The player reaches level 2, so
        // "2" opens and "3" does not; "two" is no number and must stay locked without an
        // exception.
        _play.Model.MaterialsModel.AddMaterial(MaterialIdEnum.XP, 15, MaterialsSourceTypeEnum.PICKUP);
        _play.Model.Process(new PlayerLevelUpInput(), GameModelContext.CommandProcessorType.Client);
        _play.Model.MaterialsModel.AddMaterial(101, 1, MaterialsSourceTypeEnum.PICKUP);
        _play.Model.TutorialModel.CompleteTutorialSequence(new("first_well"));
        _run.Step(2);
        Assert.Equal(opens, condition.IsUnlocked(value));
        // The event is demanded only where the lock opens. A row that stays shut passes whether or
        // not something was told.
        Assert.True(told || !opens);
    }

    /// <summary>It comes in before the player's eyes.</summary>
    [Fact]
    public void AButtonComesOnceAndStays()
    {
        SceneObject Part(UiLockNameEnum name) => _run.Host.Create($"{name}", null, o => o.Add<UILockBehaviour>(l => l.UiLockName = name));
        var (bag, energy) = (Part(UiLockNameEnum.inventory_button), Part(UiLockNameEnum.energy_bar));
        Assert.Equal((false, true), (bag.Active, energy.Active));
        // The second round gains the material when the button is already there, and must leave it
        // active at full scale.
        for (int i = 0; i < 2; i++)
        {
            _play.Model.MaterialsModel.AddMaterial(101, 1, MaterialsSourceTypeEnum.PICKUP);
            _run.Run(1);
        }
        Assert.Equal((true, 1), (bag.Active, bag.Transform.LocalScale.X));
        // This takes back the two pieces given above. A button made afterwards is active at once,
        // so the lock goes by what was gained and not by what is still held.
        _play.Model.MaterialsModel.RemoveMaterial(101, 2, MaterialsSourceTypeEnum.PRICE_PROCESS);
        _run.Step(2);
        Assert.True(Part(UiLockNameEnum.inventory_button).Active);
    }
}
