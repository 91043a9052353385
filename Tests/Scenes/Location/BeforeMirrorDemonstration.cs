/*
 * Starts the player one cell lower in x than the cell to be tapped, in one freshly built place
 * after the other, and shows the picture 1.5 seconds after the tap and again at rest.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Scenes.Demonstrations;

namespace Quarrymoor.Scenes.Location;

/// <summary>Whoever stands before a mirror is seen, and so is the mirror.</summary>
public class BeforeMirrorDemonstration : Demonstration
{
    private SceneObject _root = null!;

    protected internal override void Build(SceneObject root) => _root = root;

    protected internal override IEnumerable<Shot> Walk()
    {
        foreach (var (place, x, z) in new[] { ("filterhall", 5, 3), ("filterhall", 11, 10), ("mirrorrow", 4, 10) })
        {
            var stage = _root.Add(place);
            // The change puts the player's tile in the session data: for 5, 3 that is g4x3, so the
            // tap asks for a walk of a single cell.
            var play = new LocationPlay(stage, place, change: l =>
                l.GetPlayerActorModelReadOnly()!.SessionData.CurrentActiveTileDefinitionId = new($"g{x - 1}x{z}")
            );
            Run.RunUntil(() => play.View.IsLocationInitialized());
            Run.Run(2);
            Run.Tap(play.OnScreen(x, z));
            Run.Run(1.5);
            yield return $"{place} at {x}, {z}";
            Run.Run(5);
            yield return new Shot($"{place} at rest").Differs();
            stage.Destroy();
            Run.Step(2);
        }
    }
}

public sealed class BeforeMirrorTallDemonstration : BeforeMirrorDemonstration
{
    public override Vector2 Size => new(720, 1280);
}
