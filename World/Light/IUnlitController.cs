using System.Numerics;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Location.Definitions;

namespace Quarrymoor.World.Light;

/// <summary>The light of a location, as everybody else sees it.</summary>
public interface IUnlitController
{
    /// <param name="location">whose preset it takes; an unknown one leaves the light of the day</param>
    /// <param name="callbackOnUnlitReady">called once, in every case</param>
    void Init(LocationDefinition location, Camera camera, Action callbackOnUnlitReady);

    /// <summary>Something that shines by itself.</summary>
    void AddLamp(Vector3 at, float range, Vector4 color, float strength);
}
