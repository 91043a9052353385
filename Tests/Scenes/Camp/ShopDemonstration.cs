using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Spirits;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Shop;

namespace Quarrymoor.Scenes.Camp;

/// <summary>Pell's wagon, by taps: lunch for lampstones, and a bucket for the well.</summary>
public class ShopDemonstration : Demonstration
{
    protected virtual string Language => "EN";

    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        using var game = new Playing(Run, content: RichYard.Folder);
        game.Enter();
        game.Presentation.SettingsManager.SetLanguage(Language, save: false);
        SpiritsDemonstration.TakeAllLevels(game);
        game.Presentation.PopupManager.CloseAll();
        var shop = game.Presentation.PopupManager.Open<ShopPopupBehaviour>();
        Run.Run(1);
        yield return "lunch";
        Run.Tap("5");
        Run.Run(.7);
        yield return "bought";
        shop.Init(OfferCategoryEnum.Regeneration);
        Run.Run(2);
        yield return "the well";
        shop.Init(OfferCategoryEnum.Capacity, static _ => { });
        Run.Run(1);
        yield return "for a place";
    }
}

public sealed class ShopTallDemonstration : ShopDemonstration
{
    public override Vector2 Size => new(720, 1280);
    protected override string Language => "DE";
}
