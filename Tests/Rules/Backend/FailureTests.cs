/*
 * Lets one command fail in the middle of its work and checks that whatever was sent together with
 * it is undone. Loot that cannot be read makes the destroying of a stone fail on the server, and a
 * second client on the same device then reads what was really kept. The same is played twice on
 * one server, because the log is expected to describe the second failure more briefly than the
 * first.
 */
using Quarrymoor.Model;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Player;
using Quarrymoor.Places;
using Xunit;

namespace Quarrymoor.Rules.Backend;

/// <summary>What goes wrong on the backend's side.</summary>
public sealed class FailureTests
{
    /// <summary>The loot of a stone cannot be read: the stone is gone by then, but nothing is paid yet.</summary>
    [Fact]
    public async Task ACommandThatBreaksInTheMiddleTakesItsWholeCollectionBack()
    {
        await using var backend = new TestBackend();
        backend.ChangeContent("UPDATE loot SET rewards = '{'");
        await backend.Start();
        for (int i = 0; i < 2; i++)
        {
            using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
            var before = client.Records();
            client.Run(new MapIslandUnlockInput(new(1)));
            client.Run(new VisitLocationInput(new(TestContent.Yard)));
            var location = client.Arrive();
            string yard = client.AskForLocation(TestContent.Yard);
            client.Run(new ChangeLanguageInput("DE"));
            Assert.True(
                location.ProcessDestroyTileCommand(
                    GameModelContext.CommandProcessorType.Server,
                    new(5, 0, 0),
                    new("stone5x1"),
                    new("player"),
                    isRemote: false
                )
            );
            client.Settle();
            Assert.Equal(100, Assert.Single(client.Errors).Code);
            Assert.Equal(yard, client.AskForLocation(TestContent.Yard));
            using var again = new TestClient(backend.Server.ApiUrl, "device").Play();
            // The language was changed before the stone broke, so EN instead of DE shows that a
            // command which had worked is undone as well.
            Assert.Equal((before["material"], "EN"), (again.Records()["material"], again.Model.PlayerModelReadOnly.Language));
        }
        // where it happened is written once
        Assert.Equal([true, false], backend.Log.Lines.Select(static l => l.Contains("   at ")));
    }
}
