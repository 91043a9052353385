/*
 * Makes its object the Player of FakeLights while enabled, and on disabling gives that up only if
 * nobody else has taken it since.
 */
using Quarrymoor.Engine;
using Quarrymoor.World.Light;

namespace Quarrymoor.Art.Models.People;

/// <summary>The little light goes with whoever has this.</summary>
public sealed class HeroLight : Component
{
    protected override void OnEnable() => Host.Get<FakeLights>().Player = Transform;

    protected override void OnDisable()
    {
        if (Host.Get<FakeLights>().Player == Transform)
            Host.Get<FakeLights>().Player = null;
    }
}
