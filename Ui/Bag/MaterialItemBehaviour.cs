/*
 * Two behaviours that work together in the bag: an item card that follows the amount of its
 * material, and the slip that shows the selected card in large. Select passes the card to the
 * callback it was given, which in the popup is the slip's Show. The slip outlives the cards, which
 * are made anew at each opening, so it checks that its card is still alive before using it.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Materials;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Bag;

/// <summary>One find with its number, kept up to date while the bag is open.</summary>
public sealed class MaterialItemBehaviour : ThornEngineBehavior<PresentationContext>
{
    public int MaterialId { get; internal set; }
    public Image Background { get; internal set; } = null!;
    public Label AmountText { get; internal set; } = null!;
    internal Action<MaterialItemBehaviour> Selected { get; set; } = null!;

    protected override void OnCreate()
    {
        // Events report changes from now on; the amount so far has to be fetched once by hand.
        RegisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        UpdateAmount();
    }

    protected override void OnDestroy() => UnregisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);

    public void Select() => Selected(this);

    private void OnMaterialChanged(MaterialsModel.MaterialChangedEvent e)
    {
        // The event is raised for other materials too.
        if (e.MaterialId == MaterialId)
            UpdateAmount();
    }

    private void UpdateAmount() =>
        AmountText.Text = Styles.Thousands(Context.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(MaterialId));
}

/// <summary>The slip that sticks out of the pocket: one find, larger, and what there is to say about it.</summary>
public sealed class BagSlipBehaviour : ThornEngineBehavior<PresentationContext>
{
    /// <summary>
    /// The card now tinted as selected; null until the first Show.
    /// </summary>
    private MaterialItemBehaviour? _shown;

    public Image MaterialImage { get; internal set; } = null!;
    public Label ItemNameText { get; internal set; } = null!;
    public Label DescriptionText { get; internal set; } = null!;
    public Label MaterialAmountText { get; internal set; } = null!;

    public void Show(MaterialItemBehaviour item)
    {
        // Resetting the old card before tinting the new one also makes a second tap on the same
        // card come out right.
        if (_shown.Alive())
            _shown.Background.Color = Inks.White;
        (_shown, item.Background.Color) = (item, Inks.Leads);
        // Cards are made for materials with a row, hence no null check.
        var row = Context.GameModelContext.Definitions.GetMaterialDefinition(item.MaterialId)!;
        Context.AssetManager.SetCatalogSpriteAsync(MaterialImage, Context.AssetManager.GetMaterialSpritePath(item.MaterialId));
        LocalizationBehaviour.Handle(ItemNameText, row.LocaName);
        LocalizationBehaviour.Handle(DescriptionText, row.LocaDesc);
    }

    protected override void Update()
    {
        // Copying the card's text on every update brings amount changes here without an event of
        // the slip's own.
        if (_shown.Alive())
            MaterialAmountText.Text = _shown.AmountText.Text;
    }
}
