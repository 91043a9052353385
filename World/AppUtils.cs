using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Model.Utilities;

namespace Quarrymoor.World;

/// <summary>What the program was told when it was started, and its end.</summary>
public static class AppUtils
{
    private static Application Application => Host.Current.Get<Application>();

    /// <param name="result">for whoever started it: 0 when all went well</param>
    public static void ExitApplication(int result = 0) => Application.End(result);

    public static bool HasCommandLineArg(string argName) => GetCommandLineArg(argName) != null;

    /// <summary>What stands behind it; empty for the last one, null when it isn't there.</summary>
    public static string? GetCommandLineArg(string argName) => GetCommandLineArg(Application.Arguments, argName);

    public static string? GetCommandLineArg(IReadOnlyList<string> arguments, string argName)
    {
        for (int i = 0; i < arguments.Count; i++)
            if (arguments[i] == argName)
                return i + 1 < arguments.Count ? arguments[i + 1] : "";
        return null;
    }
}

public static class ScreenMath
{
    extension(MathUtils)
    {
        /// <summary>The middle of the screen, laid on the ground: x and z.</summary>
        public static Vector3 ScreenCenter => Host.Current.Get<Application>().Size is var size ? new(size.X / 2, 0, size.Y / 2) : default;
    }
}
