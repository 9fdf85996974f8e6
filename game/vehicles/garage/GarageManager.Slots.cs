namespace Quarnby;

// How many of the spots are open, and what the next one costs.
public sealed partial class GarageManager
{
    private const int MoneyBeyondTable = 100_000;

    /// <summary>All that there are, open or not.</summary>
    public int TotalSpots => parkingSpots.Count == 0 ? _vehiclesInGarage.Length : Math.Min(_vehiclesInGarage.Length, parkingSpots.Count);
    public static int BaseSlots => GameBalanceConfig.Instance.garageBaseSlots;
    public int PurchasedSlots { get; private set; }
    public int UnlockedSlots => Math.Min(BaseSlots + PurchasedSlots, TotalSpots);
    public int Capacity => UnlockedSlots;

    private static string AllSlotsBought => Loc.GetOr("garage_err_all_slots", "Все места куплены");

    public GarageSpotState GetSpotState(int spot) =>
        GetVehicleAtSpot(spot) is not null ? GarageSpotState.Occupied
        : spot < UnlockedSlots ? GarageSpotState.Free
        : spot == UnlockedSlots && spot < TotalSpots ? GarageSpotState.Buyable
        : GarageSpotState.Locked;

    /// <summary>False when there is no further one.</summary>
    public bool GetNextSlotInfo(out int moneyCost, out int wood, out int stone, out int metal, out int requiredHouseLevel)
    {
        moneyCost = wood = stone = metal = requiredHouseLevel = 0;
        if (UnlockedSlots >= TotalSpots)
            return false;
        var balance = GameBalanceConfig.Instance;
        var number = PurchasedSlots + 1;
        var factor = TalentManager.BuildingMaterialMult;
        var money =
            PurchasedSlots < balance.garageSlotMoneyCosts.Length ? balance.garageSlotMoneyCosts[PurchasedSlots] : number * MoneyBeyondTable;
        moneyCost = Math.Max(1, Maths.Round((1 - (StaffManager.Instance?.GetFinancierUpgradeDiscount() ?? 0)) * money));
        wood = TalentManager.ApplyMaterial(number * balance.garageSlotWoodPerSlot, factor);
        stone = TalentManager.ApplyMaterial(number * balance.garageSlotStonePerSlot, factor);
        metal = TalentManager.ApplyMaterial(number * balance.garageSlotMetalPerSlot, factor);
        return true;
    }

    /// <summary>The materials for the next slot in words; empty when it needs none.</summary>
    public string BuildNextSlotResourcesLine()
    {
        GetNextSlotInfo(out _, out var wood, out var stone, out var metal, out _);
        return string.Join(
            " • ",
            from part in Materials(wood, stone, metal)
            where part.Value > 0
            select Loc.Line($"{part.Value} {ResourceWarehouse.NameOf(part.Key)}")
        );
    }

    public bool CanPurchaseNextSlot(out string? reason)
    {
        reason = null;
        if (!GetNextSlotInfo(out var money, out var wood, out var stone, out var metal, out _))
            reason = AllSlotsBought;
        else if (ResourceWarehouse.Instance?.HasResources(Materials(wood, stone, metal)) == false)
            reason = NoMaterials;
        else if (PlayerWallet.Instance is not { } wallet || wallet.Money < money)
            reason = NoMoney;
        return reason is null;
    }

    /// <summary>Pays all or nothing.</summary>
    public bool TryPurchaseNextSlot(out string? error)
    {
        if (!CanPurchaseNextSlot(out error))
            return false;
        GetNextSlotInfo(out var money, out var wood, out var stone, out var metal, out _);
        if (!PlayerWallet.Instance!.TryPay(money, Materials(wood, stone, metal), out var lacksMaterials))
        {
            error = lacksMaterials ? NoMaterials : NoMoney;
            return false;
        }
        GameSfx.Play2D("garage_slot_buy");
        OpenNextSlot();
        return true;
    }

    /// <summary>In gems; 0 when the next slot can't be had for them.</summary>
    public int GetNextSlotGemsCost()
    {
        var costs = GameBalanceConfig.Instance.garageSlotGemsCosts;
        return UnlockedSlots < TotalSpots && PurchasedSlots < costs.Length ? Math.Max(0, costs[PurchasedSlots]) : 0;
    }

    public bool CanPurchaseNextSlotWithGems(out string? reason)
    {
        reason = GetNextSlotGemsCost() < 1 ? AllSlotsBought : null;
        return reason is null;
    }

    /// <summary>Opens the next slot for whoever has taken the gems already.</summary>
    public bool TryGrantSlotFromGems(out string? error)
    {
        if (!CanPurchaseNextSlotWithGems(out error))
            return false;
        OpenNextSlot();
        return true;
    }

    public int GetPurchasedSlotsForSave() => PurchasedSlots;

    public void LoadSlotsFromSave(int purchased) => PurchasedSlots = Math.Clamp(purchased, 0, Math.Max(0, TotalSpots - BaseSlots));

    private static string NoMoney => Loc.GetOr("mgmt_err_no_money", "Недостаточно денег");
    private string NoMaterials => Loc.GetOr("mgmt_err_no_resources", "Не хватает ресурсов: {0}", BuildNextSlotResourcesLine());

    private static Dictionary<ResourceType, int> Materials(int wood, int stone, int metal) =>
        new()
        {
            [ResourceType.Wood] = wood,
            [ResourceType.Stone] = stone,
            [ResourceType.Metal] = metal,
        };

    private void OpenNextSlot()
    {
        PurchasedSlots++;
        OnSlotPurchased.Raise(UnlockedSlots);
        SaveManager.Instance?.QuickSave();
    }
}
