using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Model.Location.Definitions;

/// <summary>A location out of its database: the tiles at once, all else when the location is entered.</summary>
public sealed class LocationDefinitionsSQLite : LocationDefinitions
{
    private readonly SQLiteDataService _sqLiteDataService;

    public LocationDefinitionsSQLite(SQLiteDataService sqLiteDataService)
    {
        Log.Debug("Initializing core location definitions!");
        _sqLiteDataService = sqLiteDataService;
        SetCore(LocationRows.ReadCore(sqLiteDataService));
    }

    public void InitAll()
    {
        Log.Debug("Initializing all location definitions!");
        Rows.ReadRest(_sqLiteDataService);
        SetAll();
    }

    public override void Dispose() => _sqLiteDataService.Dispose();
}

/// <summary>A location out of rows that are already in memory: what tests and the editor play in. Whole from the start.</summary>
public sealed class LocationDefinitionsList : LocationDefinitions
{
    public LocationDefinitionsList(LocationRows rows)
    {
        SetCore(rows);
        SetAll();
        InitializeIndexation();
        InitializeTileGrid();
    }
}
