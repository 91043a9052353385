/*
 * Loads each table's rows through GameDefinitions by reflection and calls the getters of their
 * computed properties, so that a value that cannot be worked out is reported while building. Run
 * pairs loaded rows with written ones by index, and Ask uses the written row only for the line of
 * an error. The database must already be written.
 */
using System.Reflection;
using Quarrymoor.Model.Definitions;

namespace Quarrymoor.Content.Builder;

/// <summary>Reads the finished database as the game does and asks every row for everything that it understands of its columns.</summary>
internal static class RowCheck
{
    public static void Run(IEnumerable<TableFile> tables, string database)
    {
        using var definitions = new GameDefinitions("check", database);
        // The row type is known only at run time, so the generic Get without parameters is found
        // here and closed over each table's type below.
        var read = typeof(GameDefinitions)
            .GetMethods()
            .First(m => m is { Name: "Get", IsGenericMethod: true } && m.GetParameters().Length == 0);
        foreach (var table in tables)
        {
            var rows = ((System.Collections.IEnumerable)read.MakeGenericMethod(table.Schema.Row).Invoke(definitions, null)!)
                .Cast<object>()
                .ToList();
            // With differing counts an index could pair a row with the wrong source line, so none
            // of that table's rows are asked.
            var written = table.Rows.Count == rows.Count ? table.Rows : [];
            for (int i = 0; i < written.Count; i++)
                Ask(table, written[i], rows[i]);
        }
    }

    public static void Ask(TableFile table, TableRow written, object row)
    {
        foreach (var property in row.GetType().GetProperties(BindingFlags.Public | BindingFlags.Instance))
        {
            // Column properties are left out, and so are indexers, whose getters need arguments.
            if (property.IsDefined(typeof(ColumnAttribute)) || property.GetIndexParameters().Length > 0)
                continue;
            // a price that is asked for only when its text is there
            if (
                row is FacilityBuildingSlotPriceDefinition p
                && (property.Name == "GemPrice" && !p.IsGemPrice || property.Name == "MaterialPrice" && !p.IsMaterialPrice)
            )
                continue;
            try
            {
                property.GetValue(row);
            }
            catch (TargetInvocationException e)
            {
                // Reflection wraps what a getter throws, so the real message is in the inner
                // exception. Catching it per property lets the remaining ones still be asked.
                table.Error(written.Line, $"{property.Name} cannot be read: {e.InnerException!.Message}");
            }
        }
    }
}
