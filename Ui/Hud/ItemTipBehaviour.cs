/*
 * Answers a tap on an item's card or picture with a tooltip inside the popup that holds it. The
 * Explains methods hang a tap area on the picture, whose tap goes to Tell; that composes the text,
 * finds or builds the popup's one tip, fills it and opens it at the tapped piece. Names and
 * descriptions travel as text keys out of WordsOf and are translated only where a text is put
 * together, so the same lookup also serves the amounts written in lines of text.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Interface;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Hud;

/// <summary>
/// What a thing is called, what there is to say about it, and on which islands it lies: a tap on its card or picture asks.
/// </summary>
public sealed class ItemTipBehaviour : TooltipBehaviour
{
    private const float Width = 380,
        Margin = 20;

    private Label _label = null!;

    /// <summary>One is enough for a popup: it lies over everything in it, and goes with it.</summary>
    private static ItemTipBehaviour Of(SceneObject popup) =>
        popup.GetBelow<ItemTipBehaviour>(inactive: true)
        ?? new UiBuilder(popup).Tooltip<ItemTipBehaviour>(
            static (tooltip, tip) =>
            {
                tip.Object.Get<Image>()!.Catches = false;
                tooltip._label = tip.Label("", Styles.Tip, Place.Fill(Margin, 10, Margin, 12), Align.Center);
            }
        );

    internal static void Tell(ItemVO item, RectTransform about)
    {
        // Outside a popup, or for an item without a name, the tap does nothing. Both are checked
        // before a tip is built.
        if (about.Object.GetAbove<PopupBehaviour>() is not { } popup || TextOf(item) is not { } text)
            return;
        var tip = Of(popup.Object);
        tip._label.Text = text;
        var at = about.Center;
        // The text must already be set, since the height is measured from it: wrapped at 380 - 2 *
        // 20 = 340, a text 60 high opens a tip of 86. The anchor lies off the centre by .3 of the
        // height as scaled: 100 high at scale .5 gives 15.
        tip.Open(
            closeOnClick: true,
            at with
            {
                Y = at.Y + about.Height * about.WorldScale.Y * .3f,
            },
            new(Width, tip._label.Wanted(Width - 2 * Margin).Y + 26),
            ArrowPosition.Bottom
        );
    }

    /// <summary>
    /// When its popup is hidden the tip switches itself off too, or it would reappear with the
    /// popup. Of searches inactive objects as well and so finds it again.
    /// </summary>
    protected override void OnDisable() => Object.Active = false;

    /// <summary>In a line of text.</summary>
    internal static string Count(ItemVO item) => $"{item.Amount} {LocalizationProvider.Translate(NameOf(item))}";

    /// <summary>The text of its name beside its amount.</summary>
    internal static string NameOf(ItemVO item) =>
        item is { Id: ItemType.Material, Amount: not 1 }
            ? (MaterialIdEnum)item.Value switch
            {
                MaterialIdEnum.ENERGY => "SHOP_LUNCH",
                MaterialIdEnum.GEM => "MATERIAL_GEMS",
                MaterialIdEnum.SHARD => "MATERIAL_SHARDS",
                MaterialIdEnum.SHARD_CHAPTER_2 => "MATERIAL_SHARDS_2",
                _ => WordsOf(item).Name,
            }
            : WordsOf(item).Name;

    /// <summary>The texts of its name, which is empty where it has none, and of what it is.</summary>
    internal static (string Name, string About) WordsOf(ItemVO item)
    {
        var definitions = Context.GameModelContext.Definitions;
        // An item whose definition is missing falls through its guard to the empty pair, which
        // callers take as nameless. A part of an artifact bears the name of the whole but its own
        // description.
        return item.Id switch
        {
            ItemType.Material when definitions.GetMaterialDefinition(item.Value) is { } row => (row.LocaName, row.LocaDesc),
            ItemType.Spirit when definitions.GetSpiritDefinition(new(item.Value)) is { } row => (row.NameLocaKey, row.DescLocaKey),
            ItemType.ArtifactPart when definitions.GetArtifactPartDefinition(new(item.Value)) is { } row => (
                definitions.GetArtifactDefinition(row.ArtifactDefinitionId)!.NameLocaKey,
                row.DescriptionLocaKey
            ),
            ItemType.Facility when definitions.GetFacilityDefinition(new(item.Value)) is { } row => (
                row.NameLocaKey,
                row.NameLocaKey + "_DESC"
            ),
            ItemType.PetSkin => ("POPUP_PET", $"PET_SKIN_{item.Value}"),
            _ => ("", ""),
        };
    }

    private static string? TextOf(ItemVO item)
    {
        var (name, about) = WordsOf(item);
        if (name == "")
            return null;
        string text = $"<b>{LocalizationProvider.Translate(name)}</b>";
        if (!string.IsNullOrEmpty(about))
            text += "\n" + LocalizationProvider.Translate(about);
        // With no island to name the join gives an empty string, and the last line is left out.
        string islands = string.Join(", ", IslandsWith(item));
        return islands == "" ? text : text + "\n" + LocalizationProvider.Translate("ITEM_LIES_IN", islands);
    }

    /// <summary>Of those that the player has been to.</summary>
    private static IEnumerable<string> IslandsWith(ItemVO item)
    {
        var model = Context.GameModelContext;
        foreach (var island in model.MapModelReadOnly.GetMapIslandsReadOnlyDatas())
            if (
                island.IsVisited
                && model.Definitions.GetMapIslandLootDefinition(island.MapIslandDefinitionId) is { } finds
                && finds.Payload.Exists(f => f.ItemVo.EqualsIdValue(item))
            )
                yield return LocalizationProvider.Translate(
                    model.Definitions.GetMapIslandDefinition(island.MapIslandDefinitionId)!.LocationNameLocaKey
                );
    }
}

public static class ItemTipPieces
{
    /// <summary>Whoever taps it is told what it is.</summary>
    public static ResourceBehaviour Explains(this ResourceBehaviour resource)
    {
        resource.TextLabel.Catches = true;
        resource.Image.Catches = true;
        // Reads the item at the tap, so a card that was given another item since tells of the new
        // one; the overload for pictures keeps the item it was called with.
        Explain(resource, () => resource.ItemVO);
        return resource;
    }

    /// <summary>The same for a picture without a number.</summary>
    public static void Explains(this Image picture, ItemVO item)
    {
        picture.Catches = true;
        Explain(picture, () => item);
    }

    private static void Explain(Component shown, Func<ItemVO> item) =>
        shown.Object.Add<TapArea>(t => t.Tapped = () => ItemTipBehaviour.Tell(item(), (RectTransform)shown.Transform));
}
