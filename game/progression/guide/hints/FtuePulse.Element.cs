namespace Quarnby;

// What is done to the element itself.
public sealed partial class FtuePulse
{
    private const int NudgeSwings = 8;

    private float? _baseScale;
    private Tween? _scaleTween;
    private Action? _restoreOutline;

    /// <summary>A pressed button moves its own scale; the pulse lets it, and goes on afterwards.</summary>
    private void KeepSwelling(FtueHighlightStyle style)
    {
        if (style is not { scalePulse: true, scaleAmount: > 0 } || _scaleTween is { IsDone: false })
            return;
        if (Get<Rectangle>() is not { IsScaling: false } rect || Get<Control>() is { CurrentState: ControlState.Pressed })
            return;
        var scale = _baseScale ??= rect.Scale.X;
        var seconds = Math.Max(style.scalePeriod / 2, ShortestSwing);
        _scaleTween = rect.ScaleTo(scale * (1 + style.scaleAmount), seconds, from: scale).With(style.scaleEase).Forever();
    }

    private void StopSwelling()
    {
        if (_baseScale is { } scale)
            Get<Rectangle>().Live?.ScaleTo(scale, 0, from: scale);
        (_baseScale, _scaleTween) = (null, null);
    }

    private void StartNudge(FtueHighlightStyle style)
    {
        if (Get<Rectangle>() is not { Angle: var rest } rect)
            return;
        Repeat(
            "nudge",
            Math.Max(style.nudgeDuration, ShortestSwing),
            Math.Max(style.nudgeInterval, 0),
            delay: 0,
            t => rect.Angle = rest + (MathF.Sin(t * MathF.PI * NudgeSwings) * style.nudgeAngle * (1 - t))
        );
    }

    private void StartAlphaBlink(FtueHighlightStyle style, Graphic graphic)
    {
        var own = graphic.Color.A;
        Swing("alpha", own, own * style.alphaBlinkMin, style.alphaBlinkPeriod, alpha => graphic.Color = graphic.Color.WithAlpha(alpha));
    }

    /// <summary>Borrows the outline that every image and label has.</summary>
    private void StartOutline(FtueHighlightStyle style)
    {
        var graphic = Get<Graphic>();
        var own = graphic switch
        {
            Image image => (image.FrameWidth, image.FrameColor),
            Label label => (label.OutlineWidth, label.OutlineColor),
            _ => default((float, Color)),
        };
        _restoreOutline = () => SetOutline(graphic, own);
        var (width, color) = (Math.Max(style.legacyOutlineDistance.X, style.legacyOutlineDistance.Y), style.legacyOutlineColor);
        var faintest = color.A * style.legacyOutlineMinAlpha;
        Swing("outline", faintest, color.A, style.legacyOutlinePeriod, alpha => SetOutline(graphic, (width, color.WithAlpha(alpha))));
    }

    private static void SetOutline(Graphic? graphic, (float Width, Color Color) outline)
    {
        if (graphic is Image image)
            (image.FrameWidth, image.FrameColor) = outline;
        else if (graphic is Label label)
            (label.OutlineWidth, label.OutlineColor) = outline;
    }
}
