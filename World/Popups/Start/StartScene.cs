using Quarrymoor.Client;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Tracking;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.World.Popups;

/// <summary>
/// What is seen until the first location stands: the moor, and how far the start has come. Its own place for popups shows errors.
/// </summary>
public sealed class StartScene : ThornEngineBehavior<MainContext>
{
    /// <summary>The loading popup goes on from there: to the player it is one bar.</summary>
    public const float ShareOfBar = .6f;

    private Slider _progress = null!;

    protected override void OnCreate()
    {
        Object.AddCanvas("Picture", 0, ui =>
        {
            ui.Fill(LoadingPicture.Sky, Place.Fill(-2));
            LoadingPicture.Moor(ui);
            _progress = ui.Bar(Resource.Lampstones.Bar, Place.Bottom(72, 420, 24));
        });
        Object.AddCanvas("Popups", 10, ui => ui.Object.Add<PopupParentBehaviour>());
        RegisterEvent<MainContext.LoadStepReachedEvent>(OnLoadStep);
    }

    protected override void Tick() =>
        Host.Get<Application>().Hurries = new PopupManager(Host).GetActualInstance() is null or LoadingPopupBehaviour;

    protected override void OnDestroy()
    {
        Host.Get<Application>().Hurries = false;
        UnregisterEvent<MainContext.LoadStepReachedEvent>(OnLoadStep);
    }

    private void OnLoadStep(MainContext.LoadStepReachedEvent reached) =>
        _progress.Value = MathF.Max(_progress.Value, ShareOfBar * (int)reached.Step / (int)Kt7DwhEventTracking.FINAL_LOAD_STEP);
}
