using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Location.Actors;

/// <summary>
/// Whoever sees a picture looks for themselves first. Where a whole large place stands in it and its cells are small, the figure grows a
/// little, and with it the light that it carries; less where it hides something.
/// </summary>
public sealed class StandsOut : Component
{
    /// <summary>How wide a cell is where nobody has to grow, in a window whose shorter side measures 720.</summary>
    private const float Wide = 54,
        Window = 720;

    private const float Most = 1.45f,
        MostBeforeThings = 1.12f;

    /// <summary>What is left of a change after a 60th of a second.</summary>
    private const float Left = .88f;

    protected override void LateUpdate()
    {
        if (Object.Get<LocationActorBehaviour>()!.Graphics is not { } figure || Host.Get<Cameras>().Main is not { } camera)
            return;
        float now = figure.Transform.LocalScale.X,
            wanted = Wanted(camera);
        if (Object.Get<TurnsToUs>()!.IsPortrayed)
            figure.Transform.LocalScale = Vector3.One;
        else if (MathF.Abs(now - wanted) > .004f)
            figure.Transform.LocalScale = new(wanted + (now - wanted) * MathF.Pow(Left, Host.Clock.Delta * 60));
    }

    private float Wanted(Camera camera)
    {
        if (Object.Get<BowUnderArch>()!.IsInGate)
            return 1;
        var window = Host.Get<Application>().Size;
        float cell = Vector3.Distance(camera.ToScreen(Transform.Position + camera.Transform.Right), camera.ToScreen(Transform.Position)),
            most = Object.Get<StepsAside>()!.MakesRoom ? MostBeforeThings : Most;
        return Math.Clamp(Wide * MathF.Min(window.X, window.Y) / (Window * MathF.Max(cell, 1)), 1, most);
    }
}
