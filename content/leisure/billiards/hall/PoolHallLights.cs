namespace Quarnby.Content;

/// <summary>The hall's lamps burn day and night, but only while the camera is near: one lit lamp costs every frame a pass.</summary>
internal sealed class PoolHallLights : Component
{
    private const float Reach = 40;

    public Node lamps = null!;

    protected override void Frame() =>
        lamps.IsActive = Camera.Main is { } camera && Vector3.DistanceSquared(camera.Node.Position, Node.Position) < Reach * Reach;
}
