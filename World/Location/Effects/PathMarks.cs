using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Actors;
using Quarrymoor.World.Location.Tiles;
using Quarrymoor.World.Location.Visuals;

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

    /// <summary>All that can be touched but what only stands about.</summary>
    private const int Things = ~(1 << ProjectConstants.SceneryLayer);

    private static readonly Vector4 Gold = new(1, .82f, .3f, 1);
    private static readonly Vector3 AboveWalls = new(0, .8f, 0);

    private readonly HashSet<Transform> _shaking = [];
    private SceneObject? _path,
        _refusal;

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

    public void ShowNoWay(Vector3 at) => ShowNoWay(at, Things);

    /// <summary>Around somebody's feet: over their head it would lie behind what they say.</summary>
    private Vector3 TopOf(Vector3 at, int layers)
    {
        const float Sky = 20;
        var hits = new List<RayHit>();
        root.Host.Get<Colliders>().Ray(at with { Y = Sky }, -Vector3.UnitY, hits, layers);
        foreach (var hit in hits)
            if (hit.Collider.Object.GetAbove<LocationActorBehaviour>() == null)
                return hit.Point;
        return at;
    }

    /// <summary>The ring around a goal whose way is still to be opened. It breathes until its turn comes.</summary>
    public SceneObject ShowLater(Vector3 at)
    {
        var ring = Ring("Later", TopOf(at, Things), new(1, .93f, .74f, .9f));
        ring.Add<Breathing>();
        return ring;
    }

    public void ShowNoWay(Vector3 at, int layers)
    {
        Refuse(at, layers);
        Others?.ShowNoWay(at);
    }

    public void ShowLocked(ILocationTileBase thing)
    {
        Refuse(thing.Transform.Position, Things);
        _refusal!.Get<FlatMark>()!.IsBeforeWalls = true;
        Others?.ShowLocked(thing);
    }

    /// <summary>
    /// A ring that shakes its head, on top of what stands there. People look elsewhere: it goes on until they have found it and tap again.
    /// </summary>
    private void Refuse(Vector3 at, int layers)
    {
        const float Seconds = 5,
            Pause = 1.5f;
        ForgetRefusal();
        var top = TopOf(at, layers);
        var mark = _refusal = Ring("No way", top, new(.9f, .25f, .2f, .9f));
        context.SoundManager.PlayOneShotEmitter("sounds-tiles/refusal.asset", top);
        float middle = mark.Transform.LocalPosition.X;
        root.Host.Animate(
                0,
                Seconds,
                Seconds,
                t =>
                {
                    float calm = MathF.Min(1, t % Pause);
                    mark.Transform.LocalScale = new(MathF.Min(1, MathF.Min(t * 11, (Seconds - t) * 8)));
                    mark.Transform.LocalPosition = mark.Transform.LocalPosition with
                    {
                        X = middle + .08f * MathF.Sin(calm * 43) * (1 - calm),
                    };
                },
                mark.Transform
            )
            .Ease(Ease.Linear)
            .Done(ForgetRefusal);
    }

    /// <summary>Whoever taps again has seen it.</summary>
    public void ForgetRefusal()
    {
        if (_refusal.Alive())
            _refusal.Destroy();
        _refusal = null;
        Others?.ForgetRefusal();
    }

    public void ShowInTheWay(ILocationTileBase thing)
    {
        if (thing is not LocationTileBaseBehaviour tile)
            return;
        var price = tile as IInteractEnergyPriceTile;
        if (!Shake(tile.Body, 10, () => price?.ForceShowEnergy(false)))
            return;
        price?.ForceShowEnergy(true);
        ShowMoved(tile.Transform.Position);
    }

    /// <summary>It is good for nothing, and likes to be noticed all the same.</summary>
    public void ShowTouched(Transform thing)
    {
        if (Shake(thing, 8, hop: .3f))
            context.SoundManager.PlayOneShotEmitter("sounds-tiles/turn.asset", thing.Position);
    }

    /// <returns>false while it still shakes</returns>
    private bool Shake(Transform place, float degrees, Action? done = null, float hop = 0)
    {
        if (!_shaking.Add(place))
            return false;
        var (turn, at) = (place.LocalEuler, place.LocalPosition);
        root.Host.Animate(
                0,
                1,
                .9f,
                t =>
                {
                    place.LocalEuler = turn + new Vector3(0, 0, degrees * MathF.Sin(t * 30) * (1 - t));
                    if (hop > 0)
                        place.LocalPosition = at + new Vector3(0, hop * MathF.Max(0, MathF.Sin(t * 2 * MathF.PI)) * (1 - t), 0);
                },
                place
            )
            .Done(() =>
            {
                place.LocalEuler = turn;
                if (hop > 0)
                    place.LocalPosition = at;
                _shaking.Remove(place);
                done?.Invoke();
            });
        return true;
    }

    /// <summary>Somebody tapped the fog, and it answers as water would.</summary>
    public void ShowRipple(Vector3 at, bool isDark)
    {
        Grow("Ripple", at, new(1, 1, 1, .45f), .8f);
        if (isDark)
            Others?.ShowTooDark();
    }

    /// <summary>Something has moved that the player may not be looking at.</summary>
    public void ShowMoved(Vector3 at)
    {
        for (int i = 0; i < 2; i++)
            Grow("Moved", at, Gold, 1.1f, wait: .35f * i);
    }

    private void Grow(string name, Vector3 at, Vector4 color, float time, float wait = 0)
    {
        var ring = Ring(name, at, color with { W = 0 });
        var mark = ring.Get<FlatMark>()!;
        root.Host.Animate(
                -wait / time,
                1,
                time + wait,
                t =>
                {
                    if (t < 0)
                        return;
                    ring.Transform.LocalScale = new(.5f + 2 * t);
                    mark.Color = color with { W = color.W * (1 - t) };
                },
                ring.Transform
            )
            .Ease(wait == 0 ? Ease.OutQuad : Ease.Linear)
            .Done(() => ring.Destroy());
    }

    private SceneObject Ring(string name, Vector3 at, Vector4 color) => root.Add(name, o =>
        {
            (o.Transform.LocalPosition, o.Transform.LocalScale) = (at + new Vector3(0, .03f, 0), Vector3.Zero);
            o.Add<FlatMark>(m => (m.IsGoal, m.Color) = (true, color));
        });
}

internal sealed class Breathing : Component
{
    private float _time;

    protected override void Update() => Transform.LocalScale = new(1 + .12f * MathF.Sin((_time += Host.Clock.Delta) * 7));
}

/// <summary>Two soles, or a ring, painted on the ground.</summary>
internal sealed class FlatMark : Component, ILoose
{
    private static readonly Vector4 Edge = new(.16f, .09f, .05f, .62f);

    private Vector3 _eye;

    public bool IsGoal { get; set; }

    /// <summary>A gate may stand within its house: the mark keeps its place on the screen, and is nearer than the wall.</summary>
    public bool IsBeforeWalls { get; set; }
    public Vector4 Color { get; set; } = new(1, .93f, .74f, .9f);

    protected override void OnEnable() => Host.Get<Renderers>().Add(this);

    protected override void OnDisable() => Host.Get<Renderers>().Remove(this);

    public void Draw(ILoosePainter painter, Camera camera)
    {
        if (Transform.LocalScale.X <= 0)
            return;
        _eye = camera.Transform.Position;
        var color = new Vector4(Color.X * Color.W, Color.Y * Color.W, Color.Z * Color.W, Color.W);
        // on light stone the edge is seen, on dark stone the rest
        if (IsGoal)
        {
            Ring(painter, .27f, .41f, Edge * Color.W);
            Ring(painter, .3f, .38f, color);
            return;
        }
        for (int side = -1; side <= 1; side += 2)
        {
            Sole(painter, side, .035f, Edge);
            Sole(painter, side, 0, color);
        }
    }

    /// <summary>A sole and its heel.</summary>
    private void Sole(ILoosePainter painter, int side, float rim, Vector4 color)
    {
        float x = side * .12f,
            z = side * .1f;
        Oval(painter, x, z + .05f, .07f + rim, .11f + rim, color);
        Oval(painter, x, z - .13f, .055f + rim, .05f + rim, color);
    }

    private void Oval(ILoosePainter painter, float x, float z, float width, float length, Vector4 color)
    {
        Vector3 Rim(int i) => At(x + MathF.Sin(i * MathF.Tau / 10) * width, z + MathF.Cos(i * MathF.Tau / 10) * length);
        for (int i = 0; i < 10; i += 2)
            painter.Quad(At(x, z), Rim(i), Rim(i + 1), Rim(i + 2), color, color, false);
    }

    private Vector3 At(float x, float z)
    {
        const float Wall = 2;
        var at = Transform.PointOut(new(x, 0, z));
        return IsBeforeWalls ? at + Vector3.Normalize(_eye - at) * Wall : at;
    }

    private void Ring(ILoosePainter painter, float inner, float outer, Vector4 color)
    {
        const int Steps = 20;
        for (int i = 0; i < Steps; i++)
        {
            var (a, b) = (i * MathF.Tau / Steps, (i + 1) * MathF.Tau / Steps);
            Vector3 P(float angle, float radius) => At(MathF.Cos(angle) * radius, MathF.Sin(angle) * radius);
            painter.Quad(P(a, inner), P(b, inner), P(b, outer), P(a, outer), color, color, false);
        }
    }
}
