namespace Quarrymoor.Ui.Popups;

// What the game will open one day. Popups open one another by type, so all types are there from the start.
public sealed class ShopPurchaseConfirmationPopupBehaviour() : ComingPopupBehaviour("POPUP_SHOP_PURCHASE_CONFIRMATION", "icons/lampstone");
public sealed class ShopPackReceivedPopupBehaviour() : ComingPopupBehaviour("POPUP_SHOP_PACK_RECEIVED", "icons/wagon");
public sealed class SpecialOfferPopupBehaviour() : ComingPopupBehaviour("POPUP_SPECIAL_OFFER", "icons/tag");
