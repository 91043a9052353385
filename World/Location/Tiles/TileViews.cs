using Quarrymoor.Model.Values;

namespace Quarrymoor.World.Location.Tiles;

/// <summary>The kind of tile that a view shows.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true, Inherited = false)]
public sealed class ShowsAttribute(TileTypeEnum kind) : Attribute
{
    public TileTypeEnum Kind => kind;
}

/// <summary>Finds the view of a kind of tile: each says itself what it shows. Kinds that are never seen have none.</summary>
public static class TileViews
{
    private static readonly Dictionary<TileTypeEnum, Type> Views = typeof(TileViews)
        .Assembly.GetTypes()
        .SelectMany(
            static view => view.GetCustomAttributes(typeof(ShowsAttribute), inherit: false),
            static (view, shows) => (((ShowsAttribute)shows).Kind, view)
        )
        .ToDictionary();

    public static bool Exists(TileTypeEnum kind) => Views.ContainsKey(kind);

    public static LocationTileBaseBehaviour? Create(TileTypeEnum kind) =>
        Views.TryGetValue(kind, out var view) ? (LocationTileBaseBehaviour)Activator.CreateInstance(view)! : null;
}
