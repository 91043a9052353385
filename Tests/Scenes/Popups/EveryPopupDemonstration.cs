using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Scenes.Camp;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Spirits;
using Quarrymoor.Scenes.Start;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Scenes.Popups;

/// <summary>Every popup over the first yard.</summary>
public class EveryPopupDemonstration : Demonstration
{
    /// <summary>Opens only those with that word in their name.</summary>
    public string Only { get; set; } = "";

    protected virtual string Language => "EN";

    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        using var game = new Playing(Run, content: RichYard.Folder).Pretend();
        game.Enter();
        SpiritsDemonstration.TakeAllLevels(game);
        game.Presentation.SettingsManager.SetLanguage(Language, save: false);
        Run.Run(8); // whatever opens by itself has opened
        for (var popups = game.Presentation.PopupManager; popups.IsAnyVisibleInstance(); Run.Run(8))
            popups.CloseAll();
        foreach (var (type, open) in EveryPopup.Of(game.Presentation))
        {
            if (!NameOf(type).Contains(Only, StringComparison.OrdinalIgnoreCase))
                continue;
            var popup = open();
            Run.Run(1);
            yield return NameOf(type);
            popup.OnClosePopup();
            Run.Run(.4);
            popup.Object.Active = false; // also those that only their own button closes
        }
    }

    public static string NameOf(Type popup) => popup.Name.Replace("PopupBehaviour", "").Replace("PopupBehavior", "");
}

/// <summary>The same in a window that is higher than wide, and each also in German.</summary>
public class EveryPopupTallDemonstration : EveryPopupDemonstration
{
    public override Vector2 Size => new(720, 1280);
}

public sealed class EveryPopupGermanDemonstration : EveryPopupDemonstration
{
    protected override string Language => "DE";
}

public sealed class EveryPopupTallGermanDemonstration : EveryPopupTallDemonstration
{
    protected override string Language => "DE";
}
