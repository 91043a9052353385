using Quarrymoor.Model.Location.Payloads;

namespace Quarrymoor.Model.Actions;

/// <summary>Decorations look different from now on: as if they could be touched, without some of their parts, or moving.</summary>
[ScriptAction("asset_action", IsSkippable = true, Payload = typeof(ActionAssetPayload))]
public sealed class LocationActionAsset(ActionBase.Parameters parameters) : LocationActionAtOnce(parameters)
{
    protected override void Change()
    {
        if (ActionDefinition!.GetPayload<ActionAssetPayload>() is { } payload)
            Location.ProcessAssetActionCommand(this, payload);
    }
}
