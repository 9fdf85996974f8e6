namespace Quarnby;

/// <summary>What the player has to bring somewhere, so that a place that holds several goods offers the right one first.</summary>
public static class WantedGoods
{
    public enum Need
    {
        /// <summary>An accepted order or contract lacks more than the player has with him.</summary>
        Ordered,

        /// <summary>The city takes its order also without them.</summary>
        OrderedCrates,

        /// <summary>The mission on the card asks to load it.</summary>
        Mission,
        None,
    }

    public static Need NeedOf(ResourceType type)
    {
        if (CountOrdered(type) is > 0 and var units && units > PortDeliveryTask.CountCityUnitsHeld(type))
            return type == ResourceType.Crate ? Need.OrderedCrates : Need.Ordered;
        return IsForMission(type) ? Need.Mission : Need.None;
    }

    /// <summary>For what was accepted while the vehicle already waits.</summary>
    public static void WhenOrdersChange(Subscriptions events, Action then)
    {
        events.Listen(CityDevelopmentManager.Instance?.OnStateChanged, then);
        events.Listen(ContractManager.Instance?.OnContractAccepted, _ => then());
        events.Listen(PartyOrderManager.Instance?.OnOrderChanged, then);
    }

    private static int CountOrdered(ResourceType type)
    {
        var units = CityDevelopmentManager.Instance?.GetRemaining(type) ?? 0;
        if (ContractManager.Instance is { ActiveContracts: var contracts })
            for (var i = 0; i < contracts.Count; i++)
                units += CountLacking(contracts[i], type);
        if (PartyOrderManager.Instance?.Active is { completed: false } order)
            for (var i = 0; i < order.RequirementCount; i++)
                units += order.GetType(i) == type ? order.GetRemaining(i) : 0;
        return units;
    }

    private static int CountLacking(ContractRuntime contract, ResourceType type)
    {
        var units = 0;
        for (var i = 0; i < contract.RequirementCount; i++)
            units += contract.GetRequirementType(i) == type ? contract.GetRemaining(i) : 0;
        return units;
    }

    private static bool IsForMission(ResourceType type) =>
        MissionSteps.TryGetCurrent(MissionManager.Instance?.NextMission, out var now)
        && now is { check: MissionStepCheck.CargoUnits, step: { } step }
        && step.TryGetEnumParam(out ResourceType load)
        && load == type;
}
