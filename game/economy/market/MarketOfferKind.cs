namespace Quarnby;

/// <summary>The ways to sell: at once, or by a safe or a bold negotiation.</summary>
public enum MarketOfferKind
{
    Instant = 0,
    Average = 1,
    Good = 2,
}
