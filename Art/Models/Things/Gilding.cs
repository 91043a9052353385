using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Location.Effects;

namespace Quarrymoor.Art.Models.Things;

/// <summary>Gold can be touched: a thing that nobody can use now has lost its own.</summary>
internal sealed class Gilding : Component, IInteractiveAccent
{
    public Prop Of { get; set; } = null!;

    public void ShowInteractive(bool value) => Get<MeshRenderer>()!.Mesh = value ? Of.Mesh : Of.Dull!.Value;
}
