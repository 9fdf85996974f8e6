namespace Quarnby.Tests;

public sealed class ShopValueTests
{
    [Theory]
    [InlineData("$4.99", 4.99)]
    [InlineData("1 234,56 ₽", 1234.56)]
    [InlineData("1,500", 1500)]
    [InlineData("1,50", 1.5)]
    [InlineData("1.234.567", 1234567)]
    [InlineData("12,3456", 12.3456)]
    [InlineData("Rs. 4.99 for 2", 4.99)]
    [InlineData("0.00", 0)]
    [InlineData("Free", 0)]
    public void Prices_of_all_countries_are_read(string text, double price)
    {
        Assert.Equal(price > 0, ShopValueMath.TryParsePrice(text, out var read));
        Assert.Equal(price, read, 1e-9);
    }

    [Theory]
    [InlineData(9_999, "9,999")]
    [InlineData(12_345, "12.3K")]
    [InlineData(999_999, "1000K")]
    [InlineData(1_500_000, "1.5M")]
    public void Amounts_are_short(int amount, string text) => Assert.Equal(text, ShopValueMath.Compact(amount));

    [Fact]
    public void Cards_tell_bonus_badge_and_worth()
    {
        using var stage = StorePlay.InGame();
        StorePlay.AskNoPrice();
        Assert.Equal(12, ShopValueMath.BonusPercent(new GemPackData { gemsAmount = 8, bonusGems = 1 }));
        Assert.Equal(17, ShopValueMath.BigOrdersPackDiscountPercent());
        Assert.Equal(("BEST VALUE", "sale"), (ShopValueMath.LocalizeBadge(" Best Deal "), ShopValueMath.LocalizeBadge(" sale ")));
        // The store names no prices, so the catalog's count: 99 for the money, 16.04 for gems and orders, 4.99 for the skin.
        Assert.Equal(120.03 / 24.99, ShopValueMath.BundleValueMultiplier(StorePlay.Store.GetBundleByProductId(StorePlay.Magnate)), 0.001);
    }
}
