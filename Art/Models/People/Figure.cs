using System.Numerics;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models.People;

/// <summary>A moving part: where it hangs on which other one, and how it is turned while nothing moves.</summary>
public sealed record Joint(string Name, string Parent, Vector3 At, Vector3 Turn = default);

/// <summary>
/// Somebody: big hands and boots, a small body, readable from above. Each part is a child object by its name, so clips move it
/// and things can hang on it; the whole is one mesh and one draw. Faces ahead (+z).
/// </summary>
public sealed class Figure : Component
{
    private readonly Dictionary<string, Transform> _parts = [];
    private MeshRenderer _renderer = null!;

    public Being Being { get; set; } = null!;
    public Transform this[string part] => _parts[part];

    protected override void OnCreate()
    {
        var rig = Object.Add("Rig", o => o.Transform.LocalScale = new(Being.Scale));
        foreach (var joint in Being.Joints)
        {
            var parent = joint.Parent == "" ? rig : _parts[joint.Parent].Object;
            _parts[joint.Name] = parent
                .Add(joint.Name, o => (o.Transform.LocalPosition, o.Transform.LocalEuler) = (joint.At, joint.Turn))
                .Transform;
        }
        _renderer = Object.Add<MeshRenderer>(r =>
        {
            r.Mesh = Being.Mesh;
            r.Material = Being.IsHero ? Materials.Hero : Materials.People;
            r.Parts = [Transform, .. Being.Joints.Select(j => _parts[j.Name])];
            r.Moves = true;
        });
        Object.Add<States>(s => s.Set = Being.Moves);
        Object.Add<ContactShadow>(s => s.Radius = Being.Girth);
        if (Being.IsHero)
            Object.Add<HeroLight>();
    }

    /// <summary>Other clothes on the same bones: whatever it is doing goes on.</summary>
    public void Wear(Being other) => (Being, _renderer.Mesh) = (other, other.Mesh);
}

/// <summary>What a figure is made of: its bones, the mesh that hangs on them, and what it can do.</summary>
/// <param name="Girth">the radius of the dark that it stands in</param>
public sealed record Being(
    IReadOnlyList<Joint> Joints,
    Mesh Mesh,
    IReadOnlyList<State> Moves,
    float Scale = 1.45f,
    float Girth = .42f,
    bool IsHero = false
);
