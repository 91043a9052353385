/*
 * Shows a text marker with the negated amount at the position of the object that was paid, so 3
 * reads "-3".
 */
using Quarrymoor.World.Location.Objects;
using Quarrymoor.World.Markers;

namespace Quarrymoor.World.Location.Effects;

/// <summary>What was just paid, rising from the thing that took it.</summary>
internal static class SpentEnergy
{
    public static void Show(LocationObjectBaseBehaviour over, int amount)
    {
        // Without this check, 0 would show as "0" and -2 as "2", like a gain.
        if (amount >= 1)
            Client
                .Framework.ThornEngineBehavior<PresentationContext>.Context.MarkerManager.CreateMarker<TextMarkerBehaviour>(
                    over.Transform.Position,
                    true,
                    MarkerManager.MarkerLayer.TOP
                )
                .Init($"{-amount}");
    }
}
