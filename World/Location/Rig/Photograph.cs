using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Location.Actors;

namespace Quarrymoor.World.Location.Rig;

/// <summary>
/// A print with a pin: the player, from near, where they stand just now. It is taken once, since a second view of a place costs as much as
/// the first.
/// </summary>
public sealed class Photograph : ThornEngineBehavior<PresentationContext>
{
    /// <summary>Degrees; through a gate one looks along the ground.</summary>
    private const float Tilt = 36,
        TiltThroughGate = 11;

    /// <summary>How many cells are seen from below to above, and their middle above the feet.</summary>
    private const float Seen = 3,
        Middle = .62f;

    private Camera? _camera;
    private RenderTarget? _print;
    private TurnsToUs? _sitter;

    public Image Image { get; init; } = null!;

    /// <summary>Whoever is elsewhere by now is not shown.</summary>
    public void TakeIn(MapIslandId island)
    {
        PutAway();
        Image.Enabled = false;
        if (
            Context.LocationInitializerManagerBehaviour is { } location
            && Context.GameModelContext.MapModelReadOnly.GetMapIslandIdByLocationId(location.GetLocationId()) == island
        )
            _sitter = location.Player?.Object.Get<TurnsToUs>();
        Object.Active = _sitter != null;
        if (_sitter != null)
            _sitter.IsPortrayed = true;
    }

    // a frame later they have turned
    protected override void Update()
    {
        if (_sitter == null)
            return;
        if (!_sitter.Alive() || _print?.Uploaded != null || Context.LocationInitializerManagerBehaviour is not { Camera: var like })
        {
            PutAway();
            return;
        }
        _camera ??= SetUp(like);
        Host.Get<Snapshots>().Copy(_camera.Target!.Texture, _print!, like.Finish);
    }

    private Camera SetUp(Camera like)
    {
        var pixels = Image.Rect.Size * Canvas.ScaleFor(Host.Get<Application>().Size); // the popup is still growing
        _print = new("Photograph", (int)pixels.X, (int)pixels.Y);
        (Image.Texture, Image.Enabled) = (_print.Texture, true);
        // nearer to whoever has made themselves small for an arch, but not so near that the arch is not seen
        float size = float.Lerp(1, _sitter!.Transform.LocalScale.Y, .75f),
            away = size * Seen / 2 / MathF.Tan(like.FieldOfView * MathF.PI / 360),
            tilt = _sitter.Object.Get<BowUnderArch>()!.IsInGate ? TiltThroughGate : Tilt;
        return _sitter
            .Object.Parent!.Add("Photographer")
            .Add<Camera>(c =>
            {
                c.CopyFrom(like);
                c.Target = new("Film", _print.Width, _print.Height);
                (c.Near, c.Far) = (1, away + 40);
                c.Transform.Euler = new(tilt, like.Transform.Euler.Y, 0);
                c.Transform.Position = _sitter.Transform.Position + new Vector3(0, size * Middle, 0) - c.Transform.Forward * away;
                foreach (var air in like.Object.AllBelow<MeshRenderer>()) // it hangs before each camera
                    c.Object.Add(air.Object.Name, copy =>
                    {
                        copy.Transform.LocalPosition = air.Transform.LocalPosition;
                        copy.Add<MeshRenderer>(r => (r.Mesh, r.Material) = (air.Mesh, air.Material)).CastsShadow = false;
                    });
            });
    }

    private void PutAway()
    {
        _camera?.Object.Destroy();
        if (_sitter != null)
            _sitter.IsPortrayed = false;
        _camera = null;
        _sitter = null;
        _print = null;
    }

    protected override void OnDisable() => PutAway();
}

public static class PhotographPieces
{
    private const float Frame = 13;

    public static Photograph Photograph(this UiBuilder ui, in Place wide, in Place tall)
    {
        Photograph photograph = null!;
        ui.Box("Photograph", wide, print =>
        {
            var image = print.Part<Image>("Print", Place.Fill(Frame), static i => i.Catches = false);
            print.Piece("photo", Place.Fill()).Catches = false;
            print.Image("kit/pin", Place.Top(-20, 60, 64)).Catches = false;
            photograph = print.Object.Add(new Photograph { Image = image });
        }).LocalEuler = new(0, 0, 5);
        return photograph.Tall(tall);
    }
}
