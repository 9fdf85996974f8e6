namespace Quarnby.Content;

/// <summary>While it is there, the walking camera stays close, sees wider, and lets no furniture push it about.</summary>
internal sealed class IndoorCamera : Component
{
    private const float Distance = 2.6f,
        FieldOfView = 62;

    private VirtualCamera? _camera;
    private (FollowBody? Body, float FieldOfView) _outdoors;

    protected override void Activated()
    {
        _camera = LocalPlayerRig.PlayerTransform is { } player ? WalkingView.Find(player) : null;
        if (_camera?.Body is not { } usual)
            return;
        _outdoors = (usual, _camera.FieldOfView);
        _camera.FieldOfView = FieldOfView;
        _camera.Body = new()
        {
            Distance = Distance,
            // Slim enough to follow through a doorway that isn't taken in its very middle.
            Shoulder = new(0.3f, 0, 0),
            Radius = 0.15f,
            Arm = 0.25f,
            Damping = usual.Damping,
            Obstacles = usual.Obstacles & ~Layers.Mask(Furnishing.Layer),
        };
    }

    protected override void Deactivated()
    {
        if (_camera.Live is { } camera && _outdoors.Body is not null)
            (camera.Body, camera.FieldOfView) = _outdoors;
    }
}
