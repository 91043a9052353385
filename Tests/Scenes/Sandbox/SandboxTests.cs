/*
 * Plays the sandbox without a window and checks what taps, drags and panel widgets do to its
 * people, door, camera, light and levels. The constructor starts the sandbox and waits for the
 * first level, so a test begins with a loaded world and a hidden loading canvas. Tests act through
 * the host by tapping labels or projected world points, let time run, and then read the state of
 * the scene. Time has to run between an input and its check wherever the effect takes frames to
 * arrive. Tests that change the level look up the world again through Master, since the old one is
 * replaced.
 */
using System.Numerics;
using Quarrymoor.Art;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Game.Sandbox;
using Quarrymoor.Game.Sandbox.Panels;
using Quarrymoor.Game.Sandbox.Widgets;
using Quarrymoor.Game.Sandbox.World;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.World.Light;
using Xunit;

namespace Quarrymoor.Scenes.Sandbox;

public sealed class SandboxTests : IDisposable
{
    private readonly HeadlessHost _run = new();

    /// <summary>
    /// xUnit makes a new instance for each test case, so every case starts its own host here and
    /// Dispose ends it; no state passes from one test to the next through the host.
    /// </summary>
    public SandboxTests()
    {
        ArtCatalogue.AddTo(_run.Host, TestContent.Folder);
        SandboxScenes.Begin(_run.Host, new DataFolder(Path.GetTempPath()));
        // The property pattern is also false while Master is still null, so the wait can begin
        // before the handler exists.
        _run.RunUntil(() => Master is { WorldScene: not null, LoadingCanvas.Object.Active: false }, 20);
    }

    public void Dispose() => _run.Dispose();

    private T First<T>()
        where T : class => _run.Host.FindFirst<T>()!;

    /// <summary>
    /// Looked up anew at each use, so it can be asked inside a wait, before there is anything to
    /// find.
    /// </summary>
    private MasterSceneHandler Master => First<MasterSceneHandler>();

    /// <summary>
    /// Finds a window by the name of its object. An unknown name gives null, since the exclamation
    /// mark only quiets the compiler, and the test then breaks where the window is first used.
    /// </summary>
    private UICommonModuleHandler Window(string name) =>
        First<UILogic_Param_Handler>().Runtime_DebugModules.Find(m => m!.Object.Name == name)!;

    /// <summary>
    /// Projects a world point through the main camera and taps there. The projection is made once,
    /// before the first tap, so two taps fall on the same pixel even if the view moves between
    /// them.
    /// </summary>
    private void TapAt(Vector3 point, int times = 1)
    {
        var at = _run.Host.Get<Cameras>().Main!.ToScreen(point);
        for (int i = 0; i < times; i++)
            _run.Tap(new Vector2(at.X, at.Y));
    }

    [Fact]
    public void SomebodyIsChosenAndLedRoundTheWallAndThroughTheDoor()
    {
        var surveyor = _run.Host.Root.AllBelow<NPCCharacter>().Find(c => c.Object.Name == "Surveyor")!;
        TapAt(surveyor.Transform.Position + Vector3.UnitY * .7f);
        _run.Run(.6);
        Assert.Same(surveyor, First<PlayerController>().PlayerControlParams.SingleEntitySelection);
        TapAt(new(2, 0, 2));
        _run.Run(.7);
        // One tap on the ground makes the character walk, seen by its speed. The double tap that
        // follows makes it run, seen by its animation.
        Assert.InRange(surveyor.CharacterBehaviorParams.NavigationAgentVelocityMagnitude, 1, 2.6);
        TapAt(new(11, 0, 2), times: 2);
        _run.RunUntil(() => surveyor.CharacterAbilityParams.RunAnimation.HaveAnimationState);
        // The flag drops once there is no path left to follow; only then is the cell compared with
        // the tapped point, where x 11 and z 2 give (11, 2).
        _run.RunUntil(() => !surveyor.CharacterBehaviorParams.NeedCheck_NavigationAgent, 10);
        Assert.Equal((11, 2), Space.Cell(surveyor.Transform.Position));

        var door = First<EntityDoor>();
        // The same tap is made twice: the first must open the door, the second must close it.
        foreach (bool opens in new[] { true, false })
        {
            TapAt(door.Transform.Position + Vector3.UnitY * .6f);
            _run.Run(1);
            Assert.Equal(opens, door.IsOpen);
        }
    }

    [Fact]
    public void TheDoorOpensForWhoeverStandsBeforeIt()
    {
        var (door, surveyor) = (First<EntityDoor>(), _run.Host.Root.AllBelow<NPCCharacter>().Find(c => c.Object.Name == "Surveyor")!);
        // Kept before the character is moved, so that the second round can put it back out of the
        // door's reach and see the door close.
        var away = surveyor.Transform.Position;
        foreach (var (at, opens) in new[] { (door.Transform.Position + Vector3.UnitX * .8f, true), (away, false) })
        {
            surveyor.Transform.Position = at;
            _run.Run(.1);
            Assert.Equal(opens, door.IsOpen);
        }
    }

    /// <summary>A drag moves the view, which comes back to whoever is chosen after a while; a long press does nothing.</summary>
    [Fact]
    public void OnlyTapsLeadPeople()
    {
        var surveyor = _run.Host.Root.AllBelow<NPCCharacter>().Find(c => c.Object.Name == "Surveyor")!;
        TapAt(surveyor.Transform.Position + Vector3.UnitY * .7f);
        // Gives the view time to settle on the chosen character, so that the distance measured
        // after the drag comes from the drag alone.
        _run.Run(4);
        var pan = First<WorldCamera>().CameraPan!.Transform;
        float Away() => Vector3.Distance(pan.Position, surveyor.Transform.Position);
        Assert.InRange(Away(), 0, .1f);

        var ground = new Vector2(640, 500);
        _run.Drag(ground, ground + new Vector2(200, 60));
        _run.Run(1);
        Assert.InRange(Away(), 1, 9);
        // Held for .7 seconds before it is let go, the press must not count as a tap: the
        // character gets no path, though the same ground could be tapped.
        _run.Devices.Position = ground;
        _run.Devices.Hold(Engine.Input.PointerButton.Left, true);
        _run.Run(.7);
        _run.Devices.Hold(Engine.Input.PointerButton.Left, false);
        _run.Run(.2);
        Assert.False(surveyor.CharacterBehaviorParams.NeedCheck_NavigationAgent);
        _run.Run(6);
        Assert.InRange(Away(), 0, .1f);
    }

    [Fact]
    public void AChangeInAWindowReachesTheLightAndOnlyWhatWasChanged()
    {
        var (light, window) = (Master.WorldScene!.UnlitSystem!, Window("Light"));
        // Both are read before anything is touched: the angle must move by one step later on,
        // while the rotation must stay exactly as it was.
        var (angle, rotation) = (light.MainLightParams.MainLightAngle, light.MainLightParams.MainLightRotation);
        var values = window.Get<UIMainLightingParams>()!;
        values.SunAngle!.AddValue();
        _run.Run(.1);
        Assert.Equal(angle, light.MainLightParams.MainLightAngle); // closed windows write nothing
        _run.Tap("Light");
        _run.Run(3);
        Assert.True(window.ModuleStates is { IsOpen: true, IsDocked: false, InSequence: false });
        // Opening the window has read the angle back from the light, so the step made while it was
        // closed is gone.
        Assert.Equal(angle, values.SunAngle.Value);
        values.SunAngle.AddValue();
        values.UseStaticLighting!.OnClick();
        // No time runs between the two widget calls and this check, so both must reach the light
        // within the call itself. The angle grows by a single step of 5, not by two.
        Assert.Equal(
            (angle + 5, rotation, false),
            (light.MainLightParams.MainLightAngle, light.MainLightParams.MainLightRotation, light.UseStaticLighting)
        );
        _run.Tap("Light");
        _run.Run(1.5);
        Assert.True(window.ModuleStates is { IsOpen: false, IsDocked: true });
    }

    /// <summary>Dropped far from its tab a window opens there, dropped on it it goes back; and none hides another.</summary>
    [Fact]
    public void WindowsAreDraggedAndMakeRoomForEachOther()
    {
        var (light, mist) = (Window("Light"), Window("Mist"));
        // Read while the window is still docked, because the centre moves along with the window
        // and this point is needed again to drop it back.
        var tab = ((RectTransform)light.Transform).Center;
        _run.Drag(tab, tab + new Vector2(300, -200));
        _run.Run(1);
        Assert.True(light.ModuleStates is { IsOpen: true, IsDocked: false });
        // Let go a little beside the old centre, 10 across and 5 up or down, which must still
        // count as being on the tab.
        _run.Drag(((RectTransform)light.Transform).Center, tab + new Vector2(10, -5));
        _run.Run(1.5);
        Assert.True(light.ModuleStates is { IsOpen: false, IsDocked: true });
        _run.Tap("Light"); // a drag before takes no tap away
        _run.Run(1.5);
        Assert.True(light.ModuleStates.IsOpen);
        _run.Tap("Mist");
        _run.Run(1.5);
        Assert.Equal((false, true), (light.ModuleStates.IsOpen, mist.ModuleStates.IsOpen));
    }

    /// <summary>All that a place may change is chosen by its name, and goes from here into its plan.</summary>
    [Fact]
    public void EveryValueOfAPlaceCanBeTried()
    {
        var light = Master.WorldScene!.UnlitController!;
        var values = Window("Values").Get<UIPlaceLightParams>()!;
        _run.Tap("Values");
        _run.Run(3);
        Assert.Equal("Light Direction", values.Which!.Handle.ValueLabel!.Text);
        // Steps forward through the names until the label shows the wanted one. It never steps
        // back, so names are to be asked for in the order of the list, and a name that is not in
        // it would keep the loop going.
        void Choose(string name)
        {
            while (values.Which.Handle.ValueLabel.Text != name)
            {
                values.Which.AddValue();
                _run.Run(.1);
            }
            _run.Run(.1);
        }
        Choose("Light Angle");
        Assert.Equal((light.GetParam_MainLight_Angle(), 180), (values.Parts[0].Value, values.Parts[0].Handle.MaxValue));
        values.Parts[0].Value = 30;
        values.Parts[0].SetParameterData();
        Choose("Wind Root Wave");
        // Part 1 stands for Y of this vector. The copy made with Y = 2 then proves that the other
        // components were left alone.
        var before = light.GetParam_Wind_RootBendRadius();
        values.Parts[1].Value = 2;
        values.Parts[1].SetParameterData();
        Assert.Equal((30, before with { Y = 2 }), (light.GetParam_MainLight_Angle(), light.GetParam_Wind_RootBendRadius()));
        Assert.StartsWith("light: { MainLight_Angle: 30, Wind_Roots_Wave: { x: ", values.InPlan(), StringComparison.Ordinal);
    }

    /// <summary>Every value that can be turned, into a place with another light.</summary>
    [Fact]
    public void WhatWasTunedComesBackTheSameFromItsFile()
    {
        var values = typeof(UnlitControllerExposedLevelParameters).GetProperties().Where(static p => p.CanWrite).ToArray();
        // Describes the current level as lines of text. The world is looked up at each call, so
        // the same function serves for the tuned level and for the one loaded later. Properties
        // with Gradient in their name are left out, and the three ramps are written out as JSON
        // instead.
        string[] Seen()
        {
            var (level, fog) = (Master.WorldScene!, Master.WorldScene!.UnlitSystem!.WorldFogParams);
            return
            [
                .. values
                    .Where(static p => !p.Name.Contains("Gradient"))
                    .Select(p => $"{p.Name} {p.GetValue(level.UnlitController!.ExposedLevelParameters)}"),
                .. new[] { fog.Height, fog.Distance, level.UnlitSystem!.FxAmbientBackgroundParams.Ramp }.Select(static r =>
                    Json.Write(r.Used.YGradient)
                ),
            ];
        }
        var light = Master.WorldScene!.UnlitController!.ExposedLevelParameters;
        // Moves each number a little towards .5, so 1 becomes .95 and 0 becomes .05, while .5
        // itself stays. Vectors are treated the same way in each component, whole numbers become
        // 0, and other types keep their value.
        foreach (var value in values)
            value.SetValue(
                light,
                value.GetValue(light) switch
                {
                    float number => number * .9f + .05f,
                    Vector2 v => v * .9f + new Vector2(.05f),
                    Vector3 v => v * .9f + new Vector3(.05f),
                    Vector4 v => v * .9f + new Vector4(.05f),
                    int => 0,
                    var other => other,
                }
            );
        _run.Run(.2);
        var tuned = Seen();
        // A fresh name for each run keeps runs side by side from writing to the same file.
        string file = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid():N}.json");
        UIMainLightingParams.Keep(Master.WorldScene!.UnlitSystem!, file);

        var before = Master.WorldScene;
        Master.Load_NextScene(4);
        _run.RunUntil(() => Master.WorldScene != before && !Master.LoadingCanvas.Object.Active, 20);
        var night = Master.WorldScene!.UnlitSystem!;
        // The new level must differ from the tuned one first; otherwise the match below would
        // prove nothing about the file.
        Assert.NotEqual(tuned, Seen());
        Assert.True(night.PresetManager.Load_JSON_To_ULS(File.ReadAllText(file), night));
        File.Delete(file);
        // Except works one way: each tuned line must be found again, while further lines in the
        // new level do no harm. On failure the message shows just the lines that were lost.
        Assert.Empty(tuned.Except(Seen()));
    }

    [Fact]
    public void PeopleWanderUnderTheirNames()
    {
        var people = _run.Host.Root.AllBelow<NPCCharacter>();
        var before = people.ConvertAll(static p => Space.Cell(p.Transform.Position));
        _run.Tap("People");
        _run.Run(1);
        _run.Tap("Wander");
        _run.Tap("Names");
        _run.Run(12);
        // Pairs each person with the cell they started in; every one of them must be in another
        // cell by now.
        Assert.All(people.Zip(before), static p => Assert.NotEqual(p.Second, Space.Cell(p.First.Transform.Position)));
        // The name has to hang over the head: a point 1.9 above the person is projected, and the
        // label's centre may be at most 3 off it sideways.
        var head = _run.Host.Get<Cameras>().Main!.ToScreen(people[0].Transform.Position + Vector3.UnitY * 1.9f);
        Assert.Equal(head.X, ((RectTransform)_run.Shown("Surveyor").Transform).Center.X, 3f);
        Master.Load_NextScene(3);
        _run.Run(1);
        _run.RunUntil(() => !Master.LoadingCanvas.Object.Active, 20);
        Assert.DoesNotContain(_run.Host.Root.AllBelow<UIFollowTarget>(), static n => n.Object.ActiveInTree);
    }

    /// <summary>There is no light, no camera and nobody.</summary>
    [Fact]
    public void AmongTheSoundsThePanelsDoNothing()
    {
        // Worked out from the number of levels, so it moves along when the list grows.
        Master.Load_NextScene(ProjectConstants.LOAD_DEVELOPSCENE_ID + SandboxScenes.Levels.Count);
        _run.Run(1);
        _run.RunUntil(() => !Master.LoadingCanvas.Object.Active, 20);
        // Clicks the widgets of closed windows too, as inactive ones are included. There is no
        // assertion: the test fails if a click throws.
        foreach (var window in First<UILogic_Param_Handler>().Runtime_DebugModules)
            if (window!.Object.Name != "Levels")
                foreach (var widget in window.Object.AllBelow<UIParameterHandler>(inactive: true))
                    widget.OnClick();
        _run.Run(3);
    }

    [Fact]
    public void AnotherLevelTakesThePlaceOfTheFirst()
    {
        var before = Master.WorldScene;
        Master.Load_NextScene(4);
        _run.Run(1);
        Master.Load_NextScene(4);
        // Waits until the scene of level 4 is in but does not wait for the change to finish, so
        // that the next request arrives in the middle of it.
        _run.RunUntil(() => _run.Host.Get<SceneList>().IsLoaded(SandboxScenes.Levels[2].Name));
        Master.Load_NextScene(3); // somebody has changed their mind
        _run.RunUntil(() => Master.WorldScene != before && !Master.LoadingCanvas.Object.Active, 20);
        Assert.True(Master.WorldScene.Alive());
        // Exactly one world may be left after three requests, and the interface must use that
        // world's camera.
        Assert.Single(_run.Host.Root.AllBelow<SceneMasterHandler_World>());
        Assert.Equal(Master.WorldScene!.WorldCamera!.Camera, First<UILogic_Handler>().GameCamera);
    }

    /// <summary>Each turn ends on a multiple of its step.</summary>
    [Theory, InlineData(45, 90, 0, 180), InlineData(180, 90, 90, 270)]
    public void TheCameraTurnsInWholeSteps(float from, float step, float left, float right)
    {
        var camera = First<WorldCamera>();
        foreach (var (turn, to) in new (Action<float>, float)[] { (camera.RotateCameraLeft, left), (camera.RotateCameraRight, right) })
        {
            // Set back before each turn, so that the right turn does not start from where the left
            // one ended. From 45 a left turn of 90 reaches -45 and ends on 0; a right turn reaches
            // 135 and ends on 180.
            camera.CameraPan!.Transform.LocalEuler = new(0, from, 0);
            turn(step);
            _run.Run(1.5);
            // Brings negative angles into the range from 0 to 360, so -90 is compared as 270.
            Assert.Equal(to, (camera.CameraPan.Transform.LocalEuler.Y + 360) % 360, .1);
        }
    }
}
