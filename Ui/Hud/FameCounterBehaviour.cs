using System.Globalization;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Map;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Hud;

/// <summary>How a gain is shown: the names of the inputs of its graph.</summary>
public enum FameCounterAnimationEnum
{
    BounceAndFade = 0,
    Bounce = 1,
}

/// <summary>
/// The good word that the player has. A gain is shown when nothing lies over it any more, and all of it at once. Its button tells how to
/// read the map.
/// </summary>
public sealed class FameCounterBehaviour : ThornEngineBehavior<PresentationContext>
{
    internal const string Graph = "Animations/Fame",
        Showed = "Showed";

    private bool _wasFameChanged;
    private int? _shown;

    public Counter Text { get; set; } = null!;
    public SceneObject Holder { get; set; } = null!;
    public Button InfoButton { get; set; } = null!;
    public GraphController AnimGraphController { get; set; } = null!;

    /// <summary>Hidden until the first gain.</summary>
    public bool AutoHide { get; set; }
    public FameCounterAnimationEnum GainFameInput { get; set; } = FameCounterAnimationEnum.Bounce;

    protected override void OnStart()
    {
        AnimGraphController.On(Showed, OnAnimationInShowed);
        InfoButton.SetClick(OnInfoButtonClicked);
        Text.Object.Add<Button>(static b => (b.Sound, b.Bounces) = ("press", true)).SetClick(OnInfoButtonClicked);
        if (AutoHide)
            Holder.Active = false;
        UpdateFameValue();
    }

    protected override void OnEnable()
    {
        RegisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        _wasFameChanged |= _shown != null && _shown != Amount; // gained on another screen
    }

    protected override void OnDisable() => UnregisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);

    private static int Amount => Context.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.FAME);

    private void UpdateFameValue()
    {
        _shown = Amount;
        Text.Text = Amount.ToString(CultureInfo.InvariantCulture);
    }

    private void OnMaterialChanged(MaterialsModel.MaterialChangedEvent change) =>
        _wasFameChanged |= change.MaterialId == (int)MaterialIdEnum.FAME;

    private void OnAnimationInShowed(GraphData _) => UpdateFameValue();

    private void OnInfoButtonClicked() => Context.PopupManager.Open<MapInfoPopupBehaviour>();

    public void ShowComponent()
    {
        Holder.Active = true;
        AnimGraphController.Run(GainFameInput.ToString(), Transform);
    }

    protected override void Update()
    {
        if (!_wasFameChanged || !UpdateState.LowPriorityPrimeUpdate || Context.PopupManager.IsAnyVisibleInstance())
            return;
        _wasFameChanged = false;
        ShowComponent();
    }
}
