using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Values;
using Quarrymoor.Model.Map;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Map;
using Quarrymoor.World.Popups;
using Xunit;
using static Quarrymoor.Ui.Map.MapObjectBaseBehaviour;

namespace Quarrymoor.Scenes.Map;

public sealed class MapTests
{
    [Fact]
    public void AnIslandThatWasReachedThroughItsGateRisesOnceAndNotAgainAfterARestart()
    {
        var play = new Playing();
        play.Enter();
        play.Presentation.VisitLocation(new(TestContent.Moor));
        play.Run.RunUntil(() => play.Presentation.LocationInitializerManagerBehaviour is { } view && view.IsLocationInitialized()
            && view.GetLocationId().Id == TestContent.Moor && !play.Presentation.PopupManager.IsAnyVisibleInstance(), 30);

        var steps = OpenMap(play);
        Assert.Equal((LockStatus.UnlockAnimation, false), (steps.GetLockStatus(), steps.UnlockedStateRoot.Active));
        play.Run.Run(4);
        Assert.Equal((LockStatus.Unlocked, true, false),
            (steps.GetLockStatus(), steps.UnlockedStateRoot.Active, steps.LockedStateRoot.Active));
        play.Run.Tap("Heather Steps");
        play.Run.Run(1.2);
        play.Run.Shown(LocalizationProvider.Translate("LOCATION_GO"));
        play.Run.RunUntil(() => play.Main.ThornBackend.IsEverythingSent);
        string ours = Records(play);

        using var next = play.Reopen();
        next.Enter();
        Assert.Equal(ours, Records(next));
        steps = OpenMap(next);
        Assert.True(steps.UnlockedStateRoot.Active);
        Assert.Equal(Vector3.Zero, steps.UnlockedStateRoot.Transform.LocalPosition);
    }

    private static MapLocationBehaviour OpenMap(Playing play)
    {
        play.Presentation.LoadMap();
        play.Run.RunUntil(() => play.Presentation.MapManager.ActiveBehaviour?.Alive() == true && !play.Has<LoadingPopupBehaviour>(), 30);
        play.Run.Run(.3);
        return play.Presentation.MapManager.GetMapObject(new(2))!;
    }

    private static string Records(Playing play) =>
        Json.Write(play.Presentation.GameModelContext.MapModelReadOnly.GetMapIslandsReadOnlyDatas().Cast<MapIslandData>());

    [Fact]
    public void AFingerDragsTheMapUpToTheFirstClosedAct()
    {
        using var play = new Playing();
        play.Enter();
        OpenMap(play);
        play.Run.Run(4);
        var map = play.Presentation.MapManager;
        var (camera, shield) = (map.ActiveBehaviour!.MapCamera, map.GetMapObjects().OfType<MapActShieldBehaviour>().Single());
        void Drag(float by) => play.Run.Drag(new(640 - by / 2, 90), new(640 + by / 2, 90), 20);

        Drag(900);
        float least = camera.CameraPositionX;
        Drag(900);
        Assert.Equal(least, camera.CameraPositionX);
        Drag(-300);
        Assert.Equal(least + 3, camera.CameraPositionX, .2f);
        for (int i = 0; i < 3; i++) Drag(-1000);
        Assert.Equal(shield.Spot.X, camera.CameraPositionX);

        var at = play.Host.Get<Cameras>().Main!.ToScreen(shield.Transform.Position + new Vector3(0, .8f, 0));
        play.Run.Tap(new Vector2(at.X, at.Y));
        play.Run.Run(.5);
        Assert.True(play.Has<QuestActLockedPopupBehaviour>());
    }
}
