/*
 * Leads the sandbox through its stages and yields a shot after each: a chosen character, the light
 * and colour windows, the values of a place, people walking about, and two further levels. The
 * walk is an iterator, so a stage runs only when the caller asks for the next shot, and it builds
 * on whatever windows and level the stages before it left behind. The tall variant inherits the
 * walk and changes only the size.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Game.Sandbox;
using Quarrymoor.Game.Sandbox.Panels;
using Quarrymoor.Game.Sandbox.World;
using Quarrymoor.Scenes.Demonstrations;

namespace Quarrymoor.Scenes.Sandbox;

/// <summary>The level to try the light in, with somebody chosen and its windows open.</summary>
public class SandboxDemonstration : Demonstration
{
    /// <summary>
    /// Nothing is built here, because the walk starts the sandbox on the host itself.
    /// </summary>
    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        SandboxScenes.Begin(Host, new DataFolder(Path.GetTempPath()));
        Run.RunUntil(() => Host.FindFirst<MasterSceneHandler>() is { WorldScene: not null, LoadingCanvas.Object.Active: false }, 20);
        yield return "at rest";
        var surveyor = Host.Root.AllBelow<NPCCharacter>()[0];
        var at = Host.Get<Cameras>().Main!.ToScreen(surveyor.Transform.Position + new System.Numerics.Vector3(0, .7f, 0));
        Run.Tap(new System.Numerics.Vector2(at.X, at.Y));
        Run.Run(.6);
        Run.Tap("Light");
        Run.Run(1.5);
        yield return new Shot("chosen, and the light").Differs();
        // The number is put into the widget directly, so SetParameterData has to follow to hand it
        // on.
        Host.FindFirst<UIMainLightingParams>()!.SunAngle!.Value = 15;
        Host.FindFirst<UIMainLightingParams>()!.SunAngle!.SetParameterData();
        Run.Tap("Picture");
        Run.Run(1.5);
        yield return new Shot("a low sun").Differs();
        Run.Tap("Light");
        Run.Tap("Colours");
        Run.Run(.6);
        Run.Tap("Any");
        Run.Run(.6);
        yield return new Shot("other colours").Differs();
        Host.FindFirst<UILogic_Param_Handler>()!.CloseOpenedModules();
        Run.Tap("Values");
        Run.Run(3);
        yield return new Shot("every value of a place").Differs();
        Run.Tap("People");
        Run.Run(1.5);
        Run.Tap("Names");
        Run.Tap("Silhouette");
        Run.Tap("Wander");
        Run.Run(8);
        yield return new Shot("people about").Differs();
        Host.FindFirst<UILogic_Handler>()!.Call_LoadCustomLevel(4);
        // The wait below looks only at the loading canvas, which is still hidden until the load
        // begins. Without this second it could end at once, on the old level.
        Run.Run(1);
        Run.RunUntil(() => !Host.FindFirst<MasterSceneHandler>()!.LoadingCanvas.Object.Active, 20);
        yield return new Shot("by night").Differs();
        Host.FindFirst<UILogic_Param_Handler>()!.CloseOpenedModules();
        Host.FindFirst<UILogic_Handler>()!.Call_LoadCustomLevel(5);
        Run.Run(1);
        Run.RunUntil(() => !Host.FindFirst<MasterSceneHandler>()!.LoadingCanvas.Object.Active, 20);
        yield return new Shot("all that can be heard").Differs();
    }
}

public sealed class SandboxTallDemonstration : SandboxDemonstration
{
    public override System.Numerics.Vector2 Size => new(720, 1280);
}
