/*
 * Checks small helpers, each apart from the others: layout of backgrounds, rows and labels,
 * references to objects and types, reasons for hiding, shader state, turning along the grid and
 * the arguments and exit code of the program. A fresh headless host is made for each test and
 * disposed after it. Where a layout depends on a frame, the test steps the host before it
 * measures; where it does not step, the helper has to work at once.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;
using Quarrymoor.World;
using Quarrymoor.World.Interface;
using Quarrymoor.World.Interface.References;
using Quarrymoor.World.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Interface;

/// <summary>Small helpers for things of the screen.</summary>
public sealed class HelperTests : IDisposable
{
    private static readonly TextStyle Style = new(Face.Medium, 20, Vector4.One);

    private readonly HeadlessHost _run = new();

    public void Dispose() => _run.Dispose();

    /// <summary>A tall screen with a notch above and a bar below, 1.5 pixels to the unit.</summary>
    [Theory, InlineData(true, -66.667f, 93.333f), InlineData(false, 0, 0)]
    public void ABackgroundReachesTheEdgesOfTheScreen(bool reverts, float bottom, float top)
    {
        var application = _run.Host.Get<Application>();
        application.Resize(new(1080, 2340), fullScreen: true);
        // In pixels 100 lie below the safe area and 2340 - 100 - 2100 = 140 above it. Divided by
        // 1.5 that is 66.667 down and 93.333 up, which the background must reach beyond its panel.
        application.SafeArea = new(0, 100, 1080, 2100);
        RectTransform panel = null!;
        _run.Host.Root.AddCanvas("Screen", 0, ui =>
        {
            ui.Object.Add<CanvasScaleFactor>();
            panel = ui.Box("Background", Place.Fill());
        });
        // No step follows, so the offsets must be right as soon as this is added. Without
        // reverting they stay at zero, as Place.Fill left them.
        panel.Object.Add<UISafeAreaReverter>(r => r.RevertTop = r.RevertBottom = reverts);
        Assert.Equal(0, Vector2.Distance(new(0, bottom), panel.OffsetMin), .01f);
        Assert.Equal(0, Vector2.Distance(new(0, top), panel.OffsetMax), .01f);
    }

    [Fact]
    public void ARowStaysInTheMiddleOfAWindowThatIsTurned()
    {
        RectTransform one = null!;
        _run.Host.Root.AddCanvas("Page", 0, ui =>
            ui.Row(Place.Fill(), 0, row => one = row.Box("One", Place.At(0, 0, 100, 40)), static r => r.Align = Align.Center)
        );
        foreach (var size in new Vector2[] { new(1280, 720), new(720, 1280), new(1920, 1080) })
        {
            _run.Host.Get<Application>().Resize(size, false);
            // The row is laid out anew in a step. The box must then stand at half the new size,
            // such as (360, 640) for the window of 720 by 1280.
            _run.Step();
            Assert.Equal(0, Vector2.Distance(size / 2, one.Center), .5f);
        }
    }

    [Fact]
    public void ALabelIsAsLargeAsItsText()
    {
        Label label = null!;
        RectTransform next = null!;
        _run.Host.Root.AddCanvas("Page", 0, ui => ui.Row(Place.At(0, 0, 900, 40), 10, row =>
            {
                // The frame starts with no width and takes that of its label through the Stack, so
                // the row can place the next box behind it.
                row.Box("Frame", Place.At(0, 0, 0, 0), frame => label = frame.Label("one", Style, Place.At(0, 0, 10, 10)))
                    .Object.Add<Stack>(static s => s.FitsWidth = true);
                next = row.Box("Next", Place.At(0, 0, 10, 10));
            }));
        _run.Step();
        // This sizes the label at once, which is why no step comes before the check. Wanted with
        // the largest float is the size of the text when no width limits it.
        label.SetTextAutoSize("one two");
        Assert.Equal(label.Wanted(float.MaxValue), label.Rect.Size);
        label.Text = "one two three four"; // and from now on by itself
        _run.Step(2);
        Assert.Equal(label.Wanted(float.MaxValue), label.Rect.Size);
        // The next box begins after the label's width and the row's gap of 10.
        Assert.Equal(label.Rect.Width + 10, next.AnchoredPosition.X, .01f);
    }

    [Fact]
    public void WhatIsNamedIsFoundAlsoWhereNobodyHasSeenIt()
    {
        var reference = new ReferencableSceneObject();
        // A reference that was never set gives null, while one whose object is gone throws, as the
        // end of this test shows.
        Assert.Null(reference.GetValue());
        // The chest lies below an object that is switched off, so it is never active itself and
        // must be found all the same.
        var hidden = _run.Host.Root.Add("Cellar", static o => o.Active = false).Add("Chest");
        var (chest, lid) = (
            hidden.Add<ReferencableBehaviour>(static r => r.ReferenceGuid = "chest"),
            _run.Host.Create("Lid").Add<ReferencableBehaviour>()
        );
        reference.SetValue(chest);
        Assert.Equal((hidden, "Chest"), (reference.GetValue(), reference.SavedName));
        reference.SetValue(lid);
        // The lid was given no GUID of its own, so one is made when it is set: 36 characters, 32
        // digits and 4 hyphens.
        Assert.Equal((lid.Object, 36), (reference.GetValue(), reference.ReferenceGuid.Length));
        // Now only the GUID and name are known, and the object is destroyed before it is looked
        // up. The message must carry both, so that one can tell what is missing.
        reference.SetValue("chest", "Chest");
        hidden.Destroy();
        Assert.Contains("Reference GUID=chest Name=Chest", Assert.Throws<NullReferenceException>(() => reference.GetValue()).Message);
        reference.ClearValue();
        Assert.False(reference.HasValue);
        // Unlike GetValue, GetValues throws on an empty reference.
        Assert.Throws<NullReferenceException>(() => reference.GetValues());
    }

    [Fact]
    public void TypesAreNamedInData()
    {
        ReferencablePopup popup = typeof(ServerErrorPopupBehaviour);
        Assert.Equal(typeof(ServerErrorPopupBehaviour), (Type?)new ReferencablePopup(popup.PopupType));
        // A type name that leads nowhere gives null and not an exception, and so does a reference
        // that is null itself.
        Assert.Null((Type?)new ReferencableEvent("Quarrymoor.World.Nothing, Quarrymoor.World"));
        Assert.Null((Type?)(ReferencableEvent?)null);
    }

    [Fact]
    public void ThingsAreHiddenWhileThereIsAReason()
    {
        var thing = _run.Host.Create("Thing");
        thing.SetActive(false, "rain");
        thing.SetActive(false, "night");
        // This takes away one of two reasons, and the thing stays hidden because of the other.
        thing.SetActive(true, "rain");
        Assert.False(thing.Active);
        thing.SetActiveAndRemoveAllReasons(true);
        thing.SetActive(true, "rain");
        Assert.True(thing.Active); // the night is forgotten
    }

    [Fact]
    public void OnlyWhatIsSeenOfAThingIsAtWork()
    {
        // Both renderers share this material. Turning the state on must give the wheel a material
        // of its own, or the hidden renderer and the shared one would read 1 as well.
        Material shared = new("plain");
        var thing = _run.Host.Create("Thing");
        thing.Add("Wheel", o => o.Add<MeshRenderer>(r => r.Material = shared)).Add("Axle");
        thing.Add("Cellar", o =>
        {
            o.Active = false;
            o.Add<MeshRenderer>(r => r.Material = shared);
        });
        thing.TurnOnShaderActiveState(true);
        Assert.Equal(
            [1, 0, 0],
            thing
                .AllBelow<MeshRenderer>(inactive: true)
                .Select(static r => r.Material)
                .Append(shared)
                .Select(static m => m[Constants.SHADER_ACTIVE_STATE_ID].X)
        );
        var all = new List<SceneObject>();
        // Children come before the next sibling, hidden ones are included and the thing itself is
        // not.
        thing.GetChildRecursive(all);
        Assert.Equal(["Wheel", "Axle", "Cellar"], all.Select(static o => o.Name));
    }

    /// <summary>
    /// The longer axis decides, so (3, -1) looks along X at 90 degrees. With (0, 0) there is no
    /// direction and the yaw stays as it was.
    /// </summary>
    [Theory, InlineData(3, -1, 90), InlineData(-1, 0, 270), InlineData(0, 2, 0), InlineData(0, -2, 180), InlineData(0, 0, 45)]
    public void ThingsLookAlongTheGrid(int x, int y, float yaw)
    {
        var thing = _run.Host.Create("Thing");
        // A start at 45 shows that the new yaw replaces the old one and is not added to it.
        thing.Transform.Euler = new(0, 45, 0);
        thing.Transform.RotateActionableObject(x, y);
        Assert.Equal(yaw, thing.Transform.Euler.Y, .01f);
    }

    [Fact]
    public void TheProgramKnowsWhatItWasToldAndHowItEnded()
    {
        var application = _run.Host.Get<Application>();
        // The word after "--at" is its value. "--workshop" comes last and has none, which gives an
        // empty text, while "--tour" was not passed and gives null.
        application.Arguments = ["--at", "yard", "--workshop"];
        Assert.Equal(
            ("yard", "", null, true),
            (
                AppUtils.GetCommandLineArg("--at"),
                AppUtils.GetCommandLineArg("--workshop"),
                AppUtils.GetCommandLineArg("--tour"),
                AppUtils.HasCommandLineArg("--workshop")
            )
        );
        AppUtils.ExitApplication(3);
        // A second exit must not overwrite the result of the first, so 3 remains.
        AppUtils.ExitApplication();
        Assert.Equal((true, 3), (application.Quitting, application.Result));
    }
}
