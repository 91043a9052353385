/*
 * Opens a database file when constructed and turns query results into row objects. GetTable and
 * Find build their SQL from the names that Mapper takes from the attributes of T, Get turns a
 * missing row into an error, and all three end in Query. Query numbers the placeholders, matches
 * the columns of the result to setters once, then fills a new T for each row. The setters are
 * built by reflection at the first use of a row type and shared by all instances, while the
 * connection stays open until Dispose.
 */
using System.Reflection;
using System.Text.RegularExpressions;
using Microsoft.Data.Sqlite;

namespace Quarrymoor.Model.Definitions;

/// <summary>One database file, read-only, and the one mapper for all its tables.</summary>
public sealed partial class SQLiteDataService : IDisposable
{
    private readonly SqliteConnection _connection;

    /// <remarks>Without pooling: a pooled connection would go on reading a file that was replaced.</remarks>
    public SQLiteDataService(string path)
    {
        // Read-only mode also makes a missing file an error, where the default mode would create
        // an empty database.
        _connection = new SqliteConnection(
            new SqliteConnectionStringBuilder
            {
                DataSource = path,
                Mode = SqliteOpenMode.ReadOnly,
                Pooling = false,
            }.ToString()
        );
        try
        {
            _connection.Open();
        }
        catch (SqliteException e)
        {
            // Callers need to know only IOException; the SQLite error stays attached as its cause.
            throw new IOException($"The database {path} could not be opened ({e.SqliteErrorCode}): {e.Message}", e);
        }
    }

    /// <summary>
    /// All rows in the order in which they are stored. A column that a row doesn't know is ignored; one that is missing or empty leaves the
    /// default.
    /// </summary>
    public List<T> GetTable<T>()
        where T : SQLiteTable, new() => Query<T>($"SELECT * FROM \"{Mapper<T>.Table}\"");

    /// <summary>The row of that key; an error without one.</summary>
    public T Get<T>(object key)
        where T : SQLiteTable, new() => Find<T>(key) ?? throw new KeyNotFoundException($"{Mapper<T>.Table} has no row {key}.");

    /// <summary>
    /// Null when no row has that key.
    /// </summary>
    public T? Find<T>(object key)
        where T : SQLiteTable, new() =>
        Query<T>($"SELECT * FROM \"{Mapper<T>.Table}\" WHERE \"{Mapper<T>.Key}\" = ? LIMIT 1", key).FirstOrDefault();

    /// <param name="arguments">for each question mark of the text one, in their order</param>
    public List<T> Query<T>(string sql, params object[] arguments)
        where T : SQLiteTable, new()
    {
        using var command = _connection.CreateCommand();
        int asked = 0;
        // Parameters are bound by name, so each bare question mark gets a number: "a = ? AND b =
        // '?' AND c = ?" becomes "a = ?1 AND b = '?' AND c = ?2". With fewer arguments than
        // question marks the command fails when run.
        command.CommandText = Questions().Replace(sql, m => m.Value == "?" ? $"?{++asked}" : m.Value);
        for (int i = 0; i < arguments.Length; i++)
            command.Parameters.AddWithValue($"?{i + 1}", arguments[i]);
        using var reader = command.ExecuteReader();
        var columns = new Action<SqliteDataReader, int, T>?[reader.FieldCount];
        // Looked up once per result instead of once per row; a column that T doesn't bind gets
        // null and is skipped below.
        for (int i = 0; i < columns.Length; i++)
            columns[i] = Mapper<T>.Columns.GetValueOrDefault(reader.GetName(i));
        var rows = new List<T>();
        while (reader.Read())
        {
            var row = new T();
            // NULL is skipped, so the property keeps the value its initializer gave it.
            for (int i = 0; i < columns.Length; i++)
                if (columns[i] is { } set && !reader.IsDBNull(i))
                    set(reader, i, row);
            rows.Add(row);
        }
        return rows;
    }

    /// <summary>The number that whoever made the file has given it.</summary>
    public int GetUserVersion()
    {
        using var command = _connection.CreateCommand();
        command.CommandText = "pragma user_version";
        // SQLite returns the number as a long, and 0 when none was set.
        return Convert.ToInt32(command.ExecuteScalar());
    }

    /// <summary>Where arguments go; what stands in quotes is passed over.</summary>
    [GeneratedRegex("""'[^']*'|"[^"]*"|\?""")]
    private static partial Regex Questions();

    public void Dispose() => _connection.Dispose();

    private static class Mapper<T>
        where T : SQLiteTable
    {
        public static readonly string Table = typeof(T).GetCustomAttribute<TableAttribute>()?.Name
            ?? throw new InvalidOperationException($"{typeof(T).Name} names no table.");
        /// <summary>
        /// Worked out at each call and not in a static field, so that a type without a key can
        /// still be read whole; only a lookup by key throws. If several columns are marked, the
        /// first one that reflection lists is used.
        /// </summary>
        public static string Key =>
            typeof(T)
                .GetProperties()
                .Select(static p => p.GetCustomAttribute<ColumnAttribute>())
                .FirstOrDefault(static c => c?.Key == true)
                ?.Name
            ?? throw new InvalidOperationException($"{typeof(T).Name} has no key.");
        /// <summary>
        /// Two properties with the same column name make this throw, which surfaces at the first
        /// use of the type as a TypeInitializationException.
        /// </summary>
        public static readonly Dictionary<string, Action<SqliteDataReader, int, T>> Columns = typeof(T)
            .GetProperties()
            .Where(p => p.IsDefined(typeof(ColumnAttribute)))
            .ToDictionary(p => p.GetCustomAttribute<ColumnAttribute>()!.Name, Setter);

        /// <summary>
        /// The property's type alone picks the reader, so a new kind of column needs a branch here;
        /// a nullable number such as int? is refused.
        /// </summary>
        private static Action<SqliteDataReader, int, T> Setter(PropertyInfo property)
        {
            var type = property.PropertyType;
            if (type == typeof(int))
            {
                var set = Set<int>(property);
                return (r, i, row) => set(row, r.GetInt32(i));
            }
            if (type == typeof(string))
            {
                var set = Set<string>(property);
                return (r, i, row) => set(row, r.GetString(i));
            }
            if (type == typeof(bool))
            {
                var set = Set<bool>(property);
                // Only 1 is true; any other number is false.
                return (r, i, row) => set(row, r.GetInt32(i) == 1);
            }
            if (type == typeof(float))
            {
                var set = Set<float>(property);
                return (r, i, row) => set(row, r.GetFloat(i));
            }
            if (type == typeof(long))
            {
                var set = Set<long>(property);
                return (r, i, row) => set(row, r.GetInt64(i));
            }
            if (type == typeof(DateTime))
            {
                var set = Set<DateTime>(property);
                return (r, i, row) => set(row, DateTime.Parse(r.GetString(i)));
            }
            // The enum type is known only at run time, so this goes through slower reflection for
            // each row. The number isn't checked against the enum's names.
            if (type.IsEnum)
                return (r, i, row) => property.SetValue(row, Enum.ToObject(type, r.GetInt32(i)));
            throw new NotSupportedException($"{property.DeclaringType!.Name}.{property.Name} has a type that no column can hold.");
        }

        /// <summary>
        /// Asks the declaring type, because reflection through a derived class hides a base's
        /// private setter. The typed delegate spares boxing each value.
        /// </summary>
        private static Action<T, TValue> Set<TValue>(PropertyInfo property) =>
            property.DeclaringType!.GetProperty(property.Name)!.SetMethod!.CreateDelegate<Action<T, TValue>>();
    }
}
