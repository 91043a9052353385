/*
 * Checks how SceneLoader replaces one scene by another in a headless host, with scenes whose
 * builders do little more than count. A test registers the scene names, asks the loader for
 * something and then steps the host, since loading and the answer come during steps and not within
 * the call. The tests fix which scenes stand afterwards, how often they were built, and that only
 * the latest request is answered.
 */
using Quarrymoor.Engine;
using Quarrymoor.World.Screens;
using Xunit;
using static Quarrymoor.World.Screens.SceneLoader;

namespace Quarrymoor.Rules.Shell;

public sealed class SceneLoaderTests
{
    /// <summary>
    /// Whatever stood before and whatever is asked for: one answer comes, and then exactly the wanted scene stands, beside the editor's.
    /// </summary>
    [Theory]
    [InlineData("", SceneType.Camp, false, "CampScene")]
    [InlineData("LocationScene", SceneType.Camp, false, "CampScene")]
    [InlineData("LocationScene", SceneType.Game, true, "LocationScene")]
    [InlineData("LocationScene", SceneType.Game, false, "LocationScene")]
    [InlineData("GameEditorScene,MapScene", SceneType.Game, true, "GameEditorScene,LocationScene")]
    public void OneSceneStands(string before, SceneType wanted, bool reload, string after)
    {
        using var run = new HeadlessHost();
        var scenes = run.Host.Get<SceneList>();
        int built = 0,
            answers = 0;
        foreach (string name in SceneName.ALL)
            scenes.Register(name, _ => built++);
        foreach (string name in before.Split(',', StringSplitOptions.RemoveEmptyEntries))
            scenes.Load(name);
        // What stood before is finished first, so that "built - stood" counts only what the
        // request itself builds.
        run.Step(5);
        int stood = built;
        new SceneLoader(run.Host).LoadScenes(wanted, () => answers++, reload);
        Assert.Equal(0, answers);
        run.Step(8);
        Assert.Equal(1, answers);
        // The names are sorted ordinally, so the editor's scene comes before "LocationScene" in
        // the expected text.
        Assert.Equal(after, string.Join(',', SceneName.ALL.Where(scenes.IsLoaded).Order(StringComparer.Ordinal)));
        // One build if a reload was asked for or the wanted scene was missing, otherwise none.
        // With "LocationScene" standing and no reload, the difference is 0.
        Assert.Equal(reload || !before.Contains(after) ? 1 : 0, built - stood);
    }

    [Fact]
    public void OnlyTheLatestRequestIsAnswered()
    {
        using var run = new HeadlessHost();
        foreach (string name in SceneName.ALL)
            run.Host.Get<SceneList>().Register(name, _ => { });
        var loader = new SceneLoader(run.Host);
        string answers = "";
        loader.LoadCampScenes(() => answers += "camp");
        // The answer may come only when the map stands; "too early" would show up in the final
        // comparison.
        loader.LoadMapScenes(() => answers += run.Host.Get<SceneList>().IsLoaded("MapScene") ? "map" : "too early");
        run.Step(8);
        Assert.Equal("map", answers);
        Assert.False(run.Host.Get<SceneList>().IsLoaded("CampScene"));
    }

    /// <summary>A place that is built twice over one state would find its things there already.</summary>
    [Theory, InlineData(SceneType.Game, 1), InlineData(SceneType.Map, 2)]
    public void WhatIsAskedForTwiceIsBuiltOnce(SceneType between, int times)
    {
        using var run = new HeadlessHost();
        int built = 0,
            answers = 0;
        foreach (string name in SceneName.ALL)
            run.Host.Get<SceneList>().Register(name, _ => built += name == SceneName.LocationScene ? 1 : 0);
        var loader = new SceneLoader(run.Host);
        // All three requests come before the first step. Game, Game, Game builds the place once
        // although each asks for a reload; with Map in between it is built twice. Either way only
        // the last is answered.
        foreach (var type in new[] { SceneType.Game, between, SceneType.Game })
            loader.LoadScenes(type, () => answers++, reloadScene: true);
        run.Step(12);
        Assert.Equal((times, 1, true), (built, answers, run.Host.Get<SceneList>().IsLoaded(SceneName.LocationScene)));
    }
}
