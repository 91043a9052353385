using Quarrymoor.Engine.Interface;
using Quarrymoor.Model;
using Quarrymoor.Model.Location;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Screens;

namespace Quarrymoor.Ui.Workshop;

/// <summary>
/// Chooses where the game begins: at the last place, or at any by its name; and sets a place back to how it was at first.
/// </summary>
public sealed class GameOrEditorSelectorScreenBehaviour : ScreenBaseBehaviour
{
    private TextField CustomLocationId { get; set; } = null!;
    private TextField ResetLocationId { get; set; } = null!;
    private Button ResetProgressButton { get; set; } = null!;

    protected override void OnCreate() => Object.With(ui => ui.Sheet("Selector", Place.Center(560, 220), s =>
            {
                s.DebugButton("the last place", Place.At(20, 20, 520, 50), static () => Context.LoadGameLastLocation());
                CustomLocationId = s.DebugField("any place", Place.At(20, 85, 320, 50), GoTo);
                s.DebugButton("go there", Place.At(350, 85, 190, 50), () => GoTo(CustomLocationId.Text));
                ResetLocationId = s.DebugField("this place", Place.At(20, 150, 320, 50), ResetLocation);
                ResetProgressButton = s.DebugButton("reset it", Place.At(350, 150, 190, 50), () => ResetLocation(ResetLocationId.Text));
            }));

    private static void GoTo(string textId)
    {
        if (DebugPanel.Wanted(textId) is { } id)
            Context.LoadGame(id);
    }

    private void ResetLocation(string textId)
    {
        var id = textId.Trim() == "" ? Context.GameModelContext.GetCurrentLocation()?.LocationDefinitionId : DebugPanel.Wanted(textId);
        if (id == null)
            return;
        Context.GameModelContext.Process(new DEBUG_ResetLocationInput(id), GameModelContext.CommandProcessorType.Server);
        ResetProgressButton.SetButtonOn(true); // the place is seen only when somebody goes there
    }
}
