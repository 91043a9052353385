/*
 * Pins down how the small value types behave: identifiers, items and rewards, seeded draws, easing
 * curves and parameters kept as text. Each test stands alone and compares results with fixed
 * numbers or exact JSON, and Saved serves only the test of stored states. The expected texts and
 * draws are a contract: a change in member order, date format or random generator shows up here.
 */
using System.Numerics;
using System.Text.Json;
using Quarrymoor.Model.Values;
using Xunit;

namespace Quarrymoor.Rules.Values;

public sealed class ValuesTests
{
    [Fact]
    public void IdentifiersAreTheirKindAndTheirValue()
    {
        Assert.Equal(new LocationId("forest"), new LocationId("forest"));
        // The cast picks the untyped Equals, where an equal text must not make two kinds of
        // identifier the same.
        Assert.False(new LocationId("forest").Equals((object)new TileId("forest")));
        Assert.NotEqual(new TileId("Tile_1"), new TileId("tile_1"));
        Assert.True((LocationId?)null == null && new LocationId(null!) == new LocationId(null!) && new QuestId(1) != null);
        Assert.Equal("Id: -1", new QuestChapterId(-1).ToString());
        Assert.Equal([1, 2, 3], new[] { 3, 1, 2 }.Select(i => new SpiritRarityId(i)).Order().Select(r => r.Id));
        // An identifier is written as its bare value, and a property that is null is left out.
        // Inside an array a null keeps its place, as shown below.
        Assert.Equal(
            """{"Quest":7,"Tile":"t_12"}""",
            Json.Write(
                new
                {
                    Quest = new QuestId(7),
                    Tile = new TileId("t_12"),
                    None = (TileId?)null,
                }
            )
        );
        // Null reads as no TileId at all, while a QuestId cannot be missing and refuses it.
        Assert.Null(Json.Read<TileId>("null"));
        Assert.ThrowsAny<Exception>(() => Json.Read<QuestId>("null"));
        Assert.Equal("[1,null]", Json.Write(new QuestId?[] { new(1), null }));
        // Keys of a JSON object are text, so the number has to be read out of "3" to become a
        // QuestId.
        var map = Json.Read<Dictionary<QuestId, TileId>>("""{"3":"a"}""")!;
        Assert.Equal(new TileId("a"), map[new(3)]);
    }

    /// <summary>
    /// Mixes the shapes a state can have: setters that are not public, a public field with a
    /// default, a computed property and a member known only as object.
    /// </summary>
    private sealed class Saved
    {
        public Vector3 Place { get; internal set; }
        public List<ItemVO> Items { get; internal set; } = [];
        public int Open = 5;
        public int Twice => Open * 2;
        public DateTime When { get; set; }
        public object? Parameters { get; set; }
    }

    [Fact]
    public void StatesComeBackWhole()
    {
        var saved = new Saved
        {
            Place = new(1, 2.5f, 3),
            Items = [new(MaterialIdEnum.GEM, 3)],
            Open = 7,
            When = new(2026, 1, 31, 12, 34, 56, 789, DateTimeKind.Utc),
            Parameters = new ItemVO(ItemType.Spirit, 4, 1),
        };
        string text = Json.Write(saved);
        // Properties come before fields, so Open is last although it is declared earlier. Twice
        // has no setter and is not written, Parameters is written as the type it really holds, and
        // the 789 milliseconds are dropped.
        Assert.Equal(
            """{"Place":{"x":1,"y":2.5,"z":3},"Items":[{"Id":1,"Value":2,"Amount":3}],"When":"2026-01-31T12:34:56Z","Parameters":{"Id":3,"Value":4,"Amount":1},"Open":7}""",
            text
        );
        var back = Json.Read<Saved>(text)!;
        // When is compared by its kind only, since the lost milliseconds make the moments differ.
        Assert.Equal((saved.Place, saved.Items[0], 7, DateTimeKind.Utc), (back.Place, back.Items[0], back.Open, back.When.Kind));
        // A member missing from the text keeps its initial value, and an unknown one is passed
        // over.
        Assert.Equal(5, Json.Read<Saved>("""{"Unknown":1}""")!.Open);
        Assert.Throws<JsonException>(() => Json.Read<Vector3>("[1]"));
        // The offset is taken off: 12:00 at +02:00 is 10:00. DateTime equality ignores the kind,
        // so only the clock time is checked here.
        Assert.Equal(new DateTime(2026, 1, 1, 10, 0, 0), Json.Read<DateTime>("\"2026-01-01T12:00:00+02:00\""));
    }

    [Fact]
    public void RewardsAddDoubleAndMultiply()
    {
        var reward = new RewardVO([new(MaterialIdEnum.FAME, 5), new(MaterialIdEnum.GEM, 3), new(ItemType.Spirit, 7, 1)]);
        // Only the gems double, from 3 to 6; fame and the spirit stay as they are. Multiply, in
        // contrast, raises every amount.
        Assert.Equal([5, 6, 1], reward.DoubleWithVideoAd().All.Select(i => i.Amount));
        Assert.False(new RewardVO(new ItemVO(MaterialIdEnum.FAME, 5)).CanBeDoubledWithVideoAd);
        Assert.Equal([10, 6, 2], reward.Multiply(2).All.Select(i => i.Amount));
        // Amounts are added where both type and number agree, so 1 + 4 makes 5 of material 2 and
        // the spirit 2 stays apart. A default reward counts as nothing.
        var sum = RewardVO.SumRewards([
            new([new(ItemType.Material, 2, 1), new(ItemType.Spirit, 2, 1)]),
            new([new(ItemType.Material, 2, 4)]),
            default,
        ]);
        Assert.Equal([new(ItemType.Material, 2, 5), new(ItemType.Spirit, 2, 1)], sum.All);
        Assert.Equal(5, sum.GetMaterialAmount(2)); // the spirit of the same number does not count
        // The type decides about emptiness, not the amount: a material with amount 0 still counts.
        Assert.True(new RewardVO(new ItemVO(ItemType.None, 1, 1)).IsEmpty && !new RewardVO(new ItemVO(ItemType.Material, 2, 0)).IsEmpty);
        Assert.Throws<InvalidOperationException>(() => new ItemVO(ItemType.Material, 1, 1) + new ItemVO(ItemType.Spirit, 1, 1));
        // Casting something that is no material gives the default instead of throwing, unlike
        // adding or multiplying unlike things.
        Assert.Equal(default, (MaterialVO)new ItemVO(ItemType.Spirit, 5, 3));
        Assert.Equal(new MaterialVO(2, 15), new MaterialVO(2, 3) * new MaterialVO(2, 5));
        Assert.Throws<InvalidOperationException>(() => new MaterialVO(2, 3) * new MaterialVO(3, 5));
        Assert.Equal("10x Material/2", new ItemVO(MaterialIdEnum.GEM, 10).ToString());
    }

    /// <summary>
    /// The last column is the index of the weighted option, or -1 without weights. The upper end of
    /// a range is not reached: seed 1 draws 16807, whose remainder by 2 is 1, and 3 + 1 gives 4 for
    /// "3-5". Weights that are all 0 fall back to the first option.
    /// </summary>
    [Theory]
    [InlineData("7", 5, 7, -1)]
    [InlineData("-4", 5, -4, -1)]
    [InlineData("3-5", 1, 4, -1)]
    [InlineData("0-10", 123456789, 1, -1)]
    [InlineData("5-5", 1, 5, -1)] // an empty range is its lower end, not the raw draw
    [InlineData("8,50|9,50", 1, 9, 1)]
    [InlineData("8,50|9,50", 2, 9, 1)]
    [InlineData("8,50|9,50", 0, 8, 0)]
    [InlineData("5,1", 3, 5, 0)]
    [InlineData("5,0|6,0", 3, 5, 0)]
    [InlineData("abc", 1, null, -1)]
    [InlineData("", 1, null, -1)]
    public void DrawsDependOnTheSeedAlone(string text, long seed, int? expected, int index)
    {
        bool drawn = RandomValuesUtils.TryEvaluateRandomValue(text, seed, out int result, out int weighted);
        // A failed draw is compared as null, whatever the out value holds.
        Assert.Equal((expected, index), (drawn ? result : null, weighted));
    }

    [Fact]
    public void LootIsDrawnWithOneSeed()
    {
        // The seed is multiplied by 16807 modulo 2147483647, so both 0 and the modulus itself give
        // 0.
        Assert.Equal(
            (16807, 0, 0),
            (RandomValuesUtils.GetRandomValue(1), RandomValuesUtils.GetRandomValue(0), RandomValuesUtils.GetRandomValue(2147483647))
        );
        // This is the well-known check value of CRC-32 for these nine digits.
        Assert.Equal(0xCBF43926, RandomValuesUtils.Seed("123456789"));
        // Kinds, values and amounts belong together by position: kind 1 with weight 70 goes with
        // value 2 and amount 5-10, kind 3 with weight 30 goes with 1234 and 1.
        var loot = new LevelItemVO("1,70|3,30", "2,1234", "5-10^1");
        var kinds = Enumerable.Range(0, 200).Select(i => loot.GetEvaluatedItemVO(i)!.Value).ToList();
        Assert.All(kinds, k =>
            Assert.True(k is { Id: ItemType.Material, Value: 2, Amount: >= 5 and < 10 } or { Id: ItemType.Spirit, Value: 1234, Amount: 1 })
        );
        Assert.Equal([(ItemType.Material, 2, "5-10", 70), (ItemType.Spirit, 1234, "1", 30)], loot.EDITOR_GetParsedItems());
        Assert.Equal([(ItemType.Material, 3, "2-4", 0)], new LevelItemVO("1", "3", "2-4").EDITOR_GetParsedItems());
        // About 140 of 200 are expected at a weight of 70 in 100. The seeds are fixed, so the
        // count is the same in each run.
        Assert.InRange(kinds.Count(k => k.Id == ItemType.Material), 110, 170);
        // A drawn kind that lacks its value gives null and no exception; the same holds when
        // values and amounts are missing altogether.
        Assert.Null(new LevelItemVO("1,5|3,5", "2", "1^1").GetEvaluatedItemVO(2));
        Assert.Null(Json.Read<LevelItemVO>("""{"Id":"1,5|3,5"}""").GetEvaluatedItemVO(2));
    }

    [Fact]
    public void CurvesStartAtNothingAndEndWhole()
    {
        // Goes through the enum itself, so a new curve is checked for both ends without being
        // listed here.
        foreach (var ease in Enum.GetValues<EaseTypeEnum>())
        {
            Assert.Equal(0, CurveHelper.GetEasing(ease, 0), 1e-4f);
            Assert.Equal(1, CurveHelper.GetEasing(ease, 1), 1e-4f);
        }
        // For example EaseInOutCubic at .25 is 4 * .25³ = .0625, and at .75 its mirror image,
        // .9375. The number 19 gives back its input.
        foreach (
            var (ease, at, value) in new[]
            {
                (EaseTypeEnum.EaseOut, .5f, .75f),
                (EaseTypeEnum.EaseIn, .5f, .25f),
                (EaseTypeEnum.EaseInOut, .5f, .5f),
                (EaseTypeEnum.EaseInOutCubic, .25f, .0625f),
                (EaseTypeEnum.EaseInOutCubic, .75f, .9375f),
                ((EaseTypeEnum)19, .3f, .3f),
                (EaseTypeEnum.EaseOutBounce, .9f, .98828125f - .0003125f),
            }
        )
            Assert.Equal(value, CurveHelper.GetEasing(ease, at), 1e-3f);
    }

    [Fact]
    public void ParametersAreUnderstoodWhenAskedFor()
    {
        // Both ends are the limits for clamping: 15 becomes 10 and -3 becomes 0. Expected values
        // are boxed, so the type has to match too, and a float parameter must give 0f.
        var range = new AssetFieldRangeAttribute(0, 10);
        foreach (
            var (text, type, limit, expected) in new (string?, AssetParameterTypeEnum, AssetFieldRangeAttribute?, object)[]
            {
                ("1,5", AssetParameterTypeEnum.Float, null, 1.5f),
                ("1.5", AssetParameterTypeEnum.Int, null, 0),
                ("2.0", AssetParameterTypeEnum.Int, null, 2),
                ("15", AssetParameterTypeEnum.Int, range, 10),
                ("-3", AssetParameterTypeEnum.Float, range, 0f),
                ("TRUE", AssetParameterTypeEnum.Bool, null, true),
                ("1", AssetParameterTypeEnum.Bool, null, false),
                ("nothing", AssetParameterTypeEnum.Vector3, null, Vector3.Zero),
                ("#FF0000", AssetParameterTypeEnum.Color, null, new Vector4(1, 0, 0, 1)),
                ("#F00", AssetParameterTypeEnum.Color, null, new Vector4(1, 0, 0, 1)),
                ("#0F00", AssetParameterTypeEnum.Color, null, new Vector4(0, 1, 0, 0)),
                ("Navy", AssetParameterTypeEnum.Color, null, new Vector4(0, 0, 128 / 255f, 1)),
                ("what", AssetParameterTypeEnum.Color, null, Vector4.One),
            }
        )
            Assert.Equal(expected, DynamicParametersReadOnly.ParseValue(text, type, limit));
        var merged = DynamicParametersReadOnly.Merge(
            new() { Parameters = [new(1, "a"), new(2, "b")] },
            new() { Parameters = [new(2, "c")] }
        );
        // The second set wins for number 2 and its entries come first, followed by those of the
        // first set that it does not replace.
        Assert.Equal([new(2, "c"), new(1, "a")], merged.Parameters);
        Assert.Null(merged.GetValue(3, AssetParameterTypeEnum.Int));
    }
}
