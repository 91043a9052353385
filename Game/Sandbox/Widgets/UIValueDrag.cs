/*
 * Turns drag events into AddValue and SubValue calls on TargetParameter: OnDrag measures the way
 * from _last, and Step makes a call and moves _last once that way is long enough.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;

namespace Quarrymoor.Game.Sandbox.Widgets;

/// <summary>A drag over a widget steps its value: right and up adds, left and down takes away.</summary>
public sealed class UIValueDrag : Component, IDragBegin, IDrag, IDragEnd
{
    private Vector2 _last;

    public bool UseDragValue { get; set; } = true;
    public UIParameterHandler? TargetParameter { get; set; }
    public bool UseXDirection { get; set; }
    public bool UseYDirection { get; set; }
    public float DeltaStep { get; set; } = 10;

    public void OnDragBegin(PointerEvent e) => _last = e.Position;

    public void OnDragEnd(PointerEvent e) => _last = e.Position;

    public void OnDrag(PointerEvent e)
    {
        if (!UseDragValue || TargetParameter == null)
            return;
        var way = e.Position - _last;
        if (UseXDirection)
            Step(way.X, e.Position);
        if (UseYDirection)
            Step(way.Y, e.Position);
    }

    private void Step(float way, Vector2 position)
    {
        // Below the threshold _last stays, so small moves add up: with DeltaStep 10, three moves
        // of 4 make 12 and one step. A jump of 35 makes one step too.
        if (MathF.Abs(way) <= DeltaStep)
            return;
        if (way > 0)
            TargetParameter!.AddValue();
        else
            TargetParameter!.SubValue();
        _last = position;
    }
}
