using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Ui.Screens;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Workshop;

/// <summary>
/// Puts the tools over the game for those who may see them: developers who asked for them, and testers. Nobody else has them at all.
/// </summary>
public sealed class WorkshopBehaviour : ThornEngineBehavior<PresentationContext>
{
    protected override void OnCreate() => Object.Add<AutoTesterBehaviour>();

    protected override void OnStart() =>
        Context.IsDevelopmentOrTester(() =>
        {
            if (!Engine.Living.Alive(this))
                return;
            Get<AutoTesterBehaviour>()!.Tools = Object.AddCanvas("Workshop", UIScene.Tools, ui =>
            {
                ui.Box("Debug panel", Place.Fill()).Object.Add<DebugPanel>();
                ui.Part<Label>("Frames", Place.BottomLeft(100, 8, 90, 44), l => (l.Style, l.Catches) = (DebugPieces.Line, false))
                    .Object.Add<FPSBehaviour>();
                ui.Part<Label>("Player", Place.BottomLeft(190, 8, 420, 44), l => (l.Style, l.Catches) = (DebugPieces.Line, false))
                    .Object.Add<PIDBehaviour>();
                ui.Box("Console", Place.Fill()).Object.Add<IngameConsoleBehaviour>();
            });
        });
}
