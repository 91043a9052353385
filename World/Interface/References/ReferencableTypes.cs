namespace Quarrymoor.World.Interface.References;

/// <summary>Names an event in data, where it can be written down; none when no type is called that any more.</summary>
public sealed record ReferencableEvent(string EventType)
{
    public static implicit operator Type?(ReferencableEvent? reference) => TypeNames.Find(reference?.EventType);

    public static implicit operator ReferencableEvent(Type type) => new(TypeNames.Of(type));
}

/// <summary>The same for a popup.</summary>
public sealed record ReferencablePopup(string PopupType)
{
    public static implicit operator Type?(ReferencablePopup? reference) => TypeNames.Find(reference?.PopupType);

    public static implicit operator ReferencablePopup(Type type) => new(TypeNames.Of(type));
}

/// <summary>The whole name and the project, without its version: it is the same after a new release.</summary>
internal static class TypeNames
{
    public static string Of(Type type) => $"{type.FullName}, {type.Assembly.GetName().Name}";

    public static Type? Find(string? name) => string.IsNullOrEmpty(name) ? null : Type.GetType(name, throwOnError: false);
}
