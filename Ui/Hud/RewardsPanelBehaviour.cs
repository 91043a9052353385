using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Hud;

/// <summary>A row of cards: what is given, and how much of each.</summary>
public sealed class RewardsPanelBehaviour : ThornEngineBehavior<PresentationContext>
{
    private const float Width = 120,
        Height = 128;

    private static readonly TextStyle Word = Styles.Small with { Size = 17, Least = 12 };

    private readonly List<SceneObject> _doubles = [];
    private readonly List<(Label Name, ItemVO Item)> _names = [];

    /// <param name="isCertain">a tick says that nothing more needs to be done for them</param>
    /// <param name="marksDoubleable">a show can be watched, and says beforehand what it doubles</param>
    public void Init(IEnumerable<ItemVO> items, bool isCertain = false, bool marksDoubleable = false)
    {
        _doubles.Clear();
        _names.Clear();
        Object.DestroyChildren();
        foreach (var item in items)
            if (item.Amount > 0)
                Object.With(row =>
                {
                    var card = row.RewardCard(Place.At(0, 0, Width, Height));
                    card.Explains().Init(item, showAmount: true);
                    if (item.Id == ItemType.Material)
                        Name(card);
                    if (isCertain)
                        card.Object.With(c => c.Icon("icons/check", Place.Corner(Vector2.One, new(12, 12), new(40, 40))));
                    if (marksDoubleable && item.CanBeDoubledByVideoAd)
                        card.Object.With(c => _doubles.Add(c.Double().Object));
                });
    }

    /// <summary>Whoever gets something for the first time knows only its picture.</summary>
    private void Name(ResourceBehaviour card)
    {
        card.Image.Rect.Set(Place.Top(8, 58, 58));
        card.TextLabel.Rect.Set(new Place(new(0, 1), new(1, 1), new(.5f, 1), new(0, -66), new(-12, 34)));
        card.Object.With(c =>
        {
            var name = c.Text(ItemTipBehaviour.NameOf(card.ItemVO), Word, Place.Top(98, Width - 10, 22), Align.Center);
            name.Catches = false;
            _names.Add((name, card.ItemVO));
        });
    }

    /// <summary>A show was watched to its end.</summary>
    public void AnimateAmountOfDoubleableItems()
    {
        foreach (var mark in _doubles)
            mark.Active = false;
        foreach (var resource in Object.AllBelow<ResourceBehaviour>())
            if (resource.ItemVO.CanBeDoubledByVideoAd)
                resource.InterpolateAmount(resource.ItemVO.Amount, 2 * resource.ItemVO.Amount);
        foreach (var (name, item) in _names)
            if (item.CanBeDoubledByVideoAd)
                LocalizationBehaviour.Handle(name, ItemTipBehaviour.NameOf(item * 2));
    }
}

public static class RewardPieces
{
    /// <summary>Room for the cards of a reward, which are put into its middle.</summary>
    public static RewardsPanelBehaviour Rewards(this UiBuilder ui, in Place place)
    {
        var row = ui.Row(place, 12, static _ => { }, s => s.Align = Align.Center);
        return row.Object.Add<RewardsPanelBehaviour>();
    }

    /// <summary>A slip at the corner of a card: a show makes two of each.</summary>
    internal static Image Double(this UiBuilder card) =>
        card.Piece("tip", Place.Corner(Vector2.One, new(6, 14), new(56, 38)), static slip =>
            slip.Label("×2", Styles.Tip with { Wraps = false }, Place.Fill(4, 0, 4, 2), Align.Center)
        );

    /// <summary>One thing and its amount; it shows what its owner says.</summary>
    public static ResourceBehaviour RewardCard(this UiBuilder ui, in Place place)
    {
        ResourceBehaviour resource = null!;
        ui.Piece("card", place, card =>
        {
            var icon = card.Part<Image>("Icon", Place.Top(14, 64, 64), i => (i.KeepAspect, i.Catches) = (true, false));
            var amount = card.Label(
                "",
                Styles.Number,
                new Place(new(0, 1), new(1, 1), new(.5f, 1), new(0, -82), new(-12, 36)),
                Align.Center
            );
            resource = card.Object.Add<ResourceBehaviour>(r => (r.TextLabel, r.Image) = (amount, icon));
        });
        return resource;
    }

    /// <summary>An icon and a number in one line: a price.</summary>
    public static ResourceBehaviour Price(this UiBuilder ui, in Place place, TextStyle? style = null)
    {
        ResourceBehaviour resource = null!;
        ui.Row(
            place,
            8,
            price =>
            {
                var icon = price.Part<Image>("Icon", Place.At(0, 0, 40, 40), i => (i.KeepAspect, i.Catches) = (true, false));
                var amount = price.Label("", style ?? Styles.Button, Place.At(0, 0, 0, 40));
                amount.Object.Add<LayoutItem>();
                var color = amount.Object.Add<MaterialTextColorBehaviour>(c => c.IgnoreMaterialColor = true);
                resource = price.Object.Add<ResourceBehaviour>(r => (r.TextLabel, r.Image, r.MaterialTextColor) = (amount, icon, color));
            },
            row => (row.FitsWidth, row.Align) = (true, Align.Left)
        );
        return resource;
    }
}
