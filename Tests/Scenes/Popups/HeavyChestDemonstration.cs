/*
 * Pictures the popup of a heavy chest with coins, with a spirit, and with the spirit again in
 * German. Walk is an iterator: it goes on only when the next shot is asked for, so the popup still
 * stands while its picture is taken.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Chests;

namespace Quarrymoor.Scenes.Popups;

/// <summary>A heavy chest with things in it, and one with somebody.</summary>
public class HeavyChestDemonstration : Demonstration
{
    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        using var game = new Playing(Run).Pretend();
        game.Enter();
        Run.Run(3);
        var (context, popups) = (game.Presentation, game.Presentation.PopupManager);
        foreach (
            var (name, item) in new (string, ItemVO)[]
            {
                ("things", new(MaterialIdEnum.COINS, 20)),
                ("somebody", new(ItemType.Spirit, 12, 1)),
            }
        )
        {
            // Clears the chest before, and in the first round whatever has opened by itself.
            popups.CloseAll();
            Run.Run(1);
            popups.Open(new HeavyChest(new EveryPopup.HeavyOne(EveryPopup.ChestOf(context), item)));
            Run.Run(2);
            yield return name;
        }
        // The last popup is still open, so its texts have to change in place.
        context.SettingsManager.SetLanguage("DE", save: false);
        Run.Run(.3);
        yield return "in German";
    }
}

public sealed class TallHeavyChestDemonstration : HeavyChestDemonstration
{
    public override Vector2 Size => new(720, 1280);
}
