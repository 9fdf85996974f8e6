using System.Diagnostics.CodeAnalysis;

namespace Quarnby;

// Gasoline comes by vehicle, in whole units. What doesn't fit stays on it.
public sealed partial class GasStationBusinessManager
{
    private int RoomInUnits => FreeLiters / LitersPerUnit;

    public static int GasolineIn(VehicleOilTank? tank) => tank is { Product: ResourceType.Gasoline } ? tank.CurrentUnits : 0;

    public static int GasolineIn(VehicleCargo? cargo) => cargo?.CountUnits(ResourceType.Gasoline) ?? 0;

    public bool TryUnloadFromTank(VehicleOilTank? tank, out int litersAdded, [NotNullWhen(false)] out string? error)
    {
        error = Refusal(GasolineIn(tank), Loc.GetOr("gas_err_no_fuel_in_tank", "В цистерне нет бензина"));
        litersAdded = error is null ? Store(tank!.RemoveUnits(RoomInUnits), "Слив из цистерны") : 0;
        return error is null;
    }

    public bool TryUnloadFromVehicle(VehicleCargo? cargo, out int litersAdded, [NotNullWhen(false)] out string? error)
    {
        litersAdded = 0;
        error = Refusal(GasolineIn(cargo), Loc.GetOr("gas_err_no_fuel_in_cargo", "В кузове нет бензина"));
        if (error is not null)
            return false;
        if (cargo!.RemoveUnits(ResourceType.Gasoline, RoomInUnits) is > 0 and var units)
        {
            litersAdded = Store(units, "Слив с машины");
            return true;
        }
        var packLiters = cargo.PeekPackUnits(ResourceType.Gasoline) * LitersPerUnit;
        error = Loc.GetOr("gas_err_pack_too_big", "Мало места: свободно {0} л, пак — {1} л", FreeLiters, packLiters);
        return false;
    }

    private string? Refusal(int unitsBrought, string noneBrought) =>
        !IsOwned ? NotOwned
        : unitsBrought < 1 ? noneBrought
        : RoomInUnits < 1 ? Loc.GetOr("gas_err_station_full", "Склад АЗС полон")
        : null;

    private int Store(int units, string how)
    {
        var liters = units * LitersPerUnit;
        StationFuel = Math.Min(StationFuel + liters, FuelCapacity);
        Note($"{how}: +{liters} л (на станции {StationFuel:0}/{FuelCapacity})");
        ChangedForGood();
        return liters;
    }
}
