namespace Quarnby;

// Barrels come from the nearest vehicle first, then from the player's hands.
public sealed partial class ResourceTraderManager
{
    public static string NoVehicleText => Loc.GetOr("trader_err_no_vehicle", "Подгони машину ближе — беру только бочки, не из цистерны");

    public bool IsVehicleNearby() => FindNearbyCargo() is not null;

    /// <summary>Whatever room the deposit has.</summary>
    public int CountAvailableBarrels() =>
        (FindNearbyCargo()?.CountUnits(ResourceType.Oil) ?? 0) + (PlayerInteraction.FindLocalCarry()?.CarriedBarrel?.Units ?? 0);

    public bool TryDepositBarrels(out int taken, out string error)
    {
        taken = 0;
        if (!IsUnlocked)
            return Passes(LockedText, out error);
        CheckDayReset();
        var room = DepositRoom;
        if (room < 1)
            return Passes(Loc.GetOr("trader_err_deposit_full", "Больше бочек не приму"), out error);

        var cargo = FindNearbyCargo();
        taken = cargo?.RemoveUnits(ResourceType.Oil, room) ?? 0;
        taken += TakeCarriedBarrel(room - taken);
        if (taken < 1)
        {
            var reason = cargo is null ? NoVehicleText : Loc.GetOr("trader_err_no_oil", "В кузове нет нефти");
            return Passes(reason, out error);
        }
        DepositedBarrels += taken;
        Note($"{taken} barrels taken, {DepositedBarrels} of {DepositCap} on deposit");
        NotifyAndSave();
        return Passes(null, out error);
    }

    /// <summary>A barrel is never split: one that is too large stays in the hands.</summary>
    private static int TakeCarriedBarrel(int room)
    {
        if (PlayerInteraction.FindLocalCarry() is not { CarriedBarrel: { } barrel } hands || barrel.Units > room)
            return 0;
        hands.TakeCarriedBarrel();
        barrel.Node.Destroy();
        return barrel.Units;
    }

    private static VehicleCargo? FindNearbyCargo() =>
        ResourceTraderNpc.Current is { } trader
            ? GarageManager.Instance?.FindNearestCargo(trader.Node.Position, trader.DeliverRadius)
            : null;
}
