namespace Quarnby.Wire;

public static class BoardNames
{
    public const string NetWorth = "networth";

    /// <summary>Behind the name of a board that begins anew each Monday.</summary>
    public const string Weekly = "_weekly";

    /// <summary>Of what players have done, in the order in which the game counts it.</summary>
    public static readonly string[] Lifetime =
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
}
