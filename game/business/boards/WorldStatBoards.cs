namespace Quarnby;

/// <summary>The boards of the lifetime counters. So far only what the passport needs: their ids and words.</summary>
[Pending]
public static class WorldStatBoards
{
    public const int Count = PlayerLifetimeStats.KindCount;

    /// <summary>In the order of <see cref="WorldStatKind"/>.</summary>
    private static readonly string[] Ids =
    [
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

    public static string? BaseId(WorldStatKind kind) => Ids.ElementAtOrDefault((int)kind);

    public static string GetTitle(WorldStatKind kind) => BaseId(kind) is { } id ? Loc.Get("wlb_title_" + id) : $"{(int)kind}";

    public static string FormatValue(WorldStatKind kind, long value) =>
        kind switch
        {
            WorldStatKind.OilExtracted or WorldStatKind.OilSold => Loc.GetOr("wlb_value_barrels", "{0:N0} боч.", value),
            WorldStatKind.FuelRefueled => Loc.GetOr("wlb_value_liters", "{0:N0} л", value),
            WorldStatKind.PortTrips => Loc.GetOr("wlb_value_trips", "{0:N0} рейс.", value),
            WorldStatKind.CasinoChipsWon => Loc.GetOr("wlb_value_chips", "{0:N0} фишек", value),
            _ => Loc.GetOr("wlb_value_units", "{0:N0} шт.", value),
        };
}
