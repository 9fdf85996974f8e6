namespace Quarnby;

public sealed class MissionReward
{
    public const string Nothing = "—";

    public int money;
    public int gems;
    public int exp;
    public int orders;
    public ResourceType resourceType;
    public int resourceAmount;

    public bool HasAnyReward => money > 0 || gems > 0 || exp > 0 || resourceAmount > 0 || orders > 0;

    public string GetDisplayString()
    {
        var parts = new List<string>();
        if (money > 0)
            parts.Add(Dollars.Of(money));
        if (gems > 0)
            parts.Add(Loc.Get("mission_reward_gems", gems));
        if (exp > 0)
            parts.Add($"{exp} XP");
        if (orders > 0)
            parts.Add(Loc.GetOr("mission_reward_orders", "{0} орд.", orders));
        if (resourceAmount > 0)
            parts.Add(Loc.Line($"{resourceAmount} {GetResourceName(resourceType)}"));
        return HasAnyReward ? Loc.Join(" + ", parts) : Nothing;
    }

    /// <summary>As it is written after a number.</summary>
    public static string GetResourceName(ResourceType type) =>
        type switch
        {
            ResourceType.Oil => Loc.Get("mission_res_oil"),
            ResourceType.Wood => Loc.Get("mission_res_wood"),
            ResourceType.Stone => Loc.Get("mission_res_stone"),
            ResourceType.Metal => Loc.Get("mission_res_metal"),
            ResourceType.Gasoline => Loc.Get("mission_res_gasoline"),
            ResourceType.Diesel => Loc.Get("mission_res_diesel"),
            ResourceType.HeavyFuelOil => Loc.Get("mission_res_heavyfueloil"),
            ResourceType.Bitumen => Loc.Get("mission_res_bitumen"),
            ResourceType.Lubricants => Loc.Get("mission_res_lubricants"),
            _ => ResourceWarehouse.NameOf(type),
        };
}
