using Microsoft.AspNetCore.Connections;
using Microsoft.Data.Sqlite;

namespace Vorn.Services;

/// <summary>Why the services can't start or can't keep anything, in words for whoever sits before the machine.</summary>
public static class ServiceTrouble
{
    private const int Full = 13, ReadOnly = 8, CannotOpen = 14;

    /// <summary>What a full disk is called when the database is opened: the file that its users share can't be made.</summary>
    private const int NoRoomToShare = 4874;

    // The numbers of Linux, macOS and Windows for "no space left" and "read-only".
    private static readonly int[] NoSpace = [28, unchecked((int)0x80070070), unchecked((int)0x80070027)];
    private static readonly int[] NotWritable = [30, unchecked((int)0x80070013)];

    public static string Describe(Exception failure) => failure switch
    {
        _ when IsDiskFull(failure) => "The disk is full. Make room, then press Try again.",
        _ when IsReadOnly(failure) => "The game can't write to its folder. Allow it to, then press Try again.",
        { InnerException: AddressInUseException } => "Another program holds the door that the game needs. Press Try again.",
        _ => "The game's own services can't start. Press Try again, or start the computer anew.",
    };

    /// <summary>They run, but nothing is stored. None for a failure that is over with the next attempt.</summary>
    internal static string? DescribeLoss(Exception? failure) => failure switch
    {
        null => null,
        _ when IsDiskFull(failure) => "The disk is full. Make room, or what you do now is lost.",
        _ when IsReadOnly(failure) => "The game can't write to its folder any more. Allow it to, or what you do now is lost.",
        _ => null,
    };

    /// <summary>Waiting alone doesn't help.</summary>
    internal static bool IsLasting(Exception failure) => IsDiskFull(failure) || IsReadOnly(failure);

    private static bool IsDiskFull(Exception failure) =>
        failure is SqliteException { SqliteErrorCode: Full } or SqliteException { SqliteExtendedErrorCode: NoRoomToShare }
        || (failure is IOException && NoSpace.Contains(failure.HResult));

    private static bool IsReadOnly(Exception failure) =>
        failure is UnauthorizedAccessException or SqliteException { SqliteErrorCode: ReadOnly or CannotOpen }
        || (failure is IOException && NotWritable.Contains(failure.HResult));
}
