using System.Security.Cryptography;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Server;

/// <param name="DataFolder">where players are kept</param>
/// <param name="ContentFolder">where the built content lies</param>
public sealed record BackendOptions(string DataFolder, string ContentFolder)
{
    /// <summary>0 takes a free one.</summary>
    public int Port { get; init; }

    /// <summary>Several people play there: nobody is believed without a proof.</summary>
    public bool IsShared { get; init; }

    /// <summary>With it the game that has started this backend is believed to be where it always was. Nobody else has it.</summary>
    public string OwnerKey { get; init; } = "";

    /// <summary>Whoever builds the game goes wherever they like.</summary>
    public bool IsForDevelopers { get; init; }

    /// <summary>Draws a number from 0 up to that one.</summary>
    public Func<int, int> Draw { get; init; } = RandomNumberGenerator.GetInt32;

    /// <summary>With it the store signs its receipts. Without one nobody can have paid.</summary>
    public string StoreKey { get; init; } = "";
    public TimeProvider Clock { get; init; } = new MachineClock();
    public ILogSink? Log { get; init; }
}
