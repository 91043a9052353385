/*
 * Describes the looks of popups, curtains, cards and dialogs as lists of states for States.Set.
 * The first entry is where States begins when it is enabled. A moving state names the resting one
 * that follows its clip, so code plays "PopupOpen" and the thing settles in "Open" by itself. Keys
 * are pairs of seconds and value.
 */
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Engine.Motion;

/// <summary>States that many things share.</summary>
public static class StateSets
{
    private static Track Alpha(params (float, float)[] keys) => new("", Moved.Alpha, new Curve(keys));

    private static Track Scale(params (float, float)[] keys) => new("", Moved.Scale, new Curve(keys));

    /// <summary>
    /// These must stand above the lists: static fields are filled in the order of the text, and a
    /// list built earlier would hold null clips.
    /// </summary>
    private static readonly Clip Hidden = new("hidden", 0, [Alpha((0, 0))]),
        Shown = new("shown", 0, [Alpha((0, 1))]);

    /// <summary>A popup hides itself when it has come to "Close".</summary>
    public static readonly IReadOnlyList<State> Popup =
    [
        new("Close", Hidden),
        new("PopupOpen", new Clip("open", .25f, [Scale((0, .85f), (.16f, 1.03f), (.25f, 1)), Alpha((0, 0), (.12f, 1), (.25f, 1))]), "Open"),
        new("Open", Shown, Tag: "Idle"),
        new("PopupClose", new Clip("close", .15f, [Scale((0, 1), (.15f, .92f)), Alpha((0, 1), (.15f, 0))]), "Close"),
    ];

    /// <summary>For what fills the whole window: its edges are never seen.</summary>
    public static readonly IReadOnlyList<State> Curtain =
    [
        new("Close", Hidden),
        new("PopupOpen", new Clip("open", .25f, [Alpha((0, 0), (.25f, 1))]), "Open"),
        new("Open", Shown, Tag: "Idle"),
        new("PopupClose", new Clip("close", .3f, [Alpha((0, 1), (.3f, 0))]), "Close"),
    ];

    /// <summary>
    /// Begins visible, unlike the popup. FadeIn adds -16 to the resting Y and lets that run out to
    /// 0, so the card ends exactly where its layout put it.
    /// </summary>
    public static readonly IReadOnlyList<State> Card =
    [
        new("Reset", Shown, Tag: "Idle"),
        new("FadeIn", new Clip("in", .2f, [Alpha((0, 0), (.2f, 1)), new("", Moved.Y, new Curve((0, -16), (.2f, 0)))]), "Shown"),
        new("Shown", Shown, Tag: "Idle"),
        new("FadeOut", new Clip("out", .15f, [Alpha((0, 1), (.15f, 0))]), "Hidden"),
        new("Hidden", Hidden, Tag: "Idle"),
    ];

    /// <summary>
    /// DialogSwitch dips to .3 halfway and returns to "Open", so the content can change without the
    /// dialog closing.
    /// </summary>
    public static readonly IReadOnlyList<State> Dialog =
    [
        new("Close", Hidden),
        new("DialogOpen", new Clip("open", .2f, [Alpha((0, 0), (.12f, 1), (.2f, 1)), Scale((0, .8f), (.14f, 1.03f), (.2f, 1))]), "Open"),
        new("Open", Shown, Tag: "Idle"),
        new("DialogSwitch", new Clip("switch", .16f, [Alpha((0, 1), (.08f, .3f), (.16f, 1))]), "Open"),
        new("DialogClose", new Clip("close", .15f, [Alpha((0, 1), (.15f, 0))]), "Close"),
    ];
}
