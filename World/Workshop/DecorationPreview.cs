using System.Numerics;
using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;
using Quarrymoor.Engine;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location;
using Quarrymoor.World.Location.Objects;
using Quarrymoor.World.Location.Tiles;
using Quarrymoor.World.Location.Visuals;

namespace Quarrymoor.World.Workshop;

/// <summary>
/// Shows a movement on any thing of the running place, before it stands in a plan. Nobody remembers it: when it is stopped, the thing is
/// where it was, and the next movement begins there.
/// </summary>
public sealed partial class DecorationPreview(LocationInitializerManagerBehaviour place)
{
    private LocationComponentActionQueue? _motion;
    private (ILocationObjectComponentMovable Thing, Vector3 Position, Quaternion Rotation)? _before;

    /// <param name="name">of a decoration, a tile or a thing, or a cell, as plans write them</param>
    public ILocationObjectBase? Find(string name)
    {
        name = name.Trim();
        if (Cell().Match(name) is { Success: true } cell)
            return place
                .AssetsHolder.AllBelow<LocationObjectBaseBehaviour>()
                .LastOrDefault(o =>
                    Space.Cell(o.Transform.Position) == (int.Parse(cell.Groups[1].ValueSpan), int.Parse(cell.Groups[2].ValueSpan))
                    && o.GetAssetKeyword()?.TypeID != (int)AssetKind.Floor
                    && (o as LocationTileBaseBehaviour)?.GetLocationTileDefinition().TileType != TileTypeEnum.Walkable
                );
        var (things, id) = (place.Model!.LocationPresentationModel, new TileId(name));
        return things.GetLocationObjectByDecorationId(id)
            ?? place.Model.GetTileSessionData(id)?.ReferenceToTile
            ?? things.GetLocationObjectByAssetId(new(name));
    }

    /// <param name="state">as a plan has it, or as JSON</param>
    /// <exception cref="JsonException">nobody can read it</exception>
    /// <exception cref="ArgumentException">it is no movement</exception>
    public void Start(ILocationObjectBase thing, string state)
    {
        var payload = Read(state);
        Stop();
        var movable = thing.GetLevelComponentMovable();
        _before = (movable, movable.GetPosition(), movable.GetRotationQuaternion());
        var record = new TileSessionData
        {
            AssetDefinitionPosition_RUNTIME = movable.GetPosition(),
            AssetDefinitionRotation_RUNTIME = movable.GetRotationEuler(),
        };
        _motion = place.QueueManager.Begin([
            payload is ActionPayloadAnimationStackHandler hops
                ? new LocationActionDecorationAnimationStackHandler(place.ActionParameters, thing, record, hops)
                : new LocationActionDecorationMotion(place.ActionParameters, thing, record, payload),
        ]);
    }

    public void Stop()
    {
        _motion?.ClearQueue(forceCancel: true);
        if (_before is var (thing, position, rotation) && !thing.GetTransform().IsGone)
        {
            thing.SetPosition(position);
            thing.SetRotationQuaternion(rotation);
        }
        (_motion, _before) = (null, null);
    }

    private static LocationDecorationActionPayloadBase Read(string state)
    {
        const string Payload = "payload:";
        int at = state.IndexOf(Payload, StringComparison.Ordinal);
        string json = Word().Replace(Name().Replace(at < 0 ? state : state[(at + Payload.Length)..], "$1\"$2\":"), ":\"$1\"");
        var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(json));
        using var first = JsonDocument.ParseValue(ref reader); // what closes the line of the plan is left
        return
            LocationDecorationActionPayloadBase.Read(first.RootElement.GetRawText())
                is var read
                    and (IMovementPayload or ActionPayloadRotate or ActionPayloadAnimationStackHandler)
            ? read
            : throw new ArgumentException("That moves nothing.", nameof(state));
    }

    [GeneratedRegex(@"^(-?\d+) (-?\d+)$")]
    private static partial Regex Cell();

    [GeneratedRegex(@"([{,]\s*)([A-Za-z]\w*)\s*:")]
    private static partial Regex Name();

    [GeneratedRegex(@":\s*(?!(?:true|false|null)\b)([A-Za-z][\w-]*)")]
    private static partial Regex Word();
}
