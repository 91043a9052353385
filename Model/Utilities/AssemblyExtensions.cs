using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace Quarrymoor.Model.Utilities;

/// <summary>How the registries find what belongs into them.</summary>
public static class AssemblyExtensions
{
    /// <summary>The concrete classes that are, derive from or implement a type, in the order in which the assembly lists them.</summary>
    public static IEnumerable<Type> GetClassesAssignableTo(this Assembly module, Type baseType) =>
        module.GetTypes().Where(t => t.IsClass && !t.IsAbstract && baseType.IsAssignableFrom(t));

    /// <summary>Finds the instance of an open generic class among a type and its bases: its arguments tell what it was made for.</summary>
    public static bool IsSubclassOfRawGeneric(this Type type, Type openGeneric, [NotNullWhen(true)] out Type? found)
    {
        for (found = type; found != null; found = found.BaseType)
            if (found.IsGenericType && found.GetGenericTypeDefinition() == openGeneric)
                return true;
        return false;
    }
}
