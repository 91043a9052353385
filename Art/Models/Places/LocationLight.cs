using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.World.Light;

namespace Quarrymoor.Art.Models.Places;

/// <summary>Lights a location by the mood that it names.</summary>
public sealed class LocationLight : Component, IUnlitController
{
    private Surroundings? _surroundings;

    public void Init(LocationDefinition location, Camera camera, Action callbackOnUnlitReady)
    {
        var mood = Mood.All.FirstOrDefault(m => m.Name == location.UnlitPreset);
        if (mood == null) Host.Log.Warning($"Nobody knows the light \"{location.UnlitPreset}\"; it is day.");
        _surroundings = Object.Add("Surroundings").Add<Surroundings>(s => (s.Mood, s.Camera, s.Place) = (mood ?? Mood.Act1Day, camera, (default, new(location.SizeX - 1, location.SizeZ - 1))));
        callbackOnUnlitReady();
    }

    public void AddLamp(Vector3 at, float range, Vector4 color, float strength) => _surroundings?.Shine(at, range, new Vector3(color.X, color.Y, color.Z) * strength);
}
