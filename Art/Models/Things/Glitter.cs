/*
 * Gives a scene object a particle emitter tinted with the accent tone it is handed, and a handler
 * that holds that emitter with play on spawn set.
 */
using Quarrymoor.Art.Look;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Location.Visuals;

namespace Quarrymoor.Art.Models.Things;

/// <summary>Dust in the colour of all that can be touched rises and goes out: something lies here to be found.</summary>
internal static class Glitter
{
    /// <summary>
    /// Size peaks twice, at .25 and .7 with a dip to .55 between, so a spark twinkles before it
    /// shrinks to nothing.
    /// </summary>
    private static readonly ParticleRecipe Sparks = new()
    {
        Rate = 7,
        Life = (.7f, 1.3f),
        Speed = (.12f, .34f),
        Spread = 24,
        Size = (.05f, .11f),
        Box = new(.5f, .2f, .5f),
        Adds = true,
        WarmStart = true,
        SizeOverLife = new Curve((0, 0), (.25f, 1), (.5f, .55f), (.7f, 1), (1, 0)),
    };

    public static Particles Add(SceneObject o, Tone accent)
    {
        // The shared recipe is copied with new colours, so one object's accent does not reach
        // another's sparks.
        var sparks = o.Add<Particles>(p =>
            p.Recipe = Sparks with
            {
                ColorOverLife = new Gradient(
                    (0, accent.Top with { W = 0 }),
                    (.2f, accent.Top with { W = .9f }),
                    (1, accent.Side with { W = 0 })
                ),
            }
        );
        o.Add<AssetFXParticleHandler>(h => (h.PS, h.PlayOnSpawn) = (sparks, true));
        return sparks;
    }
}
