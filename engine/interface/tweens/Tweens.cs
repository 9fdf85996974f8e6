namespace Quarnby.Engine;

/// <summary>The usual movements: <c>panel.Rect.ScaleTo(1, 0.18f, from: 0.92f).With(Ease.OutBack);</c></summary>
public static class Tweens
{
    private const string ScaleKind = "scale",
        PlaceKind = "place",
        TurnKind = "turn",
        FadeKind = "fade",
        ColorKind = "color",
        FillKind = "fill";

    public static Tween ScaleTo(this Rectangle rect, float to, float seconds, float? from = null)
    {
        StopScaling(rect);
        return Tween.Start(
            rect,
            ScaleKind,
            from ?? rect.Scale.X,
            to,
            seconds,
            value => rect.SetMovingScale(new(value), isMoving: value != to, new(to))
        );
    }

    /// <summary>
    /// Sets the scale at once, for a wheel or a pinch that changes it in every frame. Letters and icons are only stretched
    /// meanwhile, and drawn sharp again when it has rested for a moment.
    /// </summary>
    public static void Zoom(this Rectangle rect, float scale)
    {
        if (Tween.Find(rect, ScaleKind) is { } other && other != rect.ZoomRest)
            other.Stop();
        rect.SetMovingScale(new(scale), isMoving: true, rect.RestingScale);
        (rect.ZoomRest ??= AwaitRest(rect)).Restart();
    }

    public static Tween ScaleTo(this Node node, Vector3 to, float seconds)
    {
        var from = node.LocalScale;
        return Tween.Start(node, ScaleKind, 0, 1, seconds, share => node.LocalScale = Vector3.Lerp(from, to, share));
    }

    /// <summary>To a point of the world in one arc, so many metres above the straight way. <see cref="Tween.StopAll"/> catches it in flight.</summary>
    public static Tween JumpTo(this Node node, Vector3 point, float height, float seconds)
    {
        var from = node.Position;
        return Tween
            .Start(
                node,
                PlaceKind,
                0,
                1,
                seconds,
                t => node.Position = Vector3.Lerp(from, point, t) + new Vector3(0, 4 * height * t * (1 - t), 0)
            )
            .With(Ease.Linear);
    }

    public static Tween MoveTo(this Rectangle rect, Vector2 to, float seconds)
    {
        var from = rect.Position;
        return Tween.Start(rect, PlaceKind, 0, 1, seconds, share => rect.Position = Vector2.Lerp(from, to, share)).With(Ease.OutCubic);
    }

    public static Tween TurnTo(this Rectangle rect, float degrees, float seconds) =>
        Tween.Start(rect, TurnKind, rect.Angle, degrees, seconds, value => rect.Angle = value);

    public static Tween FadeTo(this AlphaGroup group, float to, float seconds, float? from = null) =>
        Tween.Start(group, FadeKind, from ?? group.Alpha, to, seconds, value => group.Alpha = value);

    public static Tween FadeTo(this Graphic graphic, float to, float seconds, float? from = null) =>
        Tween.Start(graphic, FadeKind, from ?? graphic.Color.A, to, seconds, value => graphic.Color = graphic.Color.WithAlpha(value));

    public static Tween ColorTo(this Graphic graphic, Color to, float seconds)
    {
        var from = graphic.Color;
        return Tween.Start(graphic, ColorKind, 0, 1, seconds, share => graphic.Color = Color.Lerp(from, to, share));
    }

    public static Tween FillTo(this Image image, float to, float seconds) =>
        Tween.Start(image, FillKind, image.FillAmount, to, seconds, value => image.FillAmount = value);

    /// <summary>A short jump in size that swings back to what it was: 0.06 is six percent.</summary>
    public static Tween Punch(this Rectangle rect, float size, float seconds, int swings = 6, float elasticity = 0.6f)
    {
        StopScaling(rect);
        var rest = rect.Scale;
        return Tween
            .Start(
                rect,
                ScaleKind,
                0,
                1,
                seconds,
                t =>
                {
                    var swing = MathF.Sin(t * MathF.PI * swings) * (1 - t);
                    rect.SetMovingScale(rest * (1 + (size * (swing < 0 ? swing * elasticity : swing))), isMoving: t < 1, rest);
                }
            )
            .With(Ease.Linear);
    }

    /// <summary>Sways sideways by some units, less and less, and ends where it began.</summary>
    public static Tween Shake(this Rectangle rect, float units, float seconds, int swings = 18)
    {
        Tween.Find(rect, PlaceKind)?.Complete();
        var rest = rect.Position;
        return Tween
            .Start(
                rect,
                PlaceKind,
                0,
                1,
                seconds,
                t => rect.Position = rest + new Vector2(MathF.Sin(t * MathF.PI * swings) * units * (1 - t), 0)
            )
            .With(Ease.Linear);
    }

    private static Tween AwaitRest(Rectangle rect)
    {
        const float restsAfter = 0.15f;
        return Tween.Start(rect, ScaleKind, 0, 1, restsAfter, t => rect.SetMovingScale(rect.Scale, isMoving: t < 1, rect.RestingScale));
    }

    /// <summary>A jump that is cut short must not become the new size.</summary>
    private static void StopScaling(Rectangle rect) => Tween.Find(rect, ScaleKind)?.Complete();
}
