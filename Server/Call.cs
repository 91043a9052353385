using System.Text.Json;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Server;

/// <summary>A request, read whole.</summary>
internal sealed class Call(HttpContext http, byte[] body)
{
    public string RequestId => Header("THQL-Request-Id");
    public string Device => Header("THQL-Device-Token");
    public string PlayerId => Header("THQL-Player-Id");
    public string Token => Header("THQL-Game-Access-Token");

    public T Read<T>() where T : class
    {
        try { return JsonSerializer.Deserialize<T>(body, Json.Options) ?? throw new JsonException("Nothing was sent."); }
        catch (JsonException e) { throw new Refusal(Refusal.Unreadable, $"The request cannot be read: {e.Message}"); }
    }

    private string Header(string name) => http.Request.Headers[name].ToString();
}
