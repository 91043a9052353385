/*
 * Turns ids from the game's tables into picture paths and brings the pictures to whoever shows
 * them. The path methods look up a definition and pair its picture name with a placeholder.
 * SetCatalogSpriteAsync takes such a path, shows the transparent picture at once and later the
 * loaded one, the placeholder or the error picture. The table of wanted paths is shared by all
 * requests and lets the newest one of a target win. Icons take a shorter way through
 * GetSpriteAtlas, which answers at once.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World.Pictures;

/// <summary>Where a picture lies, and what is shown while there is none.</summary>
public readonly record struct AssetSpritePath(string Path, string PathPlaceholder)
{
    /// <summary>The same thing with finer lines, for places larger than 120 or so.</summary>
    public AssetSpritePath Large => this with { Path = Path.Replace("/art/", "/large/") };
}

/// <summary>
/// Finds the picture of everything that has one in the game's tables. A picture comes when it has been read; until then its
/// target is empty, and when there is none it shows a placeholder of its kind.
/// </summary>
public sealed class AssetManager(PresentationContext context)
{
    public const string ERROR_SPRITE_PATH = "Sprites/error",
        ERROR_TRANSPARENT_PATH = "Sprites/transparent";

    private readonly Assets _assets = context.Host.Get<Assets>();

    /// <summary>What each image waits for: an answer to an older question comes too late.</summary>
    private readonly System.Runtime.CompilerServices.ConditionalWeakTable<object, string> _wanted = [];

    /// <summary>
    /// Read from the context on each call, so a path follows the definitions that are there at that
    /// moment.
    /// </summary>
    public GameDefinitions Definitions => context.GameModelContext.Definitions;
    public Picture TransparentSprite => _assets.Get<Picture>(ERROR_TRANSPARENT_PATH);
    public Picture ErrorSprite => _assets.Get<Picture>(ERROR_SPRITE_PATH);

    // ---- asking for a picture

    public void SetCatalogSpriteAsync(Image image, AssetSpritePath path) => SetCatalogSpriteAsync(image, path, p =>
        {
            // The image may be gone by the time the picture arrives; then the picture is dropped.
            if (image.Alive())
                image.Picture = p;
        });

    /// <param name="target">whoever shows it: a later request of the same target overtakes this one</param>
    public async void SetCatalogSpriteAsync(object target, AssetSpritePath path, Action<Picture> show)
    {
        // Noted before loading starts, so the check at the end sees the newest wish. An image asks
        // for A, then for B: when A arrives, the table holds B and A is ignored. The table holds
        // its targets weakly, so an entry does not keep a target alive.
        _wanted.AddOrUpdate(target, path.Path);
        // Takes away the former picture at once, so that it does not stand beside new content
        // while loading.
        show(TransparentSprite);
        Picture? found = null;
        // Nobody can await this method, so a failed load is caught and logged here. It leaves
        // found null, which leads to the placeholder below.
        try
        {
            var loading = _assets.Load<Picture>(path.Path);
            // A load that is already done is used without awaiting, so the picture appears within
            // this same call.
            found = loading.Done ? loading.Value : await loading.Task;
        }
        catch (Exception e)
        {
            Log.Error($"Failed to load asset: {path.Path}: {e.Message}", "Catalog");
        }
        // Paths are compared by their text. If a target asks twice for the same path, both answers
        // pass and show the same picture.
        if (_wanted.TryGetValue(target, out string? now) && now == path.Path)
            show(found ?? GetPlaceholderOrError(path));
    }

    /// <summary>
    /// Tries the placeholder, then the error picture. An empty placeholder path means there is none
    /// and is not looked up.
    /// </summary>
    private Picture GetPlaceholderOrError(AssetSpritePath path) =>
        (path.PathPlaceholder == "" ? null : _assets.Find<Picture>(path.PathPlaceholder)) ?? ErrorSprite;

    public void SetItemVoSpriteUI(Image image, ItemVO item)
    {
        // Without a path the image is left as it is; it is neither emptied nor given an error
        // picture.
        if (GetItemSpritePath(item) is { } path)
            SetCatalogSpriteAsync(image, path);
    }

    /// <summary>None for nothing, and for a part of an artifact that nobody knows.</summary>
    public AssetSpritePath? GetItemSpritePath(ItemVO item)
    {
        switch (item.Id)
        {
            case ItemType.None:
                return null;
            case ItemType.Material:
                return GetMaterialSpritePath(item.Value);
            case ItemType.Spirit:
                return GetSpiritSpritePath(new(item.Value));
            case ItemType.PetSkin:
                return GetPetSkinSpritePath(new(item.Value));
            case ItemType.Facility:
                return GetFacilitySpritePath(new(item.Value));
            // A part shows the picture of its whole artifact, found through ArtifactDefinitionId.
            // GetArtifactPartSpritePath uses the part's own ArtifactSprite instead.
            case ItemType.ArtifactPart when Definitions.GetArtifactPartDefinition(new(item.Value)) is { } part:
                return GetArtifactSpritePath(part.ArtifactDefinitionId);
            // Reached only when the case above found no definition for the part.
            case ItemType.ArtifactPart:
                Log.Warning($"Artifact Part definition not found for {item}");
                return null;
            default:
                Log.Warning($"There is no picture for {item}");
                // A kind not handled above gets the error picture as its path, so the caller still
                // shows something; null is kept for cases where nothing is to be shown.
                return new(ERROR_SPRITE_PATH, "");
        }
    }

    // ---- where the pictures of each kind lie

    public AssetSpritePath GetFlagSpritePath(string flag) => new("Sprites/Flags/" + flag, Constants.FLAG_SPRITE_PLACEHOLDER);

    /// <summary>
    /// A null name adds nothing, so the path ends at the folder. The overloads below pass null for
    /// an unknown id; if nothing loads from there, the placeholder is shown. The other path methods
    /// that look up a definition behave alike.
    /// </summary>
    public AssetSpritePath GetQuestSpritePath(string? spriteId) => new("Sprites/Quests/" + spriteId, Constants.QUEST_SPRITE_PLACEHOLDER);

    public AssetSpritePath GetQuestSpritePath(QuestId id) => GetQuestSpritePath(Definitions.GetQuestDefinition(id)?.QuestSprite);

    public AssetSpritePath GetTalkToSpriteByQuestObjectivePath(QuestObjectiveId id) =>
        GetQuestSpritePath(Definitions.GetQuestObjectiveDefinition(id)?.QuestSprite);

    public AssetSpritePath GetActorSpritePath(string spriteId) => new("Sprites/Actors/" + spriteId, Constants.ACTOR_SPRITE_PLACEHOLDER);

    public AssetSpritePath GetMaterialSpritePath(int id) =>
        new("Sprites/Materials/" + Definitions.GetMaterialDefinition(id)?.MaterialSprite, Constants.MATERIAL_SPRITE_PLACEHOLDER);

    public AssetSpritePath GetSpiritSpritePath(SpiritId id) =>
        new("Sprites/Spirits/" + Definitions.GetSpiritDefinition(id)?.SpiritSprite, Constants.SPIRIT_SPRITE_PLACEHOLDER);

    public AssetSpritePath GetPetSkinSpritePath(PetSkinId id) =>
        new("Sprites/Pets/" + Definitions.GetPetSkinDefinition(id)?.PetSkinSprite, Constants.PET_SKIN_SPRITE_PLACEHOLDER);

    public AssetSpritePath GetFacilitySpritePath(FacilityId id) =>
        new("Sprites/Facilities/" + Definitions.GetFacilityDefinition(id)?.FacilitySprite, Constants.ARTIFACT_SPRITE_PLACEHOLDER);

    public AssetSpritePath GetArtifactSpritePath(ArtifactId id) =>
        new("Sprites/Artifacts/" + Definitions.GetArtifactDefinition(id)?.ArtifactSprite, Constants.ARTIFACT_SPRITE_PLACEHOLDER);

    public AssetSpritePath GetArtifactPartSpritePath(ArtifactPartId id) =>
        new("Sprites/Artifacts/" + Definitions.GetArtifactPartDefinition(id)?.ArtifactSprite, Constants.ARTIFACT_SPRITE_PLACEHOLDER);

    public AssetSpritePath GetQuestObjectiveTypeSpritePath(QuestObjectiveId id) =>
        new(
            "Sprites/QuestObjectiveTypes/" + Definitions.GetQuestObjectiveDefinition(id)?.ObjectiveTypeSprite,
            Constants.QUEST_TYPE_OBJECTIVE_SPRITE_PLACEHOLDER
        );

    public AssetSpritePath GetMessageSprite(string name) => new("Sprites/Messages/" + name, Constants.MESSAGE_SPRITE_PLACEHOLDER);

    /// <summary>
    /// Searches the achievement definitions one after another for the id, so its cost grows with
    /// their number.
    /// </summary>
    public AssetSpritePath GetAchievementSpritePath(AchievementId id) =>
        new(
            "Sprites/Achievements/" + Definitions.GetAchivementDefinitions().FirstOrDefault(a => a.Id == id)?.AchievementSprite,
            Constants.ACHIEVEMENT_SPRITE_PLACEHOLDER
        );

    /// <summary>
    /// Daily tasks take their pictures from the achievements' folder and share their placeholder.
    /// </summary>
    public AssetSpritePath GetDailyTaskSpritePath(DailyTaskId id) =>
        new("Sprites/Achievements/" + Definitions.GetDailyTaskDefinition(id)?.AchievementSprite, Constants.ACHIEVEMENT_SPRITE_PLACEHOLDER);

    /// <summary>
    /// The fallback is the transparent picture, so a missing particle stays unseen.
    /// </summary>
    public AssetSpritePath GetUIParticleSpritePath(string name) => new("Sprites/UIParticles/" + name, ERROR_TRANSPARENT_PATH);

    // ---- small pictures that are always there

    public Picture GetActorEmoticonSprite(ActorEmoticon emoticon) => GetSpriteAtlas("Emoticon-" + emoticon, "missing");

    /// <summary>
    /// Answers at once, without a placeholder phase. A null or empty id goes straight to the
    /// missing picture without a log entry; an id that is not found is logged first.
    /// </summary>
    public Picture GetSpriteAtlas(string? spriteId, string spriteMissingId)
    {
        if (!string.IsNullOrEmpty(spriteId))
        {
            if (_assets.Find<Picture>("icons/" + spriteId) is { } found)
                return found;
            Log.Debug("Sprite not found. Id=" + spriteId);
        }
        return _assets.Get<Picture>("icons/" + spriteMissingId);
    }
}
