/*
 * Plays a short scene in a complete yard and takes pictures on the way: two views from other
 * sides, the surveyor walking, then the digging of a cracked stone. Each step builds on the one
 * before, as the surveyor has to arrive before the stone is dug. The counts at the start keep the
 * cost of drawing the yard within limits.
 */
using Quarrymoor.Art.Models.Places;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Xunit;

namespace Quarrymoor.Scenes.Demonstrations;

/// <summary>The gatehouse yard: the surveyor walks to a cracked stone and digs it.</summary>
public sealed class YardDemonstration : Demonstration
{
    private Yard _yard = null!;

    protected internal override void Build(SceneObject root) => _yard = root.Add<Yard>();

    protected internal override IEnumerable<Shot> Walk()
    {
        var drawn = Host.Get<Renderers>().All;
        // Triangles holds three corners for each triangle, hence the division.
        Assert.InRange(drawn.Sum(r => r.Mesh!.Triangles.Length / 3), 20_000, 33_000);
        Assert.InRange(drawn.Count, 100, 200);
        yield return "yard";
        foreach (var (name, heading) in new[] { ("from behind", 180), ("from the right", -90) })
        {
            _yard.Surroundings.Aim(36, 52, new(5.5f, 0, 5.5f), heading);
            yield return new Shot(name).Differs();
        }
        _yard.Surroundings.Aim(42, 52, new(5.5f, 0, 6.55f));
        _yard.Surveyor.Walk([_yard.Ground.On(5, 2), _yard.Ground.On(6, 2)]);
        Run.Run(.5);
        yield return new Shot("walking").Differs();
        Run.RunUntil(() => !_yard.Surveyor.Busy, 5);
        var block = _yard.Ground.Things[(7, 2)].Get<CrackedBlock>()!;
        _yard.Surroundings.Aim(9.2f, 50, new(6.4f, 0, 2.2f));
        yield return new Shot("close").Differs();
        // The pauses follow the course of the blow: lifted after .2, and broken by .44 at the
        // latest. Changing the timing of Dig means changing them, too.
        _yard.Surveyor.Dig(block);
        Run.Run(.2);
        yield return "lifted";
        Run.Run(.24);
        Assert.True(block.Broken);
        yield return new Shot("struck").Differs();
        Run.Run(1.5);
        yield return "gone";
    }
}
