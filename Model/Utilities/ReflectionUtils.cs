using System.Reflection;

namespace Quarrymoor.Model.Utilities;

/// <summary>Questions about the program's own types, for tools that look into it.</summary>
public static class ReflectionUtils
{
    private static Assembly[]? _assemblyCache;
    private static Type[]? _typeCache;

    /// <summary>Set where it is made, and never again.</summary>
    public static bool IsReadOnly(this FieldInfo field) => field.IsInitOnly || field.IsLiteral;

    public static bool IsConstant(this FieldInfo field) => field.IsReadOnly() && field.IsStatic;

    public static bool IsStatic(this EventInfo happening) => happening.AddMethod?.IsStatic == true;

    public static bool IsStatic(this PropertyInfo property) => property.GetMethod?.IsStatic == true;

    /// <summary>Those that were loaded when somebody asked first.</summary>
    public static IReadOnlyList<Assembly> GetAllAssemblies() => _assemblyCache ??= AppDomain.CurrentDomain.GetAssemblies();

    /// <summary>All that anybody may use, by namespace and name.</summary>
    public static IReadOnlyList<Type> GetAllTypes() =>
        _typeCache ??= [
            .. GetAllAssemblies()
                .Where(static a => !a.IsDynamic)
                .SelectMany(TypesOf)
                .Where(static t => t.IsVisible)
                .OrderBy(static t => t.Namespace, StringComparer.Ordinal)
                .ThenBy(static t => t.Name, StringComparer.Ordinal),
        ];

    /// <summary>What can be made and used as something else.</summary>
    public static List<Type> GetAllTypes(Type type) =>
        [.. GetAllAssemblies().SelectMany(TypesOf).Where(t => !t.IsInterface && !t.IsAbstract && type.IsAssignableFrom(t))];

    /// <summary>A library may speak of another one that is not there: the types that need it are left out.</summary>
    private static IEnumerable<Type> TypesOf(Assembly assembly)
    {
        try
        {
            return assembly.GetTypes();
        }
        catch (ReflectionTypeLoadException e)
        {
            return e.Types.OfType<Type>();
        }
    }

    /// <summary>By its full name, wherever it stands; none without such a type.</summary>
    public static Type? GetTypeByName(string name) =>
        Type.GetType(name) ?? GetAllAssemblies().Select(a => a.GetType(name)).FirstOrDefault(static t => t != null);

    public static string GetTypeNameWithoutAssembly(string text) => text[(text.LastIndexOf('.') + 1)..];
}

public static class TypeExtensions
{
    private const string Floating = "Single Double Decimal";

    /// <summary>Which numbers become which others by themselves.</summary>
    private static readonly Dictionary<TypeCode, string> Widens = new()
    {
        [TypeCode.Char] = $"UInt16 Int32 UInt32 Int64 UInt64 {Floating}",
        [TypeCode.SByte] = $"Int16 Int32 Int64 {Floating}",
        [TypeCode.Byte] = $"Int16 UInt16 Int32 UInt32 Int64 UInt64 {Floating}",
        [TypeCode.Int16] = $"Int32 Int64 {Floating}",
        [TypeCode.UInt16] = $"Int32 UInt32 Int64 UInt64 {Floating}",
        [TypeCode.Int32] = $"Int64 {Floating}",
        [TypeCode.UInt32] = $"Int64 UInt64 {Floating}",
        [TypeCode.Int64] = Floating,
        [TypeCode.UInt64] = Floating,
        [TypeCode.Single] = "Double",
    };

    /// <summary>What a field of that type holds before anybody has set it.</summary>
    public static object? GetDefaultValue(this Type type) =>
        type.IsValueType && Nullable.GetUnderlyingType(type) == null ? Activator.CreateInstance(type) : null;

    /// <summary>Whether a number of the one kind becomes the other without a word; never for one and the same.</summary>
    public static bool IsImplicitlyAssignableFrom(this Type source, Type target) =>
        !source.IsEnum
        && !target.IsEnum
        && Widens.TryGetValue(Type.GetTypeCode(source), out var wider)
        && wider.Split(' ').Contains($"{Type.GetTypeCode(target)}");
}
