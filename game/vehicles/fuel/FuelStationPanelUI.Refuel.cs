namespace Quarnby;

// What was paid for flows into the tank, wherever the vehicle and its driver go meanwhile.
public sealed partial class FuelStationPanelUI
{
    private const float EnoughToStart = 0.1f;

    public float refuelDuration = 3;
    public bool useWorldProgressUI = true;

    private Filling? _filling;

    public bool IsRefueling => _filling is not null;

    private sealed record Filling(Veltra_FuelTank Tank, float Liters, int Cost)
    {
        private float _poured;

        /// <summary>Adds to what is there, for a canister may be poured in at the same time.</summary>
        public void PourUpTo(float litres)
        {
            if (litres <= _poured || Tank.IsDestroyed)
                return;
            Tank.SetFuelLiters(Tank.CurrentFuelLiters + litres - _poured);
            _poured = litres;
        }
    }

    private void FullTankClicked()
    {
        if (Tank is null)
            return;
        RecalculateMaxFill();
        _selectedLiters = _maxCanFill;
        RefreshView();
        RefuelClicked();
    }

    private void RefuelClicked()
    {
        if (IsRefueling)
            return;
        if (Tank is not { } tank)
        {
            Close();
            return;
        }
        // The engine goes on burning, and the store is used by others.
        RecalculateMaxFill();
        if (_selectedLiters <= LeastLitres || !TryPay(_selectedLiters, out var cost))
        {
            RefreshView();
            return;
        }
        _filling = new(tank, _selectedLiters, cost);
        Close();
        Run(Refuel(_filling));
    }

    private bool TryPay(float litres, out int cost)
    {
        cost = _payWithGasoline ? 0 : CostOf(litres);
        return _payWithGasoline
            ? ResourceWarehouse.Instance is { } warehouse
                && warehouse.TrySpendResource(ResourceType.Gasoline, GasolineUnitsForLiters(litres))
            : PlayerWallet.Instance is { } wallet && wallet.TrySpendMoney(cost);
    }

    private IEnumerator<Wait> Refuel(Filling filling)
    {
        OnRefuelStarted.Raise();
        var display = useWorldProgressUI ? RefuelProgressWorldUI.Instance : null;
        display?.Show(filling.Tank.CarController?.Node ?? filling.Tank.Node);
        Listen(SaveManager.Instance?.OnBeforeSave, PourTheRest);
        GameSfx.StartUiLoop("refuel_loop");
        for (var time = 0f; time < refuelDuration && !filling.Tank.IsDestroyed; time += Time.Delta)
        {
            var share = Maths.Clamp01(time / refuelDuration);
            filling.PourUpTo(filling.Liters * share);
            display.Live?.UpdateProgress(share, filling.Liters * share, filling.Liters);
            yield return Wait.Frame;
        }
        FinishRefuel();
        SaveManager.Instance?.QuickSave();
    }

    /// <summary>A save in between must not hold the payment without the fuel.</summary>
    private void PourTheRest() => _filling?.PourUpTo(_filling.Liters);

    /// <summary>Also when the scene or the vehicle goes in the middle: the other stations wait for the end.</summary>
    private void FinishRefuel()
    {
        if (_filling is not { } filling)
            return;
        PourTheRest();
        _filling = null;
        SaveManager.Instance?.OnBeforeSave.Leave(PourTheRest);
        GameSfx.StopUiLoop();
        if (filling.Tank.IsDestroyed)
            RefuelProgressWorldUI.Instance?.Hide();
        else
        {
            StartEngineOf(filling.Tank);
            GameSfx.Play2D("refuel_complete");
            RefuelProgressWorldUI.Instance?.ShowComplete(filling.Liters);
            OnRefueled.Raise(filling.Tank, filling.Liters, filling.Cost);
        }
        OnRefuelFinished.Raise();
    }

    private static void StartEngineOf(Veltra_FuelTank tank)
    {
        if (tank.CurrentFuelLiters > EnoughToStart && tank.CarController is { canControl: true, Engine: { engineRunning: false } engine })
            engine.StartEngine();
    }
}
