namespace Quarnby;

// With a dispatcher the rig buys its own fuel and repairs, for a little more than the player would pay.
public sealed partial class OilRigController
{
    public static bool DispatcherReady =>
        TalentManager.OilDispatcherActive && StaffManager.Instance is { HasLandman: true } && PlayerWallet.Instance is not null;

    private static float DispatcherMarkup => Math.Max(1, GameBalanceConfig.Instance.talentDispatcherMarkup);

    /// <summary>Fills the tank, or as much of it as the money buys, if that is enough for the required litres.</summary>
    public bool TryDispatcherRefuel(float requiredFuel)
    {
        if (!DispatcherReady)
            return false;
        var free = Math.Max(0, maxFuel - CurrentFuel);
        var need = Math.Max(0, requiredFuel - CurrentFuel);
        if (free < 1 || free < need)
            return false;
        var wallet = PlayerWallet.Instance!;
        var price = Math.Max(1, GameBalanceConfig.Instance.rigFuelPricePerLiter) * DispatcherMarkup;
        var litres = Math.Min(free, MathF.Floor(wallet.Money / price));
        if (litres < 1 || litres < need)
            return false;
        var cost = (int)MathF.Ceiling(price * litres);
        if (!wallet.TrySpendMoney(cost))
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
}
