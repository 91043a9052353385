using Microsoft.Data.Sqlite;
using Quarrymoor.Model.Backend;

namespace Quarrymoor.Server;

/// <summary>Something about the machine or the saved games that a person has to know, said in a sentence.</summary>
public sealed class BackendFailure(long code, string message) : Exception(message)
{
    private const int NoSpaceLeft = 28;

    public long Code { get; } = code;

    /// <summary>What a person can do something about; null for all other errors.</summary>
    internal static BackendFailure? Of(Exception e, string folder) =>
        e switch
        {
            BackendFailure known => known,
            SqliteException { SqliteErrorCode: SQLitePCL.raw.SQLITE_FULL } or IOException { HResult: NoSpaceLeft } => new(
                BackendErrorCode.DiskFull,
                "The disk is full."
            ),
            SqliteException { SqliteErrorCode: SQLitePCL.raw.SQLITE_READONLY or SQLitePCL.raw.SQLITE_CANTOPEN or SQLitePCL.raw.SQLITE_PERM }
            or UnauthorizedAccessException
            or IOException => new(BackendErrorCode.FolderClosed, $"The backend cannot write into {folder}."),
            _ => null,
        };
}
