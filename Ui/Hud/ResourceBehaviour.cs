using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Popups;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Settings;

namespace Quarrymoor.Ui.Hud;

/// <summary>
/// Shows how many there are of one thing. With <see cref="AutomaticValues"/> it follows what the player has by itself: the counters
/// over the world. Without, it shows what its owner says: prices, rewards, stocks.
/// </summary>
public sealed class ResourceBehaviour : ThornEngineBehavior<PresentationContext>
{
    /// <summary>Something has flown to its counter.</summary>
    public readonly record struct ResourceArrivedToUIElement(ItemVO Item) : IEvent;

    private const float ANIMATION_DURATION = .75f, CountTime = 1, DrainTime = .5f;
    /// <summary>Of the most that there can be, beside what there is.</summary>
    private const string ENERGY_CUSTOM_COLOR = "#6A4A35";

    private Tween? _count, _drain;
    private int _shown;
    private bool _follows;

    // ---- what it is made of

    public MaterialIdEnum MaterialId { get; set; }
    public bool AutomaticValues { get; set; }
    public bool AutomaticGraphics { get; set; }
    /// <summary>Energy says how much there can be.</summary>
    public bool ShowMaxValue { get; set; }
    public bool UseDecrementVisualisation { get; set; }
    public Label TextLabel { get; set; } = null!;
    /// <summary>The piece that makes room for the text.</summary>
    public Counter? Frame { get; set; }
    public Image? ResourceImageBg { get; set; }
    public Image? ResourceImageFg { get; set; }
    public Slider? BarSlider { get; set; }
    public Slider? DecrementBar { get; set; }
    public Button? BuyButton { get; set; }
    public MaterialTextColorBehaviour? MaterialTextColor { get; set; }
    public GraphController? AnimGraphController { get; set; }
    public string HighlightInputName { get; set; } = "HighlightInput";
    public string DecrementInputName { get; set; } = "DecrementValueInput";

    public ItemVO ItemVO { get; private set; }

    // ---- its life

    protected override void OnStart() { if (AutomaticValues) Init(MaterialId, true); }

    protected override void OnEnable()
    {
        if (DecrementBar != null) (DecrementBar.Object.Active, DecrementBar.Value) = (UseDecrementVisualisation, 0);
        RegisterEvent<ResourceArrivedToUIElement>(OnArrived);
        LocalizationProvider.RegisterLanguageChangedEvent(OnChanged);
    }

    protected override void OnDisable()
    {
        UnregisterEvent<ResourceArrivedToUIElement>(OnArrived);
        LocalizationProvider.UnregisterLanguageChangedEvent(OnChanged);
    }

    protected override void OnDestroy()
    {
        BuyButton?.SetClick(null);
        if (!_follows) return;
        UnregisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        UnregisterEvent<EnergyBarModel.EnergyCapacityOrRegenerationChangedEvent>(OnCapacityChanged);
        UnregisterEvent<PlayerModel.PlayerModelLevelChangedEvent>(OnLevelChanged);
    }

    public void Init(MaterialIdEnum materialId, bool automaticValues)
    {
        AutomaticValues = automaticValues;
        Init(new ItemVO(materialId, 1), showAmount: false);
    }

    public void Init(ItemVO item, bool showAmount)
    {
        ItemVO = item;
        MaterialTextColor?.SetTextColor(item);
        BuyButton?.SetClick(OnBuy);
        if (AutomaticValues)
        {
            Follow();
            Refresh(instant: true, delta: 0);
        }
        if (showAmount) Show(item.Amount);
        if (!AutomaticGraphics) return;
        if (ResourceImageBg != null) Context.AssetManager.SetItemVoSpriteUI(ResourceImageBg, item);
        if (ResourceImageFg != null) Context.AssetManager.SetItemVoSpriteUI(ResourceImageFg, item);
    }

    private void Follow()
    {
        if (_follows) return;
        _follows = true;
        RegisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        RegisterEvent<EnergyBarModel.EnergyCapacityOrRegenerationChangedEvent>(OnCapacityChanged);
        RegisterEvent<PlayerModel.PlayerModelLevelChangedEvent>(OnLevelChanged);
    }

    // ---- what its owner may say

    public void SetAmount(int amount)
    {
        ItemVO = ItemVO with { Amount = amount };
        Show(amount);
    }

    public void SetText(string text)
    {
        if (Frame != null) Frame.Text = text;
        else TextLabel.Text = text;
    }

    public void SetAmountVisibility(bool visible)
    {
        if (ResourceImageBg != null) ResourceImageBg.Object.Active = visible;
        TextLabel.Object.Active = visible;
    }

    public void SetSlider(bool visible, float value, float total)
    {
        if (BarSlider == null) return;
        BarSlider.Object.Active = visible;
        BarSlider.Value = total == 0 ? 1 : value / total;
    }

    public void SetBuyButton(bool visible) { if (BuyButton != null) BuyButton.Object.Active = visible; }
    public void SetNotEnoughColor() => MaterialTextColor?.SetNotEnoughColor();

    /// <summary>Counts on the screen only: a reward that is doubled.</summary>
    public void InterpolateAmount(int from, int to) => Host.Animate(from, to, ANIMATION_DURATION, x => Write((int)MathF.Round(x)), this);

    /// <summary>The larger of the two changes leads, the other keeps step.</summary>
    public void InterpolateEnergyAmount(int energyFrom, int capacityFrom, int energyTo, int capacityTo)
    {
        int steps = Math.Max(Math.Abs(energyTo - energyFrom), Math.Abs(capacityTo - capacityFrom));
        if (steps == 0) return;
        Host.Animate(0, 1, ANIMATION_DURATION, t => SetText(EnergyText((int)MathF.Round(energyFrom + (energyTo - energyFrom) * t), (int)MathF.Round(capacityFrom + (capacityTo - capacityFrom) * t))), this);
    }

    public void PlayHighlightAnimation() => AnimGraphController?.Run(HighlightInputName, Transform);

    // ---- what the player has

    private void OnMaterialChanged(MaterialsModel.MaterialChangedEvent e)
    {
        if (ItemVO.Id != ItemType.Material || ItemVO.Value != e.MaterialId) return;
        Refresh(instant: false, e.Amount);
        if (e.Amount < 0 && UseDecrementVisualisation) PlayDecrementAnimation(e.Amount);
    }

    private void OnCapacityChanged(EnergyBarModel.EnergyCapacityOrRegenerationChangedEvent _) => OnChanged();
    private void OnLevelChanged(PlayerModel.PlayerModelLevelChangedEvent _) { if (ItemVO.IsXP) OnChanged(); }
    private void OnChanged() { if (AutomaticValues && _follows) Refresh(instant: false, delta: 0); }
    private void OnArrived(ResourceArrivedToUIElement e) { if (e.Item.EqualsIdValue(ItemVO)) PlayHighlightAnimation(); }

    private void Refresh(bool instant, int delta)
    {
        if (ItemVO.Id != ItemType.Material) return;
        int amount = Context.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(ItemVO.Value);
        if (ItemVO.IsXP) ShowLevel(amount);
        else if (ItemVO.IsEnergy) ShowEnergy(amount, instant, delta);
        else CountTo(amount, instant, Write);
    }

    private void ShowLevel(int amount)
    {
        int level = Context.GameModelContext.PlayerModelReadOnly.Level;
        var next = Context.GameModelContext.Definitions.GetNextPlayerLevelDefinition(level);
        bool isReached = next != null && amount >= next.Xp;
        if (BarSlider != null) BarSlider.Value = isReached ? 1 : (float)amount / Math.Max(1, next?.Xp ?? 1);
        _shown = isReached ? level + 1 : level;
        SetText($"{LocalizationProvider.Translate("GUI121")} {_shown}");
    }

    private void ShowEnergy(int amount, bool instant, int delta)
    {
        int capacity = Context.GameModelContext.EnergyBarModelReadOnly.GetCapacity(), most = capacity != 0 ? capacity : MaxEnergy(amount);
        if (ShowMaxValue) CountTo(amount, instant, x => SetText(EnergyText(x, capacity)));
        else Show(amount);
        if (BarSlider != null) BarSlider.Value = most == 0 ? 1 : (float)amount / most;
        if (delta == 0 || !UseDecrementVisualisation || DecrementBar == null) return;
        _drain?.Kill();
        DecrementBar.Value = most == 0 ? 0 : (float)Math.Abs(delta) / most;
        _drain = DecrementBar.ValueTo(0, DrainTime);
    }

    private static string EnergyText(int energy, int capacity) => $"{energy} / <color={ENERGY_CUSTOM_COLOR}>{capacity}</color>";

    private void Show(int amount) => CountTo(amount, true, Write);
    private void Write(int amount) => SetText(Styles.Thousands(amount));

    /// <summary>What is shown counts as reached at once, so that the next change begins there.</summary>
    private void CountTo(int amount, bool instant, Action<int> write)
    {
        _count?.Kill();
        int from = _shown;
        _shown = amount;
        if (instant || from == amount) write(amount);
        else _count = Host.Animate(from, amount, CountTime, x => write((int)MathF.Round(x)), this);
    }

    private void PlayDecrementAnimation(int delta)
    {
        if (AnimGraphController == null) return;
        var color = MaterialTextColor?.GetTextColor(ItemVO) ?? Vector4.One;
        AnimGraphController.Run(DecrementInputName, new GraphData(Transform)
        {
            ["ResourceDecrementValue"] = delta.ToString(),
            ["ResourceTextColor"] = color,
            ["ResourceTextColorTransparent"] = color with { W = 0 },
        });
    }

    private void OnBuy()
    {
        Log.Debug($"OnBuyButtonClick {GetHashCode()}");
        if (ItemVO.IsEnergy || ItemVO.IsGem) Context.PopupManager.Open<ShopPopupBehaviour>();
    }

    // ---- the bar of somebody whose capacity is not known

    /// <summary>The most that this player was seen with; at first what everybody begins with.</summary>
    private static int MaxEnergy(int amount)
    {
        var prefs = Context.PrefsManager;
        int most = prefs.GetInt(PrefsManager.MaxEnergyValueKey, -1);
        if (most == -1) most = Context.GameModelContext.Definitions.GetGameStartDefinition().Rewards?.GetMaterialAmount((int)MaterialIdEnum.ENERGY) is >= 1 and var first ? first : 100;
        if (amount <= most) return most;
        prefs.SetInt(PrefsManager.MaxEnergyValueKey, amount);
        return amount;
    }

    public static void ResetMaxEnergyValue(PresentationContext context) => context.PrefsManager.SetInt(PrefsManager.MaxEnergyValueKey, -1);
}
