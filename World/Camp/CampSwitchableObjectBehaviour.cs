using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.World.Camp;

/// <summary>Things of which one group is seen at a time: how far the camp has come decides which.</summary>
public sealed class CampSwitchableObjectBehaviour : ThornEngineBehavior<PresentationContext>
{
    /// <param name="CampUnlockId">empty: from the beginning</param>
    public sealed record ObjectGroup(string CampUnlockId, params SceneObject[] Objects);

    public IReadOnlyList<ObjectGroup> ObjectGroups { get; set; } = [];

    protected override void OnEnable()
    {
        int chosen = LastReached(Context?.GameModelContext, [.. ObjectGroups.Select(static g => g.CampUnlockId)]);
        if (chosen < 0)
        {
            Log.Error($"No group of {Object.Name} may be shown.");
            return;
        }
        for (int i = 0; i < ObjectGroups.Count; i++)
            foreach (var thing in ObjectGroups[i].Objects)
                thing.Active = i == chosen;
    }

    /// <summary>The last of these stages that the player has reached, or -1.</summary>
    /// <param name="model">none where nobody plays: only the beginning counts</param>
    public static int LastReached(GameModelContext? model, IReadOnlyList<string> stages)
    {
        for (int i = stages.Count - 1; i >= 0; i--)
            if (stages[i] == "" || model?.Definitions.GetCampUnlockDefinition(stages[i]) != null && model.IsCampUnlocked(stages[i]))
                return i;
        return -1;
    }
}
