/*
 * The bag popup: owned materials in blocks by category, next to a slip with details of the
 * selected one. Build makes the frame, the scroll list and the slip, while OnOpenPopup throws the
 * old blocks away and makes new ones from the current amounts. Tapping an item calls the slip's
 * Show, which is passed down through the blocks. ArrangeBlocks lays the blocks out for a wide or a
 * tall window, and needs the complete list because the last block is treated differently.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Bag;

/// <summary>What the player has found and not used yet, by kind. What is tapped tells about itself on a slip in the pocket.</summary>
public sealed class BagPopupBehaviour : PlainPopup
{
    /// <summary>
    /// In a wide window the blocks together take at least this many columns. Five cells of 144 with
    /// four gaps of 12 and a padding of 24 make 792, which just fills the list's width of 796.
    /// </summary>
    private const int LeastColumns = 5;

    /// <summary>
    /// No block in here is empty, which the selection on opening relies on.
    /// </summary>
    private readonly List<MaterialsBagCategoryBehaviour> _blocks = [];
    private ScrollView _scrollView = null!;
    private BagSlipBehaviour _slip = null!;
    private Label _emptyText = null!;

    protected override void Build(UiBuilder ui)
    {
        ui.Leather(Place.Center(1232, 624, 0, -36), bag =>
            {
                // The sign mirrors the strap: 318 to the left and right of the middle, or 164 in a
                // tall window.
                foreach (int side in new[] { -1, 1 })
                    bag.Image("kit/strap", new Place(new(.5f, 1), new(.5f, 1), new(.5f, 1), new(318 * side, 34), new(84, 144)))
                        .Tall(new Place(new(.5f, 1), new(.5f, 1), new(.5f, 1), new(164 * side, 34), new(84, 144)))
                        .Catches = false;
                _emptyText = bag.Text(
                    "BAG_EMPTY",
                    Styles.Story with
                    {
                        Size = 30,
                        Color = Inks.Cream,
                    },
                    Place.Center(600, 100),
                    Align.Center
                );
                // ArrangeBlocks goes along with the tall place, since the scroll direction and the
                // columns depend on the window's shape as well.
                _scrollView = bag.Scroll(
                        Place.At(36, 36, 796, 552),
                        list =>
                            list.Object.Add<Stack>(s =>
                            {
                                s.Spacing = 24;
                                s.FitsWidth = true;
                                s.FitsHeight = true;
                                s.Padding = new(12, 12, 12, 12);
                            }),
                        horizontal: true
                    )
                    .Tall(Place.Top(44, 636, 552), ArrangeBlocks);
                _slip = bag.Slip(Place.At(844, 100, 348, 496)).Tall(Place.Bottom(28, 348, 496));
                bag.Sign("POPUP_BAG", new(0, 18), 600);
            })
            .Tall(Place.Center(688, 1116, 0, -40));
        ui.Close(Place.TopRight(16, 12, 64, 64), OnClosePopup);
    }

    public override void OnOpenPopup()
    {
        base.OnOpenPopup();
        // The blocks hold the items of the last opening, and materials may have come or gone
        // since.
        foreach (var old in _blocks)
            old.Object.Destroy();
        _blocks.Clear();
        var model = Context.GameModelContext;
        // The amount is tested first, so an unknown material with none left causes no warning.
        // IsKnown is what allows the lookups below to skip their null checks.
        var owned = model.MaterialsModelReadOnly.GetAllMaterials().FindAll(m => m.Amount >= 1 && IsKnown(m.Id));
        // A lookup gives an empty sequence for a missing key, so neither side needs a test of its
        // own.
        var inside = owned.ToLookup(m => model.Definitions.GetMaterialDefinition(m.Id)!.IsShowInInventory());
        // The order of the category rows is the order of the blocks.
        foreach (var category in model.Definitions.Get<MaterialBagCategoryDefinition>())
            AddBlock(
                [.. inside[true].Where(m => model.Definitions.GetMaterialDefinition(m.Id)!.BagCategoryId == category.Id)],
                category.LocaKey,
                category.ColorNameplate
            );
        // Materials that the table keeps out of the inventory get a block of their own, for
        // developers.
        if (model.IsDeveloperMode)
            AddBlock([.. inside[false]], "[Invisible]", Tint.Of(0xFF00FF));
        // Has to wait until the last block is in, because that one makes up the missing columns.
        ArrangeBlocks(WindowShape.IsTall(Host));
        _slip.Object.Active = _blocks.Count > 0;
        _emptyText.Object.Active = _blocks.Count == 0;
        // Fills the slip with the first item. Items[0] exists because AddBlock skips empty lists
        // and Init fills Items straight away; an empty bag has no first block, and nothing is
        // selected.
        _blocks.FirstOrDefault()?.Items[0].Select();
        _scrollView.Position = new(0, 1);
    }

    /// <summary>What the tables don't name can't be shown; the rest of the bag can.</summary>
    private static bool IsKnown(int materialId)
    {
        bool isKnown = Context.GameModelContext.Definitions.GetMaterialDefinition(materialId) != null;
        if (!isKnown)
            Log.Warning($"There is no row for material {materialId} in the bag.");
        return isKnown;
    }

    /// <summary>
    /// An empty list makes no block, so categories without finds don't appear.
    /// </summary>
    private void AddBlock(List<MaterialVO> materials, string locaKey, Vector4 colorNameplate)
    {
        if (materials.Count > 0)
            _scrollView.Content.Object.With(ui =>
                ui.Box(locaKey, Place.At(0, 0, 0, 0), block =>
                    _blocks.Add(
                        block.Object.Add<MaterialsBagCategoryBehaviour>(b => b.Init(materials, locaKey, colorNameplate, _slip.Show))
                    )
                )
            );
    }

    /// <summary>Side by side, and in a tall window below one another. Empty pockets fill the last one up.</summary>
    private void ArrangeBlocks(bool tall)
    {
        (_scrollView.Horizontal, _scrollView.Vertical) = (!tall, tall);
        // Wide blocks of 3 and 2 items: the first takes 2 columns, so the last is asked for 5 - 2
        // = 3 and gets 4 empty pockets beside its 2 items. Once the earlier blocks fill 5 columns
        // or more, the request is zero or less and has no effect.
        _scrollView.Content.Object.Get<Stack>()!.Turn(tall, 24);
        int columns = 0;
        foreach (var block in _blocks)
            columns += block.Arrange(tall, block == _blocks[^1] ? LeastColumns - columns : 0);
    }
}

/// <summary>The finds of one kind, in two rows under its name.</summary>
public sealed class MaterialsBagCategoryBehaviour : Component
{
    /// <summary>
    /// Four cells of 144, three gaps of 12 and the list's padding of 24 make 636, exactly the width
    /// of the list in a tall window.
    /// </summary>
    private const int ColumnsWhenTall = 4,
        RowsWhenTall = 2;
    private static readonly Vector2 Cell = new(144, 216),
        Spacing = new(12, 16);

    /// <summary>
    /// Kept so that the next Arrange can remove them; a change of shape needs a different number.
    /// </summary>
    private readonly List<SceneObject> _emptyPockets = [];
    private Grid _items = null!;

    public List<MaterialItemBehaviour> Items { get; } = [];

    /// <summary>
    /// Has to come before Arrange, which works on the grid and the items made here.
    /// </summary>
    internal void Init(List<MaterialVO> materials, string locaKey, Vector4 colorNameplate, Action<MaterialItemBehaviour> show) =>
        Object.With(ui =>
        {
            ui.Object.Add<Stack>(s =>
            {
                s.Vertical = true;
                s.Spacing = 20;
                s.FitsWidth = true;
                s.FitsHeight = true;
            });
            ui.Piece("card", Place.At(0, 0, 0, 48), plate =>
            {
                var name = plate.Text(locaKey, Styles.Strong with { Wraps = false }, Place.Fill(8, 0, 8, 2), Align.Center);
                plate.Object.Add<SignWidth>(w => (w.Label, w.Most, w.Margin) = (name, 400, 44)).Fit();
            }).Color = colorNameplate;
            _items = ui.Grid(
                Place.At(0, 0, 0, 0),
                Cell,
                Spacing,
                grid =>
                {
                    foreach (var material in materials)
                        Items.Add(grid.MaterialItem(material.Id, show));
                },
                g => (g.FitsWidth, g.FitsHeight) = (true, true)
            );
        });

    /// <returns>the columns that it takes</returns>
    internal int Arrange(bool tall, int leastColumns)
    {
        // Both divisions round up. Wide, 7 items need (7 + 1) / 2 = 4 columns in two rows. Tall, 9
        // items need (9 + 3) / 4 = 3 rows, while 3 items still get the least of two. The least
        // number of columns counts in a wide window alone.
        int columns = tall ? ColumnsWhenTall : Math.Max((Items.Count + 1) / 2, leastColumns),
            rows = tall ? Math.Max(RowsWhenTall, (Items.Count + columns - 1) / columns) : 2;
        foreach (var pocket in _emptyPockets)
            pocket.Destroy();
        _emptyPockets.Clear();
        _items.Object.With(ui =>
        {
            // Pockets take the cells after the items: 9 items in 4 columns and 3 rows leave 3 of
            // them.
            for (int i = Items.Count; i < columns * rows; i++)
                _emptyPockets.Add(ui.Piece("niche", Place.At(0, 0, Cell.X, Cell.Y)).Object);
        });
        _items.Columns = columns;
        _items.Ask();
        return columns;
    }
}
