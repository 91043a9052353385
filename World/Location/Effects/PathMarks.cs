using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Actors;

namespace Quarrymoor.World.Location.Effects;

/// <summary>The way that the player is about to walk: steps that come and go, and a ring around the goal.</summary>
internal sealed class PathMarks(SceneObject root, PresentationContext context) : ILocationMarkers
{
    /// <summary>What floats over the ground belongs to a higher layer, which adds itself to the context under this type.</summary>
    private ILocationMarkers? Others => context.Find<ILocationMarkers>();
    public void ShowSpeechBubble(IReadOnlyActorModel actor, bool executedByPlayer) =>
        (actor.GetReferenceToActor() as LocationActorBehaviour)?.SpeechBubble?.ShowFirstText(executedByPlayer);
    public void ShowRequirement(ISceneTransform over, RewardVO price) => Others?.ShowRequirement(over, price);
    public void ShowLoot(Vector3 at, ItemVO item) => Others?.ShowLoot(at, item);

    private SceneObject? _path;

    public void ShowPath(IReadOnlyList<PathMark> path)
    {
        HidePath();
        _path = root.Add("Path");
        for (int i = 0; i < path.Count; i++)
        {
            bool isGoal = i == path.Count - 1;
            _path.Add("Step", o =>
            {
                (o.Transform.LocalPosition, o.Transform.LocalEuler) = (path[i].Position + new Vector3(0, .03f, 0), new(0, path[i].Yaw, 0));
                o.Add<LevelActorPathMarkerBehaviour>().Init(i, isGoal);
                o.Add<FlatMark>(m => m.IsGoal = isGoal);
            });
        }
    }

    public void HidePath()
    {
        _path?.Destroy();
        _path = null;
    }

    public void ShowNoWay(Vector3 at)
    {
        var mark = root.Add("No way", o =>
        {
            o.Transform.LocalPosition = at + new Vector3(0, .03f, 0);
            o.Add<LevelActorPathMarkerBehaviour>().Init(0, isStatic: true);
            o.Add<FlatMark>(m => (m.IsGoal, m.Color) = (true, new(.9f, .25f, .2f, .9f)));
        });
        mark.Destroy(.6);
    }
}

/// <summary>Two soles, or a ring, painted on the ground.</summary>
internal sealed class FlatMark : Component, ILoose
{
    public bool IsGoal { get; set; }
    public Vector4 Color { get; set; } = new(1, .93f, .74f, .9f);

    protected override void OnEnable() => Host.Get<Renderers>().Add(this);
    protected override void OnDisable() => Host.Get<Renderers>().Remove(this);

    public void Draw(ILoosePainter painter, Camera camera)
    {
        if (Transform.LocalScale.X <= 0) return;
        var color = new Vector4(Color.X * Color.W, Color.Y * Color.W, Color.Z * Color.W, Color.W);
        if (IsGoal) Ring(painter, color);
        else
            foreach (float side in new[] { -.09f, .09f })
            {
                float ahead = side * .9f;
                painter.Quad(At(side - .05f, ahead - .1f), At(side + .05f, ahead - .1f), At(side + .06f, ahead + .1f), At(side - .06f, ahead + .1f), color, color, false);
            }
    }

    private Vector3 At(float x, float z) => Transform.PointOut(new(x, 0, z));

    private void Ring(ILoosePainter painter, Vector4 color)
    {
        const int Steps = 20;
        for (int i = 0; i < Steps; i++)
        {
            var (a, b) = (i * MathF.Tau / Steps, (i + 1) * MathF.Tau / Steps);
            Vector3 P(float angle, float radius) => At(MathF.Cos(angle) * radius, MathF.Sin(angle) * radius);
            painter.Quad(P(a, .3f), P(b, .3f), P(b, .38f), P(a, .38f), color, color, false);
        }
    }
}
