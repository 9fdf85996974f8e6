namespace Quarnby;

/// <summary>Drive, neutral, reverse and park.</summary>
public enum SemiAutomaticDNRPGear
{
    D,
    N,
    R,
    P,
}
