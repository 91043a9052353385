/*
 * Checks how the location camera answers scripts, a dragging finger and the wheel, in a headless
 * stone room. The constructor waits until the location is initialized, and xUnit makes a new
 * instance for each case, so rig, host and _told start afresh. Most tests send a wish through Ask,
 * run some frames and read position, heading and distance from Rig. Post is a bare transform that
 * a test can move or declare gone while the camera rides on it or follows it.
 */
using System.Numerics;
using Quarrymoor.Art;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.World.Cinematics;
using Quarrymoor.World.Location.Rig;
using Xunit;
using static Quarrymoor.Model.Location.Payloads.ActionPayloadCameraFocus;
using static Quarrymoor.World.Location.Rig.LocationCameraFocusController;

namespace Quarrymoor.Scenes.Location;

public sealed class CameraTests : IDisposable
{
    private sealed class Post : ISceneTransform
    {
        public Vector3 Position { get; set; }
        public bool IsGone { get; set; }
    }

    private readonly HeadlessHost _run = new();
    private readonly LocationPlay _play;
    /// <summary>
    /// Counts finished wishes, so a test can tell one that never ends from one that reports twice.
    /// </summary>
    private int _told;

    public CameraTests()
    {
        ArtCatalogue.AddTo(_run.Host, TestContent.Folder);
        _play = new(_run.Host.Create("Test"), TestContent.StoneRoom);
        _run.RunUntil(() => _play.View.IsLocationInitialized(), 5);
    }

    public void Dispose() => _run.Dispose();

    private LocationCamera Rig => _play.View.LocationCamera;

    /// <summary>
    /// The copy gets its own OnComplete, which replaces whatever the caller has set there.
    /// </summary>
    private void Ask(OnLocationCameraFocusEvent wish) => _play.Context.EventAggregator.Trigger(wish with { OnComplete = () => _told++ });

    /// <summary>
    /// With IsSpeed false the last value is a duration for the full circle: Turn(2) has come to 180
    /// degrees after one second.
    /// </summary>
    private static FocusTypeOrbitalData Turn(float seconds) =>
        new(CameraOrbitalRadiusTypeEnum.CLOSE, default, default, IsSpeed: false, seconds);

    /// <summary>
    /// Neither time nor way is left to any focus type, so a movement that divides by one of them
    /// would end in NaN or infinity. Each must still report its end exactly once within two frames.
    /// </summary>
    [Fact]
    public void NoTimeAtAllIsEnoughForEveryMovement()
    {
        Rig.Position = new(2, 0, 2); // already there: no way at all, either
        foreach (var type in Enum.GetValues<CameraFocusTypeEnum>())
        {
            _told = 0;
            Ask(
                new()
                {
                    FocusType = type,
                    FocusTargetPosition = new(2, 0, 2),
                    OrbitalData = Turn(0),
                    RailData = new(null, Rig.Camera.Transform.Position),
                }
            );
            _run.Step(2);
            // The type stands on both sides only so that a failure names it.
            Assert.Equal((type, 1), (type, _told));
            // A NaN or an infinity in one part spoils the whole sum, so one check covers position,
            // direction, heading and distance.
            Assert.True(
                float.IsFinite(
                    Rig.Camera.Transform.Position.LengthSquared()
                        + Rig.Camera.Transform.Forward.LengthSquared()
                        + Rig.Heading
                        + Rig.GetDistance()
                ),
                $"{type}"
            );
        }
    }

    /// <summary>
    /// The first wish is broken off halfway, at 180 degrees and at the turn's own distance of 20.
    /// The second says nothing of a distance, so the rig itself must remember the one it had before
    /// the turn.
    /// </summary>
    [Fact]
    public void WhoInterruptsATurnGetsTheOldDistanceBack()
    {
        float distance = Rig.GetDistance();
        Ask(
            new()
            {
                FocusType = CameraFocusTypeEnum.ORBITAL,
                IsFocusTarget = false,
                OrbitalData = Turn(2),
            }
        );
        _run.Run(1);
        Assert.Equal((180f, 20f), (MathF.Round(Rig.Heading), Rig.GetDistance()));
        Ask(new() { FocusTargetPosition = new(3, 0, 3), Time = .5f });
        _run.Run(2);
        // The remainder lets a heading of 360 count as 0, whether the rig completes the circle or
        // goes back.
        Assert.Equal((0f, distance), (MathF.Round(Rig.Heading) % 360, Rig.GetDistance()));
    }

    [Fact]
    public void ACameraOnACarriageGoesWithItAndLooksAfterSomebody()
    {
        Post carriage = new() { Position = new(0, 8, -6) },
            somebody = new() { Position = new(2, 0, 2) };
        Ask(
            new()
            {
                FocusType = CameraFocusTypeEnum.RAIL,
                FocusTargetTransform = somebody,
                IsFocusFollow = true,
                Time = .5f,
                RailData = new(carriage, default),
            }
        );
        _run.Run(.3);
        // The carriage moves after .3 of the .5 seconds, so a camera that aims at where it stood
        // in the beginning would arrive beside it.
        carriage.Position = new(4, 8, -6);
        _run.Run(.3);
        Assert.Equal(1, _told); // nobody waits until they stand still
        Assert.Equal(0, Vector3.Distance(carriage.Position, Rig.Camera.Transform.Position), .01f);
        (carriage.Position, somebody.Position) = (new(0, 8, -6), new(5, 0, 5));
        // Carriage and somebody have moved after the wish was reported done: the camera must still
        // sit on the one at once, and has four seconds to turn to the other.
        _run.Run(4);
        Assert.Equal(0, Vector3.Distance(carriage.Position, Rig.Camera.Transform.Position), .01f);
        // The dot product of two directions of length 1 is 1 only if they point the same way.
        Assert.Equal(1, Vector3.Dot(Rig.Camera.Transform.Forward, Vector3.Normalize(somebody.Position - carriage.Position)), .001f);
    }

    /// <summary>The whole room fits the window: the player's finger moves it only a little, a script as far as it likes.</summary>
    [Fact]
    public void AScriptShowsWhatLiesAtTheBorderAndGivesUpWhatIsGone()
    {
        var rest = Rig.Position;
        var bird = new Post { Position = new(5, 0, 5) };
        Ask(
            new()
            {
                FocusTargetTransform = bird,
                IsFocusFollow = true,
                Time = .2f,
            }
        );
        _run.Run(3);
        Assert.Equal((5f, 5f, 1), (MathF.Round(Rig.Position.X, 1), MathF.Round(Rig.Position.Z, 1), _told)); // it has come to them
        bird.Position = new(4, 0, 5);
        _run.Run(1);
        Assert.Equal((4f, 1), (MathF.Round(Rig.Position.X, 1), _told)); // and goes along
        // The wish was reported once, on reaching the bird. When the bird is gone the view must
        // stay at 4 and not report a second time.
        bird.IsGone = true;
        _run.Run(.1);
        Assert.Equal((4f, 1), (MathF.Round(Rig.Position.X, 1), _told));
        Ask(new() { FocusTargetPosition = _play.View.Player!.Transform.Position, Time = .2f });
        _run.Run(2);
        Assert.Equal(0, Vector3.Distance(rest, Rig.Position), 2.1f);
    }

    /// <summary>Wherever a script or a popup has taken the view, the ground sets off softly on its way back.</summary>
    [Fact]
    public void TheGroundNeverJerks()
    {
        var player = _play.View.Player!.Transform.Position;
        Vector2 Seen() => Rig.Camera.ToScreen(new(2, 0, 2)) is var at ? new(at.X, at.Y) : default;
        // Follows one spot of the ground across the screen. Not its pace is limited but the change
        // of pace from one frame to the next: 30 pixels after 20 will do, 35 after 20 will not. As
        // the pace begins at zero, every movement must also set off with less than 12.
        void Move(OnLocationCameraFocusEvent wish)
        {
            Ask(wish);
            var (before, pace) = (Seen(), Vector2.Zero);
            for (int frame = 0; frame < 150; frame++)
            {
                _run.Step();
                var now = Seen();
                Assert.True(Vector2.Distance(now - before, pace) < 12, $"{wish.FocusType}, frame {frame}: {pace} becomes {now - before}");
                (before, pace) = (now, now - before);
            }
        }
        OnLocationCameraFocusEvent corner = new() { FocusTargetPosition = new(0, 0, 6), Time = 1 };
        // The corner comes before each way back, so that there is a way to go; the later ones
        // start without a target, from a zoom, and as a reset.
        Move(corner);
        Move(new() { FocusTargetPosition = player, Time = 1 });
        Move(corner);
        Move(new() { IsFocusTarget = false });
        Move(corner with { FocusType = CameraFocusTypeEnum.INTERACTION_ZOOM_RIGHT });
        Move(
            new()
            {
                IsFocusTarget = false,
                FocusType = CameraFocusTypeEnum.RESET,
                FocusTargetPosition = player,
                Time = 1,
            }
        );
    }

    /// <summary>A script that takes the view while a finger drags the ground: what the finger does meanwhile is not made up for.</summary>
    [Fact]
    public void AFingerThatStaysThroughASceneMovesNothingLater()
    {
        void Point(float x)
        {
            _run.Devices.Position = new(x, 300);
            _run.Step();
        }
        _run.Devices.Hold(PointerButton.Left, true);
        Point(600);
        Point(640);
        _play.Context.IngameManager.HideUI(HideUISourceType.CINEMATIC_ACTION, stripes: false);
        Point(640);
        var before = Rig.Position;
        // The finger goes 260 pixels while the script has the view. If the drag still counted from
        // 640 afterwards, the next frame would move the ground by all of them at once.
        Point(900);
        _play.Context.IngameManager.ShowUI(HideUISourceType.CINEMATIC_ACTION);
        // The finger rests in this frame, so whatever moves now has been made up for.
        Point(900);
        Assert.Equal(0, Vector3.Distance(before, Rig.Position), .1f);
    }

    /// <summary>Two turns of the wheel at once count as two, and none leads beyond the last distance.</summary>
    [Fact]
    public void TheWheelZoomsSoftly()
    {
        void Turn(float wheel)
        {
            // The wheel goes back to 0 after one step, or the following frames would count the
            // same notch again.
            _run.Devices.Wheel = wheel;
            _run.Step();
            _run.Devices.Wheel = 0;
        }
        _run.Devices.Position = new(640, 360);
        // Six notches lead from one end of the zoom to the other.
        float before = Rig.GetDistance(),
            notch = (Rig.ZoomMax - Rig.ZoomMin) / 6;
        Turn(1);
        Turn(1);
        // Two notches are asked for, but after these two frames the distance has shrunk by one at
        // most: it has set off and has not jumped.
        Assert.InRange(Rig.GetDistance(), before - notch, before - .1f);
        _run.Run(1);
        Assert.Equal(before - 2 * notch, Rig.GetDistance(), .01f);
        for (int i = 0; i < 9; i++)
            Turn(-1);
        // Nine notches out are at least three too many. If the surplus were kept, this one inwards
        // would be used up by it and the camera would stay at ZoomMax.
        Turn(1);
        _run.Run(1);
        Assert.Equal(Rig.ZoomMax - notch, Rig.GetDistance(), .01f);
    }
}
