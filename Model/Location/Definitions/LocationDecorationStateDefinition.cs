/*
 * Holds one named state whose payload decides what it does. The JSON is read once, on the first
 * access to PayloadDeserialized, and the action type, the typed payload and the final position all
 * come from that one object. GetFinalPosition chooses by the payload's class: a move or a path
 * computes its end from where the previous state ended, so a chain of states has to be worked
 * through in order, and any other payload throws.
 */
using System.Numerics;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Definitions;

/// <summary>A change of a decoration or of the camera that scripts know by name.</summary>
[Table("location_decoration_state", InLocation = true)]
public sealed class LocationDecorationStateDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public string Id { get; internal set; } = "";

    [Column("location_id")]
    public string LocationIdRaw { get; internal set; } = "";

    [Column("payload", Holds = typeof(LocationDecorationActionPayloadBase))]
    public string? PayloadRaw { get; internal set; }

    public LocationId LocationId => field ??= new(LocationIdRaw);
    /// <summary>
    /// A null column is passed on as an empty text, so Read has to cope with that.
    /// </summary>
    public LocationDecorationActionPayloadBase PayloadDeserialized => field ??= LocationDecorationActionPayloadBase.Read(PayloadRaw ?? "");
    public DecorationActionTypeEnum DecorationActionTypeEnum => PayloadDeserialized.ActionTypeEnum;

    /// <summary>
    /// A plain cast: asking for a class that the payload is not throws InvalidCastException. Check
    /// DecorationActionTypeEnum first when the kind is not known.
    /// </summary>
    public T GetPayload<T>()
        where T : LocationDecorationActionPayloadBase => (T)PayloadDeserialized;

    /// <summary>Where the thing stands when the state is over.</summary>
    public Vector3 GetFinalPosition(
        Vector3 finalPositionOfPreviousState,
        IWorldPositionGetterService worldPositions,
        IIntCounterValueGetterService counters
    ) =>
        PayloadDeserialized switch
        {
            ActionPayloadMove move => move.GetFinalPosition(finalPositionOfPreviousState, worldPositions, counters),
            ActionPayloadMovePath path => path.GetFinalPosition(finalPositionOfPreviousState, worldPositions),
            _ => throw new ArgumentOutOfRangeException(
                nameof(DecorationActionTypeEnum),
                DecorationActionTypeEnum,
                "Only movements end somewhere."
            ),
        };
}
