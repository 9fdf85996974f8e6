namespace Quarnby.Content;

/// <summary>Lets a window come up instead of just being there, and shrinks it where the screen has no room for it.</summary>
public sealed class OpensSoftly : Component
{
    private const float Seconds = 0.18f,
        StartSize = 0.92f,
        Margin = 20;

    protected override void Activated()
    {
        var size = SizeThatFits();
        Node.Rect.ScaleTo(size, Seconds, from: size * StartSize).With(Ease.OutBack);
        Get<AlphaGroup>()?.FadeTo(1, Seconds, from: 0);
        WhileActive.Listen(() => Screen.Resized += Fit, () => Screen.Resized -= Fit);
    }

    private void Fit() => Node.Rect.Scale = new(SizeThatFits());

    private float SizeThatFits()
    {
        var room = (new Vector2(Screen.Width, Screen.Height) / Interface.PixelsPerUnit) - new Vector2(2 * Margin);
        var share = room / Vector2.Max(Node.Rect.Size, Vector2.One);
        return Math.Clamp(MathF.Min(share.X, share.Y), 0.1f, 1);
    }
}
