/*
 * Builds the whole sandbox yard in code when its component is created: ground from two text maps,
 * camera, light, door, crates and two people to lead. Build sets the order, since the door, the
 * crates and the people are placed on the Diorama that is made first, and the world handler at the
 * end gets the finished camera. People and door meet through entity types: a person counts as a
 * Player, and the threshold of the door reacts to Players. When a person has to walk, its
 * NavigationAgent calls Way, which searches the cells of that same Diorama.
 */
using System.Numerics;
using Quarrymoor.Art.Models.Ground;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Art.Models.People;
using Quarrymoor.Art.Models.Places;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;
using Quarrymoor.Game.Sandbox.World;
using Quarrymoor.World.Interface.Animators;

namespace Quarrymoor.Game.Sandbox;

/// <summary>A yard with a bit of everything that light falls on, two people to lead, and a door.</summary>
internal sealed class SandboxLevel : Component
{
    /// <summary>
    /// Nine rows of fourteen signs, one sign for a cell. Build measures the yard by the length of
    /// the first row and the number of line breaks, so the rows must stay equally long.
    /// </summary>
    private const string Map = """
        ~~"'"~~~~"'~~~
        ~##...##...'"~
        "#....#.....'"
        "......#..b.."
        '...//.......'
        ".....#....1."
        "..c....I....~
        "'.......""..~
        ~~"...--'~~~~~
        """;
    /// <summary>
    /// Must keep the rows and columns of Map. The 2s fill six columns of the first four rows; the
    /// two 1s below them share their cells with the two slashes of Map and make a step between 2
    /// and 0.
    /// </summary>
    private const string Heights = """
        22222200000000
        22222200000000
        22222200000000
        22222200000000
        00001100000000
        00000000000000
        00000000000000
        00000000000000
        00000000000000
        """;
    private static readonly (int X, int Z) DoorAt = (6, 4);
    private const float RunFaster = 1.6f;

    /// <summary>
    /// Read once, in OnCreate, so it has to be set before that. A later change does nothing to a
    /// level that already stands.
    /// </summary>
    public string Mood { get; set; } = "";

    protected override void OnCreate() => Build(Object, Mood);

    private static void Build(SceneObject root, string mood)
    {
        var ground = root.Add("Ground").Add<Diorama>(d => (d.Map, d.Heights) = (Map, Heights));
        // This is the last cell and not the size: fourteen signs in a row give X = 13, and eight
        // line breaks between nine rows give Y = 8. The middle is then (6.5, 0, 4).
        var last = new Vector2(Map.IndexOf('\n') - 1, Map.Count(static c => c == '\n'));
        var middle = new Vector3(last.X / 2, 0, last.Y / 2);
        var camera = BuildCamera(root, middle);
        camera.Limits = (Vector3.Zero, new(last.X, 2, last.Y));
        var surroundings = root.Add("Surroundings")
            .Add<Surroundings>(s => (s.Mood, s.Camera, s.Place) = (mood, camera.Camera!, (default, last)));
        root.Add<LocationLight>(l => (l.AutoStart, l.DevMode) = (true, true));
        surroundings.Shine(new(7, 1.5f, 2), 4, new(2.2f, 1.15f, .42f));

        // Flat colliders on the layer for taps stand in for the ground, one at height 0 and one at
        // .75 for the raised part.
        foreach (var (height, name) in new[] { (0f, "Ground"), (.75f, "Terrace") })
            root.Add($"{name} to walk on", o =>
            {
                o.Layer = ProjectConstants.EntityLayer;
                bool isTerrace = height > 0;
                // Cells have their middles at whole numbers, so the size is one more than the last
                // cell: 14 wide round 6.5 reaches from -.5 to 13.5. The terrace, 6 by 5 round
                // (2.5, 6), covers x from -.5 to 5.5 and z from 3.5 to 8.5.
                var size = isTerrace ? new Vector3(6, .1f, 5) : new Vector3(last.X + 1, .1f, last.Y + 1);
                o.Transform.Position = isTerrace ? new(2.5f, height, 6) : middle;
                // Sunk by half of its thickness of .1, so that the upper face lies exactly at the
                // height of the object.
                o.Add<Collider>(c => (c.Size, c.Center) = (size, new(0, -.05f, 0)));
                o.Add<EntityGround>(e => e.EntityType = EntityBase.EntityTypes.Ground);
            });
        AddDoor(root, ground);
        // each wears one of the colours that are known by numbers
        for (int i = 1; i <= 3; i++)
        {
            // The crates stand at x = 8, 9 and 10. The same i picks the chunk of the material
            // below, so chunk 0 is left out.
            var crates = ground.Props["crates"].Place(root, ground.On(7 + i, 7));
            crates.Get<MeshRenderer>()!.Material = Materials.Projected[0].Chunks[i].SharedMaterial;
            if (i == 3)
                crates.Add<DbgRotator>(r => r.RotationOffset = new(0, 30, 0)); // shows all its sides to the sun
        }
        Person(root, ground, "Surveyor", Moor.Surveyor.Make(), (5, 2));
        Person(root, ground, "Maud", Moor.Maud.Make(), (9, 3));

        root.Add("Player", o =>
            o.Add<PlayerController>(p =>
                p.PlayerControlParams.MarkerMove = root.Add("Marker", m => m.Add<Marker>(k => k.SingleParticleSystem = Sparks(m)))
                    .Get<Marker>()
            )
        );
        root.Add<SceneMasterHandler_World>(m => m.WorldCamera = camera);
    }

    private static WorldCamera BuildCamera(SceneObject root, Vector3 middle)
    {
        // Filled inside the callbacks below. The method counts on Add having run them by the time
        // it returns; otherwise Build would get null.
        WorldCamera rig = null!;
        // Three objects inside one another keep the movements apart: the outer one is handed over
        // as the pan, the next as the angle, and the innermost carries the camera itself.
        root.Add("Camera pan", pan =>
        {
            pan.Transform.Position = middle;
            var angle = pan.Add("Camera angle");
            var camera = angle.Add("Camera").Add<Camera>(c => (c.Near, c.Far, c.FieldOfView) = (2, 140, 22));
            rig = pan.Add<WorldCamera>(w =>
            {
                w.CameraPan = pan;
                w.CameraAngle = angle;
                w.Camera = camera;
                w.Distance = 36;
                w.DistanceMin = 14;
                w.DistanceMax = 70;
                w.DistanceStep = 6;
                w.Orientation = 0;
                w.Angle = 50;
                w.ScrollKoefMin = w.ScrollKoefMax = .6f; // the ground stays under the pointer
                w.UseCameraFollowTarget = true;
            });
        });
        return rig;
    }

    private static void AddDoor(SceneObject root, Diorama ground)
    {
        var door = ground.Props["door"].Place(root, ground.On(DoorAt.X, DoorAt.Z), turn: 90);
        door.Layer = ProjectConstants.EntityLayer;
        // The centre is at half the height, so the box stands on the ground and reaches up to 1.2.
        door.Add<Collider>(c => (c.Size, c.Center) = (new(1, 1.2f, .5f), new(0, .6f, 0)));
        var animator = door.Add<UICustomAnimatorAnimationClip>(a => (a.Target, a.ClipName, a.Duration) = (door.Get<Clips>(), "Open", .7f));
        var entity = door.Add<EntityDoor>(d => (d.DoorAnimator, d.EntityType) = (animator, EntityBase.EntityTypes.Environment));
        door.Add("Threshold", o => // opens for whoever stands before it, and shuts behind them
        {
            // Keeps the threshold off the layer for taps, so that a tap there is meant for the
            // door or the ground and not for this box.
            o.Layer = 0;
            // At 1.2 deep against the .5 of the door, the box reaches .35 further on both sides,
            // so a person touches it before reaching the door.
            var room = o.Add<Collider>(c => (c.Size, c.Center) = (new(1, 1, 1.2f), new(0, .5f, 0)));
            o.Add<ColliderEntityReflectionOnTrigger>(r =>
            {
                (r.CurrentCollider, r.EntityReflection) = (room, entity);
                (r.OnEnter, r.OnExit) = ([new(EntityBase.EntityTypes.Player, 1)], [new(EntityBase.EntityTypes.Player, 0)]);
            });
        });
    }

    private static void Person(SceneObject root, Diorama ground, string name, Being being, (int X, int Z) at)
    {
        var person = root.Add(name, o =>
        {
            (o.Transform.Position, o.Layer) = (ground.On(at.X, at.Z), ProjectConstants.EntityLayer);
            o.Add<Figure>(f => f.Being = being);
        });
        // Must come after the Figure is added, because States is looked up on the finished person
        // and is expected to be there.
        person.Get<States>()!.Enabled = false; // the sandbox plays the clips itself
        var body = person.Add<Collider>(c => (c.Size, c.Center) = (new(.8f, 1.6f, .8f), new(0, .8f, 0)));
        var selector = person.Show("Selected", Ring(), new(0, .04f, 0), Materials.Mixed, shadow: false).Object;
        var clips = person.Add<Clips>();
        Clip Known(string state, string called)
        {
            // The copy made by "with" gets the new name and leaves the clip in being.Moves as it
            // was. That is how "Walk" can be added twice, once as "Walk" and once as "Run". A
            // state that the being lacks makes First throw.
            var clip = being.Moves.First(m => m.Name == state).Clip with { Name = called };
            clips.Add(clip, Wrap.Loop);
            return clip;
        }
        var agent = person.Add<NavigationAgent>(a => a.FindWay = (from, to) => Way(ground, from, to));
        var somebody = person.Add<NPCCharacter>(c =>
        {
            // This is the type that the threshold of the door lists, so a person with another type
            // would find it shut.
            c.EntityType = EntityBase.EntityTypes.Player;
            (c.CharacterBehaviorParams.NavigationAgentComp, c.CharacterBehaviorParams.EntitySelector) = (agent, selector);
            var abilities = c.CharacterAbilityParams;
            abilities.AnimationComp = clips;
            foreach (
                var (animation, state, called) in new (CharacterAbilityAnimationBase, string, string)[]
                {
                    (abilities.StayAnimation, "Idle", "Stay"),
                    (abilities.StayCrouchAnimation, "Write", "Crouch"),
                    (abilities.RestAnimation, "IdleStretch", "Rest"),
                    (abilities.WalkAnimation, "Walk", "Walk"),
                    (abilities.RunAnimation, "Walk", "Run"),
                }
            )
                (animation.UseAbility, animation.Clip, animation.FadeTime) = (true, Known(state, called), .25f);
            // a stride of theirs takes so many units: at that speed the clip runs as it was made
            foreach (var move in new[] { abilities.WalkAnimation, abilities.RunAnimation })
                (move.DistancePerScopeFrames, move.ScopeFrames) = (PeopleMoves.Stride / PeopleMoves.StrideLength * 10, 10);
            // The run has the clip and the stride of the walk, and differs in this alone: 1 / 1.6
            // = .625.
            abilities.RunAnimation.Speed = 1 / RunFaster;
            var renderer = person.Get<MeshRenderer>()!;
            // The material that the figure wears at this moment becomes the default one, so the
            // figure must be complete before this runs.
            c.CharacterMaterialParams.Renderers.Add(renderer);
            (c.CharacterMaterialParams.DefaultMaterial, c.CharacterMaterialParams.HitMaterial) = (renderer.Material, Materials.Halo);
            c.CharacterMaterialParams.OutlineMaterial = Materials.Outline;
        });
        person.Add<ColliderEntityReflectionOnTrigger>(r => (r.CurrentCollider, r.EntityReflection) = (body, somebody));
    }

    private static Particles Sparks(SceneObject o) =>
        o.Add<Particles>(p =>
            p.Recipe = new()
            {
                Rate = 0,
                Burst = 14,
                Life = (.3f, .6f),
                Speed = (.6f, 1.4f),
                Spread = 80,
                Size = (.06f, .14f),
                Adds = true,
                ColorOverLife = new Gradient((0, Tint.Of(0xFFE090)), (1, Tint.Of(0xFFC060, 0))),
            }
        );

    /// <summary>Lies around the feet of whoever is selected.</summary>
    private static Mesh Ring()
    {
        // Thirty-two flat pieces of 11.25 degrees, from .46 to .54 away from the middle. The last
        // one ends at a full turn, where the first began, so the ring closes.
        var builder = new MeshBuilder();
        const int Sides = 32;
        for (int i = 0; i < Sides; i++)
        {
            float a = MathF.Tau * i / Sides,
                b = MathF.Tau * (i + 1) / Sides;
            builder.Quad(
                MeshBuilder.Round(b, .46f, 0),
                MeshBuilder.Round(b, .54f, 0),
                MeshBuilder.Round(a, .54f, 0),
                MeshBuilder.Round(a, .46f, 0),
                Tint.Of(0xFFD060)
            );
        }
        return builder.Build("ring");
    }

    /// <summary>
    /// From cell to cell, round walls and things, by the fewest steps. What nobody can reach is walked to as near as it goes.
    /// </summary>
    private static IEnumerable<Vector3> Way(Diorama ground, Vector3 from, Vector3 to)
    {
        var (start, goal) = (Space.Cell(from), Space.Cell(to));
        // Holds for each cell the one it was reached from, and so also tells which cells are done.
        // The start points to itself, so that the search can't enter it again.
        var cameFrom = new Dictionary<(int X, int Z), (int X, int Z)> { [start] = start };
        var waiting = new Queue<(int X, int Z)>([start]);
        // The best cell so far by steps along x and z, with walls left out. It replaces the goal
        // when that can't be reached; among equally near cells the first one found stays, which is
        // also the one with the fewest steps.
        var nearest = start;
        float Far((int X, int Z) cell) => MathF.Abs(cell.X - goal.X) + MathF.Abs(cell.Z - goal.Z);
        // Cells leave the queue in the order of their distance from the start, so the first way
        // found to a cell is a shortest one. The search ends at the goal, or when no cell is left.
        while (waiting.TryDequeue(out var cell) && nearest != goal)
            foreach (var (dx, dz) in new[] { (1, 0), (-1, 0), (0, 1), (0, -1) })
            {
                var next = (X: cell.X + dx, Z: cell.Z + dz);
                // The edges are checked first, because the questions after them need a cell inside
                // the terrain. TryAdd comes last because it marks the cell: one that is too steep
                // from this side must stay open for a gentler way from another. A change in height
                // of .4 passes, while the .75 of the terrace doesn't.
                if (
                    next.X < 0
                    || next.Z < 0
                    || next.X >= ground.Terrain.Width
                    || next.Z >= ground.Terrain.Depth
                    || !ground.IsFree(next.X, next.Z)
                    || MathF.Abs(Height(next) - Height(cell)) > .4f
                    || !cameFrom.TryAdd(next, cell)
                )
                    continue;
                waiting.Enqueue(next);
                if (Far(next) < Far(nearest))
                    nearest = next;
            }
        float Height((int X, int Z) cell) => ground.Terrain[cell.X, cell.Z].Height;
        var way = new List<Vector3>();
        // Walks back from the end to the start and leaves the start out, hence the Reverse.
        // Someone who is already on the nearest cell gets an empty way.
        for (var cell = nearest; cell != start; cell = cameFrom[cell])
            way.Add(ground.On(cell.X, cell.Z));
        way.Reverse();
        return way;
    }
}
