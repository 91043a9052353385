/*
 * Checks the client's start: which identity it logs in with, how it ends when a step fails, and
 * which links it takes for its own. The first two tests run an Office against a ScriptedBackend,
 * prepare secrets, files or arguments beforehand and then judge by the requests the backend
 * recorded and by what the client kept. The last one asks ApplicationUrl directly.
 */
using System.Security.Cryptography;
using Quarrymoor.Client.Configuration;
using Quarrymoor.Client.Start;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Rules.Backend;
using Xunit;

namespace Quarrymoor.Rules.Client;

public sealed class StartStepTests
{
    private const string Token = "RememberMeToken";

    /// <summary>Who logs in, by what, and what is remembered afterwards.</summary>
    [Theory]
    [InlineData("first start", null, null, null, true, null, "device_id=own", "new token")]
    [InlineData("again", "old token", null, null, true, null, "remember_me_token=old token", "new token")]
    [InlineData(
        "forgotten by the backend",
        "old token",
        null,
        null,
        true,
        "old token",
        "remember_me_token=old token, device_id=own",
        "new token"
    )]
    [InlineData("as another device", "old token", "desk", null, true, null, "device_id=desk", "old token")]
    [InlineData("as a device that is refused", "old token", "desk", null, true, "desk", "device_id=desk", "old token")]
    [InlineData(
        "as the player of a link",
        "old token",
        null,
        "thornkt7://open/impersonate/abc/",
        true,
        null,
        "impersonate=abc",
        "old token"
    )]
    [InlineData(
        "by a link of somebody else",
        "old token",
        null,
        "https://quarrymoor.example.org/impersonate/abc",
        true,
        null,
        "remember_me_token=old token",
        "new token"
    )]
    [InlineData(
        "by a link without a name",
        "old token",
        null,
        "thornkt7://open/impersonate/",
        true,
        null,
        "remember_me_token=old token",
        "new token"
    )]
    [InlineData(
        "by a link with an empty name",
        "old token",
        null,
        "thornkt7://open/impersonate//",
        true,
        null,
        "remember_me_token=old token",
        "new token"
    )]
    [InlineData(
        "not in development",
        "old token",
        "desk",
        "thornkt7://open/impersonate/abc",
        false,
        null,
        "remember_me_token=old token",
        "new token"
    )]
    public void LogsIn(
        string how,
        string? token,
        string? device,
        string? link,
        bool development,
        string? refused,
        string logins,
        string remembered
    )
    {
        using var backend = new ScriptedBackend();
        // Refuses only logins whose body holds this text. With "old token" the first attempt fails
        // and the second, by device id, gets through within the same Login call.
        if (refused != null)
            backend.Refuse("login", 2, refused);
        using var office = new Office(backend.Url, host =>
        {
            host.Get<AppConfig>().GetCurrentEnv().DevelopmentMode = development;
            host.Get<Secrets>().Values.Set("DeviceId", "own");
            if (token != null)
                host.Get<Secrets>().Values.Set(Token, token);
            if (device != null)
                File.WriteAllText(host.Get<Application>().DataFolder.File("config.xml"), $"<config><deviceId>{device}</deviceId></config>");
            if (link != null)
                host.Get<Application>().Arguments = [link];
        });
        office.Do(async () =>
        {
            await office.Main.GetEndpoints();
            var answer = await office.Main.Login();
            // Only the refused device "desk" gets here. Its error has code 2, yet the old token
            // must still be there afterwards.
            if (!answer.Success)
                office.Main.ThornBackend.HandleResponseData(answer);
        });
        // Each body is cut down to type and identity, so
        // {"LoginType":"device_id","Identity":"own"} becomes device_id=own. This relies on exactly
        // these two fields in this order. Assert.True is used so that a failure names the row by
        // its how text.
        Assert.True(
            logins
                == string.Join(
                    ", ",
                    backend
                        .BodiesOf("login")
                        .Select(b => b.Replace("{\"LoginType\":\"", "").Replace("\",\"Identity\":\"", "=").Replace("\"}", ""))
                ),
            how
        );
        Assert.Equal(remembered, office.Secrets.Text(Token));
    }

    /// <summary>Whatever fails on the way to the player's records is shown, and nothing goes on behind the message.</summary>
    [Theory]
    [InlineData("definitions", "refused", "GUI028 [GUI004]")]
    [InlineData("start_game", "refused", "GUI028 [GUI004]")]
    [InlineData("player", "refused", "GUI028 [GUI004]")]
    [InlineData("data.sqlite", "missing", "GUI029 [GUI004]")]
    [InlineData("data.sqlite", "damaged", "GUI030 [GUI004]")]
    [InlineData("data.sqlite", "whole", "")]
    public void AFailureEndsTheStartWithAMessage(string request, string how, string shown)
    {
        using var backend = new ScriptedBackend();
        byte[] database = File.ReadAllBytes(TestBackend.Database);
        backend.Answer(
            "definitions",
            new
            {
                Version = "1",
                Checksum = Convert.ToHexStringLower(SHA1.HashData(database)),
                Url = $"{backend.Url}/data.sqlite",
                LocationsUrl = backend.Url,
            }
        );
        // A missing file has no answer, so the server returns 404.
        if (how != "missing")
            backend.AnswerFile("data.sqlite", how == "damaged" ? database[..^1] : database);
        // Must follow the Answer for "definitions" above, which would otherwise replace the
        // refusal.
        if (how == "refused")
            backend.Refuse(request, 5);
        using var office = new Office(backend.Url);
        string old = Path.Combine(Directory.CreateDirectory(office.Folder.File("cache")).FullName, "data.sqlite");
        // Stands for the database of an earlier run and differs from the one the backend offers,
        // so a download is needed.
        File.WriteAllText(old, "from last time");
        office.Do(async () =>
        {
            await office.Main.GetEndpoints();
            await office.Main.Login();
            await office.Main.Finish();
        });
        Assert.Equal(shown, string.Join(", ", office.Shown));
        Assert.Equal(shown == "", office.Main.GameModelInitalized);
        // The player's records are asked for only after definitions, database and start_game have
        // succeeded. In the other failing rows no such request may arrive.
        Assert.Equal(request == "player" || shown == "", backend.BodiesOf("player").Any());
        // A failed download leaves the old file with its 14 bytes; a good one puts the full
        // database in its place.
        if (request == "data.sqlite")
            Assert.Equal(shown == "" ? database.Length : "from last time".Length, new FileInfo(old).Length);
    }

    /// <summary>
    /// The scheme is compared with its case, and the host must match as a whole: a longer name that
    /// merely begins with it is foreign. Text before an @ is user information, so the host there is
    /// the part behind it. Null and empty give false and do not throw.
    /// </summary>
    [Theory]
    [InlineData("thornkt7://anything", true)]
    [InlineData("com.thornquill.ledgerwick://open", true)]
    [InlineData("https://quarrymoor.example/impersonate/x", true)]
    [InlineData("THORNKT7://anything", false)]
    [InlineData("http://quarrymoor.example/", false)]
    [InlineData("https://quarrymoor.example.org/impersonate/x", false)]
    [InlineData("https://quarrymoor.example@elsewhere.org/", false)]
    [InlineData("other://quarrymoor.example/impersonate/x", false)]
    [InlineData("", false)]
    [InlineData(null, false)]
    public void KnowsItsOwnLinks(string? url, bool own) => Assert.Equal(own, ApplicationUrl.IsValid(url));
}
