namespace Quarnby;

// With a dispatcher the rig buys its own fuel and repairs, for a little more than the player would pay.
public sealed partial class OilRigController
{
    public static bool DispatcherReady =>
        TalentManager.OilDispatcherActive && StaffManager.Instance is { HasLandman: true } && PlayerWallet.Instance is not null;

    private static float DispatcherMarkup => Math.Max(1, GameBalanceConfig.Instance.talentDispatcherMarkup);

    private static float DispatcherPrice => Math.Max(1, GameBalanceConfig.Instance.rigFuelPricePerLiter) * DispatcherMarkup;

    /// <summary>Fills the tank, or as much of it as the money buys, if that is enough for the required litres.</summary>
    public bool TryDispatcherRefuel(float requiredFuel)
    {
        var litres = LitresFromDispatcher(requiredFuel);
        if (litres <= 0)
            return false;
        var cost = (int)MathF.Ceiling(DispatcherPrice * litres);
        if (!PlayerWallet.Instance!.TrySpendMoney(cost))
            return false;
        AddFuel(litres);
        _isLowFuelWarned = false;
        TalentMilestoneRuntime.ReportDispatcherSpend(cost);
        return true;
    }

    public bool TryDispatcherRepair()
    {
        if (!DispatcherReady)
            return false;
        var cost = (int)MathF.Ceiling(DispatcherMarkup * GetRepairCostPreview());
        if (!PlayerWallet.Instance!.TrySpendMoney(cost))
            return false;
        Repair();
        TalentMilestoneRuntime.ReportDispatcherSpend(cost);
        return true;
    }

    /// <summary>What he would buy now; none if it isn't enough for the required litres.</summary>
    private float LitresFromDispatcher(float requiredFuel)
    {
        if (!DispatcherReady)
            return 0;
        var litres = Math.Min(FreeFuel, MathF.Floor(PlayerWallet.Instance!.Money / DispatcherPrice));
        return litres >= 1 && litres >= requiredFuel - CurrentFuel ? litres : 0;
    }
}
