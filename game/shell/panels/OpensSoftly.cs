namespace Quarnby;

/// <summary>Lets a window come up instead of just being there, to the size that its fitter has found.</summary>
[CallOrder(1)]
public sealed class OpensSoftly : Component
{
    public float seconds = 0.18f,
        startSize = 0.92f;
    public Ease ease = Ease.OutBack;

    protected override void Activated()
    {
        var size = Get<PanelWidthFitter>()?.AppliedFactor ?? 1;
        Node.Rect.ScaleTo(size, seconds, from: size * startSize).With(ease);
        Get<AlphaGroup>()?.FadeTo(1, seconds, from: 0);
    }
}
