namespace Quarnby;

/// <summary>Tells a driver why a worn vehicle is weak and where it is repaired: when he gets in, or when it has come to that.</summary>
public sealed class WornVehicleHint : Component
{
    private const float ShownSeconds = 5;

    private bool _isTold;

    protected override void Frame()
    {
        var driven = CarEnterExit.CurrentDrivenCar;
        var isWorn = driven is not null && VehicleConditionManager.Instance?.NeedsAttention(VehicleIdentity.IdOf(driven.Node)) == true;
        if (isWorn && !_isTold)
            HudHintToastUI.Instance?.Show(
                Loc.GetOr("vehicle_warn_worn", "Машина изношена и тянет слабо. Почините её в окне гаража."),
                ShownSeconds
            );
        _isTold = isWorn;
    }
}
