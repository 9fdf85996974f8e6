namespace Quarnby.Content;

/// <summary>How a vehicle drives. What isn't said here follows from its weight and its model.</summary>
/// <param name="Mass">Kilograms, ready to drive.</param>
/// <param name="Torque">Newton metres at best.</param>
/// <param name="TopSpeed">km/h at red line in the last gear.</param>
public sealed record VehicleSetup(float Mass, float Torque, float TopSpeed)
{
    /// <summary>Turns slowly and pulls early.</summary>
    public bool IsDiesel { get; init; }
    public float[] Gears { get; init; } = [3.6f, 2.1f, 1.4f, 1, 0.8f];

    /// <summary>Metres above the ground.</summary>
    public float CentreOfMass { get; init; } = 0.58f;

    /// <summary>Share of the weight on the front axle.</summary>
    public float FrontShare { get; init; } = 0.54f;

    /// <summary>Degrees at full lock, and how fast the wheels get there.</summary>
    public float SteerAngle { get; init; } = 36;
    public float SteerSpeed { get; init; } = 0.9f;

    /// <summary>Metres by which its own weight presses the springs in, of those that they have.</summary>
    public float Sag { get; init; } = 0.11f;
    public float Travel { get; init; } = 0.23f;

    public bool HasNitrous { get; init; }
    public float TankLiters { get; init; } = 60;

    /// <summary>Litres an hour at full throttle and red line.</summary>
    public float Thirst { get; init; } = 25;
}
