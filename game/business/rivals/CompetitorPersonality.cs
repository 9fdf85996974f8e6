namespace Quarnby;

/// <summary>Decides how a rival grows and what he does with his days.</summary>
public enum CompetitorPersonality
{
    Aggressive = 0,
    Cunning = 1,
    Conservative = 2,
    Reckless = 3,
}
