/*
 * Builds content with more rows than usual and photographs the lantern popup, a lantern's info and
 * the collection, to show that everything still fits. The tables are changed as text before the
 * game starts, then the act is switched to the second one so that both pages of lanterns are
 * there. The taller variant takes the same walk in another format and in German.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Quests;
using Quarrymoor.Scenes.Camp;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Spirits;
using Quarrymoor.World.Interface.Lists;
using Quarrymoor.World.Interface.References;

namespace Quarrymoor.Scenes.Spirits;

/// <summary>
/// As many rows as the build allows: two acts in one chapter, a lantern with all rarities and twenty spirits, and a sixth family.
/// </summary>
public class CrowdedDemonstration : Demonstration
{
    /// <summary>
    /// Built on first use and then shared by both demonstrations, since the field belongs to the
    /// base class.
    /// </summary>
    private static readonly Lazy<string> Content = new(static () => RichYard.Build("60 energy, 3000 coins, 90 gems", rows: static tables =>
        {
            // Replaces every occurrence of a text in a table, and throws when there is none: a
            // table that has changed stops the walk instead of leaving the content unnoticed as it
            // was.
            void Change(string table, string old, string now) =>
                tables[table] = tables[table].Contains(old) ? tables[table].Replace(old, now) : throw new InvalidDataException(old);
            Change("quest_act", "id: 2, quest_chapter_id: 2", "id: 2, quest_chapter_id: 1");
            Change("spirit_box", "show_rarity_items: [2, 3, 4]", "show_rarity_items: [1, 2, 3, 4]");
            // Adding 900 keeps the new rows apart by number: spirit 16 becomes row 916.
            foreach (int spirit in new[] { 1, 3, 5, 16, 18 })
                tables["spirit_probability_weight"] += $"- {{ id: {900 + spirit}, spirit_id: {spirit}, spirit_box_id: 3, weight: 2 }}\n";
            string[] slots = tables["spirit_collection_slot"].Split('\n');
            // Overwrites the first six lines of the table, so it needs at least six. The places
            // run across in sixths at alternating heights: 0.083 and 0.35 for the first, 0.25 and
            // 0.27 for the second, up to 0.917 for the sixth.
            for (int i = 0; i < 6; i++)
                slots[i] =
                    $"- {{ id: {i + 1}, chapter_id: 1, spirit_positions: {.0833 + i * .1667:0.###};{(i % 2 == 0 ? .35 : .27)};0.9 }}";
            tables["spirit_collection_slot"] = string.Join('\n', slots);
        }));

    protected virtual string Language => "EN";

    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        using var game = new Playing(Run, content: Content.Value);
        game.Enter();
        game.Presentation.SettingsManager.SetLanguage(Language, save: false);
        ((QuestActModel)game.Presentation.GameModelContext.QuestsModel.GetAct()).ChangeAct(new(2));
        game.Presentation.PopupManager.Open<SpiritSummoningPopupBehaviour>();
        Run.Run(4);
        yield return "the second act of the chapter";
        Run.Host.Root.AllBelow<SnapPageToScroll>()[0].MoveToPrevious();
        Run.Run(1);
        yield return "the first";
        // Several objects may carry this name, one for each lantern; the tap needs one that is
        // active.
        var glass = new ReferencableSceneObject("spirit_box_glass").GetValues().Find(static o => o.ActiveInTree)!;
        Run.Tap(((RectTransform)glass.Transform).Center);
        Run.Run(1);
        yield return "anybody might come";
        game.Presentation.PopupManager.CloseAll();
        Run.Run(.5);
        game.Presentation.PopupManager.Open<EnergyTankPopupBehaviour>().OnCollectionButtonClicked();
        Run.Run(1);
        yield return "six families";
    }
}

public sealed class TallCrowdedDemonstration : CrowdedDemonstration
{
    public override Vector2 Size => new(720, 1280);
    protected override string Language => "DE";
}
