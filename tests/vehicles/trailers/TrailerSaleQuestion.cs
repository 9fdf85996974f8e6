/*
 * Opens the shop and clicks sell on the second card, for which the inherited Fill has granted
 * trailers.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class TrailerSaleQuestion : TrailerShopWindow
{
    public override void Open(Stage stage)
    {
        Panel.Open();
        Panel.cards[1].sellButton.Click();
    }
}
