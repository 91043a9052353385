/*
 * Checks the two things a lesson relies on: the dialog that speaks, and the references that find
 * objects in the scene. Each test gets its own headless host with the built art and a location
 * play, and disposes of the host afterwards. The dialog test advances time by hand and reads
 * positions from the bubble; the lookup test lays out a small page of buttons and asks for them by
 * filter type and number.
 */
using System.Numerics;
using Quarrymoor.Art;
using Quarrymoor.Content.Builder;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Scenes.Location;
using Quarrymoor.Ui.Tutorial;
using Quarrymoor.World.Interface.References;
using Xunit;
using static Quarrymoor.Ui.Tutorial.TutorialDialogBehaviour;

namespace Quarrymoor.Scenes.Tutorial;

/// <summary>What lessons stand on: how they speak, and how they find what they speak of.</summary>
public sealed class LessonTests : IDisposable
{
    private readonly HeadlessHost _run = new() { ExpectsErrors = true };
    private readonly LocationPlay _play;

    public LessonTests()
    {
        ArtCatalogue.AddTo(_run.Host, ContentSources.Built);
        _play = new LocationPlay(_run.Host.Create("Test"), "gatehouseyard");
    }

    public void Dispose() => _run.Dispose();

    [Fact]
    public void ADialogComesSwitchesAndSaysThatItGoes()
    {
        int closed = 0;
        _play.Context.EventAggregator.Register<OnTutorialDialogClosedEvent>(_ => closed++);
        TutorialDialogBehaviour dialog = null!;
        _run.Host.Create("Lesson").AddCanvas("Lesson", 50, ui => dialog = ui.Part<TutorialDialogBehaviour>("Dialog", Place.Fill()));
        // The percentage (.5, .5) goes along with each call, but only CUSTOM_PERCENTAGE is
        // expected to use it; TOP_LEFT puts the bubble at its own fixed spot.
        void Say(string key, BubblePositionEnum position, float delay = 0) =>
            dialog.Init(ShowTypeEnum.DIALOG, [key], GraphicsAdditionalEnum.NONE, position, new(.5f), delay);
        RectTransform Bubble() => (RectTransform)dialog.Object.Find("bubble")!.Transform;

        Say("GUI306", BubblePositionEnum.TOP_LEFT, delay: 1);
        _run.Run(.8);
        // With a delay of 1 second the bubble is still hidden at .8 and visible at 1.4.
        Assert.False(Bubble().Object.Active);
        _run.Run(.6);
        _run.Shown("Map");
        Assert.Equal(new Vector2(120 + 250, 720 - 100 - 88), Bubble().Center);
        Say("GUI307", BubblePositionEnum.CUSTOM_PERCENTAGE);
        // Half of 1280 by 720 is (640, 360). No frame runs between Say and this check, so Init
        // without a delay must place the bubble at once.
        Assert.Equal(new Vector2(640, 360), Bubble().Center);
        _run.Run(.3);
        _run.Shown("Camp");
        dialog.Init(ShowTypeEnum.DIALOG, ["GUI306"], GraphicsAdditionalEnum.CAMERA_ZOOM, BubblePositionEnum.TOP_LEFT, default, 0);
        _run.Step();
        var (text, picture) = (_run.Shown("Map").Transform, _run.Shown("icons/lesson-zoom").Transform);
        Assert.True(Right(text) <= Right(picture) - ((RectTransform)picture).Width); // beside each other
        dialog.Close();
        _run.Run(.4);
        // The count covers the whole test: three Inits and one Close give 1, so replacing the text
        // of an open dialog must not announce a closing.
        Assert.Equal((1, false), (closed, dialog.Object.Active));
    }

    private static float Right(Transform of)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        ((RectTransform)of).GetCorners(corners);
        return corners[2].X;
    }

    /// <summary>
    /// Three copies of a button and one that is hidden: by number from the top and the left, or in the order of the tree.
    /// </summary>
    [Theory]
    [
        InlineData(InteractionFilterType.Custom, 0, "c"),
        InlineData(InteractionFilterType.Custom, 1, "a"),
        InlineData(InteractionFilterType.Custom, 5, "c")
    ]
    [
        InlineData(InteractionFilterType.CustomWithSiblingIndex, 1, "b"),
        InlineData(InteractionFilterType.CustomWithoutFallback, 5, null),
        InlineData(InteractionFilterType.CampFacilityCapacityBuildingMarker, 0, null)
    ]
    public void LessonsFindWhatTheySpeakOf(InteractionFilterType way, int number, string? found)
    {
        // By position the expected order is c, a, b, counted from 0: c has the smaller y, and a is
        // left of b. Number 5 is past the end and falls back to c under Custom, but gives null
        // under CustomWithoutFallback. By sibling index the order is a, b, c, so 1 is b. The
        // inactive button at (0, 0) must not be counted.
        _run.Host.Create("Page")
            .AddCanvas("Page", 0, ui =>
            {
                foreach (var (name, x, y) in new[] { ("a", 100, 300), ("b", 300, 300), ("c", 200, 100), ("hidden", 0, 0) })
                    ui.Part<Image>(name, Place.At(x, y, 50, 50)).Named("button").Object.Active = name != "hidden";
            });
        var target = new ReferencableTutorialObject(way, "", new("button"), number);
        Assert.Equal(found, target.GetReferencedObject(_play.Context)?.Name);
        // A tutorial reference that finds nothing answers null, as the cases above show, while a
        // scene reference to an unknown name throws.
        Assert.Throws<NullReferenceException>(() => new ReferencableSceneObject("nobody").GetValue());
    }
}
