using Quarrymoor.Model.Location;
using Quarrymoor.World.Location.Tiles;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World.Location.Components;

/// <summary>Begins as it was left: open or shut, without moving.</summary>
public sealed class LocationTileComponentOpenableCan : LocationTileComponentBase, ILocationTileComponentOpenable
{
    public LocationTileComponentOpenableCan(LocationTileBaseBehaviour locationTile) : base(locationTile)
    {
        if (locationTile.GetTileSessionData()?.IsOpened == true) locationTile.GetAssetAnimationBase()?.Open(true);
        else locationTile.GetAssetAnimationBase()?.Close(true);
    }

    public void Open()
    {
        LocationTile.RefreshInteractiveVisual();
        if (LocationTile.GetAssetAnimationBase() is { } moves) moves.Open(false);
        else Log.Error("Cannot play open animation! Asset doesn't have animations!");
    }

    public void Close()
    {
        LocationTile.RefreshInteractiveVisual();
        if (LocationTile.GetAssetAnimationBase() is { } moves) moves.Close(false);
        else Log.Error("Cannot play close animation! Asset doesn't have animations!");
    }
}

public sealed class LocationTileComponentOpenableCanNot(LocationTileBaseBehaviour locationTile) : LocationTileComponentBase(locationTile),
    ILocationTileComponentOpenable
{
    public void Open() { }
    public void Close() { }
}
