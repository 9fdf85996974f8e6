namespace Quarnby.Engine;

/// <summary>What a region of a batch holds. The shaders read the first matrix and the harmonics.</summary>
public enum BatchContent
{
    ObjectToWorld,
    WorldToObject,
    PreviousObjectToWorld,
    SphericalHarmonics,
    Wind,
    WindHistory,
}
