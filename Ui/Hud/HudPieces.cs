using System.Numerics;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Markers;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Hud;

/// <summary>The words for counters that follow what the player has.</summary>
public static class HudPieces
{
    private static readonly (MaterialIdEnum Material, Resource Look)[] Counters =
        [(MaterialIdEnum.XP, Resource.Survey), (MaterialIdEnum.ENERGY, Resource.Lunch), (MaterialIdEnum.COINS, Resource.Tallies), (MaterialIdEnum.GEM, Resource.Lampstones)];

    /// <summary>The four counters of every screen of the game: in the upper left corner, in a tall window below the name.</summary>
    public static Stack Hud(this UiBuilder ui)
    {
        var counters = new List<ResourceBehaviour>();
        var row = ui.Row(Place.At(16, 16, 800, 56), 16, r => { foreach (var (material, look) in Counters) counters.Add(r.PlayerCounter(material, look)); });
        return row.Tall(Place.At(16, 92, 688, 56), tall =>
        {
            row.Spacing = tall ? 8 : 16;
            foreach (var counter in counters) counter.Frame!.ShowPlus(!tall);
        });
    }

    /// <summary>A counter that follows one of the player's materials. What is found of it flies there.</summary>
    /// <param name="isDefault">hidden while nothing flies to it</param>
    public static ResourceBehaviour PlayerCounter(this UiBuilder ui, MaterialIdEnum material, Resource look, Place? place = null, bool isDefault = false)
    {
        bool hasBar = material is MaterialIdEnum.XP or MaterialIdEnum.ENERGY, isSold = material is MaterialIdEnum.ENERGY or MaterialIdEnum.GEM;
        var frame = ui.Counter(look, place ?? Place.At(0, 0, 0, 56), "0", hasBar, isSold ? static () => { } : null);
        var taken = material == MaterialIdEnum.ENERGY ? frame.Bar!.Taken() : null;
        var color = frame.Number.Object.Add<MaterialTextColorBehaviour>(c => c.IgnoreMaterialColor = true);
        var graph = frame.Object.Add<GraphController>(g => g.Address = "Animations/Counter");
        frame.Object.Add<LootFloatTargetBehaviour>(t => (t.TargetType, t.Spot, t.IsDefault) = ((LootFloatTargetType)material, frame.Medal.Rect, isDefault));
        return frame.Object.Add<ResourceBehaviour>(r =>
        {
            (r.MaterialId, r.AutomaticValues, r.ShowMaxValue, r.UseDecrementVisualisation) = (material, true, material == MaterialIdEnum.ENERGY, material != MaterialIdEnum.XP);
            (r.Frame, r.TextLabel, r.ResourceImageFg, r.BarSlider, r.DecrementBar, r.BuyButton) = (frame, frame.Number, frame.Icon, frame.Bar, taken, frame.Plus);
            (r.MaterialTextColor, r.AnimGraphController) = (color, graph);
        });
    }

    /// <summary>Behind the end of a bar: the part that was just spent.</summary>
    private static Slider Taken(this Slider bar)
    {
        Slider taken = null!;
        var room = bar.Fill!.Parent!.Object;
        room.With(r => r.Box("Taken", Place.Fill(), t =>
        {
            var fill = t.Piece("fill-s", new Place(Vector2.Zero, Vector2.One, new(0, .5f), Vector2.Zero, Vector2.Zero));
            fill.Color = Inks.Cream;
            taken = t.Object.Add<Slider>(s => s.Fill = fill.Rect);
        }));
        var rect = (RectTransform)taken.Transform;
        rect.Object.Index = 0;
        bar.Changed = share => (rect.AnchorMin, rect.AnchorMax, rect.Object.Active) = (new(share, 0), new(1 + share, 1), share < 1);
        return taken;
    }

    /// <summary>What has no counter of its own flies here.</summary>
    public static Button TakesAllFinds(this Button bag)
    {
        bag.Object.Add<LootFloatTargetBehaviour>(t => t.TargetType = LootFloatTargetType.ALL);
        return bag;
    }

    /// <summary>
    /// Counters that come when something flies to them and go again: over popups, where they stand exactly over the others, and of
    /// what has no place on the screen.
    /// </summary>
    internal static void HiddenCounters(this UiBuilder ui)
    {
        // where the bag stands, on screens that have none
        ui.Part<LootFloatTargetBehaviour>("Anywhere", Place.BottomRight(124, 16, 96, 96), t => t.TargetType = LootFloatTargetType.ALL);
        var counters = new List<ResourceBehaviour>();
        var all = ui.Part<Group>("Counters", Place.Fill(), null, all =>
        {
            foreach (var (material, look) in Counters) counters.Add(all.PlayerCounter(material, look, Place.At(16 + 200 * counters.Count, 16, 0, 56), isDefault: true));
            var word = all.PlayerCounter(MaterialIdEnum.FAME, Resource.Word, Place.TopRight(16, 96, 0, 56), isDefault: true).Frame!;
            word.Tall(Place.TopRight(16, 164, 0, 56), _ => word.ShowPlus(false));
        });
        all.Tall(Place.Fill(), tall => { foreach (var counter in counters) counter.Frame!.ShowPlus(!tall); });
    }
}
