/*
 * Changes fuel, player level, owned vehicles and the oil in a tanker. Fuel and tanker actions work
 * on the part that FindVehiclePart returns, and their status readers use the same lookup, so a
 * reading and an action concern the same vehicle. Granting goes through the garage and trailer
 * managers, whose static helpers warn through Engine.Log instead of Log. A tanker must be granted,
 * or already be there, before its tank can be filled.
 */
namespace Quarnby;

// Fuel, tractor units, trailers and the tanker.
public sealed partial class DebugManager
{
    /// <summary>
    /// Passed as the source with granted trailers, and also with the tools that UpgradeTools gives
    /// out.
    /// </summary>
    private const string GrantSource = "debug";

    private DebugCommand[] FuelCommands() =>
        [
            new(Loc.Get("debug_add_fuel_5"), () => AddFuel(5), Loc.Get("debug_add_fuel_5_desc"), GetCurrentFuel),
            new(Loc.Get("debug_add_fuel_20"), () => AddFuel(20), Loc.Get("debug_add_fuel_20_desc")),
            new(Loc.Get("debug_fill_tank"), FillTank, Loc.Get("debug_fill_tank_desc")),
            new(Loc.Get("debug_empty_tank"), EmptyTank, Loc.Get("debug_empty_tank_desc")),
        ];

    /// <summary>
    /// The level rows lead up to the vehicle rows: raising the level opens the dealer's route,
    /// while the grant rows bypass the dealer altogether.
    /// </summary>
    private static DebugCommand[] TractorCommands() =>
        [
            new(
                "+1 уровень",
                DebugAddOneLevel,
                "+1 уровень профессии (Нефтяник, на максимуме — Шахтёр, Лесоруб): уровень игрока = 1 + сумма профессий",
                static () => PlayerLevelSystem.Instance is { } levels ? $"Уровень: {levels.Level}" : "—"
            ),
            new("Уровень → 12 (гейт MAN)", static () => DebugLevelUpTo(12), "Поднимает уровень до 12 — MAN у дилера становится доступен"),
            new(
                "Выдать MAN в гараж",
                static () => DebugGrantVehicle("truck_man"),
                "Спавнит truck_man на слот гаража бесплатно (мимо дилера)"
            ),
            new("Выдать прицеп (на стоянку)", DebugGrantTrailer, "Спавнит прицеп из каталога TrailerManager на стоянку бесплатно"),
        ];

    private DebugCommand[] TankerCommands() =>
        [
            new(
                "Выдать нефтевоз в гараж",
                static () => DebugGrantVehicle("truck_tank"),
                "Спавнит truck_tank (Fuel GT) на слот гаража бесплатно (мимо дилера и анлока rig_tank)"
            ),
            new(
                "Залить нефть в цистерну",
                DebugFillOilTank,
                "Цистерна машины, в которой сидишь (пешком — активной машины гаража), заливается нефтью до полной. Другой продукт внутри сливается",
                GetDebugOilTankStatus
            ),
        ];

    private void AddFuel(float litres)
    {
        if (!Found(FindVehiclePart<Veltra_FuelTank>(), out var tank))
            return;
        // Sets an absolute amount, so the present level is added in first. The log then reads the
        // tank again and shows the level it really holds.
        tank.SetFuelLiters(tank.CurrentFuelLiters + litres);
        Log($"Добавлено {litres}л топлива. Текущий уровень: {tank.CurrentFuelLiters:F1}/{tank.MaxFuelLiters:F0}");
    }

    private void FillTank()
    {
        if (!Found(FindVehiclePart<Veltra_FuelTank>(), out var tank))
            return;
        tank.SetFuelLiters(tank.MaxFuelLiters);
        Log($"Бак заполнен: {tank.CurrentFuelLiters:F1}л");
    }

    private void EmptyTank()
    {
        if (!Found(FindVehiclePart<Veltra_FuelTank>(), out var tank))
            return;
        tank.SetFuelLiters(0);
        Log("Бак пуст");
    }

    /// <summary>
    /// The target is one above the present level. If the level system is absent, ?. skips the
    /// argument too, so reading Level can't fail on null.
    /// </summary>
    private static void DebugAddOneLevel() => PlayerLevelSystem.Instance?.DebugRaiseTo(PlayerLevelSystem.Instance.Level + 1);

    private static void DebugLevelUpTo(int level) => PlayerLevelSystem.Instance?.DebugRaiseTo(level);

    /// <summary>
    /// Looks the model up by id and spawns it only when both the garage and the catalogue entry
    /// exist. Each missing piece has its own warning, and the second names the id that was not
    /// found.
    /// </summary>
    private static void DebugGrantVehicle(string modelId)
    {
        if (GarageManager.Instance is not { } garage)
            Engine.Log.Warning("[DebugManager] GarageManager не найден.");
        else if (garage.GetVehicleData(modelId) is not { } model)
            Engine.Log.Warning($"[DebugManager] '{modelId}' нет в GarageManager.vehicleCatalog — прогони «Quarnby → Trailers → 4».");
        else
            garage.SpawnIAPVehicleToGarage(model);
    }

    private static void DebugGrantTrailer()
    {
        if (TrailerManager.Instance is not { } trailers)
            Engine.Log.Warning("[DebugManager] TrailerManager не найден в сцене — прогони «Quarnby → Trailers → 4».");
        else if (trailers.GetCatalog() is not [var first, ..])
            Engine.Log.Warning("[DebugManager] Каталог прицепов пуст.");
        else
            trailers.GrantTrailer(first, GrantSource);
    }

    /// <summary>
    /// Ends with oil in the tank whatever was there before. A tank that already accepts oil keeps
    /// its load and is topped up.
    /// </summary>
    private void DebugFillOilTank()
    {
        if (
            !Found(FindVehiclePart<VehicleOilTank>(), out var tank, "VehicleOilTank не найден — выдай нефтевоз кнопкой выше и сядь в него.")
        )
            return;
        // A tank that refuses oil is emptied first. This has to precede the reading of FreeSpace
        // below, so that the room just cleared is counted in the amount to add.
        if (!tank.CanAccept(ResourceType.Oil))
            tank.RemoveUnits(tank.CurrentUnits);
        var added = tank.AddOil(tank.FreeSpace);
        // Reports the amount AddOil returned, not the amount requested, next to the resulting
        // load.
        Log($"Цистерна {tank.Node.Name}: +{added} нефти → {tank.CurrentUnits}/{tank.Capacity}");
    }

    /// <summary>
    /// The numbers are turned into text before Loc.Get sees them, so the rounding, one decimal for
    /// the level and none for the maximum, is the same in every language.
    /// </summary>
    private static string GetCurrentFuel() =>
        FindVehiclePart<Veltra_FuelTank>() is { } tank
            ? Loc.Get("debug_fuel_status", $"{tank.CurrentFuelLiters:F1}", $"{tank.MaxFuelLiters:F0}")
            : NoValue;

    private static string GetDebugOilTankStatus() =>
        FindVehiclePart<VehicleOilTank>() is { } tank ? $"{tank.CurrentUnits}/{tank.Capacity} {tank.Product}" : "—";
}
