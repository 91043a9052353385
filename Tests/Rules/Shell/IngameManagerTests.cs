/*
 * Sends short series of hide, show, lock and unlock requests to an IngameManager and checks which
 * events it raises and what state it ends in. Each case carries its requests as a delegate; the
 * test registers its listeners, builds the manager on the same event bus, runs the delegate and
 * compares the events in order. Together the cases fix how the sources that hide the interface and
 * the count of locks affect each other.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.World.Cinematics;
using Xunit;
using static Quarrymoor.World.Cinematics.HideUISourceType;

namespace Quarrymoor.Rules.Shell;

/// <summary>
/// Who hid the interface, who brings it back, and when the player may act. "ui-" is the event that hides, "strips+" the one that shows the
/// strips.
/// </summary>
public sealed class IngameManagerTests
{
    /// <summary>
    /// Each row holds a label, the requests, the expected events in order, and then whether the
    /// interface is seen, is locked, and the camera may be moved.
    /// </summary>
    public static TheoryData<string, Action<IngameManager>, string, bool, bool, bool> Cases =>
        new()
        {
            // what happens                       requests                                                        events
            // seen  locked  camera
            {
                "one asks and takes it back",
                m =>
                {
                    m.HideUI(MAP, false);
                    m.ShowUI(MAP);
                },
                "ui- ui+",
                true,
                false,
                true
            },
            {
                "two ask, one is done",
                m =>
                {
                    // The second argument asks for strips. They go when MAP is done, but LEVELUP
                    // still hides the interface, so no "ui+" follows.
                    m.HideUI(MAP, true);
                    m.HideUI(LEVELUP, false);
                    m.ShowUI(MAP);
                },
                "strips+ ui- strips-",
                false,
                false,
                false
            },
            {
                "the same asks twice",
                m =>
                {
                    // A source is not counted: the second request only adds the strips, and one
                    // ShowUI ends both.
                    m.HideUI(POPUP, false);
                    m.HideUI(POPUP, true);
                    m.ShowUI(POPUP);
                },
                "ui- strips+ strips- ui+",
                true,
                false,
                true
            },
            { "who never asked", m => m.ShowUI(MAP), "", true, false, true },
            { "dragging leaves the camera", m => m.HideUI(DRAG_ACTION, false), "ui-", false, false, true },
            {
                "dragging in a story does not",
                m =>
                {
                    // Dragging alone leaves the camera free; as soon as another source hides the
                    // interface too, the camera is held. The interface is hidden already, so there
                    // is no second "ui-".
                    m.HideUI(DRAG_ACTION, false);
                    m.HideUI(TUTORIAL, false);
                },
                "ui-",
                false,
                false,
                false
            },
            {
                "the last unlock brings all back",
                m =>
                {
                    m.HideUI(MAP, false);
                    // Locks are counted, and only the first and the last change raise an event.
                    // The last unlock also drops what MAP asked for, hence "ui+" without a ShowUI.
                    m.LockUI();
                    m.LockUI();
                    m.UnlockUI(false);
                    m.UnlockUI(false);
                },
                "ui- lock+ lock- ui+",
                true,
                false,
                true
            },
            {
                "one unlock too many, then a lock",
                m =>
                {
                    // An unlock without a lock must not take the count below zero, or the lock
                    // after it would have no effect.
                    m.UnlockUI(false);
                    m.LockUI();
                },
                "lock+",
                true,
                true,
                true
            },
            {
                "forced open keeps it hidden",
                m =>
                {
                    m.HideUI(MAP, false);
                    m.LockUI();
                    m.LockUI();
                    // One forced unlock ends both locks at once, but unlike the last ordinary one
                    // it leaves MAP's request standing.
                    m.UnlockUI(true);
                },
                "ui- lock+ lock-",
                false,
                false,
                false
            },
        };

    [Theory, MemberData(nameof(Cases))]
    public void Requests(string what, Action<IngameManager> requests, string events, bool seen, bool locked, bool camera)
    {
        // Nothing dispatches queued events here, so what is expected must reach these listeners
        // while the requests run.
        var bus = new EventAggregator();
        var heard = new List<string>();
        bus.Register<OnCinematicsUIHideEvent>(e => heard.Add(e.IsUIVisible ? "ui+" : "ui-"));
        bus.Register<OnCinematicsUIStripesEvent>(e => heard.Add(e.IsStripesVisible ? "strips+" : "strips-"));
        bus.Register<ChangeCinematicsLockControlEvent>(e => heard.Add(e.IsControlLocked ? "lock+" : "lock-"));
        var manager = new IngameManager(bus);
        requests(manager);
        Assert.Equal(
            (events, seen, locked, camera),
            (string.Join(' ', heard), manager.IsUIVisible(), manager.IsLockUI, manager.CanControlCamera())
        );
        Assert.NotEmpty(what);
    }
}
