namespace Quarnby;

// The sale itself. It pays for what has really gone, at the price that the player agreed to, and it ends even when the
// vehicle drives away in the middle.
public sealed partial class OilRefineryTerminal
{
    private const float TankDelay = 0.3f,
        Patience = 3;
    private const int TankUnitsPerExp = 5,
        TankCoins = 3;

    private Routine? _sale;
    private int _runningTotal,
        _soldBarrels;

    /// <summary>Paid already, but not told: a sale is one whole to missions and news, unless the game ends in its middle.</summary>
    private (int Units, int Money) _untold;

    /// <summary>Also when the panel was closed meanwhile: one load is never sold twice.</summary>
    private bool IsSelling { get; set; }

    private IEnumerator<Wait> SaleSteps()
    {
        var data = BuildSaleData();
        if (data.TotalOilAmount <= 0)
            yield break;
        var (vehicle, tank, opening) = (_vehicle.Live, _tank.Live, _opening);
        (IsSelling, _runningTotal, _soldBarrels) = (true, 0, 0);
        try
        {
            panelUI.Live?.BeginSellAnimation(data.IsHighDemand, data.DemandPercent);
            effectsController.Live?.PlayHydraulicSound();
            if (vehicle is not null && data.BarrelCount > 0)
                yield return Wait.For(SellPacks(vehicle, data));
            if (tank is not null && data.TankAmount > 0)
            {
                yield return Wait.Seconds(TankDelay);
                SellTank(tank, data);
            }
        }
        finally
        {
            IsSelling = false;
        }
        if (_runningTotal > 0)
        {
            effectsController.Live?.PlaySellSound();
            // First, so that the save holds what the sale has counted toward.
            TellWhatWasSold();
            SaveManager.Instance?.QuickSave();
        }
        if (opening != _opening)
        {
            if (HasVehicle)
                ShowQuote();
            yield break;
        }
        yield return Wait.Seconds(holdResultSeconds);
        if (opening == _opening)
            Close();
    }

    private IEnumerator<Wait> SellPacks(VehicleCargo vehicle, SaleData data)
    {
        var removed = -1;
        void Sold(OilBarrel barrel) => SellBarrel(barrel, data);
        vehicle.OnBarrelSelling.Join(Sold);
        try
        {
            vehicle.SellAllAnimated(barrelDisappearDelay, units => removed = units);
            // However long a pack takes: a slow machine sells fewer in a second.
            var (left, latest) = (vehicle.TotalOilAmount, Time.Now + Patience);
            while (removed < 0 && Time.Now < latest)
            {
                yield return Wait.Frame;
                if (vehicle.TotalOilAmount != left)
                    (left, latest) = (vehicle.TotalOilAmount, Time.Now + Patience);
            }
        }
        finally
        {
            vehicle.OnBarrelSelling.Leave(Sold);
        }
        // Oil in packs of another kind goes without a word.
        var others = Math.Min(removed, data.BarrelCount) - _soldBarrels;
        if (others > 0)
            Pay(others * data.PricePerUnit, data);
    }

    private void SellBarrel(OilBarrel barrel, SaleData data)
    {
        _soldBarrels++;
        _untold.Units++;
        Pay(data.PricePerUnit, data);
        if (effectsController.Live is not { } effects)
            return;
        effects.PlayCoinBurst(barrel.Node.Position, coinsPerBarrel);
        effects.PlayBarrelDisappearVFX(barrel.Node.Position);
        effects.PlaySellTick(_soldBarrels, data.TotalOilAmount, data.IsHighDemand);
    }

    private void SellTank(VehicleOilTank tank, SaleData data)
    {
        var units = tank.Live?.RemoveOil(data.TankAmount) ?? 0;
        if (units <= 0)
            return;
        _untold.Units += units;
        Pay(units * data.PricePerUnit, data);
        effectsController.Live?.PlayCoinBurst(tank.Node.Position, TankCoins * coinsPerBarrel);
        effectsController.Live?.PlaySellTick(data.TotalOilAmount, data.TotalOilAmount, data.IsHighDemand);
        PlayerLevelSystem.Instance?.AddExp(Math.Max(1, units / TankUnitsPerExp), ProfessionType.Oil);
    }

    private void TellWhatWasSold()
    {
        var (units, money) = _untold;
        _untold = default;
        if (money > 0)
            OnSold.Raise(units, money);
    }

    private void Pay(int amount, SaleData data)
    {
        _runningTotal += amount;
        _untold.Money += amount;
        PlayerWallet.Instance?.AddMoney(amount);
        panelUI.Live?.SetRunningTotal(_runningTotal, data.IsHighDemand);
    }
}
