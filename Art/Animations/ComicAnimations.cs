using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Art.Animations;

/// <summary>
/// How the pictures of the opening story move. Each has five drawings on top of one another; every movement ends where the drawing
/// itself wants to be. Points and ways are those of the drawings: 1280 × 720, counted from the upper left.
/// </summary>
internal static class ComicAnimations
{
    private static readonly Func<float, float> Out = CurveHelper.EaseOutCubic;
    private static readonly Vector4 Dusk = Tint.Of(0x5A4A6A);

    public static readonly Graph[] All =
    [
        Part("intro", 4.6, Intro),
        Part("workshop", 2.4, Workshop),
        Part("discovery", 2.4, Discovery),
        Part("parcel", 2.3, Parcel),
        Part("journey", 4.2, Journey),
        Part("departure", 4, Departure),
        Part("arrival", 2.9, Arrival),
        ComicTransitions.Between,
        ComicTransitions.Continue,
    ];

    private static Graph Part(string name, double seconds, Action<Layers> begin)
    {
        IEnumerator<Wait> Play(GraphRun run)
        {
            begin(new(run));
            yield return Wait.For(seconds);
            run.Host.Get<GraphHub>().Raise("ComicsOnCompletePartAnimation", run.Data);
        }
        return new Graph($"Animations/Comic/{name}").On("ComicsOnStartPartAnimation", Play);
    }

    /// <summary>The moor in the evening. Its lamps go out from the right, and one stays.</summary>
    private static void Intro(Layers layers)
    {
        layers.Comes(2, 16, 0, 4.5f);
        layers.Comes(3, 16, 0, 4.5f);
        layers.Comes(4, -12, 10, 4.5f);
        var lamps = layers[3];
        (lamps.Mode, lamps.Fill) = (ImageMode.FilledAcross, 1);
        foreach (var (second, left) in new[] { (1f, .89f), (1.6f, .77f), (2.1f, .69f), (2.9f, .52f), (3.7f, .355f) })
            layers.Run.For(lamps.Host.Animate(0, 1, 0, _ => lamps.Fill = left, lamps).Delay(second));
    }

    private static void Workshop(Layers layers)
    {
        layers.Appears(5, 0, 1);
        layers.Comes(3, 0, 210, .5f, after: 1.4f, Ease.OutBack); // the goose, from behind the bench
    }

    /// <summary>A dark room, until the lamp is lifted.</summary>
    private static void Discovery(Layers layers)
    {
        foreach (int dark in new[] { 1, 2, 3 })
        {
            layers[dark].Color = Dusk;
            layers.Run.For(layers[dark].ColorTo(Vector4.One, .9f).Delay(.3f).Ease(Ease.Linear));
        }
        layers.Comes(4, 0, 40, 1);
        layers.Comes(2, -150, 0, .6f, after: 1.5f);
        layers.Appears(5, .3f, 1.2f);
        layers.Run.For(layers[5].FadeTo(.85f, 1.5f).Delay(1.3f).Ease(Ease.InOutQuad).Loops(-1, thereAndBack: true));
    }

    private static void Parcel(Layers layers)
    {
        layers.Comes(4, -20, 60, .9f);
        layers.Comes(2, -10, 14, 1.2f, after: .8f);
        layers.Appears(2, .8f, 2);
    }

    /// <summary>By cart, by boat, and on foot.</summary>
    private static void Journey(Layers layers)
    {
        foreach (var (layer, x, y, after) in new[] { (2, -120, -12, .2f), (3, 90, -6, 1.4f), (5, -150, -44, 2.6f) })
        {
            layers.Comes(layer, x, y, 1.4f, after, Ease.Linear);
            layers.Appears(layer, after, after + .3f);
        }
        var walker = layers[5].Rect;
        layers.Run.For(
            layers
                .Run.Host.Animate(
                    0,
                    7 * MathF.PI,
                    1.4f,
                    t => walker.AnchoredPosition += new Vector2(0, 4 * MathF.Abs(MathF.Sin(t))),
                    walker
                )
                .Delay(2.6f)
                .Ease(Ease.Linear)
        );
    }

    /// <summary>The cart drives off with the one who looks out of it.</summary>
    private static void Departure(Layers layers)
    {
        foreach (int far in new[] { 2, 3 })
            layers.Shrinks(far, new(640, 404), 1.3f, 4);
        layers.Swings(4, new(640, 360), .4f, 1.1f, aside: 3);
        layers.Swings(5, new(744, 92), 5, 1.6f);
    }

    private static void Arrival(Layers layers)
    {
        layers.Shrinks(4, new(508, 720), 1.1f, 1.6f, Out);
        layers.Appears(2, .6f, 2);
        layers.Comes(3, 16, 0, .4f, after: 2.2f);
        layers.Appears(3, 2.2f, 2.6f);
        layers.Appears(5, 2.2f, 2.6f);
    }

    /// <summary>The drawings of one picture, by their numbers from the back.</summary>
    private readonly struct Layers(GraphRun run)
    {
        public GraphRun Run => run;
        public Image this[int number] => run.Object.Children[number - 1].Get<Image>()!;

        /// <summary>From so far right and down to where it belongs.</summary>
        public void Comes(int number, float x, float y, float seconds, float after = 0, Func<float, float>? ease = null)
        {
            var rect = this[number].Rect;
            rect.AnchoredPosition = new(x, -y);
            run.For(rect.AnchorTo(Vector2.Zero, seconds).Delay(after).Ease(ease ?? Out));
        }

        public void Appears(int number, float from, float to)
        {
            this[number].Alpha = 0;
            run.For(this[number].FadeTo(1, to - from).Delay(from).Ease(Ease.Linear));
        }

        /// <summary>From larger to its own size, around a point that stays.</summary>
        public void Shrinks(int number, Vector2 around, float from, float seconds, Func<float, float>? ease = null)
        {
            var rect = this[number].Rect;
            run.For(run.Host.Animate(from, 1, seconds, s => rect.Around(around, s), rect).Ease(ease ?? Ease.Linear));
            rect.Around(around, from);
        }

        public void Swings(int number, Vector2 around, float degrees, float period, float aside = 0)
        {
            var rect = this[number].Rect;
            run.For(
                run.Host.Animate(
                        0,
                        2 * MathF.PI,
                        period,
                        t =>
                        {
                            rect.Around(around, 1, degrees * MathF.Sin(t));
                            rect.AnchoredPosition += new Vector2(aside * MathF.Sin(t), 0);
                        },
                        rect
                    )
                    .Ease(Ease.Linear)
                    .Loops(-1)
            );
        }
    }

    /// <summary>Scales and turns a drawing so that one of its points stays where it is.</summary>
    internal static void Around(this RectTransform rect, Vector2 point, float scale, float degrees = 0)
    {
        var beside = new Vector2(point.X - Canvas.Reference.X / 2, Canvas.Reference.Y / 2 - point.Y);
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, degrees * MathF.PI / 180);
        var moved = Vector3.Transform(new Vector3(beside * scale, 0), turn);
        (rect.LocalScale, rect.LocalRotation) = (new(scale), turn);
        rect.AnchoredPosition = beside - new Vector2(moved.X, moved.Y);
    }
}
