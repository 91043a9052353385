/*
 * Walks through a purchase with the store's sheet: the first time it is declined, the second time
 * agreed to, and then the pack is taken. Each wait is for a popup to be visible and not for a
 * fixed time, because the answers arrive in their own time. The walk throws if the reward is not
 * in the model at the end.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Shop;

namespace Quarrymoor.Scenes.Camp;

/// <summary>A special offer, by taps: somebody hesitates, and then promises. The reward comes with the backend's answer.</summary>
public class StoreDemonstration : Demonstration
{
    /// <summary>
    /// Built at first use and shared with the tall variant, because the field is static. The player
    /// begins without tallies, so the amount checked at the end can only come from the pack.
    /// </summary>
    private static readonly Lazy<string> Content = new(static () => RichYard.Build("60 energy", hasOffer: true));

    protected virtual string Language => "EN";

    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        using var game = new Playing(Run, content: Content.Value);
        game.Enter();
        game.Presentation.SettingsManager.SetLanguage(Language, save: false);
        var (popups, model) = (game.Presentation.PopupManager, game.Presentation.GameModelContext);
        popups.CloseAll();
        Run.Run(1);
        popups.Open(new SpecialOffer(model.ShopModelReadOnly.GetSpecialOffer(4)!));
        Run.Run(1);

        Tap("GUI061");
        Run.RunUntil(popups.IsVisible<StoreSheetPopupBehaviour>);
        Run.Run(.5);
        yield return "the store asks";
        Tap("STORE_DECLINE");
        Run.Run(1);

        // The offer is still open after the refusal, and the same button asks the store again.
        Tap("GUI061");
        Run.RunUntil(popups.IsVisible<StoreSheetPopupBehaviour>);
        Run.Run(.5);
        Tap("STORE_AGREE");
        Run.RunUntil(popups.IsVisible<ShopPackReceivedPopupBehaviour>);
        Run.Run(1);
        yield return "paid";
        Tap("TAKE_IT");
        Run.RunUntil(() => !popups.IsAnyVisibleInstance());
        Run.Run(2);
        if (model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS) != 50)
            throw new InvalidOperationException("Where are the tallies?");
        yield return "taken";
    }

    private void Tap(string key) => Run.Tap(LocalizationProvider.Translate(key));
}

/// <summary>
/// Shows the same purchase upright and in German.
/// </summary>
public sealed class StoreTallDemonstration : StoreDemonstration
{
    public override Vector2 Size => new(720, 1280);
    protected override string Language => "DE";
}
