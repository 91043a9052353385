using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Materials;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Facilities;

/// <summary>The number that a house is about: how much lunch fits into the box, or how much comes back in an hour.</summary>
public sealed class EnergyValueBehaviour : ThornEngineBehavior<PresentationContext>
{
    private int _shown;
    private Tween? _count;

    public FacilityTypeEnum Type { get; set; }
    public Label Label { get; set; } = null!;
    public GraphController Graph { get; set; } = null!;

    private int Value => Context.GameModelContext.EnergyBarModelReadOnly is var bar && Type == FacilityTypeEnum.Capacity
        ? bar.GetCapacity() : bar.GetRegenerationRatePerHour();

    protected override void OnEnable() => RegisterEvent<EnergyBarModel.EnergyCapacityOrRegenerationChangedEvent>(OnChanged);
    protected override void OnDisable() => UnregisterEvent<EnergyBarModel.EnergyCapacityOrRegenerationChangedEvent>(OnChanged);

    public void ShowNow()
    {
        _count?.Kill();
        Write(_shown = Value);
    }

    private void OnChanged(EnergyBarModel.EnergyCapacityOrRegenerationChangedEvent _)
    {
        _count?.Kill();
        int from = _shown;
        _shown = Value;
        _count = Host.Animate(from, _shown, .6f, x => Write((int)MathF.Round(x)), this);
    }

    public void PlayHighlightAnimation() => Graph.Run("StatBounce");

    private void Write(int value) => Label.Text = Type == FacilityTypeEnum.Capacity ? $"{value}" : $"+{value}";
}

internal static class HousePieces
{
    /// <summary>Icon, number and what it means, and beside it what the house is good for.</summary>
    public static EnergyValueBehaviour EnergyValue(this UiBuilder ui, FacilityTypeEnum type)
    {
        bool isCapacity = type == FacilityTypeEnum.Capacity;
        EnergyValueBehaviour value = null!;
        ui.Box("Value", Place.At(28, 20, 360, 112), v =>
        {
            Label number = null!;
            v.Box("Stat", Place.At(0, 0, 360, 112), stat =>
            {
                stat.Icon(FacilityPieces.IconOf(type), Place.At(0, 6, 100, 100));
                number = stat.Label("", Styles.Huge, Place.At(116, 6, 240, 60));
            });
            v.Text(isCapacity ? "FACILITY_CAPACITY_UNIT" : "FACILITY_REGENERATION_UNIT", Styles.Small, Place.At(116, 66, 240, 30));
            var graph = v.Object.Add<GraphController>(g => g.Address = "Animations/Facility");
            value = v.Object.Add<EnergyValueBehaviour>(e => (e.Type, e.Label, e.Graph) = (type, number, graph));
        });
        ui.Text(isCapacity ? "FACILITY_CAPACITY_ABOUT" : "FACILITY_REGENERATION_ABOUT", Styles.Body with { Color = Inks.SoftInk },
            Place.At(396, 40, 350, 72)).Tall(Place.TopRight(24, 40, 300, 72));
        return value;
    }

    /// <summary>A list of cards on the wall of a house: side by side, in a tall window two in a row.</summary>
    public static (ScrollView Scroll, Grid List) CardWall(this UiBuilder ui, string material)
    {
        ScrollView scroll = null!;
        Grid list = null!;
        ui.Wall(material, Place.At(20, 144, 1192, 456), wall => scroll = wall.Scroll(Place.Fill(4), content =>
            list = content.Object.Add<Grid>(g => (g.Cell, g.Spacing, g.Padding, g.FitsWidth, g.FitsHeight) =
                (new(FacilitiesItemBehaviour.Width, FacilitiesItemBehaviour.Height), new(26, 26), new(16, 22, 16, 22), true, true)),
            horizontal: true), shade: material == "logs" ? .22f : 0).Tall(Place.At(20, 244, 648, 884), tall =>
        {
            (scroll.Horizontal, scroll.Vertical, list.Columns) = (!tall, tall, tall ? 2 : 99);
            list.Padding = tall ? new(40, 20, 40, 20) : new(16, 22, 16, 22);
            list.Ask();
        });
        return (scroll, list);
    }
}
