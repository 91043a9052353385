using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Values;
using Quarrymoor.Model.Location;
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

    [Fact]
    public void AStarThatWasDugForIsTakenOnce()
    {
        var play = new Playing();
        play.Enter();
        play.Run.Run(2);
        var view = play.Presentation.LocationInitializerManagerBehaviour!;
        foreach (string stone in new[] { "stone4x1", "stone5x1", "stone7x2", "stone9x2" })
        {
            var (at, record) = (view.Model!.GetPositionGrid(new TileId(stone)), view.Model.GetTileSessionData(new(stone))!);
            var point = view.Camera.ToScreen(new(at.X, .6f + LocationModel.GridYToWorld(at.Y), at.Z));
            play.Run.Tap(new Vector2(point.X, point.Y));
            play.Run.RunUntil(() => record.IsDestroyed, 15);
        }
        play.Run.RunUntil(play.Has<LocationCompletionPopupBehaviour>, 5);
        int Tallies() => play.Presentation.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS);
        int before = Tallies();
        play.Run.Run(1.2);
        play.Run.Tap(LocalizationProvider.Translate("TAKE_IT"));
        play.Run.Run(3);
        Assert.Equal((10, false), (Tallies() - before, play.Has<LocationCompletionPopupBehaviour>()));
        play.Run.RunUntil(() => play.Main.ThornBackend.IsEverythingSent);
        string ours = Records(play);

        using var next = play.Reopen();
        next.Enter();
        next.Run.Run(3);
        Assert.Equal((ours, false), (Records(next), next.Has<LocationCompletionPopupBehaviour>()));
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
