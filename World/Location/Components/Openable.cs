/*
 * Shows a tile as open or shut and animates the change between the two. The constructor takes the
 * state from the session data and sets it at once; Open and Close then refresh the look, mark the
 * place if needed and play the animation. They write no session data themselves. The second class
 * ignores both calls.
 */
using Quarrymoor.Model.Location;
using Quarrymoor.World.Location.Tiles;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World.Location.Components;

/// <summary>Begins as it was left: open or shut, without moving.</summary>
public sealed class LocationTileComponentOpenableCan : LocationTileComponentBase, ILocationTileComponentOpenable
{
    private readonly bool _isFar;

    /// <param name="isFar">who opens it may stand somewhere else</param>
    public LocationTileComponentOpenableCan(LocationTileBaseBehaviour locationTile, bool isFar = false)
        : base(locationTile)
    {
        _isFar = isFar;
        // Missing session data counts as shut. A tile without animations is passed over silently
        // here, while Open and Close log an error.
        if (locationTile.GetTileSessionData()?.IsOpened == true)
            locationTile.GetAssetAnimationBase()?.Open(true);
        else
            locationTile.GetAssetAnimationBase()?.Close(true);
    }

    public void Open()
    {
        // Comes first, so that the look and the mark are updated even when there is no animation
        // to play.
        Show();
        if (LocationTile.GetAssetAnimationBase() is { } moves)
            moves.Open(false);
        else
            Log.Error("Cannot play open animation! Asset doesn't have animations!");
    }

    public void Close()
    {
        Show();
        if (LocationTile.GetAssetAnimationBase() is { } moves)
            moves.Close(false);
        else
            Log.Error("Cannot play close animation! Asset doesn't have animations!");
    }

    private void Show()
    {
        LocationTile.RefreshInteractiveVisual();
        if (_isFar)
            Context.LocationInitializerManagerBehaviour?.Marks.ShowMoved(LocationTile.Transform.Position);
    }
}

public sealed class LocationTileComponentOpenableCanNot(LocationTileBaseBehaviour locationTile)
    : LocationTileComponentBase(locationTile),
        ILocationTileComponentOpenable
{
    public void Open() { }

    public void Close() { }
}
