/*
 * Walks through the workshop's tools in a running location and stops at four shots. Build only
 * keeps the root; Walk creates the game under it when the shots are asked for, and every step
 * builds on the state the earlier ones left. The second class takes the same walk on an upright
 * screen.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Location;
using Quarrymoor.World.Screens;

namespace Quarrymoor.Scenes.Workshop;

/// <summary>The tools over a running game.</summary>
public class WorkshopDemonstration : Demonstration
{
    private SceneObject _root = null!;

    protected internal override void Build(SceneObject root) => _root = root;

    protected internal override IEnumerable<Shot> Walk()
    {
        // The argument has to be there before the location is created, as it asks for the tools.
        Host.Get<Application>().Arguments = ["--workshop"];
        var play = new LocationPlay(_root, TestContent.Yard);
        play.HearOut(Run);
        play.Context.ScreenManager.ShowScreen(ScreenEnum.InGame);
        Run.Run(.5);
        Run.Tap("debug");
        Run.Tap("movement");
        Run.Tap("thing, or its cell: 5 9");
        Run.Type("lever");
        Run.Tap("payload: { … }");
        Run.Type("payload: { DataVersion: 1, ActionType: 2, Time: 1, IsAxisZ: true, FinalRotation: { x: 0, y: 0, z: 40 } }");
        Run.Tap("move it");
        Run.Run(2);
        yield return "a movement is tried out";
        Run.Tap("movement");
        // These five are tapped again after the shot, so that they don't cover the next one.
        foreach (string button in new[] { "location", "positions", "energy costs", "action log", "finger cursor" })
            Run.Tap(button);
        Run.Tap("dig all");
        // The pointer rests on a cell of the yard while the digging goes on.
        Run.Devices.Position = play.OnScreen(5, 4);
        Run.Run(4);
        yield return "digs all";
        foreach (string button in new[] { "location", "positions", "energy costs", "action log", "finger cursor", "animated list" })
            Run.Tap(button);
        Run.Press(Engine.Input.Key.F);
        Run.Run(2);
        yield return "an animated list";
        Run.Tap("animated list");
        Run.Tap("log");
        Run.Tap("restart …");
        Run.Run(.5);
        yield return "the log, and a way to begin anew";
    }
}

public sealed class WorkshopTallDemonstration : WorkshopDemonstration
{
    public override Vector2 Size => new(720, 1280);
}
