/*
 * Keeps a local pose and works out the world pose from it and the parent's when somebody reads it.
 * A setter stores the local value and calls Changed, which marks this transform and those below as
 * stale. Reading a world value calls Refresh, which brings the parents up to date first. World
 * setters only translate into local values through the parent. The rule that holds it together:
 * below a stale transform everything is stale.
 */
using System.Numerics;

namespace Quarrymoor.Engine;

/// <summary>
/// Place, turn and size of a scene object, relative to its parent. World values are kept and reckoned again after a change
/// only. Scales multiply along the axes, so nothing is ever sheared.
/// </summary>
public class Transform
{
    private Vector3 _place,
        _scale = Vector3.One,
        _worldPlace,
        _worldScale = Vector3.One;
    private Quaternion _turn = Quaternion.Identity,
        _worldTurn = Quaternion.Identity;
    private Matrix4x4 _matrix = Matrix4x4.Identity;
    /// <summary>
    /// Starting stale makes the first read reckon everything. It also lets local values be set
    /// before Object is there, because Changed then returns before it asks for children.
    /// </summary>
    private bool _stale = true,
        _staleMatrix = true;

    public SceneObject Object { get; internal set; } = null!;
    public Transform? Parent => Object.Parent?.Transform;

    /// <summary>Grows with every change of the world pose; who keeps something derived compares it.</summary>
    public int Version { get; private set; }

    // ---- local

    public virtual Vector3 LocalPosition
    {
        get => _place;
        set
        {
            // Writing the same value again leaves Version and the kept world values of the whole
            // branch alone.
            if (_place == value)
                return;
            _place = value;
            Changed();
        }
    }
    public Quaternion LocalRotation
    {
        get => _turn;
        set
        {
            if (_turn == value)
                return;
            _turn = value;
            Changed();
        }
    }
    public Vector3 LocalScale
    {
        get => _scale;
        set
        {
            if (_scale == value)
                return;
            _scale = value;
            Changed();
        }
    }
    public Vector3 LocalEuler
    {
        get => Space.Euler(_turn);
        set => LocalRotation = Space.Turn(value);
    }

    // ---- world

    public Vector3 Position
    {
        get
        {
            Refresh();
            return _worldPlace;
        }
        set => LocalPosition = Parent is { } p ? p.PointIn(value) : value;
    }

    public Quaternion Rotation
    {
        get
        {
            Refresh();
            return _worldTurn;
        }
        // World turn is parent times local, so the parent's inverse goes on the left. Normalizing
        // keeps rounding errors from growing.
        set => LocalRotation = Parent is { } p ? Quaternion.Normalize(Quaternion.Inverse(p.Rotation) * value) : value;
    }

    public Vector3 Euler
    {
        get => Space.Euler(Rotation);
        set => Rotation = Space.Turn(value);
    }
    public Vector3 WorldScale
    {
        get
        {
            Refresh();
            return _worldScale;
        }
    }

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);
    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    /// <summary>From here to the world, for row vectors.</summary>
    public Matrix4x4 Matrix
    {
        get
        {
            // Must run before the flag is looked at, since Refresh is what marks the matrix stale
            // after a new pose.
            Refresh();
            if (!_staleMatrix)
                return _matrix;
            _staleMatrix = false;
            _matrix = Matrix4x4.CreateFromQuaternion(_worldTurn);
            // Scaling whole rows means that a row vector is scaled first, then turned, then moved,
            // the same as in PointOut.
            _matrix.M11 *= _worldScale.X;
            _matrix.M12 *= _worldScale.X;
            _matrix.M13 *= _worldScale.X;
            _matrix.M21 *= _worldScale.Y;
            _matrix.M22 *= _worldScale.Y;
            _matrix.M23 *= _worldScale.Y;
            _matrix.M31 *= _worldScale.Z;
            _matrix.M32 *= _worldScale.Z;
            _matrix.M33 *= _worldScale.Z;
            _matrix.Translation = _worldPlace;
            return _matrix;
        }
    }

    public void LookAt(Vector3 point) => Rotation = Space.Look(point - Position);

    /// <summary>
    /// With a place of (10, 0, 0), a scale of 2 and no turn, (1, 0, 0) comes out as (12, 0, 0), and
    /// PointIn leads back.
    /// </summary>
    public Vector3 PointOut(Vector3 local)
    {
        Refresh();
        return _worldPlace + Vector3.Transform(local * _worldScale, _worldTurn);
    }

    /// <summary>
    /// Undoes PointOut in reverse order: move, turn, scale. The conjugate is the inverse only for
    /// turns of unit length.
    /// </summary>
    public Vector3 PointIn(Vector3 world)
    {
        Refresh();
        return Divide(Vector3.Transform(world - _worldPlace, Quaternion.Conjugate(_worldTurn)), _worldScale);
    }

    /// <summary>
    /// Directions are turned but neither moved nor scaled, so they keep their length.
    /// </summary>
    public Vector3 DirectionOut(Vector3 local) => Vector3.Transform(local, Rotation);

    public Vector3 DirectionIn(Vector3 world) => Vector3.Transform(world, Quaternion.Conjugate(Rotation));

    /// <summary>Sets the pose in the world whatever stands above.</summary>
    public void SetWorld(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        // Each part is reckoned against the parent's pose alone, not against the parts already set
        // here.
        LocalScale = Parent is { } p ? Divide(scale, p.WorldScale) : scale;
        Rotation = rotation;
        Position = position;
    }

    /// <summary>The local or a parent's pose has changed.</summary>
    protected void Changed()
    {
        // Counts even when already stale, but children hear only of the first change after a
        // refresh. Whoever compares a Version should therefore read the world pose with it, or
        // later changes above may not show.
        Version++;
        if (_stale)
            return; // then everything below is stale already
        _stale = _staleMatrix = true;
        var children = Object.Children;
        for (int i = 0; i < children.Count; i++)
            children[i].Transform.Changed();
    }

    /// <summary>It got a parent. Rectangles find their place anew here.</summary>
    protected internal virtual void OnAttached()
    {
        Changed();
        Parent?.OnChildren();
    }

    /// <summary>A child came, went or changed its place in the order.</summary>
    protected internal virtual void OnChildren() { }

    private void Refresh()
    {
        if (!_stale)
            return;
        _stale = false;
        _staleMatrix = true;
        if (Parent is not { } parent)
        {
            _worldPlace = LocalPosition;
            _worldTurn = _turn;
            _worldScale = _scale;
            return;
        }
        // The parent's fields are read directly below, past the properties that would refresh
        // them. The climb ends at the first ancestor that is up to date.
        parent.Refresh();
        // Uses the property, not the field, so that an overridden LocalPosition counts.
        _worldPlace = parent._worldPlace + Vector3.Transform(LocalPosition * parent._worldScale, parent._worldTurn);
        _worldTurn = Quaternion.Normalize(parent._worldTurn * _turn);
        _worldScale = parent._worldScale * _scale;
    }

    /// <summary>
    /// An axis with scale 0 has no way back; it gives 0 instead of infinity or NaN.
    /// </summary>
    private static Vector3 Divide(Vector3 a, Vector3 b) =>
        new(b.X == 0 ? 0 : a.X / b.X, b.Y == 0 ? 0 : a.Y / b.Y, b.Z == 0 ? 0 : a.Z / b.Z);
}
