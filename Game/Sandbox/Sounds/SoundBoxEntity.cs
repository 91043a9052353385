/*
 * Makes one row of the sound box: an emitter for its sound event, and the buttons, toggle and
 * draggers that act on it. OnCreate makes the emitter first, since the controls are bound to it,
 * and then builds the row. The draggers change volume or position and pass through Show, which
 * writes the line of figures. Update asks the emitter in each frame which buttons may be pressed.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Sound;

namespace Quarrymoor.Game.Sandbox.Sounds;

/// <summary>One sound event with all that can be done to it: where it is, how loud, once or for ever.</summary>
public sealed class SoundBoxEntity : Component
{
    private const float Far = 80;

    private Button _play = null!,
        _stop = null!,
        _kill = null!;
    private Label _stat = null!;

    public SoundBoxCouple Couple { get; set; } = null!;
    public SoundBox Box { get; set; } = null!;
    /// <summary>
    /// Usable only after OnCreate has put the emitter into the couple.
    /// </summary>
    public SoundEventEmitter Emitter => Couple.Emitter;

    protected override void OnCreate()
    {
        var sound = Couple.SoundEvent;
        // Has to come before the interface: Emitter.StopEvent and Emitter.StopEventImmediate below
        // are bound to the emitter while the buttons are made, and would fail on null.
        Couple.Emitter = Box.Object.Add(sound.Name + " event emitter").Add<SoundEventEmitter>(e => e.SoundEvent = sound);
        Object.With(ui =>
        {
            ui.Label(sound.Name, Styles.Strong, Place.At(24, 32, 380, 30));
            _stat = ui.Label("", Styles.Small, Place.At(24, 72, 420, 26));
            _play = ui.Brass(Words.Literal("Play"), Place.At(430, 30, 100, 64), () => Emitter.PlayEvent(0));
            _stop = ui.Slate(Words.Literal("Stop"), Place.At(536, 30, 100, 64), Emitter.StopEvent);
            _kill = ui.Slate(Words.Literal("Kill"), Place.At(642, 30, 100, 64), Emitter.StopEventImmediate);
            ui.Slate(Words.Literal("Look"), Place.At(748, 30, 100, 64), () => Box.SetEditedEvent(sound));
            ui.Toggle(Place.At(860, 38, 88, 48), false, on =>
                Emitter.Playmode = on ? EmitterPlayMode.ForceLoop : EmitterPlayMode.InheritFromEvent
            );
            ui.Dragger(Place.At(960, 34, 76, 56), 1, v => Show(Emitter.EmitterVolume = v));
            // The middle of the dragger is X = 0: 0.75 gives (0.75 - 0.5) * 80 = 20, and 0.25
            // gives -20. Z is kept; the next dragger keeps X and counts from 0, so there 0.25
            // gives 20.
            ui.Dragger(Place.At(1044, 34, 76, 56), .5f, v => Move(new((v - .5f) * Far, 0, Emitter.Transform.Position.Z)));
            ui.Dragger(Place.At(1128, 34, 76, 56), 0, v => Move(new(Emitter.Transform.Position.X, 0, v * Far)));
        });
        Show(1);
    }

    private void Move(Vector3 place)
    {
        Emitter.Transform.Position = place;
        Show(Emitter.EmitterVolume);
    }

    private void Show(float volume)
    {
        var place = Emitter.Transform.Position;
        // Measured from the main camera, or 0 when there is none. With the camera at the origin, X
        // 30 and Z 40 show a distance of 50.00.
        float distance = Host.Get<Cameras>().Main is { } ear ? Vector3.Distance(ear.Transform.Position, place) : 0;
        _stat.Text = $"Volume: {volume:0.00}, Distance: {distance:0.00}, X: {place.X:0.00}, Z: {place.Z:0.00}";
    }

    protected override void Update()
    {
        // Asked anew in each frame, so Play comes back also when a sound ends without a press on
        // Stop or Kill.
        _play.Interactable = !Emitter.IsPlaying;
        _stop.Interactable = _kill.Interactable = Emitter.IsPlaying;
    }
}
