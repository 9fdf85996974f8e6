namespace Quarnby;

/// <summary>Finds a passenger's seat on any vehicle, real or ghost.</summary>
public static class GhostPassengerAnchors
{
    public const int SlotCount = 3;
    private const float RearOffsetZ = 0.85f,
        MinSideOffset = 0.2f,
        FallbackSideX = 0.45f;

    /// <summary>Every game finds the same seat without asking the others; so two passengers may share one.</summary>
    public static int SlotForActor(int actorNumber) => Math.Abs(actorNumber % SlotCount);

    /// <param name="seatRef">The driver's seat, for a vehicle that names no others.</param>
    public static Node? GetOrCreate(Node? vehicleRoot, Node? seatRef, int slot)
    {
        if (vehicleRoot.Live is not { } vehicle)
            return null;
        slot = SlotForActor(slot);
        var name = "__PassengerAnchor_" + slot;
        return vehicle.GetAllInChildren<GhostPassengerSeat>(evenInactive: true).Find(seat => seat.slot == slot)?.Node
            ?? vehicle.GetInChildren<PassengerSeatPoints>(evenInactive: true)?.GetPoint(slot)
            ?? vehicle.Find(name)
            ?? new(name, vehicle) { LocalPosition = DefaultLocalFor(vehicle, seatRef, slot) };
    }

    /// <summary>Beside the driver, behind that seat, and behind the driver.</summary>
    public static Vector3 DefaultLocalFor(Node vehicleRoot, Node? seatRef, int slot)
    {
        var driver = seatRef is null ? new(-FallbackSideX, 0.4f, 0.1f) : vehicleRoot.ToLocal(seatRef.Position);
        var beside =
            MathF.Abs(driver.X) >= MinSideOffset ? -driver.X
            : driver.X >= 0 ? -FallbackSideX
            : FallbackSideX;
        return new(slot == 2 ? driver.X : beside, driver.Y, slot == 0 ? driver.Z : driver.Z - RearOffsetZ);
    }
}
