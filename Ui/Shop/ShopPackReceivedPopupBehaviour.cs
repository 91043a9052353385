/*
 * Shows what a purchase brought and sends it on, in at most two stages: first spirits and artifact
 * parts, then the rest. Init starts the routine HandOver, which shows a stage, waits for _isTaken,
 * collects the tiles and finally closes the popup. With a payment still to be claimed, OnCollect
 * claims it before it sets _isTaken. _promised keeps what is granted but has not flown yet, and
 * both Init and OnClose deliver what is left in it.
 */
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Shop;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Markers;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Shop;

/// <summary>What a purchase has brought.</summary>
/// <param name="TransactionId">a payment that gives it only now; 0: the player has it already</param>
public sealed record ReceivedPack(Offer Offer, int TransactionId = 0) : IShownBy<ShopPackReceivedPopupBehaviour>;

/// <summary>
/// Hands over what was bought: first whoever moves in, then all other things, which fly to their counters. It waits for the player when
/// somebody moves in, and when a payment is to be claimed; a payment that was not claimed is offered again.
/// </summary>
public sealed class ShopPackReceivedPopupBehaviour : PopupOf<ReceivedPack>
{
    private readonly List<ShopItemBehaviour> _shopItems = [];
    /// <summary>
    /// Empty while a payment waits to be claimed, so closing the popup then delivers nothing.
    /// </summary>
    private List<ItemVO> _promised = [];
    private ReceivedPack _pack = null!;
    private int _transactionId;
    private bool _isTaken;
    private Stack _itemsContainer = null!;
    private Button _collectButton = null!;

    protected override void Build(UiBuilder ui) => ui.Paper(640, 420, "POPUP_SHOP_PACK_RECEIVED", paper =>
        {
            _itemsContainer = paper.Row(Place.Top(64, 580, 208), 16, static _ => { }, static row => row.Align = Align.Center);
            _collectButton = paper.Brass("TAKE_IT", Place.Bottom(36, 320, 84), OnCollect, main: true);
        });

    protected override void Init(ReceivedPack pack)
    {
        // An earlier pack may still be on its way. Its routine has to end before its rest is
        // delivered, and both before the fields take the new pack.
        EndRoutines();
        DeliverRest();
        (_pack, _transactionId) = (pack, pack.TransactionId);
        if (_transactionId == 0)
            _promised = [.. pack.Offer.Contents];
        // Only a pack that is already granted and brings nobody goes by itself. Coins with
        // transaction 0 fly after a second; with transaction 17 they wait for the button.
        _isTaken = _transactionId == 0 && !pack.Offer.Contents.Any(MovesIn);
        Context.PopupManager.Close<ShopPurchaseConfirmationPopupBehaviour>();
        Start(HandOver());
    }

    private static bool MovesIn(ItemVO item) => item.Id is ItemType.Spirit or ItemType.ArtifactPart;

    private IEnumerator<Wait> HandOver()
    {
        // Numbered before grouping, so each item keeps its place in the pack for VisualOf. Coins,
        // a spirit and gems become the stage with item 1 and then the one with items 0 and 2: true
        // sorts first when descending. A kind that is absent makes no stage.
        foreach (var stage in _pack.Offer.Contents.Index().GroupBy(static i => MovesIn(i.Item)).OrderByDescending(static s => s.Key))
        {
            ShowCollectStage([.. stage]);
            _collectButton.Object.Active = !_isTaken;
            _itemsContainer.Rect.Set(Place.Top(_isTaken ? 104 : 56, 580, 208));
            yield return Wait.For(1);
            // Stays true after the first press, so the second stage passes without another.
            yield return Wait.Until(() => _isTaken);
            _collectButton.Object.Active = false;
            foreach (var item in _shopItems)
                Collect(item);
            if (stage.Key)
                yield return Wait.For(.8);
        }
        OnClosePopup();
    }

    private void ShowCollectStage((int Index, ItemVO Item)[] items)
    {
        foreach (var old in _shopItems)
            old.Object.Destroy();
        _shopItems.Clear();
        // Four items get 560 / 4 - 16 = 124 each, which with three gaps of 16 makes 544 of the
        // row's 580. Up to three items reach the limit of 160.
        float size = Math.Min(160, 560f / items.Length - 16);
        _itemsContainer.Object.With(row =>
        {
            foreach (var (index, item) in items)
            {
                var tile = ShopItemBehaviour.Build(row, Place.At(0, 0, size, size + 44), size);
                tile.ShowData(item, _pack.Offer.VisualOf(index), _pack.Offer.Contents.Count == 1);
                tile.StartFlashAnimation();
                _shopItems.Add(tile);
            }
        });
    }

    private void Collect(ShopItemBehaviour tile)
    {
        if (tile.Item.IsSpirit)
        {
            tile.StartCollectAnimation();
            return;
        }
        // Taken out before it flies, so DeliverRest can't send it a second time. Remove drops one
        // equal entry, so a twin still counts.
        _promised.Remove(tile.Item);
        Context.Deliver([tile.Item], tile.Middle);
        tile.Object.Active = false;
    }

    /// <summary>Once, however often it is pressed.</summary>
    private void OnCollect()
    {
        if (_isTaken)
            return;
        if (_transactionId != 0)
        {
            int transaction = _transactionId;
            // Cleared before the claim runs, so another press can't claim the same payment again.
            _transactionId = 0;
            if (
                !Context.Promise(_pack.Offer.Contents, () =>
                    Context.GameModelContext.Process(new ClaimPaymentInput(transaction), GameModelContext.CommandProcessorType.Server)
                )
            )
            {
                OnClosePopup();
                return;
            }
            _promised = [.. _pack.Offer.Contents];
        }
        _isTaken = true;
    }

    protected override void OnClose()
    {
        EndRoutines();
        DeliverRest();
    }

    /// <summary>Cut off: what has not flown yet flies now.</summary>
    private void DeliverRest()
    {
        Context.Deliver(_promised.Where(static i => !i.IsSpirit), _itemsContainer.Rect.Center);
        _promised = [];
    }
}
