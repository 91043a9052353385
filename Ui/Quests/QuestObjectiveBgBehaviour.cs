/*
 * Eases the panel's opacity and height on each update toward what the number of active children in
 * QuestObjectiveContent calls for. It needs a Group on its own object, found in OnCreate; enabling
 * jumps to the goal with a share of 1.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Quests;

/// <summary>Lets the panel grow and shrink to what is in it, and fade when nothing is left. It grows at once: no line stands below it.</summary>
public sealed class QuestObjectiveBgBehaviour : ThornEngineBehavior<PresentationContext>
{
    private const float CHANGE_SPEED = 9,
        ItemSize = 60,
        BorderSize = 68;

    private Group _group = null!;

    public SceneObject QuestObjectiveContent { get; set; } = null!;

    protected override void OnCreate() => _group = Get<Group>()!;

    protected override void OnEnable() => Move(1);

    /// <summary>
    /// The clamp keeps a long frame from overshooting: a delta of 0.2 would give 1.8.
    /// </summary>
    protected override void Update() => Move(Math.Clamp(Host.Clock.Delta * CHANGE_SPEED, 0, 1));

    private void Move(float share)
    {
        int items = 0;
        for (int i = 0; i < QuestObjectiveContent.Children.Count; i++)
            if (QuestObjectiveContent.Children[i].Active)
                items++;
        float alpha = items > 0 ? 1 : 0;
        if (_group.Alpha != alpha)
            _group.Alpha = MathF.Abs(alpha - _group.Alpha) < .01f ? alpha : _group.Alpha + (alpha - _group.Alpha) * share;
        var rect = (RectTransform)Transform;
        // Two active lines give 68 + 2 * 60 = 188.
        float height = BorderSize + items * ItemSize,
            left = height - rect.Height;
        // An empty panel keeps its last height while it fades.
        if (items == 0 || left == 0 || WindowShape.IsTall(Host))
            return;
        // Growth, and the last half unit of shrinking, are set outright so that the easing ends.
        rect.Height = left > -.5f ? height : rect.Height + left * share;
        Object.Parent?.Get<LayoutGroup>()?.Ask();
    }
}
