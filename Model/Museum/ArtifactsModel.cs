/*
 * Counts the artifact parts a player holds and remembers the artifacts made from them. Parts come
 * in one by one or out of a reward, and both ways end in AddArtifactPart. The extension methods
 * compare the counts with the definitions to tell whether an artifact can be put together;
 * CollectArtifact then uses the parts up without asking again, so that question has to come first.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Museum;

public interface IReadOnlyArtifactsModel : IReadOnlyModel
{
    List<ArtifactSessionData> GetArtifacts();
    List<ArtifactPartSessionData> GetParts();
    int GetArtifactPartCount(ArtifactPartId id);
    bool IsCollected(ArtifactId id);
    bool HasArtifactPart(ArtifactPartId id);
}

public sealed class ArtifactsSessionData
{
    public List<ArtifactSessionData> Artifacts { get; internal set; } = [];
    public List<ArtifactPartSessionData> ArtifactParts { get; internal set; } = [];
}

public sealed record ArtifactSessionData(ArtifactId ArtifactDefinitionId);

public sealed class ArtifactPartSessionData
{
    public ArtifactPartId ArtifactPartDefinitionId { get; internal set; } = null!;
    public int Amount { get; internal set; }
}

/// <summary>Parts that the player has found, and the artifacts put together from them.</summary>
[Model("artifact")]
public sealed class ArtifactsModel : ModelBase<ArtifactsSessionData>, IReadOnlyArtifactsModel
{
    public readonly record struct ArtifactPartAddedEvent(ArtifactPartId ArtifactPartDefinitionId) : IEvent;

    public readonly record struct ArtifactCollectedEvent(ArtifactId ArtifactDefinitionId) : IEvent;

    public List<ArtifactSessionData> GetArtifacts() => [.. Data.Artifacts];

    /// <summary>
    /// The list is a copy but its entries are the model's own, so a later change of Amount shows in
    /// them.
    /// </summary>
    public List<ArtifactPartSessionData> GetParts() => [.. Data.ArtifactParts];

    public int GetArtifactPartCount(ArtifactPartId id) => Find(id)?.Amount ?? 0;

    public bool IsCollected(ArtifactId id) => Data.Artifacts.Exists(a => a.ArtifactDefinitionId == id);

    /// <summary>
    /// An entry alone is not enough, as one whose parts are used up stays in the list with an
    /// amount of 0.
    /// </summary>
    public bool HasArtifactPart(ArtifactPartId id) => GetArtifactPartCount(id) > 0;

    private ArtifactPartSessionData? Find(ArtifactPartId id) => Data.ArtifactParts.Find(p => p.ArtifactPartDefinitionId == id);

    internal void AddArtifactPart(ArtifactPartId id, int amount)
    {
        var part = Find(id);
        // The first find makes the entry, which starts at 0 and gets its amount below like any
        // other.
        if (part == null)
            Data.ArtifactParts.Add(part = new ArtifactPartSessionData { ArtifactPartDefinitionId = id });
        part.Amount += amount;
        // Raised once for a call, whatever the amount: 3 parts added together give one event.
        Events.TriggerAsync(new ArtifactPartAddedEvent(id));
    }

    internal void AddArtifactPartFromReward(RewardVO reward)
    {
        foreach (var item in reward.All)
            if (item.Id == ItemType.ArtifactPart)
                AddArtifactPart(new(item.Value), item.Amount);
    }

    /// <summary>Uses up one of each part; the caller has asked whether all are there.</summary>
    internal void CollectArtifact(ArtifactId id)
    {
        // Collecting the same artifact again adds another entry, so an id can stand here more than
        // once.
        Data.Artifacts.Add(new(id));
        foreach (var part in Context.Definitions.GetArtifactPartDefinitions(id))
            if (Find(part.Id) is { } held)
                held.Amount--;
        Events.TriggerAsync(new ArtifactCollectedEvent(id));
    }
}

/// <summary>What the museum asks.</summary>
public static class ArtifactModelExtension
{
    /// <summary>
    /// Also true for an artifact without part definitions, which is why CollectArtifactCommand asks
    /// for their count separately.
    /// </summary>
    public static bool CanCollectArtifact(this IReadOnlyArtifactsModel model, ArtifactId id, GameDefinitions definitions) =>
        definitions.GetArtifactPartDefinitions(id).TrueForAll(p => model.HasArtifactPart(p.Id));

    /// <summary>
    /// Counts kinds of parts, not pieces: with 3 of one part and none of another the answer is 1.
    /// </summary>
    public static int GetCollectArtifactPartsCount(this IReadOnlyArtifactsModel model, ArtifactId id, GameDefinitions definitions) =>
        definitions.GetArtifactPartDefinitions(id).Count(p => model.HasArtifactPart(p.Id));

    /// <summary>
    /// Starts from the parts held and asks once for each artifact they belong to; parts without a
    /// definition drop out at OfType. It tells whether some artifact can be put together, and
    /// doesn't look at whether that one carries a reward.
    /// </summary>
    public static bool HasRewardsToCollect(this IReadOnlyArtifactsModel model, GameDefinitions definitions) =>
        model
            .GetParts()
            .Where(p => p.Amount > 0)
            .Select(p => definitions.GetArtifactPartDefinition(p.ArtifactPartDefinitionId)?.ArtifactDefinitionId)
            .OfType<ArtifactId>()
            .Distinct()
            .Any(a => model.CanCollectArtifact(a, definitions));
}
