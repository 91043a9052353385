using System.Numerics;
using Quarrymoor.Art.Models.Ground;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Location.Visuals;

namespace Quarrymoor.Art.Models.Things;

/// <summary>A thing of the kit: its mesh, and for what can be touched where its moving part hangs and how it moves.</summary>
public sealed record Prop(string Name, Mesh Mesh, float Foot, Vector3 Hinge, IReadOnlyList<Clip> Moves, Shine? Shine)
{
    /// <summary>The child that carries the moving part; clips know it by this name.</summary>
    public const string Part = "Part";

    /// <summary>Hangs on it, and is gone once it is open.</summary>
    public const string Lock = "Lock";

    /// <summary>How it looks while nobody can use it; null for what nobody ever uses.</summary>
    internal Lazy<Mesh>? Dull { get; init; }
    internal Glass? Glass { get; init; }
    internal LooseParts? Parts { get; init; }

    /// <summary>Makes it and its moving part stir by themselves.</summary>
    internal Action<SceneObject, SceneObject>? Stir { get; init; }

    /// <summary>By number for scripts, and by name for those who write them.</summary>
    internal IReadOnlyList<(string Movement, string Clip)> Movements { get; init; } = [];

    /// <summary>Puts it onto an object. Its clips play there by name.</summary>
    public MeshRenderer On(SceneObject o)
    {
        var renderer = o.Add<MeshRenderer>(r =>
        {
            r.Mesh = Mesh;
            r.Material = Materials.Lit;
        });
        if (Dull != null)
            o.Add<Gilding>(g => g.Of = this);
        if (Glass != null)
            o.Add("Glass").Add(new ColoredGlass { Of = Glass });
        Parts?.On(o, Shine);
        if (Foot > 0)
            o.Add<Standing>(s => s.Foot = Foot);
        if (Moves.Count == 0 && Stir == null)
        {
            if (Parts == null)
                Shine?.On(o, o, default);
            return renderer;
        }
        var part = o.Add(Part, p => p.Transform.LocalPosition = Hinge);
        Shine?.On(o, part, Hinge);
        renderer.Parts =
            Moves is [var first, ..] && first.Tracks.Any(static t => t.Child == Lock)
                ? [o.Transform, part.Transform, part.Add(Lock).Transform]
                : [o.Transform, part.Transform];
        renderer.Moves = true;
        Stir?.Invoke(o, part);
        if (Moves.Count == 0)
            return renderer;
        var clips = o.Add<Clips>();
        foreach (var clip in Moves)
            clips.Add(clip, clip.Name == "Wave" ? Wrap.Loop : Wrap.Once);
        if (Movements.Count > 0)
            o.Add<AssetAnimationAdvancedHandler>(h =>
                h.AssetAnimationSlotList = [
                    .. Movements.Select(static m => new AssetAnimationAdvancedHandler.AnimationClipSlot(m.Clip, AnimationName: m.Movement)),
                ]
            );
        if (clips[Asset_AnimatorRandomPlay.Idle] != null)
            o.Add<Asset_AnimatorRandomPlay>();
        return renderer;
    }

    /// <summary>A new one below a parent.</summary>
    public SceneObject Place(SceneObject parent, Vector3 at, float turn = 0) => parent.Add(Name, o =>
        {
            (o.Transform.LocalPosition, o.Transform.LocalEuler) = (at, new(0, turn, 0));
            On(o);
        });
}
