/*
 * Turns the kind of a counter into board ids, a title and a formatted value. Ids and titles rest
 * on BaseId, which gives none for a kind out of range, so neither reads past the table.
 * WeeklyEnabled is a shared switch: WorldStatsLeaderboardSync sets it and the banners read it.
 */
using Quarnby.Wire;

namespace Quarnby;

/// <summary>The boards of the lifetime counters: their ids and words.</summary>
public static class WorldStatBoards
{
    public const int Count = PlayerLifetimeStats.KindCount;
    public const string WeeklySuffix = BoardNames.Weekly;

    public static bool WeeklyEnabled { get; set; }

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics() => WeeklyEnabled = false;

    /// <summary>
    /// An enum can hold any number through a cast, so the range is tested before the kind serves as
    /// an index.
    /// </summary>
    public static bool IsValid(WorldStatKind kind) => (int)kind is >= 0 and < Count;

    public static string? BaseId(WorldStatKind kind) => IsValid(kind) ? BoardNames.Lifetime[(int)kind] : null;

    /// <summary>
    /// The suffix is added only to an id that exists, so an invalid kind gives none for the weekly
    /// board too, and not a bare suffix.
    /// </summary>
    public static string? GetBoardId(WorldStatKind kind, bool weekly) =>
        weekly && BaseId(kind) is { } id ? id + WeeklySuffix : BaseId(kind);

    /// <summary>
    /// A kind out of range gets its number as the title: -1 gives the text -1.
    /// </summary>
    public static string GetTitle(WorldStatKind kind) => BaseId(kind) is { } id ? Loc.Get("wlb_title_" + id) : $"{(int)kind}";

    public static string FormatValue(WorldStatKind kind, long value) =>
        kind switch
        {
            WorldStatKind.OilExtracted or WorldStatKind.OilSold => Loc.GetOr("wlb_value_barrels", "{0:N0} боч.", value),
            WorldStatKind.FuelRefueled => Loc.GetOr("wlb_value_liters", "{0:N0} л", value),
            WorldStatKind.PortTrips => Loc.GetOr("wlb_value_trips", "{0:N0} рейс.", value),
            WorldStatKind.CasinoChipsWon => Loc.GetOr("wlb_value_chips", "Фишки: {0:N0}", value),
            _ => Loc.GetOr("wlb_value_units", "{0:N0} шт.", value),
        };
}
