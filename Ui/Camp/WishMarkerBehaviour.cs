using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Markers;

namespace Quarrymoor.Ui.Camp;

/// <summary>The price of the next thing that tallies buy in the camp, at the house that has it.</summary>
public sealed class WishMarkerBehaviour : MarkerBaseBehaviour
{
    public static readonly Template<WishMarkerBehaviour> Template = new("DynamicTemplates/UI/Markers/Wish", root =>
    {
        var marker = root.Add<WishMarkerBehaviour>();
        new UiBuilder(root).Piece("price", Place.Center(88, 40, 0, -34), tag =>
        {
            tag.Object.Get<Image>()!.Catches = false;
            tag.Icon("icons/tallies", Place.Left(8, 26, 26)).Catches = false;
            marker.Price = tag.Label("", Styles.Strong with { Color = Inks.Cream, Wraps = false }, Place.Fill(36, 0, 10, 2), Align.Center);
        });
        return marker;
    });

    public Label Price { get; private set; } = null!;
}

/// <summary>Hangs the tag where it belongs, and looks again whenever something was bought, built or won.</summary>
public sealed class CampWishBehaviour : ThornEngineBehavior<PresentationContext>
{
    private Wish? _wish;
    private WishMarkerBehaviour? _tag;
    private bool _mayHaveChanged = true;

    protected override void OnCreate()
    {
        RegisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        RegisterEvent<EnergyBarModel.EnergyCapacityOrRegenerationChangedEvent>(OnBuilt);
    }

    /// <summary>Lunch buys nothing.</summary>
    private void OnMaterialChanged(MaterialsModel.MaterialChangedEvent e) => _mayHaveChanged |= e.MaterialId != (int)MaterialIdEnum.ENERGY;

    private void OnBuilt(EnergyBarModel.EnergyCapacityOrRegenerationChangedEvent _) => _mayHaveChanged = true;

    protected override void Update()
    {
        if (_mayHaveChanged)
            Look();
        _mayHaveChanged = false;
    }

    private void Look()
    {
        var wish = Wish.Next(Context);
        if (wish == _wish)
            return;
        Take();
        _wish = wish;
        if (
            wish == null
            || Object.AllBelow<CampBaseBuildingBehaviour>().Find(b => b.House == wish.House) is not { ComingSoon: false } house
        )
            return;
        _tag = Context.MarkerManager.CreateMarker<WishMarkerBehaviour>(house.Model.Door, isWorld: true, MarkerManager.MarkerLayer.BOTTOM);
        _tag.Price.Text = $"{wish.Price}";
    }

    private void Take()
    {
        if (_tag?.Alive() == true)
            Context?.MarkerManager.DestroyMarker(_tag);
        _tag = null;
    }

    protected override void OnDestroy()
    {
        Take();
        UnregisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        UnregisterEvent<EnergyBarModel.EnergyCapacityOrRegenerationChangedEvent>(OnBuilt);
    }
}
