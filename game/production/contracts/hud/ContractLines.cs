namespace Quarnby;

/// <summary>A running contract in single lines, for the HUD and the plain list.</summary>
internal static class ContractLines
{
    public static readonly Color ActiveColor = new(0.3f, 0.7f, 1, 1),
        CompletedColor = new(0.2f, 0.9f, 0.3f, 1);

    public static Color ColorOf(ContractRuntime contract) => contract.Status == ContractStatus.Completed ? CompletedColor : ActiveColor;

    public static string Progress(ContractRuntime contract) =>
        string.Join(
            " · ",
            contract.Data.requirements.Select(
                (r, i) => Loc.Line($"{contract.GetProgress(i)}/{r.amount} {ResourceWarehouse.NameOf(r.resourceType)}")
            )
        );

    public static string TurnInAt(ContractRuntime contract) =>
        Loc.GetOr("contract_turnin_at", "Сдать: {0}", ContractDeliveryTask.NpcName(contract));

    /// <summary>Money and orders.</summary>
    public static string Pay(ContractData data)
    {
        var money = ContractManager.Instance?.GetRewardMoney(data) ?? data.rewardMoney;
        var orders = data.rewardOrders > 0 ? Loc.GetOr("contract_reward_orders", " + {0} орд.", data.rewardOrders) : "";
        return Loc.Line($"${money:N0}{orders}");
    }

    /// <summary>What comes on top of <see cref="Pay"/>.</summary>
    public static string Gifts(ContractData data) =>
        (data.rewardGems > 0 ? Loc.GetOr("contracts_reward_gems", " + {0} сл.", data.rewardGems) : "")
        + string.Concat(
            data.rewardResources.Where(static gift => gift.amount > 0)
                .Select(static gift =>
                    Loc.GetOr("contract_reward_resource", " + {0} × {1}", gift.amount, ResourceWarehouse.NameOf(gift.resourceType))
                )
        );
}
