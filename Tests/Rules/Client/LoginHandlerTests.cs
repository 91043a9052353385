/*
 * Checks signing in through the platform's game services and the packing of signed identities.
 * Platform plays the services with a chosen error and a chosen number of asks before a code comes,
 * while NoTime removes the waiting between asks. The sign-in tests run LoginHandler on these two;
 * the identity tests feed semicolon-separated texts to PlatformIdentity and its bridge.
 */
using System.Text;
using Quarrymoor.Client.Accounts;
using Quarrymoor.Engine;
using Quarrymoor.Model.Backend;
using Xunit;

namespace Quarrymoor.Rules.Client;

public sealed class LoginHandlerTests
{
    /// <summary>The code comes when it has been asked for often enough.</summary>
    private sealed class Platform(string? error, int asksUntilCode) : IGameServices
    {
        private int _asks;

        public int SignOuts { get; private set; }
        /// <summary>
        /// When set, Authenticate stays pending until the test completes it, which keeps a login
        /// running for as long as the test needs.
        /// </summary>
        public TaskCompletionSource? Holds { get; init; }

        public async Task<string?> Authenticate(bool silent)
        {
            if (Holds != null)
                await Holds.Task;
            return error;
        }

        /// <summary>
        /// The count goes up before it is compared, so with asksUntilCode 1 the first ask already
        /// gets the code.
        /// </summary>
        public string? GetServerAuthCode() => ++_asks >= asksUntilCode ? "a code" : null;

        public void SignOut() => SignOuts++;
    }

    /// <summary>Time that is over as soon as somebody waits for it.</summary>
    private sealed class NoTime : TimeProvider
    {
        /// <summary>
        /// Only positive due times are cut to one tick. Zero and the negative infinite time pass
        /// unchanged, so a timer created to stay idle does not fire.
        /// </summary>
        public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) =>
            base.CreateTimer(callback, state, dueTime > TimeSpan.Zero ? TimeSpan.FromTicks(1) : dueTime, period);
    }

    /// <summary>
    /// The limit lies between the third and fourth rows: a code at the eleventh ask is accepted,
    /// one that would need a twelfth ask is a failed login.
    /// </summary>
    [Theory]
    [InlineData(null, 1, null)]
    [InlineData(null, 5, null)]
    [InlineData(null, 11, null)]
    [InlineData(null, 12, "No authCode => login failed.")]
    [InlineData("no network", 1, "Platform Login failed! error=no network")]
    public async Task ACodeMayComeLaterButNotNever(string? error, int asksUntilCode, string? failure)
    {
        var platform = new Platform(error, asksUntilCode);
        using (var login = new LoginHandler(platform, new NoTime()))
        {
            if (failure == null)
                Assert.Equal(new LoginRequestData("platform_auth_code", "a code"), await login.LoginAsync(silent: true));
            else
                Assert.Equal(failure, (await Assert.ThrowsAsync<InvalidOperationException>(() => login.LoginAsync(silent: true))).Message);
        }
        // Read after the handler is disposed: there is exactly one sign-out, whether the login
        // succeeded or failed.
        Assert.Equal(1, platform.SignOuts);
    }

    [Fact]
    public async Task ASecondSignInLeavesTheFirstOneRunning()
    {
        var holds = new TaskCompletionSource();
        using var login = new LoginHandler(new Platform(null, 1) { Holds = holds }, new NoTime());
        var first = login.LoginAsync(silent: false);
        Assert.Equal(
            "Login already running!",
            (await Assert.ThrowsAsync<InvalidOperationException>(() => login.LoginAsync(silent: false))).Message
        );
        // The refused second call must not have disturbed the first, which gets its code once
        // released. The login after it shows that the handler is free again.
        holds.SetResult();
        Assert.Equal("a code", (await first).Identity);
        Assert.Equal("a code", (await login.LoginAsync(silent: false)).Identity);
    }

    /// <summary>Whoever has tried it can try again.</summary>
    [Fact]
    public async Task SignedIdentitiesAreRefusedAtOnce()
    {
        using var run = new HeadlessHost();
        using var login = new LoginHandler(new Platform(null, 1), new NoTime());
        // The second round must fail with the same message, not with "Login already running!", so
        // a failure has to release the handler.
        for (int i = 0; i < 2; i++)
            Assert.Equal(
                "PlatformIdentity Login failed! error=Not supported on this platform! code=-1000",
                (await Assert.ThrowsAsync<InvalidOperationException>(login.LoginIOSIdentity)).Message
            );
        var answers = new List<(bool, string)>();
        var bridge = PlatformIdentityBehaviour.Instance;
        bridge.Await(null, (success, data, _) => answers.Add((success, data)));
        bridge.OnGenerateIdentitySuccess("only;two");
        // This text has six parts, but the first answer used up the waiting callback, so nothing
        // is added to the list.
        bridge.OnGenerateIdentitySuccess("nobody;waits;for;it;any;more");
        Assert.Equal([(false, "The identity lacks some of its parts.")], answers);
    }

    [Fact]
    public void SignedIdentitiesAreSentAsOneText()
    {
        string Read(string hash) => Encoding.UTF8.GetString(Convert.FromBase64String(hash));
        Assert.Equal(
            """{"team_player_id":"t","url":"https://a/b?c&d","signature":"s+/=","salt":"x","timestamp":"1","player_id":"p"}""",
            Read(PlatformIdentity.GenerateHash("t;https://a/b?c&d;s+/=;x;1;p"))
        );
        Assert.Equal(
            """{"player_id":"p","url":"u","signature":"s","salt":"x","timestamp":"1"}""",
            Read(PlatformIdentity.GenerateOldHash("p;u;s;x;1"))
        );
        Assert.Throws<FormatException>(() => PlatformIdentity.GenerateHash("t;u;s"));
        // The code is the number before the semicolon; a text without one throws.
        Assert.Equal(-7, new PlatformIdentity.IdentityError("-7;gone").Code);
        Assert.Equal(
            "Can't create IdentityError!",
            Assert.Throws<FormatException>(static () => new PlatformIdentity.IdentityError("gone")).Message
        );
    }

    [Fact]
    public void OnlyThePlatformsOwnAccountCountsHere()
    {
        Assert.True(LoginHandler.IsAccountConnected(["platform_account"]));
        Assert.False(LoginHandler.IsAccountConnected(["iOs"]));
        Assert.False(LoginHandler.IsAccountConnected(null));
    }
}
