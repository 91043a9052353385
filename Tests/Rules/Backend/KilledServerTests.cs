/*
 * Starts the real server program again and again on one folder, lets several players send commands
 * at once and kills it at a random moment. Each player remembers the last number that was
 * answered, and after the next start compares it with what the profile says. The numbers come from
 * one counter that outlives the servers, so a higher one is also a later one. A round ends when
 * the players' requests fail, and only then does the next server start.
 */
using System.Diagnostics;
using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Values;
using Xunit;

namespace Quarrymoor.Rules.Backend;

/// <summary>
/// The server as a program of its own, ended in the hardest way while several people play: whatever it has answered is there
/// afterwards. KILLS=200 in the environment asks for more than the three of every day.
/// </summary>
public sealed class KilledServerTests
{
    private const int Players = 4;

    private readonly string _folder = Directory.CreateTempSubdirectory("quarrymoor-killed-").FullName;
    /// <summary>
    /// Written only after an answer has come, and each player writes only into a place of their
    /// own, so no lock is needed.
    /// </summary>
    private readonly int[] _answered = new int[Players];
    private int _next;

    [Fact]
    public async Task NothingThatWasAnsweredIsLost()
    {
        int kills = int.Parse(Environment.GetEnvironmentVariable("KILLS") ?? "3", CultureInfo.InvariantCulture);
        var random = new Random(1);
        // One round more than there are kills, since a round begins by checking the one before:
        // with 3 kills, the fourth server shows what was left after the third.
        for (int i = 0; i <= kills; i++)
        {
            using var server = Process.Start(
                new ProcessStartInfo(
                    Path.Combine(AppContext.BaseDirectory, "Quarrymoor.Server"),
                    ["0", _folder, Path.GetDirectoryName(TestBackend.Database)!]
                )
                {
                    RedirectStandardOutput = true,
                }
            )!;
            try
            {
                string url = (await server.StandardOutput.ReadLineAsync(TestContext.Current.CancellationToken))!.Split(' ')[^1];
                int last = _next + random.Next(20, 120);
                await Task.WhenAll(
                    Enumerable
                        .Range(0, Players)
                        .Select(p => Play(url, p, () =>
                            {
                                // Runs in the player whose answer reached the limit, while the
                                // others may still wait for theirs, so the kill can hit their
                                // commands at any point.
                                if (_next >= last)
                                    server.Kill();
                            }))
                );
            }
            finally
            {
                server.Kill(); // also after a failure: it would stay for ever
                await server.WaitForExitAsync(CancellationToken.None);
            }
        }
        // A round that gets as far as its kill uses at least 20 numbers. Far fewer would mean that
        // the players gave up early and hardly anything was tested.
        Assert.True(_next > kills * 10);
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>
    /// Each command brings a higher number. Looks for the last one that was answered before, then goes on until nobody answers any more.
    /// </summary>
    private async Task Play(string url, int player, Action afterEach)
    {
        using var http = new HttpClient();
        async Task<JsonElement> Post(string path, object body)
        {
            using var answer = await http.PostAsync(
                $"{url}/{path}",
                new StringContent(Json.Write(body), Encoding.UTF8, "application/json")
            );
            return JsonSerializer.Deserialize<JsonElement>(await answer.Content.ReadAsStringAsync());
        }
        try
        {
            var session = (await Post(ThornEndpoints.Login, new LoginRequestData(LoginType.DeviceId, $"device {player}"))).GetProperty(
                "Data"
            );
            http.DefaultRequestHeaders.Add("THQL-Player-Id", session.GetProperty("PlayerId").GetString());
            http.DefaultRequestHeaders.Add("THQL-Game-Access-Token", session.GetProperty("AuthenticationToken").GetString());
            string stored = await http.GetStringAsync($"{url}/player/profile");
            // At most, not equal: a command may have been stored while its answer was lost with
            // the server. With 57 answered, a stored 61 is right and a stored 52 is a loss.
            Assert.True(
                _answered[player] <= int.Parse(Regex.Match(stored, "\"GdprVersion\":(\\d+)").Groups[1].Value, CultureInfo.InvariantCulture)
            );
            // Left only by an exception. A request that fails ends the player quietly, but a
            // failed assertion goes on to the test.
            for (int id = 1; ; id++)
            {
                int number = Interlocked.Increment(ref _next);
                var answer = await Post(
                    ThornEndpoints.CommandProcessingCollection,
                    new { Id = id, Commands = new[] { new { Command = "Gdpr:Accept", Parameters = new { Version = number } } } }
                );
                Assert.True(answer.GetProperty("Success").GetBoolean());
                _answered[player] = number;
                afterEach();
            }
        }
        catch (HttpRequestException) { } // killed
    }
}
