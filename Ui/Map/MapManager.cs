/*
 * Turns the island definitions into a row of map objects and follows the camera along it.
 * RegisterBehaviour empties the list and spawns everything anew; RegisterMapObject keeps the list
 * sorted by X, which the search for neighbours and for the current act relies on. CheckActChange
 * raises its events only when act or chapter differ from the last ones. The preferences hold the
 * ids of islands already shown open, and MapContext gives each context a single manager, so this
 * state outlives one opening of the map.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Map;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Map;

/// <summary>
/// Lays the islands out along the way of the story, with a barrier wherever an act begins, and knows which act and chapter the player is
/// looking at.
/// </summary>
public sealed class MapManager(PresentationContext context)
{
    private const string ShownIslandsKey = "Map_SEEN_Islands";

    private readonly List<MapObjectBaseBehaviour> _mapObjects = [];
    /// <summary>
    /// Not reset by RegisterBehaviour: opening the map again in the same act raises no event.
    /// </summary>
    private QuestChapterId? _currentChapterId;
    private QuestActId? _currentActId;

    public MapManagerBehaviour? ActiveBehaviour { get; private set; }

    /// <summary>Somebody is sent to the map to see this: it opens there, once.</summary>
    public MapIslandId? Sought { get; set; }

    public event Action<QuestChapterId>? ChapterChanged;
    public event Action<QuestActId>? ActChanged;

    // ---- the layout

    public void RegisterBehaviour(MapManagerBehaviour behaviour)
    {
        ActiveBehaviour = behaviour;
        _mapObjects.Clear();
        SpawnMapObjects();
    }

    /// <summary>The story's islands take turns between the two rows; what else there is to do stands behind them.</summary>
    private void SpawnMapObjects()
    {
        var (map, definitions) = (ActiveBehaviour!, context.GameModelContext.Definitions);
        QuestActId? act = null;
        MapObjectBaseBehaviour? lastMain = null,
            lastLocation = null;
        // The next free place on the main way, and the next one in the side row.
        float x = 0,
            sideX = 0;
        T Put<T>(string name, Vector2 place, Action<T> init)
            where T : MapObjectBaseBehaviour, new()
        {
            var made = map.Object.Add(name).Add<T>();
            // Set before init runs, so that init already finds the object in its place.
            made.Spot = place;
            init(made);
            return made;
        }
        // The row follows from the number of steps: at 3.2 apart, x = 0 is step 0 in row 1, 3.2 is
        // step 1 in row 0, 6.4 is row 1 again. Rounding is needed because repeated adding may end
        // just below a whole step, and the cast alone would cut that down.
        Vector2 Main() => new(x, (int)MathF.Round(x / map.MapObjectMainOffsetX) % 2 == 0 ? 1 : 0);

        lastMain = Put<MapCampBehaviour>("Camp", new(-map.MapObjectMainOffsetX, 0), static _ => { });
        foreach (var island in definitions.GetMapIslandDefinitions().Where(static i => i.IsVisibleOnMap()).OrderBy(static i => i.Ordering))
        {
            if (
                definitions.GetQuestDefinition(island.QuestId) is not { } quest
                || definitions.GetQuestLineDefinition(quest.QuestLineId) is not { } line
            )
            {
                Log.Error($"The island {island.Asset} has no quest or no quest line: it is left out.");
                continue;
            }
            if (!map.Host.Get<Assets>().Exists<Template>(MapAddresses.Islands + island.Asset))
            {
                Log.Error($"The island {island.Asset} has no model: it is left out.");
                continue;
            }
            // The first island only sets the act, so no barrier stands before it. After that every
            // change of act puts one up, so the ordering has to keep the islands of an act
            // together.
            act ??= line.QuestActId;
            if (act != line.QuestActId)
            {
                act = line.QuestActId;
                // The barrier takes up a step of its own and becomes the predecessor of the next
                // main island. Init runs inside Put, before the assignment, so it still gets the
                // former lastMain.
                lastMain = Put<MapActShieldBehaviour>($"Act {act.Id}", Main(), s => s.Init(act, lastMain));
                x += map.MapObjectMainOffsetX;
            }
            if (quest.QuestType == QuestTypeEnum.main)
            {
                lastMain = lastLocation = Put<MapLocationBehaviour>(island.Asset, Main(), l => l.Init(island, lastMain));
                // Side islands start half a side step behind their main island: one at 3.2 has
                // them at 4.2, 6.2 and so on.
                sideX = x + map.MapObjectSideOffsetX / 2;
                x += map.MapObjectMainOffsetX;
            }
            else
            {
                // Linked to the last main island, never to a barrier; null if no main island came
                // before.
                Put<MapLocationBehaviour>(island.Asset, new(sideX, map.SideRow), l => l.Init(island, lastLocation));
                sideX += map.MapObjectSideOffsetX;
            }
        }
    }

    public void RegisterMapObject(MapObjectBaseBehaviour mapObject)
    {
        // Goes behind the last object that is not farther along, so equal places keep their order
        // of arrival. With 0, 3.2 and 6.4 in the list, 4.2 finds index 1 and is inserted at 2; if
        // nothing is found, -1 leads to the front.
        int before = _mapObjects.FindLastIndex(o => o.Spot.X <= mapObject.Spot.X);
        _mapObjects.Insert(before + 1, mapObject);
    }

    /// <summary>From the beginning of the way to its end.</summary>
    public IReadOnlyList<MapObjectBaseBehaviour> GetMapObjects() => _mapObjects;

    /// <summary>
    /// Null for the first object as well as for one that is not in the list, whose index is -1.
    /// </summary>
    public MapObjectBaseBehaviour? GetMapObjectPrev(MapObjectBaseBehaviour mapObject) =>
        _mapObjects.IndexOf(mapObject) is var i and > 0 ? _mapObjects[i - 1] : null;

    public MapLocationBehaviour? GetMapObject(MapIslandId id) =>
        _mapObjects.OfType<MapLocationBehaviour>().FirstOrDefault(l => l.Definition.Id == id);

    // ---- what the player looks at

    public void CheckActChange(float cameraPositionX)
    {
        // Before the first barrier it is act 1. Standing exactly at a barrier already counts as
        // its act, and the loop may stop at the first one ahead because the list is sorted.
        var act = new QuestActId(1);
        foreach (var shield in _mapObjects.OfType<MapActShieldBehaviour>())
        {
            if (cameraPositionX < shield.Spot.X)
                break;
            act = shield.ActId;
        }
        if (act == _currentActId)
            return;
        // Stored before the event, so a handler that leads back here with the same act ends at the
        // check above.
        _currentActId = act;
        ActChanged?.Invoke(act);
        if (
            context.GameModelContext.Definitions.GetQuestActDefinition(act)?.QuestChapterId is not { } chapter
            || chapter == _currentChapterId
        )
            return;
        _currentChapterId = chapter;
        ChapterChanged?.Invoke(chapter);
    }

    // ---- what has risen before the player's eyes

    /// <summary>
    /// This device remembers which islands it has shown open. One that has never shown a map takes all but the newest for known: nobody
    /// has to watch ten islands rise.
    /// </summary>
    public bool HasShownOpen(MapIslandId id) => ShownIslands().Contains($"{id.Id}");

    public void RememberShownOpen(MapIslandId id)
    {
        var shown = ShownIslands();
        if (shown.Add($"{id.Id}"))
            context.PrefsManager.SetString(ShownIslandsKey, string.Join(',', shown));
    }

    private HashSet<string> ShownIslands()
    {
        string known = context.PrefsManager.GetString(ShownIslandsKey);
        if (known == "")
        {
            var found = context.GameModelContext.MapModelReadOnly.GetMapIslandsReadOnlyDatas();
            // Of four found islands the first three count as shown and the last one rises; a
            // single one counts as shown. If none is found, "-" is stored, so that the entry is no
            // longer empty and islands found later do rise.
            known = string.Join(',', found.Take(Math.Max(1, found.Count - 1)).Select(static i => i.MapIslandDefinitionId.Id));
            context.PrefsManager.SetString(ShownIslandsKey, known == "" ? "-" : known);
        }
        return [.. known.Split(',')];
    }
}

public static class MapContext
{
    extension(PresentationContext context)
    {
        // Made at first use and found again from then on.
        public MapManager MapManager => context.Find<MapManager>() ?? context.Add(new MapManager(context));
    }
}
