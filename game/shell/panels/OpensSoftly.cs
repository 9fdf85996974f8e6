namespace Quarnby;

/// <summary>Lets a window come up instead of just being there, to the size that its fitter has found.</summary>
[CallOrder(1)]
public sealed class OpensSoftly : Component
{
    private const float Seconds = 0.18f,
        StartSize = 0.92f;

    protected override void Activated()
    {
        var size = Get<PanelWidthFitter>()?.AppliedFactor ?? 1;
        Node.Rect.ScaleTo(size, Seconds, from: size * StartSize).With(Ease.OutBack);
        Get<AlphaGroup>()?.FadeTo(1, Seconds, from: 0);
    }
}
