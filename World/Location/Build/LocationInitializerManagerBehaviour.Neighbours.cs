using Quarrymoor.Client.Framework;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World.Location;

// A look into another location, without going there.
public sealed partial class LocationInitializerManagerBehaviour
{
    private sealed class LocationResponseData : ResponseData
    {
        public LocationSessionData? Data { get; set; }
    }

    /// <summary>
    /// Afterwards its model says what is left to do there. It is none to be played: whoever goes there gets a new one. When nothing came,
    /// there is no model.
    /// </summary>
    public async Task DownloadLocationSessionData(LocationId locationId, CancellationToken cancellationToken)
    {
        if (await DownloadLocationSessionDataAsync(locationId, cancellationToken) is not { } state)
            return;
        Context.GameModelContext.LocationsModelReadOnly.AddLocationModel(locationId, state, forceOverwrite: false);
        await Context.MainContext.LoadAndWriteAndInitLocationDefinitions(locationId, init: false).During(cancellationToken);
        Log.Debug("Location model loaded.");
    }

    /// <returns>what the player has made of it, or nothing when the backend does not say</returns>
    public static async Task<LocationSessionData?> DownloadLocationSessionDataAsync(
        LocationId locationId,
        CancellationToken cancellationToken
    )
    {
        var backend = Context.MainContext.ThornBackend;
        string url = backend.GetUrl(Constants.LOCATION_ENDPOINT_URL);
        if (!url.Contains(Constants.LOCATION_URL_DEFINITION_ID_REPLACE))
            throw new InvalidOperationException(
                $"location url doesn't contain replacement string '{Constants.LOCATION_URL_DEFINITION_ID_REPLACE}'"
            );
        var answer = await backend
            .RequestSender.SendGetAsync<LocationResponseData>(
                url.Replace(Constants.LOCATION_URL_DEFINITION_ID_REPLACE, locationId.Id),
                Constants.LOCATION_DOWNLOAD_MAX_RETRY_COUNT
            )
            .During(cancellationToken);
        return answer.Success ? answer.Data : null;
    }
}
