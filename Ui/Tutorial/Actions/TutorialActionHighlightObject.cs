/*
 * Shows the tutorial's shared hand and mask on a target while its step is active. Activate looks
 * the target up and, if it is there, repeats Follow; if not, it logs a warning and starts nothing.
 * Follow counts down the delay, finds a target that has died again, and switches mask and hand by
 * whether the target is seen. Deactivate hides both and clears the active behaviour's Target.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using static Quarrymoor.Ui.Tutorial.TutorialHandBehavior;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Tutorial.Actions;

/// <summary>Points at something: with a hand or an arrow, a hole in the dark, or both. What cannot be seen is not pointed at.</summary>
public sealed class TutorialActionHighlightObject : TutorialActionBehaviourBase
{
    /// <summary>
    /// Counting starts at 1, so a value of 0 is no defined member and Activate throws on it.
    /// </summary>
    public enum HighlightType
    {
        RectangularMask = 1,
        HandGesture,
        HandDragGesture,
        HandGestureWithRectangularMask,
        HandDragGestureWithRectangularMask,
        ArrowGesture,
    }

    private SceneObject? _target;
    private float _remainingDelay;
    private bool _activated;

    public HighlightType TypeOfHighlight { get; set; } = HighlightType.HandGestureWithRectangularMask;
    public ReferencableTutorialObject ObjectToHighlight { get; set; } = null!;
    public ReferencableTutorialObject? DragTargetObject { get; set; }
    public HandDirection HandDirection { get; set; } = HandDirection.Bottom;
    public bool FlipX { get; set; }
    public bool FlipY { get; set; }

    /// <summary>Beside the target, in its own measure.</summary>
    public Vector2 HandOffset { get; set; }

    /// <summary>Seconds before the hand comes.</summary>
    public float ShowDelay { get; set; }
    public bool IsMaskInvisible { get; set; }

    /// <summary>The player may as well do the same elsewhere.</summary>
    public bool IsAdvice { get; set; }
    public string? AdditionalSprite { get; set; }
    public Vector2 AdditionalSpriteSize { get; set; } = new(120);
    public Vector2 AdditionalSpriteOffset { get; set; }

    private bool HasMask =>
        TypeOfHighlight
            is HighlightType.RectangularMask
                or HighlightType.HandGestureWithRectangularMask
                or HighlightType.HandDragGestureWithRectangularMask;
    private bool HasHand => TypeOfHighlight != HighlightType.RectangularMask;
    private bool Drags => TypeOfHighlight is HighlightType.HandDragGesture or HighlightType.HandDragGestureWithRectangularMask;

    public override void Activate()
    {
        if (!Enum.IsDefined(TypeOfHighlight))
            throw new InvalidOperationException($"{TypeOfHighlight} is no way to point at something.");
        _target = ObjectToHighlight.Find(Context);
        if (_target == null)
        {
            var named = ObjectToHighlight.CustomSceneObject;
            string place = $"Sequence name: {Sequence.Object.Name} Step Index: {Sequence.StepIndex}";
            Log.Warning(
                $"Tried to highlight {named.SavedName} ({named.ReferenceGuid}). In {place}. But target object was not found. Maybe it "
                    + $"does not exist yet.",
                GetType().Name
            );
            return;
        }
        (_remainingDelay, _activated) = (ShowDelay, true);
        // Without a delay the hand is dressed here, because Follow does so only when its countdown
        // runs out.
        if (_remainingDelay <= 0)
            PrepareHand();
        RepeatWhileActive(Follow);
    }

    public override void Deactivate()
    {
        // Follow has to stop first, or a later round could show again what is hidden here.
        EndRoutines();
        Tutorial.GetTutorialHand().HideHand();
        Tutorial.GetTutorialMask().HideMask();
        Tutorial.ActiveBehaviour!.Target = null;
        _activated = false;
    }

    private void PrepareHand()
    {
        Tutorial.GetTutorialHand().SetAdditionalSprite(AdditionalSprite, AdditionalSpriteSize, AdditionalSpriteOffset);
        Tutorial.GetTutorialHand().SetGraphicsType(TypeOfHighlight == HighlightType.ArrowGesture ? GraphicsType.ARROW : GraphicsType.HAND);
    }

    private void Follow()
    {
        if (!_activated)
            return;
        // The test also does the subtracting: with .05 left and a delta of .1 it reaches -.05, the
        // hand is dressed once, and the reset to 0 keeps this branch shut afterwards.
        if (_remainingDelay > 0 && (_remainingDelay -= Host.Clock.Delta) <= 0)
        {
            _remainingDelay = 0;
            PrepareHand();
        }
        if (!_target.Alive())
            _target = ObjectToHighlight.Find(Context); // it has been built anew
        Tutorial.ActiveBehaviour!.Target = _target;
        bool isSeen = Seen.In(_target) != null;
        // The mask does not wait for ShowDelay; only the hand does.
        ShowMask(isSeen);
        if (!HasHand)
            return;
        if (isSeen && _remainingDelay <= 0)
            ShowHand();
        else
            Tutorial.GetTutorialHand().HideHand();
    }

    private void ShowMask(bool isSeen)
    {
        var mask = Tutorial.GetTutorialMask();
        // Acts only on a change, by comparing with the mask's own state, so that an unchanged mask
        // is not set again each round.
        if (!HasMask || isSeen == mask.Object.Active)
            return;
        if (isSeen)
        {
            mask.SetMask(_target);
            mask.SetInvisible(IsMaskInvisible);
            mask.IsAdvice = IsAdvice;
        }
        else
            mask.HideMask();
    }

    /// <summary>
    /// A drag needs both ends: DragTargetObject is looked up on each call, and the hand is hidden
    /// while it is unset or not found.
    /// </summary>
    private void ShowHand()
    {
        var hand = Tutorial.GetTutorialHand();
        if (!Drags)
        {
            // The hole knows nothing of HandOffset, so it is passed along; MarkerPosition in the
            // other branch has it added already.
            if (HasMask)
                hand.PointAt(Tutorial.GetTutorialMask().Hole, HandDirection, HandOffset, FlipX, FlipY);
            else
                hand.PointHandOnPosition(MarkerPosition, HandDirection, FlipX, FlipY);
            hand.ShowHand();
        }
        else if (DragTargetObject?.Find(Context) is { } to)
            hand.DragHandOnPosition(MarkerPosition, OnScreen(to, Vector2.Zero));
        else
            hand.HideHand();
    }

    private Vector2 MarkerPosition => OnScreen(_target!, HandOffset);

    private Vector2 OnScreen(SceneObject thing, Vector2 offset)
    {
        // Leads from the pivot to the middle: a size of 100 by 40 with its pivot at (0, 0) gives
        // (50, 20), and a pivot at (.5, .5) gives nothing to add.
        if (thing.Transform is RectTransform rect)
            return rect.Out(rect.Size * (new Vector2(.5f) - rect.Pivot) + offset);
        if (Host.Get<Cameras>().Main is not { } camera)
            return new(Host.Get<Application>().Size.X / 2, 0);
        var point = camera.ToScreen(thing.Transform.PointOut(new(offset, 0)));
        return new(point.X, point.Y);
    }
}
