namespace Quarnby;

/// <summary>Both end when the element is switched off, and do nothing for one that is: start them again when it comes back.</summary>
internal static class EndlessMotions
{
    /// <param name="turnSeconds">0 leaves it still.</param>
    public static void Spin(this Rectangle rect, float turnSeconds)
    {
        Tween.StopAll(rect);
        rect.Angle = 0;
        if (turnSeconds > 0 && rect.Node.IsActiveInTree)
            rect.TurnTo(-360, turnSeconds).With(Ease.Linear).Loop();
    }

    public static void Pulse(this Rectangle rect, float scale, float seconds)
    {
        Tween.StopAll(rect);
        if (rect.Node.IsActiveInTree)
            rect.ScaleTo(rect.Scale.X * scale, seconds).With(Ease.InOutSine).Forever();
    }
}
