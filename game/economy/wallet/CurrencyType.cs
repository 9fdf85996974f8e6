namespace Quarnby;

public enum CurrencyType
{
    /// <summary>Money.</summary>
    Soft,

    /// <summary>Gems.</summary>
    Hard,

    /// <summary>A store purchase. It only names prices: the wallet never holds it.</summary>
    Real,
    Chips,
}
