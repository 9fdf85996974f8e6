/*
 * Restores the durability of the tool in a slot, paid for with grease or money. GetRepairPlan
 * works out the cost without taking anything, so it can also serve for display. TryRepair and
 * TryRepairForMoney first pass NeedsRepair, then a payment method, and reach Restore only once the
 * payment has succeeded. Grease may restore a part, while money restores everything that is
 * missing.
 */
namespace Quarnby;

// Repairs, with grease or for money. Their messages are for the caller to show.
public sealed partial class ToolManager
{
    private const int PriceStep = 100;

    /// <summary>What a repair would do now. Without grease it is one for money.</summary>
    public readonly record struct RepairPlan(int missing, int greaseUnits, int gain, int moneyCost)
    {
        public bool Needed => missing > 0;
        public bool ByGrease => greaseUnits > 0;
    }

    /// <summary>The durability that one unit restores.</summary>
    public int GreaseAmount => Math.Max(1, Balance.toolGreaseDurability);

    /// <summary>
    /// Rounds up to a whole PriceStep: if a point costs 7, 30 points come to 210 and are charged as
    /// 300, while an exact 200 stays 200. A price of zero or less makes the repair free.
    /// </summary>
    public int RepairMoneyCost(int points) =>
        points < 1 ? 0 : ((points * Math.Max(0, Balance.toolRepairPricePerPoint)) + PriceStep - 1) / PriceStep * PriceStep;

    public RepairPlan GetRepairPlan(ToolInstance? tool)
    {
        if (tool is null)
            return default;
        var missing = tool.MaxDurability - tool.durability;
        if (missing <= 0)
            return default;
        var stock = ResourceWarehouse.Instance?.GetAmount(ResourceType.Grease) ?? 0;
        if (stock <= 0)
            return new(missing, greaseUnits: 0, gain: missing, RepairMoneyCost(missing));
        // Rounds to the nearest unit so that little grease is wasted. With 40 points a unit, 90
        // missing gives 2 units and leaves 10 unrepaired; 110 gives 3, with the gain cut to 110.
        // 10 missing would round to 0, so the lower bound makes it 1. Stock is at least 1 here, as
        // Math.Clamp throws if its maximum is below its minimum.
        var units = Math.Clamp((int)Math.Round((double)missing / GreaseAmount), 1, stock);
        return new(missing, units, gain: Math.Min(missing, units * GreaseAmount), moneyCost: 0);
    }

    /// <summary>False for one that has been replaced since it was fetched.</summary>
    public bool IsInSlot(ToolInstance? tool) => tool is not null && GetTool(tool.def.kind) == tool;

    /// <summary>With grease if the warehouse has any.</summary>
    public bool TryRepair(ToolInstance? tool, out string message)
    {
        if (!NeedsRepair(tool, out message))
            return false;
        var plan = GetRepairPlan(tool);
        // NeedsRepair has already refused null, so tool! holds. If spending the grease fails,
        // there is no fallback to money.
        return plan.ByGrease ? RepairWithGrease(tool!, plan, out message) : RepairForMoney(tool!, "inventory", out message);
    }

    public bool TryRepairForMoney(ToolInstance? tool, out string message) =>
        NeedsRepair(tool, out message) && RepairForMoney(tool!, "mentor", out message);

    private bool NeedsRepair(ToolInstance? tool, out string message)
    {
        message = "";
        // The message stays empty here, unlike for a tool at full durability.
        if (!IsInSlot(tool))
            return false;
        if (GetRepairPlan(tool).Needed)
            return true;
        message = Loc.GetOr("tool_err_full_durability", "Инструмент цел");
        return false;
    }

    private bool RepairWithGrease(ToolInstance tool, RepairPlan plan, out string message)
    {
        if (ResourceWarehouse.Instance?.TrySpendResource(ResourceType.Grease, plan.greaseUnits) != true)
        {
            message = Loc.GetOr("tool_err_no_grease", "Нет смазки на складе — делается на минизаводе (линия «Химия»)");
            return false;
        }
        message = Loc.GetOr("tool_toast_repaired_grease", "Починено: +{0} прочности, смазка −{1}", plan.gain, plan.greaseUnits);
        Restore(tool, tool.durability + plan.gain, "grease", AnalyticsParam.Of("grease", plan.greaseUnits));
        return true;
    }

    private bool RepairForMoney(ToolInstance tool, string source, out string message)
    {
        var price = RepairMoneyCost(tool.MaxDurability - tool.durability);
        // A free repair skips the wallet, so it works without one.
        if (price > 0 && PlayerWallet.Instance?.TrySpendMoney(price) != true)
        {
            message = Loc.GetOr(
                "tool_err_repair_no_money",
                "На починку не хватает денег: нужно ${0:N0}. Смазкой с минизавода (линия «Химия») дешевле",
                price
            );
            return false;
        }
        message = Loc.GetOr("tool_toast_repaired_money", "Починено за ${0:N0}", price);
        Restore(tool, tool.MaxDurability, source, AnalyticsParam.Of("price", price));
        return true;
    }

    /// <summary>
    /// Expects the payment to have been taken: the save at the end then stores the price and the
    /// durability together.
    /// </summary>
    private void Restore(ToolInstance tool, int durability, string source, AnalyticsParam paid)
    {
        tool.durability = durability;
        AnalyticsManager.Track("tool_repair", AnalyticsParam.Of("tool", tool.def.id), AnalyticsParam.Of("source", source), paid);
        ChangedAndSaveNow();
    }
}
