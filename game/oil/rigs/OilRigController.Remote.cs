namespace Quarnby;

// What happens while the player is elsewhere: barrels go to the warehouse, and a landman serves the rig from the phone.
public sealed partial class OilRigController
{
    private const int ShippingExp = 10;

    private static bool HasLandman => StaffManager.Instance is { HasLandman: true };

    /// <summary>Ships all barrels around the rig. What the warehouse has no room for is lost.</summary>
    public bool TrySendToWarehouse(int shippingCost)
    {
        if (_barrelsAround <= 0 || ResourceWarehouse.Instance is not { FreeSpace: > 0 } warehouse)
            return false;
        if (Wallet is not { } wallet || !wallet.TrySpendMoney(shippingCost))
            return false;
        var barrels = _barrelsAround;
        DestroyAllPhysicalBarrels();
        warehouse.AddResource(ResourceType.Oil, barrels);
        (_barrelsAround, _nextSpawnIndex) = (0, 0);
        GrantExp(ShippingExp);
        OnBarrelsSentToWarehouse.Raise(this, barrels);
        return true;
    }

    public bool TrySendToWarehouseRemote(int shippingCost) => HasLandman && TrySendToWarehouse(shippingCost);

    /// <summary>For a driver, who brings them to the warehouse. Returns how many there were.</summary>
    public int TakeBarrelsForDelivery(int count)
    {
        var taken = Math.Min(count, _barrelsAround);
        if (taken <= 0)
            return 0;
        DestroyPhysicalBarrels(taken);
        _barrelsAround -= taken;
        OnBarrelsSentToWarehouse.Raise(this, taken);
        return taken;
    }

    public bool TryStartProductionRemote() => HasLandman && TryStartProduction();

    public bool TryStopProductionRemote()
    {
        if (!HasLandman)
            return false;
        StopProduction();
        return true;
    }

    public bool TryRepairRemote() => HasLandman && TryRepair();

    /// <summary>A rig that had only run dry goes on by itself.</summary>
    public bool TryBuyFuelRemote(float liters, int pricePerLiter)
    {
        if (!HasLandman || Wallet is not { } wallet)
            return false;
        var litres = Math.Min(liters, FreeFuel);
        if (!(litres > LeastLitres))
            return false;
        var cost = (int)MathF.Ceiling(litres * pricePerLiter);
        if (!wallet.TrySpendMoney(cost))
            return false;
        AddFuel(litres);
        OnFuelBoughtRemote.Raise(this, litres, cost);
        if (_ranDry)
            TryStartProduction();
        return true;
    }
}
