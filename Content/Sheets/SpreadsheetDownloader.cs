using Quarrymoor.Model.Framework;

namespace Quarrymoor.Content.Sheets;

/// <param name="SheetGID">its number in the document; empty for the first one</param>
public sealed record Sheet(string SheetName, string SheetGID);

/// <summary>An online document with some of its sheets, for whoever keeps tables there.</summary>
public sealed record SpreadsheetDownloaderAsset(string DocumentId, IReadOnlyList<Sheet> Sheets, SpreadsheetDownloader Downloader)
{
    public Task<string?> DownloadSheetAsync(Sheet sheet) => Downloader.DownloadCSVAsync(DocumentId, sheet.SheetGID);
}

/// <summary>Fetches a sheet as text with commas. A failure is logged and gives nothing.</summary>
/// <param name="serviceUrl">the service that has the documents</param>
public sealed class SpreadsheetDownloader(HttpClient http, string serviceUrl)
{
    public async Task<string?> DownloadCSVAsync(string docId, string sheetGID)
    {
        string document = Uri.EscapeDataString(docId),
            sheet = sheetGID == "" ? "" : $"&gid={Uri.EscapeDataString(sheetGID)}";
        string address = $"{serviceUrl}/spreadsheets/d/{document}/export?format=csv&id={document}{sheet}";
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https"))
        {
            Log.Error($"Error: request is null. There is no service at \"{serviceUrl}\".");
            return null;
        }
        try
        {
            return await http.GetStringAsync(uri);
        }
        catch (Exception e) when (e is HttpRequestException or InvalidOperationException or TaskCanceledException)
        {
            Log.Error($"Error downloading: {e.Message}");
            return null;
        }
    }
}
