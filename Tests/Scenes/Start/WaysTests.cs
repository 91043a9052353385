/*
 * Checks loading, popups, fades, pictures and cleanup through the presentation context of a
 * LocationPlay that stands in the yard. The constructor builds host and location anew for each
 * test case, waits until the location is ready and empties the list of sent commands; the tests
 * then call the context, let frames pass and read what was sent, shown or logged.
 * GhostsAreForTesters builds a second host of its own, because its start argument has to be there
 * before the location is.
 */
using Quarrymoor.Art;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Location;
using Quarrymoor.World;
using Quarrymoor.World.Cinematics;
using Quarrymoor.World.Input;
using Quarrymoor.World.Location;
using Quarrymoor.World.Pictures;
using Quarrymoor.World.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Start;

/// <summary>What the presentation context and its managers promise, over one standing location and without a backend.</summary>
public sealed class WaysTests : IDisposable
{
    /// <summary>
    /// Some tests here provoke errors on purpose and look for them in Errors afterwards.
    /// </summary>
    private readonly HeadlessHost _run = new() { ExpectsErrors = true };
    private readonly SceneObject _root;
    private readonly LocationPlay _play;

    public WaysTests()
    {
        ArtCatalogue.AddTo(_run.Host, TestContent.Folder);
        _play = new(_root = _run.Host.Create("Test"), TestContent.Yard);
        // What the location says and sends while it starts must be over before Sent is cleared;
        // otherwise a test would find commands it did not cause.
        _run.RunUntil(_play.View.IsLocationInitialized, 5);
        _play.HearOut(_run);
        _play.Sent.Clear();
    }

    public void Dispose() => _run.Dispose();

    /// <summary>Only the puzzle itself is closed, wherever the player was last; also when its time ends on the way there.</summary>
    [Theory]
    [InlineData(TestContent.Yard, 0, "Location:Visit")]
    [InlineData(TestContent.Moor, 0, "")]
    [InlineData(TestContent.Moor, .1, "")]
    [InlineData(TestContent.Moor, 60, "Location:Visit")]
    public void APuzzleThatIsOverLeadsToTheCamp(string location, double secondsLeft, string sent)
    {
        // Stays empty unless the camp scene is really asked for, since the registered scene does
        // nothing but set it.
        string camp = "";
        _run.Host.Get<SceneList>().Register("CampScene", _ => camp = "camp");
        // The definitions have to be loaded first: the puzzle location is added to the very list
        // they hand out, which the cast to List relies on.
        _play.Model.LoadDefinitionDatabase("2", Path.Combine(TestContent.Folder, "data.sqlite"));
        ((List<DailyPuzzleChallengeLocationDefinition>)_play.Model.Definitions.Get<DailyPuzzleChallengeLocationDefinition>()).Add(
            new()
            {
                IdRaw = 1,
                DailyPuzzleChallengeIdRaw = 7,
                LocationIdRaw = TestContent.Moor,
            }
        );
        ((DailyPuzzleChallengesModel)_play.Model.DailyPuzzleChallengesModelReadOnly).AddDailyPuzzleChallenge(
            new() { ChallengeDefinitionId = new(7), ExpireAt = _play.Context.ServerTime.AddSeconds(secondsLeft) }
        );
        // With .1 seconds left the puzzle is still open after this one frame and runs out during
        // the three seconds of the journey. With 0 it is over before the journey starts.
        _run.Step();
        _play.Context.LoadLocation(new(location));
        _run.Run(3);
        // The visits are joined rather than looked up, so a second visit would give a doubled text
        // and fail.
        Assert.Equal(sent, string.Concat(_play.Sent.Where(s => s == "Location:Visit")));
        Assert.Equal(sent == "" ? "camp" : "", camp);
        Assert.Equal(sent != "", _play.Context.PopupManager.IsVisible<LoadingPopupBehaviour>()); // nobody answers the visit here
    }

    [Fact]
    public void OnlyTheLatestJourneyBegins()
    {
        _root.Add<InputManagerBehaviour>();
        string begun = "";
        // Each journey carries the action that begins it. After .1 seconds the first has not
        // begun, and the second takes its place; had the first action survived, "first" would turn
        // up in the text as well.
        _play.Context.PopupManager.Open(new Journey(LoadingPopupBehaviour.LoadingType.InitialLoading, () => begun += "first"));
        _run.Run(.1);
        _play.Context.PopupManager.Open(new Journey(LoadingPopupBehaviour.LoadingType.BetweenScreens, () => begun += "second"));
        _run.Press(Key.Escape); // no way back in the middle
        Assert.Equal("", begun);
        _run.Run(.3);
        Assert.Equal("second", begun);
    }

    [Fact]
    public void NobodySetsOutForAScreenThatDoesNotExist()
    {
        // No scene of that name is registered in this host. The call has to log that and must not
        // leave a loading popup standing, which nothing would close.
        _play.Context.LoadCharacterCreation();
        Assert.False(_play.Context.PopupManager.IsAnyVisibleInstance());
        Assert.Contains(_run.Errors, e => e.Contains("no such scene", StringComparison.Ordinal));
    }

    /// <summary>Each fade answers once: when it ends, or when another takes its place, also one that is asked for in that answer.</summary>
    [Fact]
    public void EveryFadeIsAnswered()
    {
        string answers = "";
        void Fade(float time, Action answer) =>
            _play.Context.EventAggregator.Trigger(
                new CinematicsFadeBehaviour.OnCinematicsFadeEvent(
                    ActionPayloadCameraFade.CameraFadeTypeEnum.FADE_IN,
                    false,
                    time,
                    default,
                    default,
                    EaseTypeEnum.Linear,
                    answer
                )
            );
        // The first fade is replaced after .2 of its 1 second, so "a" is answered early. That
        // answer asks for a third fade, which in turn replaces the second, so "b" follows before
        // any frame has passed. Only the third runs its .5 seconds to the end and adds "c".
        Fade(1, () =>
        {
            answers += "a";
            Fade(.5f, () => answers += "c");
        });
        _run.Run(.2);
        Fade(1, () => answers += "b");
        Assert.Equal("ab", answers);
        _run.Run(2);
        Assert.Equal("abc", answers);
    }

    /// <summary>An image shows what it was asked for last, however long that takes, and something for what has no picture.</summary>
    [Fact]
    public void TheLatestPictureStays()
    {
        var assets = _run.Host.Get<Assets>();
        var wait = new ManualResetEventSlim();
        // The loader blocks until the event is set, which keeps this picture unfinished for as
        // long as the test needs. It cannot run on the thread that steps the host, or the first
        // Ask would never return.
        assets.Add("Sprites/Flags/slow", () =>
        {
            wait.Wait();
            return assets.Get<Picture>("icons/map");
        });
        Image image = null!;
        _root.AddCanvas("Pictures", 0, ui => image = ui.Image("icons/bag", Place.Fill()));
        var pictures = _play.Context.AssetManager;
        void Ask(AssetSpritePath path)
        {
            _run.Host.Continuations.Post(_ => pictures.SetCatalogSpriteAsync(image, path), null); // in a frame, as the game does
            _run.Step();
        }
        Ask(pictures.GetFlagSpritePath("slow"));
        Assert.Equal(pictures.TransparentSprite, image.Picture);
        // The second request names a picture that does not exist, with the placeholder to fall
        // back on. It finishes while the first is still held up.
        Ask(new AssetSpritePath("nobody drew it", Constants.FLAG_SPRITE_PLACEHOLDER));
        _run.RunUntil(() => image.Picture != pictures.TransparentSprite);
        // Now the older request may finish. Getting the slow picture here makes sure it is loaded,
        // and the three frames give its late result the chance to overwrite the image, which it
        // must not do.
        wait.Set();
        assets.Get<Picture>("Sprites/Flags/slow");
        _run.Step(3);
        Assert.Equal(assets.Get<Picture>(Constants.FLAG_SPRITE_PLACEHOLDER), image.Picture);
        pictures.SetItemVoSpriteUI(image, new ItemVO(ItemType.EventPass, 1, 1));
        _run.RunUntil(() => image.Picture == pictures.ErrorSprite);
    }

    /// <summary>Whoever only looks at the game of another player leaves even that as it is.</summary>
    [Theory, InlineData("", false), InlineData("thornkt7://open/impersonate/token", true)]
    public void GhostsAreForTesters(string link, bool stays)
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        // Has to be set before the LocationPlay is created, as the start of the location decides
        // whether the ghost walk is switched off.
        run.Host.Get<Application>().Arguments = [link];
        var play = new LocationPlay(run.Host.Create("Test"), TestContent.Yard, static l =>
            l.GetPlayerActorModelReadOnly()!.SessionData.IsGhostWalkEnabled = true
        );
        run.RunUntil(play.View.IsLocationInitialized, 5);
        run.Step(2);
        Assert.Equal(stays, play.Location.GetPlayerActorModelReadOnly()!.SessionData.IsGhostWalkEnabled);
        Assert.Equal(!stays, play.Sent.Contains("Location:DisableGhostWalk"));
    }

    private sealed class Ending(Action end) : IDisposable
    {
        public void Dispose() => end();
    }

    private sealed class Failing : IDisposable
    {
        public void Dispose() => throw new InvalidOperationException("stuck");
    }

    [Fact]
    public void WhoeverFailsAtTheEndKeepsNobody()
    {
        bool ended = false;
        // Both are handed to the context, which disposes of them once its root is destroyed. The
        // exception has to end up in Errors, not in Step, and must not keep the other from being
        // ended.
        _play.Context.Add(new Failing());
        _play.Context.Add(new Ending(() => ended = true));
        _root.Destroy();
        _run.Step(2);
        Assert.True(ended);
        Assert.Contains(_run.Errors, e => e.Contains("stuck", StringComparison.Ordinal));
    }
}
