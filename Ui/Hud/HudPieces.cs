using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Locks;
using Quarrymoor.Ui.Markers;
using Quarrymoor.Ui.Shop;
using Quarrymoor.World.Interface;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Hud;

/// <summary>The words for counters that follow what the player has.</summary>
public static class HudPieces
{
    private static readonly (MaterialIdEnum Material, Resource Look)[] Counters =
    [
        (MaterialIdEnum.XP, Resource.Survey),
        (MaterialIdEnum.ENERGY, Resource.Lunch),
        (MaterialIdEnum.COINS, Resource.Tallies),
        (MaterialIdEnum.GEM, Resource.Lampstones),
    ];

    /// <summary>
    /// What the player has, and below it what they are asked to do: in the upper left corner, in a tall window below the name.
    /// </summary>
    /// <param name="below">what follows the counters</param>
    public static Stack Hud(this UiBuilder ui, Action<UiBuilder>? below = null)
    {
        Counter level = null!;
        var hud = ui.Column(Overlay.Hud.Wide, 16, c =>
            {
                level = c.CounterColumn();
                below?.Invoke(c);
            })
            .Tall(Overlay.Hud.Tall);
        ui.LevelInfo(level);
        return hud;
    }

    private static Counter CounterColumn(this UiBuilder ui)
    {
        Counter level = null!;
        var column = ui.Column(
            Place.At(0, 0, 0, 0),
            12,
            c =>
            {
                foreach (var (material, look) in Counters)
                {
                    var counter = c.PlayerCounter(material, look);
                    if (material == MaterialIdEnum.XP)
                        level = counter.Frame;
                    if (material is MaterialIdEnum.COINS or MaterialIdEnum.GEM)
                        counter.Object.Add<FirstGainBehaviour>(f => f.MaterialId = material);
                }
            },
            s => (s.FitsWidth, s.FitsHeight) = (true, true)
        );
        column.Tall(Place.At(0, 0, 0, 0), tall => column.Turn(!tall, tall ? 8 : 12));
        column.Object.Add<FitsWindowBehaviour>();
        return level;
    }

    /// <summary>
    /// A counter that follows one of the player's materials. What is found of it flies there; a tap on what the wagon sells leads to it.
    /// </summary>
    /// <param name="isDefault">hidden while nothing flies to it</param>
    public static PlayerCounterBehaviour PlayerCounter(
        this UiBuilder ui,
        MaterialIdEnum material,
        Resource look,
        Place? place = null,
        bool isDefault = false
    )
    {
        bool hasBar = material is MaterialIdEnum.XP or MaterialIdEnum.ENERGY;
        var frame = ui.Counter(look, place ?? Place.At(0, 0, 0, 56), "0", hasBar);
        var graph = frame.Object.Add<GraphController>(g => g.Address = "Animations/Counter");
        frame.Object.Add<LootFloatTargetBehaviour>(t =>
            (t.TargetType, t.Spot, t.IsDefault) = ((LootFloatTargetType)material, frame.Medal.Rect, isDefault)
        );
        if (ShelfOf(material) is { } shelf)
            frame.Object.Add<Button>(b => (b.Sound, b.Bounces) = ("press", true)).SetClick(() => OpenShelf(shelf, material));
        PlayerCounterBehaviour counter = material switch
        {
            MaterialIdEnum.XP => new LevelCounterBehaviour(),
            MaterialIdEnum.ENERGY => new EnergyCounterBehaviour { DecrementBar = frame.Bar!.Taken() },
            _ => new MaterialCounterBehaviour(),
        };
        return frame.Object.Add(counter, c => (c.MaterialId, c.Frame, c.AnimGraphController) = (material, frame, graph));
    }

    /// <summary>Before Pell comes nothing is sold: whoever asks is told when lunch is back, or what they have there.</summary>
    private static void OpenShelf(OfferCategoryEnum shelf, MaterialIdEnum material)
    {
        var context = PlayerCounterBehaviour.Context;
        if (context.UiLockManager.IsUnlocked(UiLockNameEnum.shop_button))
            context.PopupManager.Open<ShopPopupBehaviour>().OpenCategory(shelf);
        else if (material != MaterialIdEnum.ENERGY)
            FloatingNotificationTextProvider.ShowText(
                context.GameModelContext.Definitions.GetMaterialDefinition((int)material)!.LocaDesc,
                3
            );
        else if (context.EnergyManager.GetFullEnergyRaiseEstimateSeconds() is > 0 and var seconds)
            FloatingNotificationTextProvider.ShowText("LUNCH_BACK_IN", 3, TimeSpan.FromSeconds(seconds).FormatTime());
        else
            FloatingNotificationTextProvider.ShowText("LUNCH_FULL", 3);
    }

    private static OfferCategoryEnum? ShelfOf(MaterialIdEnum material) =>
        material switch
        {
            MaterialIdEnum.ENERGY => OfferCategoryEnum.Energy,
            MaterialIdEnum.GEM => OfferCategoryEnum.Gems,
            MaterialIdEnum.COINS => OfferCategoryEnum.Coins,
            _ => null,
        };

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

    /// <summary>What matters in a house of the camp: over its page, in the corner of the screen.</summary>
    public static Stack HouseCounters(this UiBuilder ui, params (MaterialIdEnum Material, Resource Look)[] counters) =>
        ui.Row(Place.At(16, 16, 600, 56), 16, row =>
        {
            foreach (var (material, look) in counters)
                row.PlayerCounter(material, look);
        });

    /// <summary>The good word, where the map asks for it.</summary>
    public static FameCounterBehaviour FameCounter(this UiBuilder ui, Place place) =>
        ui.Part<FameCounterBehaviour>("Good word", place, f => f.Object.With(box =>
            {
                f.Text = box.Counter(Resource.Word, Place.TopRight(0, 0, 0, 56), "0", more: static () => { }, sign: "icons/question");
                (f.Holder, f.InfoButton) = (f.Text.Object, f.Text.Plus!);
                f.AnimGraphController = box.Object.Add<GraphController>(g => g.Address = FameCounterBehaviour.Graph);
            }));

    /// <summary>What has no counter of its own flies here.</summary>
    public static Button TakesAllFinds(this Button bag)
    {
        bag.Object.Add<LootFloatTargetBehaviour>(t => t.TargetType = LootFloatTargetType.ALL);
        return bag;
    }

    /// <summary>
    /// Counters that are shown only while something flies to them. Over a popup they stand exactly where the screen has its own;
    /// things without a counter on the screen have theirs here, too.
    /// </summary>
    internal static void HiddenCounters(this UiBuilder ui)
    {
        // where the bag stands, on screens that have none
        ui.Part<LootFloatTargetBehaviour>("Anywhere", Place.BottomRight(12, 12, 88, 80), t => t.TargetType = LootFloatTargetType.ALL);
        var (wide, tall) = (Overlay.Hud.Wide.Position, Overlay.Hud.Tall.Position);
        float[] fromLeft = [0, 184, 372, 536]; // "Level 10" and "107 / 107" are the widest
        for (int i = 0; i < Counters.Length; i++)
            ui.PlayerCounter(Counters[i].Material, Counters[i].Look, Place.At(wide.X, 68 * i - wide.Y, 0, 56), isDefault: true)
                .Frame.Tall(Place.At(tall.X + fromLeft[i], -tall.Y, 0, 56));
        ui.PlayerCounter(MaterialIdEnum.FAME, Resource.Word, Place.At(212, 16, 0, 56), isDefault: true)
            .Frame.Tall(Place.TopRight(16, 392, 0, 56));
    }
}
