namespace Quarnby.Content;

internal static class ProductPrices
{
    [JoinsGame]
    public static void Join(Scene scene) => scene.Add("ProductPrices").Add<ProductPriceService>();
}
