namespace Quarnby;

/// <summary>What an offer's card shows.</summary>
public readonly record struct MarketOfferView
{
    public string Title { get; init; }
    public string Terms { get; init; }

    /// <summary>The money on success.</summary>
    public int Payout { get; init; }
    public bool IsInstant { get; init; }

    /// <summary>The money to expect, and whether that is at least what a sale at once brings.</summary>
    public int Average { get; init; }
    public bool AverageIsGain { get; init; }
    public float ChancePercent { get; init; }
    public string Time { get; init; }
    public int OrdersCost { get; init; }
    public bool OrdersEnough { get; init; }

    /// <summary>Above 0 when the offer takes less than the chosen volume.</summary>
    public int CappedVolume { get; init; }

    /// <summary>Why the offer can't be taken now.</summary>
    public string? BlockNote { get; init; }
}
