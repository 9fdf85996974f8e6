namespace Quarnby;

/// <summary>A flat's comfort, its stars, and the way to the next.</summary>
public sealed class FurnitureComfortUI : Widget
{
    public Label text = null!;
    public Image[] stars = null!;
    public Image fill = null!;

    public void Show(int comfort)
    {
        var (steps, count) = (GameBalanceConfig.Instance.apartmentComfortThresholds, FurnitureTexts.StarsCount(comfort));
        var hasNext = count < Math.Min(steps.Length, stars.Length);
        foreach (var (i, star) in stars.Index())
            star.Color = i < count ? Theme.Gold : Theme.Line;
        text.Text = Loc.Get("furn_edit_comfort_fmt", hasNext ? $"{comfort}/{steps[count]}" : $"{comfort}");
        fill.FillAmount = hasNext ? Maths.InverseLerp(steps.ElementAtOrDefault(count - 1), steps[count], comfort) : 1;
    }
}
