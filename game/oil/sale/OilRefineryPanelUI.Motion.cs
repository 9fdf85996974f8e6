namespace Quarnby;

public sealed partial class OilRefineryPanelUI
{
    private const float PulseSize = 0.08f,
        PulseSpeed = 6;

    private Routine? _pulse;
    private Node? _pulsing;
    private Tween? _fade;

    private bool IsFading => _fade is { IsDone: false };

    private void FadeIn()
    {
        if (canvasGroup is null)
            return;
        // It replaces a fade-out that still runs, which would hide the panel again.
        _fade = canvasGroup.FadeTo(1, fadeInDuration, from: 0).With(Ease.Linear);
    }

    private void FadeOut()
    {
        if (canvasGroup is null || IsFading || !IsActiveAndEnabled || !IsOpen)
        {
            if (_fade is { } running)
                running.Stop();
            panelRoot?.IsActive = false;
            return;
        }
        _fade = canvasGroup.FadeTo(0, fadeOutDuration, from: 1).With(Ease.Linear).Then(() => panelRoot?.IsActive = false);
    }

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
        if (totalPriceText.Live is not { } total)
            return;
        if (totalPopDuration > 0)
            total.Rect.ScaleTo(1, totalPopDuration, from: totalPopScale).With(Ease.Linear);
        else
            total.Rect.Scale = Vector2.One;
    }

    private void StopSaleAnimations()
    {
        _pulse?.Stop();
        if (_pulsing.Live is { } pulsing)
            pulsing.Rect.Scale = Vector2.One;
        (_pulse, _pulsing) = (null, null);
        if (totalPriceText.Live is { } total)
        {
            Tween.Find(total.Rect, "scale")?.Stop();
            total.Rect.Scale = Vector2.One;
        }
        highDemandBanner.Live?.IsActive = false;
    }
}
