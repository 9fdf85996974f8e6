namespace Quarnby;

/// <summary>A product's recent prices as a small line, which ends in a dot at the newest.</summary>
public sealed class PriceLineUI : Widget
{
    public RowList<Image> strokes = null!;
    public Rectangle dot = null!;

    private readonly List<int> _prices = new(ProductPriceService.HistoryLength);

    public void Show(ResourceType product, int priceNow)
    {
        ProductPriceService.Instance?.GetHistory(product, _prices);
        // Until it has moved, the price is a level line.
        while (_prices.Count < 2)
            _prices.Add(_prices.Count > 0 ? _prices[0] : priceNow);

        var (size, least, most) = (Node.Rect.Size, _prices.Min(), _prices.Max());
        strokes.Show(Enumerable.Range(1, _prices.Count - 1), (stroke, i) => Draw(stroke.Rect, PointOf(i - 1), PointOf(i)));
        dot.Position = PointOf(_prices.Count - 1);

        Vector2 PointOf(int i) =>
            size * new Vector2(i / (_prices.Count - 1f), least == most ? 0.5f : Maths.InverseLerp(least, most, _prices[i]));
    }

    private static void Draw(Rectangle stroke, Vector2 from, Vector2 to)
    {
        var way = to - from;
        stroke.Position = (from + to) / 2;
        stroke.ExtraSize = stroke.ExtraSize with { X = way.Length() + stroke.ExtraSize.Y };
        stroke.Angle = float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));
    }
}
