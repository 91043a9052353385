/*
 * Plays a typed movement on a thing of the current place. Try finds the thing through a
 * DecorationPreview and starts the movement, or writes into the answer line why it could not; Stop
 * ends it, also when this component is disabled.
 */
using System.Text.Json;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Location;
using Quarrymoor.World.Workshop;

namespace Quarrymoor.Ui.Workshop;

/// <summary>Tries out on a thing of this place how it would move: its name or cell, and a movement as plans have it.</summary>
public sealed class MovementPreviewBehaviour : ThornEngineBehavior<PresentationContext>
{
    private const int LongestMovement = 4000;

    private TextField _thing = null!,
        _movement = null!;
    private Label _answer = null!;
    /// <summary>
    /// Kept with the place it was made for; Try makes a new one when the place has changed, and at
    /// the first press, when this is still null.
    /// </summary>
    private (LocationInitializerManagerBehaviour Place, DecorationPreview Preview)? _preview;

    protected override void OnCreate() =>
        Object.With(ui =>
        {
            _thing = ui.DebugField("thing, or its cell: 5 9", Place.At(8, 8, 260, 40), _ => Try());
            ui.DebugButton("move it", Place.At(276, 8, 120, 40), Try);
            ui.DebugButton("stop", Place.At(404, 8, 120, 40), Stop);
            _movement = ui.DebugText("payload: { … }", Place.At(8, 56, 664, 120));
            _movement.MostLetters = LongestMovement;
            _answer = ui.Label("", DebugPieces.Line, Place.At(8, 180, 664, 32));
        });

    protected override void OnDisable() => Stop();

    private void Try()
    {
        if (Context.LocationInitializerManagerBehaviour is not { Model: not null } place)
            return;
        if (_preview?.Place != place)
            _preview = (place, new(place));
        var preview = _preview.Value.Preview;
        // Emptied first, so that an earlier message does not stay after a movement that starts.
        _answer.Text = "";
        try
        {
            if (preview.Find(_thing.Text) is { } thing)
                preview.Start(thing, _movement.Text);
            else
                _answer.Text = "There is no such thing here.";
        }
        catch (Exception e) when (e is JsonException or ArgumentException)
        {
            // Both kinds are shown to the user as answers to what was typed; other exceptions are
            // passed on.
            _answer.Text = e.Message;
        }
    }

    private void Stop() => _preview?.Preview.Stop();
}
