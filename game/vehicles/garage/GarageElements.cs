namespace Quarnby;

/// <summary>What the garage's panels share.</summary>
internal static class GarageElements
{
    public static void ShowCondition(this Image bar, float condition) =>
        (bar.FillAmount, bar.Color) = (condition, GarageVehicleInfo.GetConditionColor(condition));

    public static void ShowOne(GarageSpotState state, Node? occupied, Node? free, Node? buyable, Node? locked)
    {
        occupied.Live?.IsActive = state == GarageSpotState.Occupied;
        free.Live?.IsActive = state == GarageSpotState.Free;
        buyable.Live?.IsActive = state == GarageSpotState.Buyable;
        locked.Live?.IsActive = state == GarageSpotState.Locked;
    }
}
