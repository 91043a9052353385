using System.Text.Json.Serialization;

namespace Quarrymoor.Model.Backend;

/// <summary>One record of the player with the name of the model that it belongs to.</summary>
[JsonConverter(typeof(InitialDataConverter))]
public sealed record InitialDataEnvelope(string Type, object? InitialData);

public sealed class InitialDataResponse : ResponseData
{
    public InitialDataEnvelope[] Data { get; set; } = [];
}

/// <summary>
/// Names the envelope in which a record travels, for programs that read answers without our models; the game goes by
/// <see cref="ModelAttribute"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class InitialDataAttribute(string envelopeTypeName) : Attribute
{
    public string EnvelopeTypeName { get; } = envelopeTypeName;
}

/// <summary>Takes the answers that bring the player's records.</summary>
public interface IDataParser
{
    void ParseData(InitialDataResponse responseData);
}

public sealed class InitialDataConverter() : EnvelopeConverter<InitialDataEnvelope>("Type")
{
    protected override Type? FindType(string kind) => ModelCatalogue.Records.GetValueOrDefault(kind);

    protected override InitialDataEnvelope Create(string kind, string? id, object? data) => new(kind, data);

    protected override (string, string?, object?) Split(InitialDataEnvelope envelope) => (envelope.Type, null, envelope.InitialData);
}
