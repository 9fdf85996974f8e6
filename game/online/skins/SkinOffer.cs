namespace Quarnby;

/// <summary>How the menu and the wardrobe word what a locked skin costs.</summary>
internal static class SkinOffer
{
    /// <summary>Without a store nobody can pay a price in real money, and none is named.</summary>
    public static string PriceOf(SkinData? skin) =>
        skin is { IsIap: true } && IAPManager.Instance is null ? "" : SkinManager.FormatPrice(skin);

    public static string Caption(string price) => price.Length > 0 ? Loc.Get("char_skin_buy_for", price) : Loc.Get("menu_store_only");
}
