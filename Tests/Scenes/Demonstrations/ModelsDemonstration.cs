/*
 * Sets up one stage per act with the props in rows, eight people before them, a camera and the
 * light, and takes a picture of each. Walk destroys a stage before it builds the next, so no two
 * acts share a picture. The props come from the ground's own kit and so follow the palette of the
 * act.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.People;
using Quarrymoor.Art.Models.Places;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Scenes.Demonstrations;

/// <summary>Everything in the kit, in the colours of each act: the things in rows, the people before them.</summary>
public sealed class ModelsDemonstration : Demonstration
{
    private static readonly (string Name, Palette Palette, string Mood)[] Acts =
    [
        ("Act 1", Palette.Act1, Mood.Act1Day),
        ("Act 2", Palette.Act2, Mood.Act2),
        ("Act 3", Palette.Act3, Mood.Act3Night),
    ];
    private SceneObject _root = null!;

    protected internal override void Build(SceneObject root) => _root = root;

    protected internal override IEnumerable<Shot> Walk()
    {
        foreach (var (name, palette, mood) in Acts)
        {
            var stage = _root.Add(name);
            Fill(stage, palette, mood);
            Run.Run(.2);
            yield return new Shot(name).Differs();
            stage.DestroyNow();
        }
    }

    private static void Fill(SceneObject stage, Palette palette, string mood)
    {
        string row = new('.', 17);
        // The ground comes first because the props below are taken from it.
        var ground = stage
            .Add("Ground")
            .Add<Diorama>(d =>
                (d.Palette, d.Map) = (palette, $"{row}\n{row}\n{row}\n{row}\n{row}\n{row}\n{row}\n\"'#.1.9.--..::,''\"\n{row}")
            );
        // the tall ones at the back
        var props = Props
            .Names.Where(n => n is not ("gatehouse" or "pennant" or "compass"))
            .Select(n => ground.Props[n])
            .OrderByDescending(p => p.Mesh.Center.Y + p.Mesh.Radius / 2 + (p.Mesh.Center.Y < 0 ? p.Hinge.Y : 0))
            .ToList();
        // Thirteen to a row, and i / 13 is a whole-number division: prop 12 ends the first row at
        // x 15.8, prop 13 starts the next at x .2 and z 6.45.
        for (int i = 0; i < props.Count; i++)
            props[i].Place(stage, new(i % 13 * 1.3f + .2f, 0, 7.8f - i / 13 * 1.35f));
        Being[] people =
        [
            Moor.Surveyor.Make(),
            Moor.Maud.Make(),
            Moor.Osric.Make(),
            Moor.Pell.Make(),
            Moor.Imke.Make(),
            Moor.Anselm.Make(),
            Moor.Delver(),
            Moor.Delver("Midnight"),
        ];
        for (int i = 0; i < people.Length; i++)
            stage.Add($"Person {i}", o =>
            {
                (o.Transform.LocalPosition, o.Transform.LocalEuler) = (new(i * 2 + 1, 0, .1f), new(0, 165, 0));
                // The callback reads the loop variable, so it has to run within Add; after the
                // loop, i would lie past the end of the array.
                o.Add<Figure>(f => f.Being = people[i]);
            });
        var camera = stage.Add("Camera").Add<Camera>();
        // The aim at x 8 is the middle of the 16 wide place, and of the people, who stand from 1
        // to 15.
        stage
            .Add("Surroundings")
            .Add<Surroundings>(s => (s.Mood, s.Camera, s.Place) = (mood, camera, (default, new(16, 8))))
            .Aim(30, 46, new(8, 0, 4.2f));
    }
}
