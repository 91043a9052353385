/*
 * Opens a text note beside a target once WaitFor has found it, and keeps hold of the note so that
 * Deactivate can end the wait and close it.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.World.Interface;
using Quarrymoor.World.Interface.References;

namespace Quarrymoor.Ui.Tutorial.Actions;

/// <summary>A small note beside something; it stays for this step, or until the next tap.</summary>
public sealed class TutorialActionShowTooltip : TutorialActionBehaviourBase
{
    private TextTooltipBehaviour? _tooltip;

    /// <summary>
    /// Needs at least one entry; the first is what the note shows.
    /// </summary>
    public IReadOnlyList<string> LocaKeys { get; set; } = [];
    public ReferencableSceneObject Target { get; set; } = null!;
    public bool AutoClose { get; set; }
    public Vector2 BubbleSize { get; set; } = new(300, 100);
    public TooltipBehaviour.ArrowPosition BubbleTipPosition { get; set; }

    public override void Activate() => WaitFor(new(InteractionFilterType.CustomWithoutFallback, "", Target), target =>
        {
            _tooltip = Tutorial.CreateTutorialTooltip();
            _tooltip.SetDestroyWhenClosed();
            // A target that is not seen leaves the note in the middle of the screen.
            var middle = Seen.In(target)?.Middle ?? Host.Get<Application>().Size / 2;
            _tooltip.Open(AutoClose, middle, BubbleSize, BubbleTipPosition, LocaKeys[0]);
        });

    public override void Deactivate()
    {
        EndRoutines();
        // The field is still null when the step is left before the target came.
        if (!AutoClose && _tooltip.Alive())
            _tooltip.Close();
    }
}
