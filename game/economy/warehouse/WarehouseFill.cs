namespace Quarnby;

/// <summary>How full a store is, as all its bars show it.</summary>
public readonly record struct WarehouseFill(int Total, int Capacity)
{
    private const float WarningShare = 0.9f;

    public float Share => Capacity < 1 ? 0 : Maths.Clamp01((float)Total / Capacity);

    public Color Color =>
        Share switch
        {
            >= 1 => Theme.Attention,
            >= WarningShare => Theme.Warning,
            _ => Theme.Good,
        };

    public void ShowOn(Image bar, float seconds = 0)
    {
        Tween.StopAll(bar);
        bar.Color = Color;
        if (seconds > 0)
            bar.FillTo(Share, seconds);
        else
            bar.FillAmount = Share;
    }
}
