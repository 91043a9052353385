using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.World;
using Quarrymoor.World.Cinematics;
using Quarrymoor.World.Interface;

namespace Quarrymoor.Ui.Hud;

/// <summary>Takes parts of the interface away while a cinematic, a talk or a drag wants the screen for itself.</summary>
public sealed class HideOnCinematicsBahaviour : ThornEngineBehavior<PresentationContext>
{
    public enum HideOnCinematicsType
    {
        DISABLE_GO = 0,
        CANVAS_GROUP = 1,
    }

    private const float FadeTime = .2f,
        WakingTime = .7f;

    private Tween? _waking;

    public List<SceneObject> HideElementsOnCinematics { get; } = [];
    public HideOnCinematicsType HideType { get; set; }
    public Group? CanvasGroup { get; set; }

    protected override void OnCreate() => RegisterEvent<OnCinematicsUIHideEvent>(OnCinematicsStripesChanged);

    protected override void OnDestroy() => UnregisterEvent<OnCinematicsUIHideEvent>(OnCinematicsStripesChanged);

    private void OnCinematicsStripesChanged(OnCinematicsUIHideEvent evt)
    {
        if (HideType == HideOnCinematicsType.DISABLE_GO)
            foreach (var element in HideElementsOnCinematics)
                element.SetActive(evt.IsUIVisible, "cinematic");
        else if (CanvasGroup is { } group)
            Fade(group, evt.IsUIVisible);
    }

    /// <summary>Whoever tapped somebody's words away once too often does not land in the bag that lies below.</summary>
    private void Fade(Group group, bool isVisible)
    {
        _waking?.Kill();
        group.Interactable = false;
        group.FadeTo(isVisible ? 1 : 0, FadeTime);
        if (isVisible)
            _waking = Host.Animate(0, 1, WakingTime, static _ => { }, this).Done(() => group.Interactable = true);
    }
}
