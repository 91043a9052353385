using Quarrymoor.Client.Framework;
using Quarrymoor.Ui.Camp;
using Quarrymoor.World;
using Quarrymoor.World.Location.Input;

namespace Quarrymoor.Ui.Speech;

/// <summary>Whoever looks for something in the wrong place is told where it is.</summary>
public sealed class GroundWords : ThornEngineBehavior<PresentationContext>, IGroundWords
{
    /// <summary>The ground, what a quest asks for, and what there is to say then.</summary>
    private static readonly (string Ground, string Asked, string Words)[] All = [("terraces/heather", "MATERIAL_WOOL", "HEATHER_NO_WOOL")];

    protected override void OnCreate()
    {
        if (Context.Find<IGroundWords>() == null)
            Context.Add<IGroundWords>(this);
    }

    /// <summary>Over the player, as every refusal is: at the edge of a place it might lie under something.</summary>
    public bool Say(string ground)
    {
        var asked = Context.GameModelContext.QuestsModelReadOnly.GetActiveSteps(false).SelectMany(static s => s.GetActiveObjectives());
        if (
            Context.LocationInitializerManagerBehaviour?.Player is not { } player
            || All.FirstOrDefault(w => w.Ground == ground && asked.Any(o => o.GetDefinition()?.NameLocaKey == w.Asked)).Words
                is not { } words
        )
            return false;
        CampWordsMarkerBehaviour.Say(words, player.Transform);
        return true;
    }
}
