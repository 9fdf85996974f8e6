namespace Quarnby;

public sealed partial class OilRefineryPanelUI
{
    private const float PulseSize = 0.08f,
        PulseSpeed = 6;

    private Routine? _pulse;
    private Node? _pulsing;

    private void StartPulse(Node? node)
    {
        if (node.Live is null || !Node.IsActiveInTree)
            return;
        _pulse?.Stop();
        _pulsing = node;
        _pulse = Run(PulseSteps(node!.Rect));
    }

    private static IEnumerator<Wait> PulseSteps(Rectangle rect)
    {
        for (var time = 0f; ; time += PulseSpeed * Time.RealDelta)
        {
            rect.Scale = new(1 + (PulseSize * MathF.Sin(time)));
            yield return Wait.Frame;
        }
    }

    private void PopTotal()
    {
        if (totalPopDuration > 0)
            totalPriceText.Rect.ScaleTo(1, totalPopDuration, from: totalPopScale).With(Ease.Linear);
        else
            totalPriceText.Rect.Scale = Vector2.One;
    }

    private void StopSaleAnimations()
    {
        _pulse?.Stop();
        if (_pulsing.Live is { } pulsing)
            pulsing.Rect.Scale = Vector2.One;
        (_pulse, _pulsing) = (null, null);
        Tween.Find(totalPriceText.Rect, "scale")?.Stop();
        totalPriceText.Rect.Scale = Vector2.One;
        highDemandBanner.IsActive = false;
    }
}
