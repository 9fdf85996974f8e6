namespace Quarnby;

// Selling vehicles back.
public sealed partial class GarageManager
{
    public bool CanSellVehicle(Node? vehicle, out string? reason)
    {
        reason = WhyNotSellable(vehicle);
        return reason is null;
    }

    /// <summary>What the vehicle brings in the state it is in; 0 when it can't be sold for money.</summary>
    public int GetSellPrice(Node? vehicle)
    {
        if (GetVehicleData(VehicleIdentity.IdOf(vehicle)) is not { currencyType: CurrencyType.Soft } data)
            return 0;
        var condition = VehicleConditionManager.Instance?.GetCondition(VehicleIdentity.IdOf(vehicle)) ?? 1;
        return Math.Max(0, Maths.Round(GameBalanceConfig.Instance.vehicleSellFactor * data.price * condition));
    }

    public bool TrySellVehicle(Node? vehicle, out int refund, out string? error)
    {
        refund = 0;
        if (!CanSellVehicle(vehicle, out error))
            return false;
        var (id, wasActive) = (VehicleIdentity.IdOf(vehicle)!, ActiveVehicle == vehicle);
        refund = GetSellPrice(vehicle);
        RemoveVehicle(vehicle);
        Disown(id);
        if (refund > 0)
            PlayerWallet.Instance?.AddMoneyUntracked(refund);
        if (wasActive && FindNextActive() is { } next)
        {
            SetActiveVehicle(next);
            StaffManager.Instance?.NormalizePlayerVehicleDriver();
        }
        GameSfx.Play2D("vehicle_sell");
        OnVehicleSold.Raise(id, refund);
        vehicle!.Destroy();
        SaveManager.Instance?.QuickSave();
        if (IsActiveAndEnabled && WaitingVehicleCount > 0)
            Run(DeliverNextFrame());
        return true;
    }

    private string? WhyNotSellable(Node? vehicle)
    {
        if (GetVehicleIndex(vehicle) < 0 || GetVehicleData(VehicleIdentity.IdOf(vehicle)) is not { } data)
            return Loc.GetOr("garage_err_not_found", "Машина не найдена");
        if (data.currencyType != CurrencyType.Soft)
            return Loc.GetOr("garage_err_premium_no_sell", "Эксклюзивные машины нельзя продать");
        if (VehicleCount < 2)
            return Loc.GetOr("garage_err_last_vehicle", "Нельзя продать последнюю машину");
        if (vehicle!.GetInChildren<CarEnterExit>(evenInactive: true)?.IsInCar() ?? false)
            return Loc.GetOr("garage_err_in_vehicle", "Сначала выйдите из машины");
        return HoldsAnything(vehicle) ? Loc.GetOr("garage_err_cargo_not_empty", "Сначала разгрузите машину") : null;
    }

    private static bool HoldsAnything(Node vehicle) =>
        vehicle.GetInChildren<VehicleCargo>(evenInactive: true) is { HasAnyBarrels: true }
        || vehicle.GetInChildren<VehicleFuelCargo>(evenInactive: true) is { HasAnyCanisters: true }
        || vehicle.GetInChildren<VehicleOilTank>(evenInactive: true) is { HasAnyFluid: true };

    private void Disown(string id)
    {
        // A vehicle from before there were numbers is listed by its model alone.
        if (!_ownedVehicleIds.Remove(id))
            _ownedVehicleIds.Remove(VehicleIdentity.ModelIdOf(id));
        if (GetVehicleById(id) is not null)
            return;
        VehicleConditionManager.Instance?.ClearCondition(id);
        SaveManager.Instance?.ForgetVehicle(id);
    }

    /// <summary>Better one without a driver, for the player can't get into the others.</summary>
    private Node? FindNextActive() =>
        Array.Find(_vehiclesInGarage, static v => v.Live is { } one && StaffManager.Instance?.GetDriverOfVehicle(one) is null)
        ?? Array.Find(_vehiclesInGarage, static v => v.Live is not null);
}
