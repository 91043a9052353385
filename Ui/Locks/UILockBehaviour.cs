using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model.Definitions;
using Quarrymoor.World;
using Quarrymoor.World.Interface;
using Quarrymoor.World.Workshop;

namespace Quarrymoor.Ui.Locks;

/// <summary>Keeps a part of the interface away until its lock opens. Then it comes in visibly, and this has done its work.</summary>
public sealed class UILockBehaviour : ThornEngineBehavior<PresentationContext>
{
    private const string Reason = "ui_lock";

    private bool _wasLocked;

    public UiLockNameEnum UiLockName { get; set; }

    protected override void OnCreate()
    {
        RegisterEvent<UiLockConditionChangedEvent>(OnConditionChanged);
        RegisterEvent<DebugPanelChangedEvent>(OnDebugPanelChanged);
        CheckUnlock();
    }

    protected override void OnDestroy()
    {
        UnregisterEvent<UiLockConditionChangedEvent>(OnConditionChanged);
        UnregisterEvent<DebugPanelChangedEvent>(OnDebugPanelChanged);
    }

    private void OnDebugPanelChanged(DebugPanelChangedEvent e) => CheckUnlock();

    private void OnConditionChanged(UiLockConditionChangedEvent e)
    {
        if (Context.GameModelContext.Definitions.GetUiLockDefinition(UiLockName).Condition == e.UiLockCondition)
            CheckUnlock();
    }

    public void CheckUnlock()
    {
        bool isUnlocked = Context.UiLockManager.IsUnlocked(UiLockName);
        Object.SetActive(isUnlocked, Reason);
        if (!isUnlocked)
            _wasLocked = true;
        else
        {
            if (_wasLocked)
                ComeIn();
            _wasLocked = false; // several finds may come in one frame, and it goes at its end
            Destroy();
        }
    }

    private void ComeIn()
    {
        Transform.LocalScale = new(.01f);
        Transform.ScaleTo(1, .5f).Ease(Ease.OutBack);
    }
}
