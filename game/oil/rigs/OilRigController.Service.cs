/*
 * Brings condition and fuel back up, for money, a kit, warehouse diesel or nothing. The paid
 * repairs go through RepairPaid, which adds experience to what Repair does; RepairFree calls
 * Repair alone. ServiceFree does repair and fuel in one go and is the only path here that may
 * restart the rig.
 */
namespace Quarnby;

// Repairs and diesel.
public sealed partial class OilRigController
{
    private const int RepairExp = 20;
    private const float LeastLitres = 0.01f;

    /// <summary>
    /// Never negative, so it can serve as the upper bound of Clamp.
    /// </summary>
    private float FreeFuel => Math.Max(0, maxFuel - CurrentFuel);

    /// <summary>The same for a scratch as for a wreck.</summary>
    public int GetRepairCostPreview() => NeedsRepair ? Maths.Round(repairCost * TalentManager.RigRepairMult) : 0;

    /// <summary>A stopped rig stays stopped.</summary>
    public bool TryRepair()
    {
        // The payment is tried last, so a rig that needs nothing costs nothing.
        if (!NeedsRepair || Wallet is not { } wallet || !wallet.TrySpendMoney(GetRepairCostPreview()))
            return false;
        RepairPaid();
        return true;
    }

    public bool TryRepairWithKit(out string? error)
    {
        error = null;
        if (!NeedsRepair)
            return Refuse(out error, Loc.GetOr("rig_notify_condition_perfect", "Вышка в идеальном состоянии"));
        // The kit is taken in the condition itself; past this line it is spent and the repair must
        // follow.
        if (ResourceWarehouse.Instance is not { } warehouse || !warehouse.TrySpendResource(ResourceType.RepairKit, 1))
            return Refuse(out error, Loc.GetOr("rig_notify_no_kit", "Нет ремкомплекта на складе — куётся на минизаводе (линия «Кузница»)"));
        AnalyticsManager.Track("rig_repair_kit", AnalyticsParam.Of("rig", Node.Name));
        RepairPaid();
        return true;
    }

    public bool RepairFree()
    {
        if (!NeedsRepair)
            return false;
        Repair();
        return true;
    }

    public void ForceBreakdown()
    {
        // Set before the stop, so that listeners to OnProductionStopped already find the rig
        // broken. StopProduction also clears _ranDry, so fuel alone won't restart it.
        currentCondition = 0;
        StopProduction();
    }

    /// <summary>For a watched video. False when there was nothing to do.</summary>
    public bool ServiceFree(bool repair, float liters, out bool repaired, out float litersAdded)
    {
        repaired = repair && NeedsRepair;
        // Only the value is set here; sound and signal wait until the fuel is in as well.
        if (repaired)
            currentCondition = maxCondition;
        litersAdded = Math.Clamp(liters, 0, FreeFuel);
        if (litersAdded > LeastLitres)
        {
            // A last drop of diesel doesn't make diesel of a full tank.
            if (FuelIsDiesel && CurrentFuel < (fuelPerCycle > 0 ? fuelPerCycle : 0.5f))
                FuelIsDiesel = false;
            _isLowFuelWarned = false;
            // AddFuel isn't used, as it would end diesel in each case. Here a tank that still
            // holds a cycle's worth of diesel stays diesel.
            CurrentFuel = Math.Min(maxFuel, CurrentFuel + litersAdded);
        }
        else
            litersAdded = 0;
        if (!repaired && litersAdded == 0)
            return false;
        PlaySound("rig_repair");
        if (repaired)
            OnRepaired.Raise(this);
        // Only a rig that stopped for want of fuel goes on; one that the player switched off has
        // _ranDry false. TryStartProduction still checks fuel and condition.
        if (_ranDry)
            TryStartProduction();
        return true;
    }

    /// <summary>The whole tank then counts as diesel.</summary>
    public bool TryFuelWithDieselFromWarehouse(float liters, out string? error)
    {
        error = null;
        if (ResourceWarehouse.Instance is not { } warehouse)
            return Refuse(out error, Loc.GetOr("rig_no_warehouse", "Склад ресурсов недоступен"));
        var litres = Math.Clamp(liters, 0, FreeFuel);
        if (litres <= LeastLitres)
            return Refuse(out error, Loc.Get("rig_notify_tank_already_full"));
        // A setting below 2 counts as 1, which also keeps the division below from meeting zero.
        var litresPerUnit = GameBalanceConfig.Instance.rigDieselLitersPerUnit is >= 2 and var set ? set : 1;
        // Begun units are paid in full: 7 litres at 3 a unit take 3 units.
        var units = Math.Max(1, (int)MathF.Ceiling(litres / litresPerUnit));
        if (!warehouse.TrySpendResource(ResourceType.Diesel, units))
            return Refuse(out error, Loc.GetOr("rig_no_diesel", "Нет дизеля на складе (нужно {0})", units));
        // From now on FuelForCycle applies dieselFuelMultiplier: at 0.8, a cycle of 1 litre burns
        // 0.8.
        FuelIsDiesel = true;
        CurrentFuel = Math.Min(maxFuel, CurrentFuel + litres);
        return true;
    }

    private void RepairPaid()
    {
        Repair();
        // Last, for whoever hears of it may save.
        GrantExp(RepairExp);
    }

    private void Repair()
    {
        currentCondition = maxCondition;
        PlaySound("rig_repair");
        OnRepaired.Raise(this);
    }
}
