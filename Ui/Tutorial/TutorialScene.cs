using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.Ui.Tutorial;

/// <summary>What lessons show lies over popups and finds, below urgent notices.</summary>
public static class TutorialScene
{
    private const int AbovePopups = 35;

    public static void Build(SceneObject root) =>
        root.AddCanvas("Tutorial", AbovePopups, static ui => ui.Object.Add<TutorialManagerBehavior>());
}
