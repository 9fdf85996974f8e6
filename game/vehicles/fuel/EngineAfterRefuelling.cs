namespace Quarnby;

/// <summary>An engine that stopped without fuel runs again as soon as it has some.</summary>
internal static class EngineAfterRefuelling
{
    /// <summary>Longer than an engine takes to start.</summary>
    private const float TrialRun = 3;

    /// <summary>Without a driver it only shows that it runs: a parked vehicle would idle its fuel away.</summary>
    public static void Start(Veltra_FuelTank tank)
    {
        if (tank.CarController is not { Engine: { engineRunning: false } engine } car)
            return;
        engine.StartEngine();
        if (!IsDriven(car))
            tank.After(TrialRun, () => StopUnlessDriven(car));
    }

    private static void StopUnlessDriven(Veltra_CarController car)
    {
        if (!car.IsDestroyed && !IsDriven(car))
            car.Engine?.StopEngine();
    }

    private static bool IsDriven(Veltra_CarController car) => CarEnterExit.CurrentDrivenCar?.carController == car;
}
