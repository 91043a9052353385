/*
 * Builds the parts of the bag popup: the stitched leather, a card for one material and the large
 * slip beside the list. MaterialItem and Slip draw their pictures and labels first and then hand
 * them to a behaviour, which keeps them up to date. The builder methods return results caught in
 * locals inside nested callbacks, so those callbacks have to run before the methods return.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Bag;

/// <summary>What the bag is sewn from.</summary>
internal static class BagPieces
{
    /// <summary>
    /// Corner is what a seam leaves free at both of its ends, Seam its distance from the edge of
    /// the leather, Thread its thickness.
    /// </summary>
    private const float Corner = 46,
        Seam = 13,
        Thread = 8;

    /// <summary>Leather with a seam all around.</summary>
    public static Image Leather(this UiBuilder ui, in Place place, Action<UiBuilder> content) => ui.Piece("leather", place, leather =>
        {
            // The anchors from and to span one edge, and the pivot lies midway between them. Along
            // that edge the size is relative: -2 * Corner makes the seam 92 shorter than the side,
            // 46 at either end. The seam catches no input.
            void Sew(string thread, Vector2 from, Vector2 to, Vector2 at, Vector2 size)
            {
                var picture = leather.Picture("kit/" + thread);
                leather.Part<Image>(thread, new Place(from, to, (from + to) / 2, at, size), i =>
                    (i.Picture, i.Mode, i.Catches) = (picture, ImageMode.Tiled, false)
                );
            }
            // The offset goes to the middle of the thread: 13 + 8 / 2 = 17 inwards, so the
            // stitches cover 13 to 21 from the edge.
            Sew("stitch", new(0, 1), new(1, 1), new(0, -Seam - Thread / 2), new(-2 * Corner, Thread));
            Sew("stitch", new(0, 0), new(1, 0), new(0, Seam + Thread / 2), new(-2 * Corner, Thread));
            Sew("stitch-v", new(0, 0), new(0, 1), new(Seam + Thread / 2, 0), new(Thread, -2 * Corner));
            Sew("stitch-v", new(1, 0), new(1, 1), new(-Seam - Thread / 2, 0), new(Thread, -2 * Corner));
            content(leather);
        });

    /// <summary>
    /// The material needs a row in the definitions, as its name is read without a check; the popup
    /// filters out unknown ids beforehand.
    /// </summary>
    public static MaterialItemBehaviour MaterialItem(this UiBuilder ui, int materialId, Action<MaterialItemBehaviour> selected)
    {
        MaterialItemBehaviour item = null!;
        ui.Piece("card", Place.At(0, 0, 144, 216), card =>
        {
            var context = MaterialItemBehaviour.Context;
            context.AssetManager.SetCatalogSpriteAsync(
                card.Part<Image>("Icon", Place.Top(16, 96, 96), i => (i.KeepAspect, i.Catches) = (true, false)),
                context.AssetManager.GetMaterialSpritePath(materialId)
            );
            var amount = card.Label("", Styles.Number, Place.Top(114, 128, 40), Align.Center);
            var name = card.Text(
                context.GameModelContext.Definitions.GetMaterialDefinition(materialId)!.LocaName,
                Styles.Small with
                {
                    Size = 20,
                    Least = 14,
                },
                Place.Top(162, 130, 36),
                Align.Center
            );
            // Developers see the id behind the name, such as " [12]" for material 12.
            if (context.GameModelContext.IsDeveloperMode)
                name.Object.Get<LocalizationBehaviour>()!.AddSuffix($" [{materialId}]");
            // The card's own image, which BagSlipBehaviour tints while this item is the selected
            // one.
            var face = card.Object.Get<Image>()!;
            // Id and label are set within Add because the behaviour's OnCreate already reads both
            // to write the amount.
            item = card.Object.Add<MaterialItemBehaviour>(i =>
            {
                i.MaterialId = materialId;
                i.Background = face;
                i.AmountText = amount;
                i.Selected = selected;
            });
            // The click binds to this very item, so the behaviour has to exist before the button
            // gets its handler.
            card.Object.Add<Button>(b => (b.Sound, b.Bounces) = ("press", true)).SetClick(item.Select);
        });
        return item;
    }

    public static BagSlipBehaviour Slip(this UiBuilder ui, in Place place)
    {
        BagSlipBehaviour slip = null!;
        ui.Box("Slip", place, s =>
        {
            Image picture = null!;
            Label name = null!,
                description = null!,
                amount = null!;
            s.Piece("card", Place.Top(12, 312, 400), card =>
            {
                picture = card.Part<Image>("Picture", Place.Top(36, 160, 160), i => (i.KeepAspect, i.Catches) = (true, false));
                name = card.Label("", Styles.Heading, Place.Top(204, 284, 44), Align.Center);
                description = card.Label("", Styles.Body with { Color = Inks.SoftInk }, Place.Top(252, 272, 88), new(.5f, 1));
            });
            // In a slip 496 high the pocket begins at 364, while the card reaches down to 412, so
            // the two overlap by 48. The description ends at 352 and stays clear of it.
            s.Leather(Place.Bottom(0, 348, 132), pocket =>
                pocket.Piece("card", Place.Center(120, 60), plate =>
                    amount = plate.Label("", Styles.Number with { Size = 36 }, Place.Fill(4, 0, 4, 2), Align.Center)
                )
            );
            // Added last, once the picture and the three labels exist.
            slip = s.Object.Add<BagSlipBehaviour>(b =>
            {
                b.MaterialImage = picture;
                b.ItemNameText = name;
                b.DescriptionText = description;
                b.MaterialAmountText = amount;
            });
        });
        return slip;
    }
}
