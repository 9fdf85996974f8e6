namespace Quarnby.Content;

/// <summary>Where the passengers of a vehicle sit. No cabin has a rear bench: all who come along share the seat beside the driver.</summary>
internal static class PassengerSeats
{
    /// <summary>A driver sinks into the seat by himself.</summary>
    private const float Sinks = 0.07f;

    /// <summary>From this far off the middle, there is room for a third between the two.</summary>
    private const float WideCabin = 0.5f;

    /// <summary>Beside a seat in the middle, as on a farm tractor, one sits on the mudguards.</summary>
    private static readonly Vector3 Mudguard = new(0.72f, 0.12f, 0);

    /// <param name="driver">Where the driver's soles are.</param>
    public static void AddTo(Node vehicle, Vector3 driver)
    {
        var beside = driver with { X = -driver.X, Y = driver.Y - Sinks };
        Vector3[] places =
            driver.X == 0 ? [beside + Mudguard, beside + Mudguard with { X = -Mudguard.X }, beside + Mudguard]
            : beside.X >= WideCabin ? [beside, beside with { X = 0 }, beside]
            : [beside, beside, beside];
        vehicle.Add<PassengerSeatPoints>().SetPoints(CargoBed.MakeSlots(vehicle, "PassengersPlace", places));
    }
}
