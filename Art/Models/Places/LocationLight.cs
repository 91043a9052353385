using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Ground;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.World.Light;

namespace Quarrymoor.Art.Models.Places;

/// <summary>Lights a location by the mood that it names, and lets it lie in the fog among torn-off pieces of the same moor.</summary>
public sealed class LocationLight : Component, IUnlitController
{
    private Surroundings? _surroundings;

    public void Init(LocationDefinition location, Camera camera, Action callbackOnUnlitReady)
    {
        var mood = Mood.All.FirstOrDefault(m => m.Name == location.UnlitPreset);
        if (mood == null) Host.Log.Warning($"Nobody knows the light \"{location.UnlitPreset}\"; it is day.");
        _surroundings = Object.Add("Surroundings").Add<Surroundings>(s => (s.Mood, s.Camera, s.Place) = (mood ?? Mood.Act1Day, camera, (default, new(location.SizeX - 1, location.SizeZ - 1))));
        if (_surroundings.Mood == Mood.Act1Day || _surroundings.Mood == Mood.Act1Evening) AddIslets(location.SizeX, location.SizeZ);
        callbackOnUnlitReady();
    }

    public void AddLamp(Vector3 at, float range, Vector4 color, float strength) => _surroundings?.Shine(at, range, new Vector3(color.X, color.Y, color.Z) * strength);

    private void AddIslets(int width, int depth)
    {
        foreach (var (x, z, turn, map) in new (float, float, float, string)[]
            { (-4.9f, depth * .54f, 27, "|.\"\n..\""), (-7.9f, depth + .2f, 30, "\".\n.-"), (width + 2.9f, depth * .72f, 5, "\"T\n.."), (width + 3.5f, depth * .22f, -9, "i.\n~-") })
            Object.Add("Islet", o =>
            {
                (o.Transform.LocalPosition, o.Transform.LocalEuler) = (new(x, -1.3f, z), new(0, turn, 0));
                o.Add<Diorama>(d => (d.Palette, d.Map, d.Whole, d.Seed) = (Palette.Act1, map, true, 1 + (int)z));
            });
    }
}
