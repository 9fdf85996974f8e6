namespace Quarnby;

// For the developer's console.
public sealed partial class PartyOrderManager
{
    public bool DebugAcceptFirst(out string? error)
    {
        if (PartyOrderNPC.All is not [var npc, ..])
            error = "В сцене нет PartyOrderNPC (Quarnby → Мультиплеер → Поставить NPC артели)";
        else if (npc.Data?.contracts is not [var contract, ..])
            error = "У NPC артели нет контрактов";
        else
            return TryAccept(npc, contract, out error);
        return false;
    }

    /// <summary>Of the first requirement that still needs some.</summary>
    public void DebugAddUnits(int actor, string nick, int units)
    {
        if (!IsAuthority || units < 1 || Active is not { completed: false } order)
            return;
        var first = Enumerable.Range(0, order.RequirementCount).FirstOrDefault(i => order.GetRemaining(i) > 0);
        ApplyDelivery(actor, nick, [(int)order.GetType(first), units]);
    }

    public void DebugComplete()
    {
        for (var i = 0; i < Active?.RequirementCount; i++)
            DebugAddUnits(LocalActor, LocalNick, int.MaxValue);
    }

    public string DebugStatus()
    {
        var today = $"сегодня {OrdersToday}/{DailyCap}";
        if (Active is not { } order)
            return $"нет заказа, {today}";
        var progress = $"{order.DeliveredTotal}/{order.RequiredTotal}{(order.completed ? " (готов)" : "")}";
        return $"{order.contractId}: {progress}, вкладов {order.ContributorCount}, {today}";
    }

    public void DebugResetLimits()
    {
        foreach (var npc in PartyOrderNPC.All)
            Prefs.Delete(PrefsCooldownPrefix + npc.NpcId);
        Prefs.Delete(PrefsDayKey);
        Prefs.Delete(PrefsCountKey);
        Prefs.Flush();
    }
}
