namespace Quarnby;

/// <summary>Where a wheel hangs on its axle.</summary>
public readonly record struct OriginalWheelPos(Vector3 wheelPosition, Quaternion wheelRotation);
