namespace Quarnby;

public enum SkinPriceType
{
    Free,
    Money,
    Gems,

    /// <summary>Real money, in the store.</summary>
    Iap,
}
