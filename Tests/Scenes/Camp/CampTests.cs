using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Popups;
using Quarrymoor.Ui.Spirits;
using Quarrymoor.World.Camp;
using Quarrymoor.World.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Camp;

public sealed class CampTests
{
    [Fact]
    public void AHouseIsVisitedByItselfOrByItsBubbleAndLeftAgain()
    {
        using var play = new Playing();
        play.Enter();
        play.Presentation.LoadCamp();
        play.Run.RunUntil(() => !play.Has<LoadingPopupBehaviour>());
        play.Run.Run(1);
        var camera = play.Host.Get<Cameras>().Main!;
        var home = camera.Transform.Position;
        Vector2 OnScreen(CampHouse kind, float height)
        {
            var house = camera.Object.Parent!.AllBelow<ICampHouse>().Find(h => h.Kind == kind)!;
            var at = camera.ToScreen(Vector3.Lerp(((Component)house).Transform.Position, house.Top, height));
            return new(at.X, at.Y);
        }

        play.Run.Tap(OnScreen(CampHouse.Kiln, .4f));
        play.Run.RunUntil(play.Has<EnergyTankPopupBehaviour>, 3);
        Assert.True(Vector3.Distance(home, camera.Transform.Position) > 15);
        play.Run.Press(Key.Escape);
        play.Run.Run(1);
        Assert.Equal(0, Vector3.Distance(home, camera.Transform.Position), .01f);

        play.Run.Tap(OnScreen(CampHouse.Wagon, 1) + new Vector2(0, 50));
        play.Run.RunUntil(play.Has<ShopPopupBehaviour>, 3);
        play.Run.Press(Key.Escape);
        play.Run.Run(.2);
        play.Presentation.VisitLastLocation();                         // away in the middle of the flight
        play.Run.RunUntil(() => play.Stands, 20);
    }
}
