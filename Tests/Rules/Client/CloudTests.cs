/*
 * Checks the client's cloud side: whom it signs in, which remote values it then reads, and which
 * analytics events it writes. The sign-in test drives an Office against a ScriptedBackend through
 * endpoints, login and cloud sign-in, in that order. The analytics test calls KT7CloudAnalytics
 * directly and compares the log, which Lines collects.
 */
using Quarrymoor.Client.Cloud;
using Quarrymoor.Client.Tracking;
using Quarrymoor.Engine;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Utilities;
using Quarrymoor.Model.Values;
using Xunit;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Rules.Client;

public sealed class CloudTests
{
    /// <summary>The cloud follows whom the backend names, and brings its values with each sign-in.</summary>
    [Theory]
    [InlineData(null, 1)]
    [InlineData("p1", 1)]
    [InlineData("somebody else", 2)]
    public void SignsInWhomTheBackendNames(string? from, int signIns)
    {
        using var backend = new ScriptedBackend();
        backend.Answer("cloud_auth_token", new { Uid = "p1", Token = "p1" });
        // The callback runs inside the Office constructor, before the contexts exist, so the
        // earlier sign-in and the remote file are in place when they start.
        using var office = new Office(backend.Url, host =>
        {
            if (from != null)
                host.Get<LocalCloud>().SignIn(from);
            File.WriteAllText(
                host.Get<Application>().DataFolder.File("remote.json"),
                "{\"desktop_minimal_supported_app_version\":\"0.7\",\"desktop_much\":\"4294967301\",\"desktop_on\":\"true\"}"
            );
        });
        int heard = 0;
        office.EventAggregator.Register<ThornCloudAuth.CloudAuthenticatedEvent>(_ => heard++);
        // The file is already there, but its version is not read until the sign-in.
        Assert.Equal("0.0", office.Main.RemoteConfig.MinimalSupportedVersion);
        office.Do(async () =>
        {
            await office.Main.GetEndpoints();
            await office.Main.Login();
            await office.Main.CheckAndSignInCloud();
        });
        // Runs further frames until the expected number of events has been heard. Another user
        // signed in beforehand makes it two, nobody or p1 one.
        office.Until(() => heard == signIns);
        var remote = office.Main.RemoteConfig;
        Assert.Equal(("p1", "0.7"), (office.Main.CloudAuth.Uid, remote.MinimalSupportedVersion));
        // Keys are asked for without their "desktop_" prefix. 4294967301 is 2^32 + 5, so GetLong
        // returns it whole and GetInt only its low 32 bits, 5. An absent key reads as 0, and a
        // number as false.
        Assert.Equal(
            (4294967301, 5, true, 0, false),
            (remote.GetLong("much"), remote.GetInt("much"), remote.GetBool("on"), remote.GetInt("nowhere"), remote.GetBool("much"))
        );
    }

    [Fact]
    public void StandardEventsCarryOnlyWhatIsKnown()
    {
        using var run = new HeadlessHost();
        run.Host.Get<Application>().DataFolder = new(Directory.CreateTempSubdirectory("quarrymoor-cloud-").FullName);
        var lines = new Lines();
        Log.Use(lines);
        var analytics = new KT7CloudAnalytics(run.Host.Get<LocalCloud>());
        analytics.SendEarnVirtualCurrency("gem", 0);
        analytics.SendLevelUp(0, null);
        analytics.SendAdImpression("net", "unit", "place", null);
        analytics.TrackingEarnGems(new(new ItemVO(MaterialIdEnum.COINS, 5)));
        analytics.TrackingSpendGems(new(new ItemVO(MaterialIdEnum.GEM, 5)));
        // The whole list is compared, so an extra line fails too. An amount or level of 0 is left
        // out, but an ad without a value is written with value=0. Coins passed to TrackingEarnGems
        // leave no line.
        Assert.Equal(
            [
                "[Analytics] earn_virtual_currency virtual_currency_name=gem",
                "[Analytics] level_up",
                "[Analytics] ad_impression ad_platform=mediation ad_source=net ad_unit_name=unit ad_format=place currency=USD value=0",
                "[Analytics] spend_virtual_currency value=5 virtual_currency_name=gem",
            ],
            lines.All
        );
        Directory.Delete(run.Host.Get<Application>().DataFolder.Path, recursive: true);
    }
}

/// <summary>Keeps what is logged.</summary>
internal sealed class Lines : ILogSink
{
    public List<string> All { get; } = [];

    public void Write(LogType type, string text) => All.Add(text);
}
