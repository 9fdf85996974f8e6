namespace Quarnby.Tests;

public class VehicleDataTests
{
    [Theory]
    [InlineData(CurrencyType.Soft, 25000, 0, 25000, "$25,000")]
    [InlineData(CurrencyType.Hard, 1500, 0, 1500, "1,500")]
    [InlineData(CurrencyType.Hard, 1500, 90, 90, "90")]
    [InlineData(CurrencyType.Chips, 4000, 0, 4000, "4,000 фишек")]
    [InlineData(CurrencyType.Real, 4000, 0, 0, "$4.99")]
    public void A_price_is_charged_and_shown_in_its_currency(CurrencyType currency, int price, int premium, int charged, string shown)
    {
        var model = new VehicleData
        {
            currencyType = currency,
            price = price,
            premiumPrice = premium,
        };
        Assert.Equal(charged, model.EffectivePrice);
        Assert.Equal(shown, model.FormattedPrice);
        Assert.False(model.IsReleased);
    }

    [Theory]
    [InlineData("pickup#2", "pickup")]
    [InlineData("pickup", "pickup")]
    [InlineData("a#b#3", "a")]
    public void The_model_is_named_before_the_first_number_sign(string id, string model) =>
        Assert.Equal(model, VehicleIdentity.ModelIdOf(id));
}
