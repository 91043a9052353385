/*
 * Loads the definitions of the locations that can follow the one just shown. While enabled it
 * listens for the event that a location stands on the screen; Preload then asks NextLocations for
 * ids and awaits the loader for each in turn. Results are not kept here, and success or failure
 * goes to the log.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Values;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World.Location;

/// <summary>
/// While a location is played, what is written about the next ones is fetched, one after the other: the way there is then short.
/// </summary>
public sealed class LevelPreloaderBehaviour : ThornEngineBehavior<PresentationContext>
{
    protected override void OnEnable() => RegisterEvent<LocationInitializerManagerBehaviour.LocationPresentationInitializedEvent>(Preload);

    protected override void OnDisable()
    {
        if (Context != null)
            UnregisterEvent<LocationInitializerManagerBehaviour.LocationPresentationInitializedEvent>(Preload);
    }

    /// <summary>
    /// Nobody can await an async void method, so the try spans the whole body: an exception after
    /// the first await would have no caller to reach.
    /// </summary>
    private async void Preload(LocationInitializerManagerBehaviour.LocationPresentationInitializedEvent shown)
    {
        try
        {
            var (model, loader) = (Context.GameModelContext, Context.MainContext.LocationDefinitionsManager);
            if (model.IsExecutedFromEditor)
                return;
            foreach (var next in NextLocations(model, shown.LocationId))
            {
                if (model.Definitions.GetLocationProgress(next) == null)
                    continue; // not written yet
                string? file = await loader.Load(next, silent: true);
                // The component may have ended during the await; no further load is started then.
                if (!this.Alive())
                    return;
                Log.Debug($"{next.Id} - {(file == null ? "FAILED" : "SUCCESS")}", "Level Preload");
            }
        }
        catch (Exception e)
        {
            Log.Warning($"The next locations were not fetched: {e.Message}", "Level Preload");
        }
    }

    /// <summary>The next one of the same island; after the last one the first of each island that this one's quest opens.</summary>
    public static List<LocationId> NextLocations(GameModelContext model, LocationId shown)
    {
        var definitions = model.Definitions;
        if (definitions.GetMapIslandLocationDefinitionByLocationId(shown, findReplacedLocation: true) is not { } here)
            return [];
        var island = definitions.GetMapIslandLocationDefinitions(here.MapIslandId);
        // With three rows, index 0 leads to row 1. Index 2 fails the test 3 < 3 and goes on to the
        // quest, as does -1, when the row is not in the list.
        if (island.IndexOf(here) is var at && at >= 0 && at + 1 < island.Count)
            return [.. Ids(island[at + 1])];
        var quest = definitions.GetMapIslandDefinition(here.MapIslandId)?.QuestId;
        return quest is null
            ? []
            :
            [
                .. definitions
                    .GetMapIslandDefinitionsByRequiredQuestId(quest)
                    .Where(static i => i.IsVisibleOnMap())
                    .SelectMany(i => definitions.GetMapIslandLocationDefinitions(i.Id).Take(1))
                    .SelectMany(Ids),
            ];
    }

    /// <summary>
    /// A row without a raw id yields nothing, so callers can flatten the result without a null
    /// check.
    /// </summary>
    private static IEnumerable<LocationId> Ids(Model.Definitions.MapIslandLocationDefinition row) =>
        row.LocationIdRaw == null ? [] : [row.LocationId];
}
