/*
 * Draws two hints: a framed arrow with a price on a cell that a block can go to, and a pair of
 * curved arrows around something that can be turned. Both enter Renderers in OnEnable and leave it
 * in OnDisable. DraggablePathBehaviour needs Init, after its position is set, for direction, delay
 * and price. From then on Update ages it, Draw takes its size from that age, and a completed turn
 * recolours the price.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.World.Location.Effects;

/// <summary>
/// Marks a cell that a block can be moved to: an arrow away from the block, and what all steps up to there cost. The marks appear one after
/// the other.
/// </summary>
public sealed class DraggablePathBehaviour : ThornEngineBehavior<PresentationContext>, ILoose
{
    private static readonly Vector4 Frame = new(1, .86f, .52f, 1),
        TooDear = Tint.Of(0xE04838);
    private float _delay,
        _age;
    private WorldText? _price;

    /// <summary>0 points away from us, 90 to the right.</summary>
    public float Yaw { get; private set; }
    public int PriceValue { get; private set; }

    public void Init(int delayIndex, int centerX, int centerZ, bool isHorizontal, int interactEnergyPrice, int playerEnergy)
    {
        var at = Transform.Position;
        // In seconds: index 2 waits .25 before it shows.
        _delay = delayIndex * .125f;
        Yaw = isHorizontal
            ? at.X > centerX
                ? 90
                : -90
            : at.Z > centerZ
                ? 0
                : 180;
        // The index counts from 0, so one is added: at 5 a step, index 2 costs 15.
        PriceValue = interactEnergyPrice * (delayIndex + 1);
        // A free way gets no label; _price stays null, and later recolouring passes it over.
        if (PriceValue == 0)
            return;
        Object.Add("Price", o =>
        {
            o.Transform.LocalPosition = new(0, .35f, 0);
            _price = o.Add<WorldText>(t =>
                (t.Text, t.Size, t.Icon) = ($"{PriceValue}", .3f, Host.Get<Assets>().Find<Picture>("icons/lunch"))
            );
        });
        // Has to follow the label, since it colours _price.
        ShowWhatCanBePaid(playerEnergy);
    }

    /// <summary>Whoever turns what they hold has less for its way.</summary>
    private void OnTurned(ActorActionRotate.ActorActionRotateCompleteEvent turned) =>
        ShowWhatCanBePaid(Context.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.ENERGY));

    private void ShowWhatCanBePaid(int energy)
    {
        // Energy equal to the price is enough and stays white.
        if (_price != null)
            _price.Color = energy < PriceValue ? TooDear : Vector4.One;
    }

    protected override void OnEnable()
    {
        Host.Get<Renderers>().Add(this);
        RegisterEvent<ActorActionRotate.ActorActionRotateCompleteEvent>(OnTurned);
    }

    protected override void OnDisable()
    {
        Host.Get<Renderers>().Remove(this);
        UnregisterEvent<ActorActionRotate.ActorActionRotateCompleteEvent>(OnTurned);
    }

    protected override void Update() => _age += Host.Clock.Delta;

    public void Draw(ILoosePainter painter, Camera camera)
    {
        // Grows within .2 seconds once the delay is over, and overshoots: the factor climbs to 1.2
        // at t = .5 and sinks to 1 at t = 1, which leaves the size at .42.
        float t = Math.Clamp((_age - _delay) / .2f, 0, 1),
            size = .42f * (t < .5f ? 2.4f * t : 1.4f - .4f * t);
        if (t <= 0)
            return;
        // Both ahead and side carry the size, so frame and arrow grow together; the width of the
        // frame, .05, does not grow with them.
        Vector3 center = Transform.Position + new Vector3(0, .03f, 0),
            ahead = Vector3.Transform(Vector3.UnitZ, Space.Turn(0, Yaw, 0)) * size,
            side = Vector3.Transform(Vector3.UnitX, Space.Turn(0, Yaw, 0)) * size;
        void Edge(Vector3 a, Vector3 b)
        {
            // Points from the middle of the edge to the centre, so the band lies inside the square
            // whichever way the edge runs.
            var inward = Space.Normalize(center - (a + b) / 2) * .05f;
            painter.Quad(a, b, b + inward, a + inward, Frame, Frame, false);
        }
        Edge(center - side - ahead, center + side - ahead);
        Edge(center + side - ahead, center + side + ahead);
        Edge(center + side + ahead, center - side + ahead);
        Edge(center - side + ahead, center - side - ahead);
        // The tip swings between .4 and .6 of ahead, while the other three corners of the arrow
        // stand still.
        float beat = .5f + .1f * MathF.Sin(_age * 5);
        painter.Quad(center + ahead * beat, center + side * .4f, center - ahead * .1f, center - side * .4f, Frame, Frame, false);
    }
}

/// <summary>Two arrows around what can be turned.</summary>
public sealed class RotationArrows : Component, ILoose
{
    private static readonly Vector4 Color = new(1, .86f, .52f, 1);

    protected override void OnEnable() => Host.Get<Renderers>().Add(this);

    protected override void OnDisable() => Host.Get<Renderers>().Remove(this);

    public void Draw(ILoosePainter painter, Camera camera)
    {
        const int Steps = 10;
        float turn = .15f * MathF.Sin((float)Host.Clock.Time * 2);
        Vector3 At(float angle, float radius) => Transform.Position + new Vector3(MathF.Cos(angle) * radius, 0, MathF.Sin(angle) * radius);
        for (int side = 0; side < 2; side++)
        {
            // Two arcs half a circle apart, each 2.1 radians long. Without the swing the first
            // runs from .4 to 2.5 and its head ends at 2.8, clear of the second, which begins at
            // about 3.54.
            float begin = turn + side * MathF.PI + .4f,
                step = 2.1f / Steps;
            for (int i = 0; i < Steps; i++)
                painter.Quad(
                    At(begin + i * step, .5f),
                    At(begin + (i + 1) * step, .5f),
                    At(begin + (i + 1) * step, .58f),
                    At(begin + i * step, .58f),
                    Color,
                    Color,
                    false
                );
            float end = begin + 2.1f;
            // The fourth corner lies in the middle of the base, so this shows as a triangle, wider
            // than the band: .42 to .66 against .5 to .58.
            painter.Quad(At(end, .42f), At(end + .3f, .54f), At(end, .66f), At(end, .54f), Color, Color, false);
        }
    }
}
