using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Art.Models.Places;

/// <summary>Sun, air and the sea of fog around a place: everything that makes the light of a mood.</summary>
public sealed class Surroundings : Component
{
    private int _lamps;

    public Mood Mood { get; set; } = Mood.Act1Day;
    /// <summary>The first and the last cell.</summary>
    public (Vector2 Low, Vector2 High) Place { get; set; } = (default, new(11, 11));
    public Camera Camera { get; set; } = null!;
    /// <summary>The place is made of islands: the fog lies higher, and has its heaps between them as well.</summary>
    public bool Islands { get; set; }
    public Sun Sun { get; private set; } = null!;

    private Vector2 Middle => (Place.Low + Place.High) / 2;

    protected override void OnCreate()
    {
        Sun = Object.Add("Sun").Add<Sun>(s => s.Center = new(Middle.X, 0, Middle.Y));
        var sea = Object.Show("Fog", FogSea.Make(Middle + new Vector2(0, 7.5f), new(25, 26), 4), material: Materials.Sea, shadow: false);
        if (Islands) (sea.Transform.LocalScale, sea.Own()["Heaped"]) = (new(1, .4f, 1), Vector4.One);
        Mood.Apply(Host, Middle - new Vector2(0, .5f), (Place.High - Place.Low) / 2 + new Vector2(.5f, 0), Sun, Camera);
        if (!Islands) Object.Add("Veils").Add<Veils>(v => (v.Color, v.Edge) = ((Tint.Of(Mood.FogA) + Tint.Of(Mood.FogShade)) / 2, (Place.Low.X, Place.High.X, Place.Low.Y - .5f)));
        Object.Add("Bird").Add<Bird>(b => b.Around = new(Middle.X, 0, Middle.Y));
        for (int i = 0; i < 4; i++) Mood.SetLamp(Host, i, default, 0, default);
    }

    /// <summary>A lamp that lights its surroundings, unless the sun does it; there are four at most.</summary>
    public void Shine(Vector3 at, float radius, Vector3 color)
    {
        if (Mood != Mood.Act1Day && _lamps < 4) Mood.SetLamp(Host, _lamps++, at, radius, color);
    }

    /// <summary>Looks at a point from so far away, so steeply, with that heading.</summary>
    public void Aim(float distance, float tilt, Vector3 point, float heading = 0)
    {
        Camera.FieldOfView = 20;
        (Camera.Near, Camera.Far) = (MathF.Max(2, distance - 16), distance + 30);
        Camera.Transform.LocalEuler = new(tilt, heading, 0);
        Camera.Transform.LocalPosition = point - Camera.Transform.Forward * distance;
    }
}
