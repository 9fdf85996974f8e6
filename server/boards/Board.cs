using System.Collections.Frozen;

namespace Quarnby.Server;

/// <summary>A board as it is now. A weekly one is another each week, so nothing is ever reset.</summary>
/// <param name="Period">The number of the week, which begins on Monday at 00:00 UTC; 0 on a board for all time.</param>
internal readonly record struct Board(string Name, long Period)
{
    private const string Weekly = "_weekly";
    private static readonly DateTime AMonday = new(1970, 1, 5, 0, 0, 0, DateTimeKind.Utc);

    private static readonly FrozenSet<string> AllTime =
    [
        "networth",
        "oil_extracted",
        "boulder_mined",
        "log_mined",
        "ore_mined",
        "wood_produced",
        "metal_produced",
        "stone_produced",
        "fuel_refueled",
        "oil_sold",
        "gold_mined",
        "port_trips",
        "casino_chips_won",
    ];

    /// <exception cref="RefusedException">There is no such board.</exception>
    public static Board Of(string name, DateTime now) =>
        AllTime.Contains(name) ? new(name, 0)
        : name.EndsWith(Weekly, StringComparison.Ordinal) && AllTime.Contains(name[..^Weekly.Length]) ? new(name, (now - AMonday).Days / 7)
        : throw RefusedException.Failed("There is no such board.");
}
