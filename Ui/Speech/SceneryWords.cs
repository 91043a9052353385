using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Ui.Camp;
using Quarrymoor.World;
using Quarrymoor.World.Location.Actors;
using Quarrymoor.World.Location.Input;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Speech;

/// <summary>
/// Whoever looks for something in the wrong place is told where it is. Furniture has a line of its own where a text is called by its name,
/// THING_LAMPPOST; what belongs to a puzzle has none, since any word might be taken for a hint.
/// </summary>
public sealed class SceneryWords : ThornEngineBehavior<PresentationContext>, ISceneryWords
{
    /// <summary>The ground, what a quest asks for, and what there is to say then.</summary>
    private static readonly (string Ground, string Asked, string Words)[] All = [("terraces/heather", "MATERIAL_WOOL", "HEATHER_NO_WOOL")];

    protected override void OnCreate()
    {
        if (Context.Find<ISceneryWords>() == null)
            Context.Add<ISceneryWords>(this);
    }

    /// <summary>Over the player, as every refusal is: at the edge of a place it might lie under something.</summary>
    public bool Say(string thing)
    {
        if (Context.LocationInitializerManagerBehaviour?.Player is not { } player || (Answer(thing) ?? Remark(thing)) is not { } words)
            return false;
        CampWordsMarkerBehaviour.Say(words, player.Transform);
        return true;
    }

    private static string? Answer(string ground)
    {
        var asked = Context.GameModelContext.QuestsModelReadOnly.GetActiveSteps(false).SelectMany(static s => s.GetActiveObjectives());
        return All.FirstOrDefault(w => w.Ground == ground && asked.Any(o => o.GetDefinition()?.NameLocaKey == w.Asked)).Words;
    }

    /// <summary>It cuts into nothing that somebody says or shows.</summary>
    private static string? Remark(string furniture)
    {
        string key = "THING_" + furniture[(furniture.IndexOf('/') + 1)..].ToUpperInvariant();
        return
            LocalizationProvider.GetActiveInstance()?.GetLanguageFileWithKey(key) != null
            && PopupQueueBehaviour.IsSafeToOpenPopup()
            && !Context.MarkerManager.GetMarkers<SpeechBubbleMarkerBehaviour>().Exists(static b => b.IsSpeaking)
            ? key
            : null;
    }
}
