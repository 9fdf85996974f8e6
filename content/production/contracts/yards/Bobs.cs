namespace Quarnby.Content;

/// <summary>Floats up and down above its parent, and shrinks away from a camera that comes through it.</summary>
internal sealed class Bobs : Component
{
    private const float Height = 0.08f,
        Pace = 2.6f;
    private const float GoneAt = 1.5f,
        FullAt = 4;

    protected override void Frame()
    {
        Node.LocalPosition = new(0, Height * (1 + (float)Math.Sin(Time.Now * Pace)), 0);
        var distance = Camera.Main.Live is { } camera ? Vector3.Distance(camera.Node.Position, Node.Position) : FullAt;
        Node.LocalScale = new(Math.Clamp(Maths.InverseLerp(GoneAt, FullAt, distance), 0.01f, 1));
    }
}
