/*
 * Builds the wall of one chapter and hangs a swing on it for each collection slot. Build fills
 * _spirits and _places side by side, draws one set of cords for wide windows and one for tall
 * ones, and hands over a callback that switches the cords and calls Arrange when the shape of the
 * window changes. Arrange takes tall places from fixed tables and leaves wide ones to Hang, which
 * works from the parts of the wall kept in _places.
 */
using System.Globalization;
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Spirits;

/// <summary>
/// The families of one chapter on their swings. Where each hangs stands in its row; a tall window has its own order of two, one and two, or
/// of three times two.
/// </summary>
public sealed partial class CollectionContainerBehaviour : ThornEngineBehavior<PresentationContext>
{
    /// <summary>
    /// SeatHeight has to match the height of the box in CollectionSpiritBehaviour.BuildSwing, or
    /// the ropes that Hang measures end beside the cord.
    /// </summary>
    private const float WallHeight = 496,
        CordHeight = 44,
        TallScale = .78f,
        SeatHeight = 52;

    /// <summary>Middle of a seat and length of its ropes, from the upper left corner of the wall.</summary>
    private static readonly (float X, float Y, float Rope)[] TallPlaces =
    [
        (166, 238, 162),
        (490, 238, 162),
        (328, 582, 154),
        (166, 907, 163),
        (490, 907, 163),
    ];

    /// <summary>The same for six.</summary>
    private static readonly (float X, float Y, float Rope)[] TallPlacesOfSix =
    [
        .. TallPlaces[..2],
        (166, 582, 172),
        (490, 582, 172),
        .. TallPlaces[3..],
    ];

    /// <summary>
    /// Both lists follow the order of the slots: the swing at one index hangs at the place with the
    /// same index.
    /// </summary>
    private readonly List<CollectionSpiritBehaviour> _spirits = [];
    private readonly List<Vector3> _places = [];

    /// <param name="slots">all of one chapter</param>
    internal static void Build(
        UiBuilder ui,
        Place place,
        IReadOnlyList<SpiritCollectionSlotDefinition> slots,
        Action<SpiritCollectionSlotId, SpiritRarityId?> callbackDetail
    )
    {
        ui.Box("Chapter", place, chapter =>
        {
            var container = chapter.Object.Add<CollectionContainerBehaviour>();
            foreach (var slot in slots)
            {
                var spirit = CollectionSpiritBehaviour.BuildSwing(chapter);
                spirit.Init(slot.Id, callbackDetail, null);
                container._spirits.Add(spirit);
                container._places.Add(GetPositionFromString(slot.SpiritPositions));
            }
            // More than five slots change the cords as well as the table that Arrange picks.
            bool areSix = slots.Count > TallPlaces.Length;
            var wide = chapter.Box("Cord", Place.Top(0, 1184, 110), cords =>
            {
                if (!areSix)
                    cords.Image("art/cord-five", Place.Top(10, 1184, 100)).Catches = false;
                // Three short cords side by side, each a third of 1184 and so about 394.7 wide.
                // With five slots or fewer the condition ends the loop at once.
                for (int i = 0; areSix && i < 3; i++)
                    cords.Image("art/cord-two", Place.At(1184 / 3f * i, 24, 1184 / 3f, 61)).Catches = false;
            });
            // The middle row of a tall window holds two seats with six slots, otherwise one.
            string second = areSix ? "two" : "one";
            var tall = chapter.Box("Cords", Place.Fill(), cords =>
            {
                foreach (var (cord, y) in new[] { ("two", 12), (second, 346), ("two", 680) })
                    cords.Image($"art/cord-{cord}", Place.Top(y, 648, 100)).Catches = false;
            });
            container.Tall(place, isTall =>
            {
                (wide.Object.Active, tall.Object.Active) = (!isTall, isTall);
                container.Arrange(isTall);
            });
            // Comes after the loop over the slots, because the tools go through the finished list
            // of swings.
            if (Context.GameModelContext.IsDeveloperMode)
                container.BuildTools(chapter);
        });
    }

    private void Arrange(bool tall)
    {
        // The tables hold five and six entries, so six slots are the limit for a tall window.
        // TallPlacesOfSix is made out of TallPlaces and must stay declared below it, since static
        // fields are set in the order of the text.
        var places = _spirits.Count > TallPlaces.Length ? TallPlacesOfSix : TallPlaces;
        for (int i = 0; i < _spirits.Count; i++)
        {
            if (!tall)
            {
                Hang(i);
                continue;
            }
            var rect = (RectTransform)_spirits[i].Transform;
            var (x, y, rope) = places[i];
            // The tables count y downwards from the upper left corner, hence the minus below.
            var corner = new Vector2(0, 1);
            rect.Set(new Place(corner, corner, new(.5f), new(x, -y), rect.Size));
            rect.LocalScale = new(TallScale);
            // The ropes are children of the seat and shrink with it, so a rope of 162 on the wall
            // needs 162 / .78, about 207.7, here.
            _spirits[i].HangFrom(rope / TallScale);
        }
    }

    private void Hang(int spirit)
    {
        var at = _places[spirit];
        SetSpiritPosition((RectTransform)_spirits[spirit].Transform, at);
        // Takes the way from the seat up to the cord, turns it into units of the scaled seat and
        // leaves out the upper half of the seat, where the ropes begin. For Y = .6 and a scale of
        // .8: .4 * 496 - 44 = 154.4, divided by .8 is 193, less 26 is 167.
        _spirits[spirit].HangFrom(((1 - at.Y) * WallHeight - CordHeight) / at.Z - SeatHeight / 2);
    }

    /// <summary>"x;y;scale": parts of the width and of the height, from the lower left corner.</summary>
    private static void SetSpiritPosition(RectTransform spiritTransform, Vector3 at)
    {
        // With both anchors on one point and no offset, the swing keeps its size and its middle
        // stays at the same part of the wall, whatever the size of that wall.
        var anchor = new Vector2(at.X, at.Y);
        spiritTransform.Set(new Place(anchor, anchor, new(.5f), Vector2.Zero, spiritTransform.Size));
        spiritTransform.LocalScale = new(at.Z);
    }

    /// <summary>
    /// Throws on fewer than three parts or on text that is no number; parts after the third are
    /// ignored.
    /// </summary>
    public static Vector3 GetPositionFromString(string posStr)
    {
        float[] parts = Array.ConvertAll(posStr.Split(';'), static p => float.Parse(p, CultureInfo.InvariantCulture));
        return new(parts[0], parts[1], parts[2]);
    }
}
