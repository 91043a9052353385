/*
 * Lines up the map's islands, each with a bank under the same parent, and photographs the row
 * first as islands and then as outlines. Both lists grow together in Walk, so the same index means
 * the same place, and Show makes just one of each pair active. The last shot repeats the islands
 * in a tall window.
 */
using System.Numerics;
using Quarrymoor.Art.Models.Map;
using Quarrymoor.Art.Models.Places;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Map;
using Xunit;

namespace Quarrymoor.Scenes.Demonstrations;

/// <summary>Every island of the map as it looks, and as an outline in its cloud.</summary>
public sealed class MapDemonstration : Demonstration
{
    private MapPlace _map = null!;

    protected internal override void Build(SceneObject root) => _map = root.Add<MapPlace>();

    protected internal override IEnumerable<Shot> Walk()
    {
        var islands = new List<Island>();
        var banks = new List<Bank>();
        foreach (string asset in Island.Assets)
        {
            // The count is read before this island is added, so it serves as the index: the third
            // stands at (6.4, 0), the fourth at (9.6, 1).
            var at = _map.Object.Add(asset, o => o.Transform.LocalPosition = _map.PointAt(new(islands.Count * 3.2f, islands.Count % 2)));
            islands.Add(at.Add("Island").Add<Island>(i => i.Asset = asset));
            banks.Add(at.Add("Bank").Add<Bank>());
            // The bank is already counted here, so the second, fourth and so on are goals.
            banks[^1].ShowOutline(asset, isGoal: banks.Count % 2 == 0);
        }
        void Show(bool known)
        {
            foreach (var (island, bank) in islands.Zip(banks))
                (island.Object.Active, bank.Object.Active) = (known, !known);
        }
        Host.Get<Assets>()
            .Make<Engine.Motion.Clips>(
                MapAddresses.Shield,
                _map.Object.Add("Shield", o => o.Transform.LocalPosition = _map.PointAt(new(islands.Count * 3.2f, 1)))
            );
        islands[2].HasPlayer = true;
        foreach (bool known in new[] { true, false })
        {
            Show(known);
            for (int i = 0; i < 3; i++)
            {
                // A step of 12.8 is four islands at 3.2 each, which gives the views 4, 16.8 and
                // 29.6.
                _map.LooksAt = 4 + i * 12.8f;
                Run.Run(.2);
                Assert.InRange(Host.Get<Renderers>().All.Sum(static r => r.Mesh!.Triangles.Length / 3), 3_000, 70_000);
                yield return new Shot($"{(known ? "known" : "closed")} {i + 1}").Differs();
            }
        }
        Show(true);
        _map.LooksAt = 6;
        Host.Get<Application>().Resize(new(720, 1280), false);
        // The first positions were taken from PointAt before the resize, so they are asked for
        // again. Moving the parent carries island and bank along.
        for (int i = 0; i < islands.Count; i++)
            islands[i].Object.Parent!.Transform.LocalPosition = _map.PointAt(new(i * 3.2f, i % 2));
        Run.Run(.2);
        yield return "tall";
    }
}
