using Quarrymoor.Engine;
using Quarrymoor.World.Input;
using Quarrymoor.World.Sound;

namespace Quarrymoor.World.Screens;

/// <summary>What works all the time and shows nothing.</summary>
public static class GameScene
{
    public static void Build(SceneObject root)
    {
        root.Add<InputManagerBehaviour>();
        root.Add<SoundManagerBehaviour>();
        root.Add<AutomaticGameReloader>();
    }
}
