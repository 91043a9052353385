using System.Numerics;
using Quarrymoor.Art;
using Quarrymoor.Art.Models.People;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Endurance;
using Quarrymoor.Scenes.Start;
using Xunit;

namespace Quarrymoor.Scenes;

public sealed class QuietFrameTests
{
    [Fact]
    public void AFullPlaceCostsNoMemoryWhileItStands()
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var tile = Mesh.Box("Tile", Vector4.One);
        for (int i = 0; i < 3000; i++)
            run.Host.Create($"{i}").Add<MeshRenderer>(r => r.Mesh = tile);
        var surveyor = Moor.Surveyor.Make();
        for (int i = 0; i < 20; i++)
            run.Host.Create($"Person {i}").Add<Figure>(f => f.Being = surveyor);
        run.Host.Root.AddCanvas("Labels", 0, ui =>
        {
            for (int i = 0; i < 100; i++)
                ui.Label($"Label {i}", new(Face.Medium, 20, Vector4.One), Place.At(i * 10, i * 6, 200, 30));
        });
        run.Step(60);
        Assert.Equal(0, run.BytesOf(300));
    }

    /// <summary>Two seconds at a time: also what is only looked at now and then.</summary>
    [Fact]
    public void NorDoesTheGameWhileNobodyPlays()
    {
        using var game = new Playing();
        game.Enter();
        game.Run.Run(4);
        Assert.Equal(0, game.Run.BytesOf(120, rounds: 10));
    }

    /// <summary>
    /// In every place that is shipped, the camp and the map, for somebody for whom everything is open. Where a clock counts or islands
    /// float, something does change: that takes at most ten bytes a frame.
    /// </summary>
    [Fact]
    public void NorDoesAnyPlace()
    {
        using var player = new EndlessPlayer(0);
        player.Begin();
        var busy = new List<string>();
        foreach (string place in player.Everywhere)
        {
            player.GoTo(place);
            player.Play.Run.Run(6);
            long bytes = player.Play.Run.BytesOf(120, rounds: 10);
            if (bytes > 1200)
                busy.Add($"{place}: {bytes} bytes in 120 frames");
        }
        Assert.Empty(busy);
    }
}
