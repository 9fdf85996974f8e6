namespace Quarnby;

/// <summary>How an axle shares its torque between its wheels.</summary>
public enum DifferentialType
{
    Open,
    Limited,
    FullLocked,
    Direct,
}
