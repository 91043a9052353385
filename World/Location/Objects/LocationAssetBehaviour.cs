using Quarrymoor.Engine;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.World.Location.Objects;

/// <summary>A decoration: neither a tile nor somebody.</summary>
public sealed class LocationAssetBehaviour : LocationObjectBaseBehaviour;

/// <summary>A box of its own in the place of the model's: what is tapped is larger than what is seen, or elsewhere.</summary>
public sealed class LocationObjectCustomColliderBehaviour : Component
{
    public CustomCollider CustomColliderData { get; private set; } = null!;

    public Collider Create(CustomCollider customCollider)
    {
        CustomColliderData = customCollider;
        return Object.Add<Collider>(c => (c.Center, c.Size) = (customCollider.Center, customCollider.Size));
    }
}
