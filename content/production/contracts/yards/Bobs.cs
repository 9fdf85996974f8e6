namespace Quarnby.Content;

/// <summary>Floats up and down above its parent.</summary>
internal sealed class Bobs : Component
{
    private const float Height = 0.08f,
        Pace = 2.6f;

    protected override void Frame() => Node.LocalPosition = new(0, Height * (1 + (float)Math.Sin(Time.Now * Pace)), 0);
}
