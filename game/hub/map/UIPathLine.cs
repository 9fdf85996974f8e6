/*
 * A polyline preset to a translucent amber stroke that lets taps through, and whose SetWidth never
 * goes below 1.
 */
namespace Quarnby;

/// <summary>One stroke of a route on a map.</summary>
public sealed class UIPathLine : Polyline
{
    public UIPathLine()
    {
        Width = 6;
        Color = Color.Hex("#FFC800").WithAlpha(200 / 255f);
        CatchesTaps = false;
    }

    public int PointCount => Points.Length;

    public void Clear() => SetPoints([]);

    public void SetWidth(float width) => Width = Math.Max(width, 1);

    public void SetLineColor(Color color) => Color = color;
}
