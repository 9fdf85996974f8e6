namespace Quarnby;

/// <summary>What one stage of the drivetrain gives to the next.</summary>
public sealed class Veltra_Output
{
    /// <summary>Newton metres.</summary>
    public float NM;
    public float RPM;
}
