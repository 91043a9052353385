using Quarrymoor.Engine;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World.Screens;

/// <summary>
/// Loads the one scene that a screen shows, and unloads those of the others. The scenes of the interface stay throughout, and
/// this class never touches them.
/// </summary>
public sealed class SceneLoader(Host host)
{
    public enum SceneType
    {
        Game,
        Editor,
        Camp,
        Map,
        GameOrEditorSelector,
        CharacterCreation,
    }

    public static class SceneName
    {
        public const string LocationScene = "LocationScene",
            GameEditorScene = "GameEditorScene",
            CampScene = "CampScene",
            MapScene = "MapScene",
            CharacterCreationScene = "CharacterCreationScene",
            GameOrEditorSelectorScene = "GameOrEditorSelectorScene";

        public static readonly IReadOnlyList<string> ALL =
        [
            LocationScene,
            GameEditorScene,
            CampScene,
            MapScene,
            GameOrEditorSelectorScene,
            CharacterCreationScene,
        ];
    }

    private readonly SceneList _scenes = host.Get<SceneList>();
    private string _wanted = "";
    private SceneOperation? _coming;
    private int _asyncWait;
    private Action? _onAsyncComplete;

    public bool Exists(SceneType sceneType) => _scenes.Names.Contains(NameOf(sceneType));

    /// <param name="onFinished">called once when everything that was asked for is done; a later request replaces it</param>
    /// <param name="reloadScene">builds the wanted scene anew also when it stands already</param>
    public void LoadScenes(SceneType sceneType, Action? onFinished, bool reloadScene)
    {
        _onAsyncComplete = onFinished;
        bool isComing = _wanted == NameOf(sceneType) && _coming is { Done: false }; // two journeys under one curtain build one place
        _wanted = NameOf(sceneType);
        if (!isComing && (reloadScene || !_scenes.IsLoaded(_wanted)))
        {
            if (_scenes.IsLoaded(_wanted))
                _scenes.Unload(_wanted);
            Wait(_coming = _scenes.Load(_wanted));
        }
        UnloadOthers();
        if (_asyncWait > 0)
            return;
        _asyncWait++; // everything stands already: the answer still comes, a frame later
        host.Continuations.Post(_ => OnAsyncComplete(), null);
    }

    public void LoadGameScenes(Action? onFinished, bool reloadScene) => LoadScenes(SceneType.Game, onFinished, reloadScene);

    public void LoadCampScenes(Action? onFinished) => LoadScenes(SceneType.Camp, onFinished, false);

    public void LoadMapScenes(Action? onFinished) => LoadScenes(SceneType.Map, onFinished, false);

    public void LoadEditorScenes(Action? onFinished) => LoadScenes(SceneType.Editor, onFinished, false);

    public void LoadGameOrEditorSelectorScene(Action? onFinished) => LoadScenes(SceneType.GameOrEditorSelector, onFinished, false);

    public void LoadCharacterCreationScenes(Action? onFinished) => LoadScenes(SceneType.CharacterCreation, onFinished, false);

    private void UnloadOthers()
    {
        foreach (string name in SceneName.ALL)
            if (name != _wanted && name != SceneName.GameEditorScene && _scenes.IsLoaded(name))
                Wait(_scenes.Unload(name));
    }

    public void UnloadAllScenes()
    {
        foreach (string name in SceneName.ALL)
            if (_scenes.IsLoaded(name))
                _scenes.Unload(name);
    }

    private void Wait(SceneOperation operation)
    {
        Log.Debug($"{operation.Name} {_scenes.IsLoaded(operation.Name)}");
        _asyncWait++;
        operation.Ended += OnAsyncComplete;
    }

    private void OnAsyncComplete()
    {
        if (--_asyncWait > 0)
            return;
        UnloadOthers(); // what an overtaken request has still loaded
        if (_asyncWait > 0)
            return;
        var done = _onAsyncComplete;
        _onAsyncComplete = null;
        done?.Invoke();
    }

    private static string NameOf(SceneType type) =>
        type switch
        {
            SceneType.Game => SceneName.LocationScene,
            SceneType.Editor => SceneName.GameEditorScene,
            SceneType.Camp => SceneName.CampScene,
            SceneType.Map => SceneName.MapScene,
            SceneType.GameOrEditorSelector => SceneName.GameOrEditorSelectorScene,
            _ => SceneName.CharacterCreationScene,
        };
}
