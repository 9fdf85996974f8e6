using System.Collections.Frozen;

namespace Quarnby.Server;

/// <summary>A board as it is now. A weekly one is another each week, so nothing is ever reset.</summary>
/// <param name="Period">The number of the week, which begins on Monday at 00:00 UTC; 0 on a board for all time.</param>
internal readonly record struct Board(string Name, long Period)
{
    private static readonly DateTime AMonday = new(1970, 1, 5, 0, 0, 0, DateTimeKind.Utc);

    private static readonly FrozenSet<string> AllTime = [BoardNames.NetWorth, .. BoardNames.Lifetime];

    /// <exception cref="RefusedException">There is no such board.</exception>
    public static Board Of(string name, DateTime now) =>
        AllTime.Contains(name) ? new(name, 0)
        : name.EndsWith(BoardNames.Weekly, StringComparison.Ordinal) && AllTime.Contains(name[..^BoardNames.Weekly.Length])
            ? new(name, (now - AMonday).Days / 7)
        : throw RefusedException.Failed("There is no such board.");
}
