namespace Quarnby;

public enum StarterOfferMode
{
    None = 0,

    /// <summary>Sold for ever, with a bonus until the window ends.</summary>
    BonusInWindow = 1,
    OnlyInWindow = 2,
}
