namespace Quarnby;

/// <summary>What the starter offer adds to one purchase of a bundle.</summary>
public readonly record struct StarterOfferDelivery
{
    public bool isOffer { get; init; }
    public bool bonus { get; init; }
    public int money { get; init; }
    public int gems { get; init; }
    public int orders { get; init; }
    public StarterOfferPhase phase { get; init; }
    public long startUnix { get; init; }

    /// <summary>The window was opened by a load, and not by the end of the guide.</summary>
    public bool veteran { get; init; }
}
