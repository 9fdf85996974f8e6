namespace Quarnby.Content;

/// <summary>Lets a window come up instead of just being there.</summary>
public sealed class OpensSoftly : Component
{
    private const float Seconds = 0.18f, StartSize = 0.92f;

    protected override void Activated()
    {
        Node.Rect.ScaleTo(1, Seconds, from: StartSize).With(Ease.OutBack);
        Get<AlphaGroup>()?.FadeTo(1, Seconds, from: 0);
    }
}
