/*
 * Turns the slots into a save record and back, and merges several saved tools of one kind into
 * one. LoadFromSave cleans the entries through Known and has KeepBest fill the slots, which adds
 * up the durability left over. FlushSpareRefund pays that out later, called by the starter check a
 * frame after loading, when the warehouse can take the grease.
 */
namespace Quarnby;

// The record. Older saves held several tools of a kind: the best is kept, and the others are melted into it.
public sealed partial class ToolManager
{
    private int _pendingGreaseRefund;
    private int _collapsedSpares;

    /// <summary>Pays for the durability of spare tools that didn't fit into the kept one.</summary>
    public void FlushSpareRefund()
    {
        if (_collapsedSpares < 1)
            return;
        // The counters are cleared before anything is paid, so another call finds nothing to
        // refund.
        var refund = _pendingGreaseRefund;
        (_pendingGreaseRefund, _collapsedSpares) = (0, 0);
        var stored = refund > 0 ? ResourceWarehouse.Instance?.AddResource(ResourceType.Grease, refund) ?? 0 : 0;
        // Pays for the units that the warehouse didn't take: with a refund of 5 and 3 stored, 2
        // are paid at GreasePrice. Without a warehouse it is all 5.
        var money = PlayerWallet.Instance is null ? 0 : (refund - stored) * GreasePrice();
        if (money > 0)
            PlayerWallet.Instance?.AddMoneyUntracked(money);
        Announce(MergedText(stored, money));
        AnalyticsManager.Track("tool_spares_merged", AnalyticsParam.Of("grease", stored), AnalyticsParam.Of("money", money));
        ChangedAndSaveNow();
    }

    private int GreasePrice() =>
        ResourceWarehouse.Instance?.GetResourceData(ResourceType.Grease) is { basePrice: > 0 } grease
            ? grease.basePrice
            : RepairMoneyCost(GreaseAmount) / 2;

    private static string MergedText(int grease, int money) =>
        money > 0
            ? Loc.GetOr(
                "tool_toast_spares_merged_money",
                "Запасных инструментов больше нет: их прочность перешла в основной. Склад полон, остаток возвращён: смазка +{0}, деньги ${1:N0}",
                grease,
                money
            )
        : grease > 0
            ? Loc.GetOr(
                "tool_toast_spares_merged_grease",
                "Запасных инструментов больше нет: их прочность перешла в основной, остаток — смазкой на склад (+{0})",
                grease
            )
        : Loc.GetOr("tool_toast_spares_merged", "Запасных инструментов больше нет: их прочность перешла в основной");

    private static IEnumerable<ToolInstance> Known(IEnumerable<ToolInstanceSaveData?> entries)
    {
        // Skips null entries and ids that the catalog doesn't know, and brings durability and fuel
        // into range, so the later sums start from valid numbers.
        foreach (var entry in entries)
            if (entry is not null && ToolCatalog.Get(entry.id) is { } def)
                yield return new(def, Math.Clamp(entry.durability, 0, ToolCatalog.MaxDurability(def.tier)), Math.Max(0, entry.fuel));
    }

    private void KeepBest(IEnumerable<ToolInstance> ofOneKind)
    {
        // The highest tier wins, and durability decides between equal tiers. GroupBy yields no
        // empty groups, so tools[0] exists.
        var tools = ofOneKind.OrderByDescending(static tool => (tool.def.tier, tool.durability)).ToList();
        var kept = _slots[(int)tools[0].def.kind] = tools[0];
        // Summed before kept.durability changes, as the kept tool is part of the sum. Tools of 80,
        // 50 and 20 with a maximum of 100 make 150: 100 are kept and 50 are left, which at 40 a
        // unit round up to 2 units of grease. A lone tool leaves 0 and refunds nothing.
        var points = tools.Sum(static tool => tool.durability);
        kept.durability = Math.Min(points, kept.MaxDurability);
        _collapsedSpares += tools.Count - 1;
        _pendingGreaseRefund += (points - kept.durability + GreaseAmount - 1) / GreaseAmount;
    }

    /// <summary>
    /// A null record empties the slots and the starter flags. A flag missing from a shorter list is
    /// read as false.
    /// </summary>
    public void LoadFromSave(ToolSaveData? record)
    {
        Array.Clear(_slots);
        (_pendingGreaseRefund, _collapsedSpares) = (0, 0);
        foreach (var ofOneKind in Known(record?.tools ?? []).GroupBy(static tool => tool.def.kind))
            KeepBest(ofOneKind);
        for (var kind = 0; kind < ToolCatalog.KindCount; kind++)
            _starterGranted[kind] = record?.starterGranted?.ElementAtOrDefault(kind) ?? false;
        Changed();
        ScheduleStarterCheck();
    }

    public ToolSaveData GetSaveData()
    {
        var record = new ToolSaveData { starterGranted = [.. _starterGranted] };
        foreach (var tool in _slots.OfType<ToolInstance>())
        {
            // Count is read before Add, so it is the index that this tool is about to get in
            // record.tools.
            record.equipped[(int)tool.def.kind] = record.tools.Count;
            record.tools.Add(
                new()
                {
                    id = tool.def.id,
                    durability = tool.durability,
                    fuel = tool.fuel,
                }
            );
        }
        return record;
    }
}
