using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Location.Visuals;

namespace Quarrymoor.Art.Models.Things;

/// <summary>Gold dust that rises and goes out: something lies here to be found.</summary>
internal static class Glitter
{
    private static readonly ParticleRecipe Sparks = new()
    {
        Rate = 7, Life = (.7f, 1.3f), Speed = (.12f, .34f), Spread = 24, Size = (.05f, .11f), Box = new(.5f, .2f, .5f), Adds = true,
            WarmStart = true,
        SizeOverLife = new Curve((0, 0), (.25f, 1), (.5f, .55f), (.7f, 1), (1, 0)),
        ColorOverLife = new Gradient((0, Tint.Of(0xFFC870, 0)), (.2f, Tint.Of(0xFFC870, .9f)), (1, Tint.Of(0xF09838, 0))),
    };

    public static Particles Add(SceneObject o)
    {
        var sparks = o.Add<Particles>(p => p.Recipe = Sparks);
        o.Add<AssetFXParticleHandler>(h => (h.PS, h.PlayOnSpawn) = (sparks, true));
        return sparks;
    }
}
