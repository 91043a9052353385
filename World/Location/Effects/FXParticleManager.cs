using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Location;
using Quarrymoor.World.Location.Tiles;
using Quarrymoor.World.Location.Visuals;

namespace Quarrymoor.World.Location.Effects;

/// <summary>A thing whose own pieces fly when it breaks.</summary>
public interface IBreaksIntoPieces
{
    /// <param name="effect">an empty object in the place of the thing, which is gone a moment later</param>
    /// <param name="digger">where the blow comes from</param>
    void Break(SceneObject effect, Vector3 digger);
}

/// <summary>
/// What is seen when something is dug: its own pieces, else the dust of its material. The thing itself disappears at once.
/// </summary>
public sealed class FXParticleManager : Component
{
    private const double Life = 3;

    private static readonly Dictionary<TileMaterialEnum, ParticleRecipe> Dust = new()
    {
        [TileMaterialEnum.Default] = Of(0xF0E8EC),
        [TileMaterialEnum.Sand] = Of(0xE8CC98),
        [TileMaterialEnum.StoneBlue] = Of(0xA8B8CC),
        [TileMaterialEnum.StoneGreen] = Of(0xB4C8AC),
        [TileMaterialEnum.StoneRed] = Of(0xD4A498),
        [TileMaterialEnum.Hay] = Of(0xE8D080),
    };

    private static ParticleRecipe Of(uint rgb) =>
        new()
        {
            Burst = 14,
            Loop = false,
            Life = (.5f, .9f),
            Speed = (.8f, 2.2f),
            Spread = 80,
            Drag = 2.4f,
            Gravity = 1.5f,
            Size = (.2f, .6f),
            Box = new(.8f, .3f, .8f),
            SizeOverLife = new Curve((0, .5f), (1, 1)),
            ColorOverLife = new Gradient((0, Tint.Of(rgb, .85f)), (1, Tint.Of(rgb, 0))),
        };

    public void SpawnParticle(LocationTileBaseBehaviour tile)
    {
        var digger = ((ILocationObjectBase?)tile.LocationModel.LocationPresentationModel.GetPlayerActor())?.Transform.Position
            ?? tile.Transform.Position - Vector3.UnitZ;
        if (tile.Object.GetBelow<IBreaksIntoPieces>(inactive: true) is { } pieces)
            pieces.Break(Effect(tile.Transform.Position), digger);
        else
            SpawnParticle(tile.GetAssetKeyword()?.TileMaterial ?? TileMaterialEnum.None, tile.Transform.Position);
    }

    public void SpawnParticle(TileMaterialEnum material, Vector3 worldPosition)
    {
        if (Dust.TryGetValue(material, out var recipe))
            Effect(worldPosition).Add<Particles>(p => p.Recipe = recipe);
    }

    private SceneObject Effect(Vector3 at)
    {
        var effect = Object.Add("Effect");
        effect.Transform.Position = at;
        effect.Destroy(Life);
        return effect;
    }
}
