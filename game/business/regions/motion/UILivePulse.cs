namespace Quarnby;

/// <summary>Lets the dot on its node swell and fade. All pulses share one clock, and so keep step.</summary>
public sealed class UILivePulse : Component
{
    private const float ShortestPeriod = 0.05f;

    public float pulsePeriodSeconds = 1.6f,
        minAlpha = 0.4f,
        minScale = 1,
        maxScale = 1.4f;

    /// <summary>Begins with <see cref="baseColor"/> instead of the image's own.</summary>
    public bool overrideBaseColor;
    public Color baseColor = RegionColors.Online;

    private Image? _image;
    private Color? _runtimeBase;

    protected override void Created()
    {
        _image = Get<Image>();
        _runtimeBase ??= overrideBaseColor ? baseColor : _image?.Color;
    }

    protected override void Activated() => ApplyAt(0);

    protected override void Frame()
    {
        if (pulsePeriodSeconds >= ShortestPeriod)
            ApplyAt((1 - MathF.Cos(MathF.Tau * (float)(Time.Now % pulsePeriodSeconds) / pulsePeriodSeconds)) / 2);
    }

    public void SetBaseColor(Color color) => _runtimeBase = color;

    /// <summary>0 is smallest and faintest, 1 largest and opaque.</summary>
    public void ApplyAt(float t)
    {
        if (_image is null || _runtimeBase is not { } color)
            return;
        t = Math.Clamp(t, 0, 1);
        _image.Color = color.WithAlpha(float.Lerp(minAlpha, 1, t));
        _image.Rect.Scale = new(float.Lerp(minScale, maxScale, t));
    }
}
