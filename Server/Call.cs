using System.IO.Compression;
using System.Text.Json;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Server;

/// <summary>A request, read whole.</summary>
internal sealed class Call(HttpContext http, byte[] body)
{
    private const int LongestText = 1 << 20; // however small it was packed

    /// <summary>Whether it may do something that must not be done twice.</summary>
    public bool Changes => http.Request.Method != HttpMethods.Get;
    public string RequestId => Header("THQL-Request-Id");
    public string Device => Header("THQL-Device-Token");
    public string PlayerId => Header("THQL-Player-Id");
    public string Token => Header("THQL-Game-Access-Token");

    /// <summary>Unpacked, and in one line.</summary>
    public string Text
    {
        get
        {
            using var packed =
                http.Request.Headers.ContentEncoding == "gzip"
                    ? new GZipStream(new MemoryStream(body), CompressionMode.Decompress)
                    : (Stream)new MemoryStream(body);
            var text = new char[LongestText];
            try
            {
                return new string(text, 0, new StreamReader(packed).ReadBlock(text)).ReplaceLineEndings(" ");
            }
            catch (InvalidDataException e)
            {
                throw new Refusal(BackendErrorCode.Unreadable, $"The request cannot be unpacked: {e.Message}");
            }
        }
    }

    public T Read<T>()
        where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(body, Json.Options) ?? throw new JsonException("Nothing was sent.");
        }
        catch (Exception e) // also what a converter makes of nonsense: nothing has happened yet
        {
            throw new Refusal(BackendErrorCode.Unreadable, $"The request cannot be read: {e.Message}");
        }
    }

    private string Header(string name) => http.Request.Headers[name].ToString();
}
