/*
 * Builds its whole scene once, in OnCreate: the ground with its props, then the character, then
 * camera and light, and last the Framing. The order matters, since the light takes the camera and
 * the Framing takes the light. From then on Framing aims the camera again when the window changes
 * its shape.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Character;

namespace Quarrymoor.Art.Models.Places;

/// <summary>A corner of the moor where somebody stands and is dressed. It brings its own light and camera.</summary>
public sealed class DressingPlace : Component
{
    private const string Map = """
        ~T""'"~
        "':...'
        '......
        "......
        ~"...'~
        """;

    /// <summary>
    /// The middle cell of the map, whose x runs from 0 to 6 and z from 0 to 4.
    /// </summary>
    private static readonly Vector3 Middle = new(3, 0, 2);

    protected override void OnCreate()
    {
        var ground = Object.Add("Ground").Add<Diorama>(d => (d.Map, d.Seed, d.Whole) = (Map, 3, true));
        void Put(string name, float x, float z, float turn = 0) => ground.Props[name].Place(Object, new(x, 0, z), turn);
        Put("crates", 1.1f, 2.8f, 15);
        Put("lamppost", 4.9f, 3);
        Put("stool", 1.6f, 1.2f, 30);
        Put("tripod", 4.7f, 1.3f);

        var somebody = Host.Get<Assets>().Make<CharacterMixer>(CharacterMixer.Address, Object);
        (somebody.Transform.LocalPosition, somebody.Transform.LocalEuler) = (Middle, new(0, 180, 0));
        var camera = Object.Add("Camera").Add<Camera>();
        var light = Object
            .Add("Surroundings")
            .Add<Surroundings>(s => (s.Mood, s.Camera, s.Place) = (Mood.Act1Day, camera, (default, new(6, 4))));
        // Framing aims as soon as it is created, so its values must be set in here. With Width 3
        // the camera moves back from 9 once the aspect falls below 3 / (.353 * 9), about .94.
        Object.Add<Framing>(f =>
        {
            f.Surroundings = light;
            f.Point = Middle + new Vector3(0, .85f, 0);
            f.Distance = 9;
            f.Tilt = 16;
            f.Width = 3;
        });
    }
}
