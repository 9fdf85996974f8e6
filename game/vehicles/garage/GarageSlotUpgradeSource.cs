/*
 * Adapts the garage's parking spots to the shared upgrade block. Labels, costs and limits are read
 * from GarageManager on each call, so no count of spots is kept here that could go stale.
 * TryUpgrade passes the purchase on to the manager, whose OnSlotPurchased signal reaches the block
 * through SlotPurchased and the one listener held. Without a garage the level label is empty and
 * the money cost is 0.
 */
namespace Quarnby;

/// <summary>Lets the shared upgrade block sell the next parking spot.</summary>
public sealed class GarageSlotUpgradeSource : IUpgradeSource
{
    private Action? _listener;
    private readonly Subscriptions _subscriptions = new();

    public bool IsAvailable => GarageManager.Instance is not null;
    public bool IsMaxed => GarageManager.Instance is { } garage && garage.UnlockedSlots >= garage.TotalSpots;

    private static string AllBought => Loc.GetOr("garage_err_all_slots", "Все места куплены");

    public string GetLevelLabel() =>
        GarageManager.Instance is { } garage
            ? Loc.GetOr("upg_garage_slots_of", "Мест: {0} / {1}", garage.UnlockedSlots, garage.TotalSpots)
            : "";

    /// <summary>
    /// With 3 of 5 spots unlocked, current is "3" and next is "4"; with 5 of 5, next stays empty.
    /// False means that there is no garage, not that everything is bought.
    /// </summary>
    public bool GetEffect(out string label, out string current, out string next)
    {
        label = current = next = "";
        if (GarageManager.Instance is not { } garage)
            return false;
        label = Loc.GetOr("upg_eff_garage_slots", "Места в гараже");
        current = $"{garage.UnlockedSlots}";
        if (!IsMaxed)
            next = $"{garage.UnlockedSlots + 1}";
        return true;
    }

    public int GetMoneyCost() =>
        GarageManager.Instance is { } garage && garage.GetNextSlotInfo(out var money, out _, out _, out _, out _) ? money : 0;

    public void FillCost(CostChipsRowUI? chips)
    {
        if (
            chips.Live is not { } row
            || GarageManager.Instance is not { } garage
            || !garage.GetNextSlotInfo(out var money, out var wood, out var stone, out var metal, out _)
        )
            return;
        row.SetMoney(money);
        row.AddResource(ResourceType.Wood, wood);
        row.AddResource(ResourceType.Stone, stone);
        row.AddResource(ResourceType.Metal, metal);
    }

    public bool CanUpgrade(out string? reason)
    {
        // Both checks are needed, because IsMaxed is also false when there is no garage.
        reason = IsAvailable && !IsMaxed ? null : AllBought;
        return reason is null;
    }

    public bool TryUpgrade(out string? error)
    {
        error = AllBought;
        if (GarageManager.Instance is not { } garage)
            return false;
        if (garage.TryPurchaseNextSlot(out error))
            return true;
        GaragePanelUI.TrackSlotMoneyShortfall("garage_slot_upgrade");
        return false;
    }

    public string GetUpgradedToast() =>
        Loc.GetOr("upg_garage_done_toast", "Гараж расширен! Мест: {0}", GarageManager.Instance?.UnlockedSlots ?? 0);

    public void Subscribe(Action onChanged)
    {
        // Without this, subscribing again would leave two links to SlotPurchased, and one purchase
        // would call the listener twice.
        Unsubscribe(onChanged);
        _listener = onChanged;
        _subscriptions.Listen(GarageManager.Instance?.OnSlotPurchased, SlotPurchased);
    }

    public void Unsubscribe(Action onChanged)
    {
        _subscriptions.LeaveAll();
        _listener = null;
    }

    private void SlotPurchased(int unlockedSlots) => _listener?.Invoke();
}
