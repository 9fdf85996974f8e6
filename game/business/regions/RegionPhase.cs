namespace Quarnby;

/// <summary>The phases of a cycle, by the numbers that saves have for them.</summary>
public static class RegionPhase
{
    public const int Extraction = 0,
        Payout = 1,
        Cooldown = 2;
}
