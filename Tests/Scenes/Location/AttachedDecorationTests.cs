using System.Numerics;
using Quarrymoor.Art;
using Quarrymoor.Engine;
using Quarrymoor.Model.Actions;
using Quarrymoor.Places;
using Xunit;

namespace Quarrymoor.Scenes.Location;

public sealed class AttachedDecorationTests
{
    /// <summary>
    /// The player goes four cells to the right, and the crates with them: as far, as fast as they can, or softly behind. When they are let
    /// go they stay there or go back, and the backend, which has seen nothing of it, is told.
    /// </summary>
    [Theory]
    [InlineData("pace", 4, 0)]
    [InlineData("stroll", 2, 0)]
    [InlineData("visit", 4, 4)]
    [InlineData("trail", 2.6f, 0)]
    public void AThingGoesWhereThePlayerGoes(string state, float way, float back)
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Test"), TestContent.MovingRoom);
        run.RunUntil(() => play.View.IsLocationInitialized(), 5);
        run.Run(1);
        ActionBase.Parameters Row() =>
            play.View.ActionParameters with
            {
                ActionDefinition = new()
                {
                    Id = "any",
                    TileIdRaw = "crates",
                    DecorationStatesRaw = $"[\"{state}\"]",
                },
            };
        var crates = play.Location.LocationPresentationModel.GetLocationObjectByDecorationId(new("crates"))!.Transform;
        var feet = play.Player.GetLevelComponentMovable();
        feet.SetPosition(crates.Position - new Vector3(0, 0, 2));
        float before = crates.Position.X;
        play.View.QueueManager.Begin([new LocationActionSetDecorationState(Row())]);
        run.Run(.5);
        for (int i = 0; i < 20; i++)
        {
            feet.SetPosition(feet.GetPosition() + new Vector3(.2f, 0, 0));
            run.Run(.1);
        }
        Assert.Equal(way, crates.Position.X - before, .6f);
        play.View.QueueManager.Begin([new LocationActionUnsetDecorationState(Row())]);
        run.Run(.5);
        Assert.Equal(way - back, crates.Position.X - before, .6f);
        Assert.Contains("Location:UpdateDecoration", play.Sent);
        Assert.Equal(crates.Position, play.Location.GetTileSessionData(new("crates"))!.GetModelDecorationPosition());
    }
}
