namespace Quarnby;

/// <summary>Holds the driven vehicle on its brakes while the guide shows something.</summary>
public static class FtueBrakeHold
{
    private static bool s_held;

    [AtStart(StartStage.Earliest)]
    private static void Reset() => s_held = false;

    public static void Hold()
    {
        if (CarEnterExit.CurrentDrivenCar is not { } car)
            return;
        car.SetExternalBrakeHold(true);
        s_held = car.IsExternalBrakeHeld;
    }

    public static void Release()
    {
        // A window that is still open holds the same brake, and lets go of it when it closes.
        if (s_held && !Input.IsHeldBack)
            CarEnterExit.CurrentDrivenCar?.SetExternalBrakeHold(false);
        s_held = false;
    }
}
