using System.Numerics;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Light;

namespace Quarrymoor.Art.Models.Places;

/// <summary>The light of a location, with the air, the clouds and the bird around it.</summary>
public sealed class LocationLight : UnlitController
{
    protected override UnlitLightSystem Surround(Camera camera, Vector2 low, Vector2 high) =>
        Object.Add("Surroundings").Add<Surroundings>(s => (s.Camera, s.Place) = (camera, (low, high))).Light;
}
