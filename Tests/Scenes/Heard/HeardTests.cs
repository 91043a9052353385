/*
 * Runs places and screens without a window and checks what would be heard, in two ways: by the
 * clips of the sources that are playing, and by the loudest sample that reaches the listener.
 * xUnit builds the class anew for each test, so host, yard and peak start fresh each time. Time
 * passes only when a test runs the host, so each test asks for something, lets frames go by and
 * then looks. Tests that need another place build a host of their own and leave the shared one
 * standing still.
 */
using Quarrymoor.Art;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Sound;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Location;
using Quarrymoor.Ui.Speech;
using Quarrymoor.World.Location;
using Quarrymoor.World.Sound;
using Xunit;

namespace Quarrymoor.Scenes.Heard;

public sealed class HeardTests : IDisposable
{
    private readonly HeadlessHost _run = new();
    private readonly SceneObject _root;
    private readonly LocationPlay _play;
    private float _peak;

    public HeardTests()
    {
        ArtCatalogue.AddTo(_run.Host, TestContent.Folder);
        _root = _run.Host.Create("Game");
        _play = new(_root, TestContent.Yard);
        // Only ever raises the peak, so a reading means something only after PeakOf has set it
        // back to zero.
        _run.Host.Get<Sounds>().Listener = samples =>
        {
            foreach (float s in samples.Span)
                _peak = Math.Max(_peak, Math.Abs(s));
        };
    }

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// Matches the beginning of the clip's name and ignores volume: a source that plays at zero is
    /// counted, too.
    /// </summary>
    private List<Source> Playing(string clip) =>
        _run.Host.Root.AllBelow<Source>().FindAll(s => s.IsPlaying && s.Clip!.Name.StartsWith(clip));

    /// <summary>
    /// Moves the game on by that many seconds, so each call changes what the next one finds.
    /// </summary>
    private float PeakOf(double seconds)
    {
        _peak = 0;
        _run.Run(seconds);
        return _peak;
    }

    [Fact]
    public void APlaceHasItsTuneWhichLetsPeopleSpeakAndEndsWithIt()
    {
        _run.RunUntil(_play.Context.PopupManager.IsVisible<SpeechPopupBehaviour>);
        _run.RunUntil(() => Playing("music-gatehouseyard").Count == 1 && Playing("air-gatehouseyard").Count == 1);
        // Leaves the tune time to sink to .4, where it stays while somebody speaks.
        _run.Run(1.5);
        Assert.Equal(.4f, Playing("music-gatehouseyard")[0].Volume, .001f);
        _play.HearOut(_run);
        _run.Run(1);
        Assert.Equal(1, Playing("music-gatehouseyard")[0].Volume, .001f);
        Assert.InRange(PeakOf(3), .05f, .5f);
        _play.View.Object.Destroy();
        _run.Run(.5);
        // Exactly zero, not just quiet: with the place gone, neither tune nor air may leave a
        // single sample.
        Assert.Equal(0, PeakOf(.5));
    }

    /// <summary>The camera hangs high above everything.</summary>
    [Fact]
    public void WhatBreaksIsHeardAboveTheTuneAndBothSwitchesWorkAtOnce()
    {
        _play.HearOut(_run);
        _run.Host.Create("Switches").Add<SoundManagerBehaviour>();
        _play.Context.SettingsManager.SetMusic(false);
        // PeakOf runs a whole second at each try, but only once the air plays. A second below .1
        // makes sure that the .3 asked for further down comes from the stone.
        _run.RunUntil(() => Playing("air-gatehouseyard").Count > 0 && PeakOf(1) < .1f); // what greets the player may still be read
        _play.Tile("stone5x1").GetLevelComponentDiggable().Dig();
        _run.RunUntil(() => Playing("stone-breaks").Count > 0);
        Assert.InRange(PeakOf(.5), .3f, .9f);
        _play.Context.SettingsManager.SetSound(false);
        // The music is off already, so without the effects nothing may be left. PeakOf forgets
        // what was heard during these two steps.
        _run.Step(2);
        Assert.Equal(0, PeakOf(.5));
        _play.Context.SettingsManager.SetSound(true);
        Assert.True(PeakOf(.5) > 0);
        _play.Context.SoundManager.SetAdOverlayMute(true);
        _run.Step(2);
        // The tuple is filled from left to right: the flags are read after the silent half second,
        // and show that this mute leaves the player's own two settings as they were.
        Assert.Equal((0f, true, false), (PeakOf(.5), _play.Context.SoundManager.FxEnabled, _play.Context.SoundManager.MusicEnabled));
    }

    [Fact]
    public void OnlyTheLastScreenIsHeardHoweverFastTheyChange()
    {
        var sounds = _play.Context.SoundManager;
        sounds.PlayMapScreen();
        sounds.PlayCampScreen();
        _run.RunUntil(() => Playing("music-camp").Count > 0);
        _run.Run(1);
        Assert.Empty(Playing("music-map"));
        for (int i = 0; i < 2; i++)
        {
            sounds.PlayMapScreen();
            _run.RunUntil(() => Playing("music-map").Count > 0);
            sounds.PlayCampScreen();
            // Long enough for the map's tune, which was really playing this time, to be gone.
            _run.Run(6);
        }
        Assert.Empty(Playing("music-map"));
        Assert.Single(Playing("music-camp"));
        // The camp was asked for three times by now, yet only one object may carry its sounds.
        Assert.Single(_run.Host.Root.Children, o => o.Name == "ScreenSounds-camp");
    }

    [Fact]
    public void ASoundThatWasMissingIsLookedForAtTheNextVisit()
    {
        SoundEvent? there = null;
        // The lambda holds the variable, not its value: it answers null until the test fills it
        // in, and the second visit finds the sound only if the first miss was not kept.
        _run.Host.Get<Assets>().Add<SoundEvent>(address => address == "late.asset" ? there : null);
        var sounds = _play.Context.SoundManager;
        sounds.PlayInGameScreen("late.asset", "sound-music/music_map.asset");
        _run.RunUntil(() => Playing("music-map").Count > 0);
        there = _run.Host.Get<Assets>().Get<SoundEvent>("sounds-ambients/camp.asset");
        sounds.PlayInGameScreen("late.asset", "sound-music/music_map.asset");
        _run.RunUntil(() => Playing("air-camp").Count > 0);
    }

    /// <summary>
    /// Scripts let the fire burn, put the air and the tune lower and play another one: so it sounds, and so it does at the next visit.
    /// What ends by itself is heard as often as its row says, and nobody remembers it.
    /// </summary>
    [Fact]
    public void APlaceSoundsAsItWasLeft()
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var root = run.Host.Create("Game");
        var play = new LocationPlay(root, TestContent.MovingRoom);
        // Takes clips named in three parts and writes the middle one with its volume, sorted:
        // "music-kilns-body" at .3 becomes "kilns 0.3". What has faded to zero is left out, and
        // air and tune of one name at one volume make a single entry.
        string Heard() =>
            string.Join(
                ", ",
                run.Host.Root.AllBelow<Source>()
                    .Where(static s => s.IsPlaying && s.Volume > 0 && s.Clip!.Name.Split('-') is ["air" or "music", _, "body"])
                    .Select(static s => $"{s.Clip!.Name.Split('-')[1]} {s.Volume:0.#}")
                    .Distinct()
                    .Order()
            );
        // Begins the action in the view's queue, as JSON in a definition, and does not wait for
        // it. The view is a parameter because the second visit has another one.
        void Change(LocationInitializerManagerBehaviour view, ActionSoundTypeEnum type, string sound, float volume = 0)
        {
            var wanted = ActionSoundPayload.Create();
            (wanted.ActionSoundTypeRaw, wanted.Volume) = ((int)type, volume);
            wanted.AddSoundAssetId(new(sound));
            view.QueueManager.Begin([
                new LocationActionSound(
                    view.ActionParameters with
                    {
                        ActionDefinition = new() { Id = "any", PayloadRaw = Json.Write(wanted) },
                    }
                ),
            ]);
        }
        run.RunUntil(() => Heard() == "puzzle 1");
        Change(play.View, ActionSoundTypeEnum.SoundPlay, "rush");
        run.RunUntil(() => Heard().Contains("water"));
        double begun = run.Host.Get<Sounds>().Time;
        run.RunUntil(() => !Heard().Contains("water"), 15);
        // Two rounds of five seconds make ten; a single one would end near five, a third would go
        // on to fifteen.
        Assert.InRange(run.Host.Get<Sounds>().Time - begun, 9.5, 11); // five seconds each
        Change(play.View, ActionSoundTypeEnum.SoundPlay, "fire");
        Change(play.View, ActionSoundTypeEnum.SoundSetVolume, "air", .5f);
        Change(play.View, ActionSoundTypeEnum.MusicSwitch, "other");
        Change(play.View, ActionSoundTypeEnum.MusicSetVolume, "other", .3f);
        // The fire is at 1 although its payload said 0, so starting a sound does not take its
        // volume from there. The .3 belongs to the new tune, the .5 to the air.
        run.RunUntil(() => Heard() == "fire 1, kilns 0.3, puzzle 0.5");

        play.View.Object.Destroy();
        run.Run(.5);
        Assert.Equal("", Heard());
        var again = root.Add("Again").Add<LocationInitializerManagerBehaviour>();
        // The whole text must match, so the water, which ended by itself, may not come back.
        run.RunUntil(() => Heard() == "fire 1, kilns 0.3, puzzle 0.5");
        Change(again, ActionSoundTypeEnum.SoundStop, "fire");
        Change(again, ActionSoundTypeEnum.MusicStop, "other");
        // Stopping the second tune does not bring back the first; the air keeps its lowered
        // volume.
        run.RunUntil(() => Heard() == "puzzle 0.5");
    }

    /// <summary>Over the planks behind the entrance, then to the grass.</summary>
    [Fact]
    public void StepsSoundLikeTheGround()
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Game"), TestContent.Moor, entrance: "in");
        var heard = new List<string>();
        run.Host.Get<Sounds>().Listener = _ =>
            heard.AddRange(
                run.Host.Root.AllBelow<Source>()
                    .Where(s => s.IsPlaying && s.Clip!.Name.StartsWith("step-"))
                    .Select(s => s.Clip!.Name[5..^2])
                    .Except(heard)
            );
        run.RunUntil(() => heard.Contains("wood"));
        run.RunUntil(() => play.Player.GetLevelComponentMovable().GetTilePosition() is { X: 4, Z: 1 });
        run.Run(1);
        // the first steps may fall while their sound is still being read
        for (int walk = 0; !heard.Contains("grass") && walk < 50; walk++)
        {
            // The row goes 1, 2, 3, 4 and back to 1, so each tap has a new goal and the player has
            // to walk.
            run.Tap(play.OnScreen(1, 1 + walk % 4));
            run.Run(3);
        }
        Assert.Contains("grass", heard);
    }

    [Fact]
    public void WhatIsPushedGrindsUntilItStands()
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Game"), TestContent.StoneRoom);
        run.RunUntil(() => play.View.IsLocationInitialized());
        bool Sounds(string clip) => run.Host.Root.AllBelow<Source>().Exists(s => s.IsPlaying && s.Clip!.Name.StartsWith(clip));
        var (block, mirror) = (play.Tile("moves").GetLevelComponentDraggable(), play.Tile("turns").GetLevelComponentRotatable());
        block.SoundStartPushDrag();
        run.RunUntil(() => Sounds("drag"));
        // Without a stop the grinding must go on, however long the push takes.
        run.Run(5);
        Assert.True(Sounds("drag"));
        block.SoundStopDrag();
        mirror.SoundStartRotation();
        run.RunUntil(() => Sounds("turn"));
        // By the time the turning is heard, the drag that was stopped just before must have ended.
        Assert.False(Sounds("drag"));
        mirror.SoundStopRotation();
        run.Run(1);
        Assert.False(Sounds("turn"));
    }
}
