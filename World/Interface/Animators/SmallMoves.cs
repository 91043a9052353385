/*
 * Holds small components that work on their own object, each independent of the others. Two drift
 * or turn by the clock, so that their pace doesn't hang on the frame rate; two write parameters
 * into the object's States, on enabling or at each frame. SimpleGraphic starts with alpha 0, and
 * its Draw puts out nothing until somebody gives it more.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;

namespace Quarrymoor.World.Interface.Animators;

/// <summary>Lets the texture of its own image repeat over the screen and drift.</summary>
public sealed class AnimateImageOffsetBehaviour : Component
{
    private Image _image = null!;
    private Vector2 _offset;

    /// <summary>Textures a second.</summary>
    public Vector2 Speed { get; set; } = new(1, 0);

    /// <summary>Units of the screen for one texture.</summary>
    public Vector2 Size { get; set; } = new(200);

    protected override void OnCreate() => _image = Get<Image>()!;

    protected override void LateUpdate()
    {
        _offset += Speed * Host.Clock.Delta;
        // The second value is how often the texture repeats: a screen of 1000 by 600 with Size 200
        // shows 5 by 3.
        _image.Window = (_offset, Host.Get<Application>().Size / Size);
    }
}

public sealed class AnimateRotationUIBehaviour : Component
{
    /// <summary>Degrees a second.</summary>
    public float Speed { get; set; }

    /// <summary>
    /// X and Y are set to 0 at each frame; only Z is carried on.
    /// </summary>
    protected override void Update() => Transform.LocalEuler = new(0, 0, Transform.LocalEuler.Z + Speed * Host.Clock.Delta);
}

/// <summary>Chooses another idle animation each time its states begin.</summary>
public sealed class RandomAnimBehaviour : Component
{
    public string ParameterName { get; set; } = "idleAnimID";
    public int[] StateIDArray { get; set; } = [0, 1, 2, 3];

    /// <summary>
    /// Next leaves out its upper bound, so each entry can come. An id listed twice comes twice as
    /// often, the same may come again, and an empty array gives 0.
    /// </summary>
    protected override void OnEnable() =>
        Get<States>()![ParameterName] = StateIDArray.Length == 0 ? 0 : StateIDArray[Host.Random.Next(StateIDArray.Length)];
}

/// <summary>Hands values on to the states of its object, for whoever tries them out.</summary>
public sealed class AnimatorParameterHelper : Component
{
    private States _animator = null!;

    public string ParameterName { get; set; } = "";
    public string ParameterFloatValue { get; set; } = "";
    public string ParameterIntValue { get; set; } = "";
    public string ParameterBoolValue { get; set; } = "";
    public string TriggerName { get; set; } = "";
    public bool TriggerClickMe { get; set; }

    protected override void OnCreate() => _animator = Get<States>()!;

    protected override void Update()
    {
        // Empty means leave alone. Other texts are parsed at each frame, and one that doesn't
        // parse throws; all three go to the same ParameterName.
        if (ParameterFloatValue != "")
            _animator[ParameterName] = float.Parse(ParameterFloatValue);
        if (ParameterIntValue != "")
            _animator[ParameterName] = int.Parse(ParameterIntValue);
        if (ParameterBoolValue != "")
            _animator.SetBool(ParameterName, bool.Parse(ParameterBoolValue));
        if (!TriggerClickMe)
            return;
        _animator.Trigger(TriggerName);
        // Taken back, so that one click pulls the trigger once.
        TriggerClickMe = false;
    }
}

/// <summary>Catches touches without being seen.</summary>
public sealed class SimpleGraphic : Graphic
{
    public SimpleGraphic() => Color = Vector4.Zero;

    public override void Draw(IPainter painter, in DrawState state)
    {
        if (Color.W * state.Alpha <= 0)
            return;
        // Corner 0 with the sides to corners 3 and 1 gives the whole shape; corner 2 is not
        // needed.
        Span<Vector2> corners = stackalloc Vector2[4];
        Rect.GetCorners(corners);
        painter.Draw(
            Host.Get<Canvases>().White,
            new(0, 0, 1, 1),
            new(corners[0], corners[3] - corners[0], corners[1] - corners[0]),
            Color with
            {
                W = Color.W * state.Alpha,
            }
        );
    }
}
