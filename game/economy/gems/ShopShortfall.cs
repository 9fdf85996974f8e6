namespace Quarnby;

/// <summary>The way to the shop for who lacks money.</summary>
[Pending]
public static class ShopShortfall
{
    public static bool CanOfferMoney => false;

    public static bool TryOpenForMoney(int deficit, string source) => false;
}
