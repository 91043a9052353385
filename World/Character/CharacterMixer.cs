using System.Numerics;
using Quarrymoor.Engine;

namespace Quarrymoor.World.Character;

/// <summary>
/// Somebody put together from parts: a head and a body, and what they wear and hold, each by its number in a list (-1 is nothing),
/// in four colours. A new choice is worn at once, and whatever they are doing goes on. The parts themselves are art.
/// </summary>
public abstract class CharacterMixer : Component
{
    /// <summary>The template of somebody who can be dressed.</summary>
    public const string Address = "people/mixer";

    public int HeadID { get; set; }
    public int BodyID { get; set; }
    public int HatID { get; set; } = -1;
    public int BackpackID { get; set; } = -1;
    public int LeftHandID { get; set; } = -1;
    public int RightHandID { get; set; } = -1;
    public int TailID { get; set; } = -1;

    public Vector4 HairColor { get; set; }
    public Vector4 SkinColor { get; set; }
    public Vector4 EyeColor { get; set; }
    public Vector4 CustomColor { get; set; }

    public abstract int HeadCount { get; }
    public abstract int BodyCount { get; }

    /// <summary>A head or a body that does not exist changes nothing.</summary>
    public void Rebuild_Character()
    {
        if (HeadID >= 0 && HeadID < HeadCount && BodyID >= 0 && BodyID < BodyCount)
            Wear();
    }

    protected abstract void Wear();
}
