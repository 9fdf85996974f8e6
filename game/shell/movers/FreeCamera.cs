namespace Quarnby;

/// <summary>Lets the player fly about and look, while the figure or the vehicle waits. Escape leads back.</summary>
// After every camera that follows somebody.
[CallOrder(2000)]
public sealed class FreeCamera : Manager<FreeCamera>
{
    /// <summary>Names the keys, and holds back the game's own.</summary>
    public Modal help = null!;

    private Node? _eye,
        _camera;
    private (Vector3 Position, Quaternion Rotation) _before;

    public bool IsFlying => _eye is not null;

    protected override void Created() => help.CloseRequested = Leave;

    protected override void LateFrame()
    {
        if (_eye is not null)
            _camera.Live?.SetPlace(_eye.Position, _eye.Rotation);
    }

    public void Enter()
    {
        if (IsFlying || Camera.Main?.Node is not { } camera)
            return;
        (_camera, _before) = (camera, (camera.LocalPosition, camera.LocalRotation));
        _eye = Scenes.Active.Add("FreeCameraEye");
        _eye.SetPlace(camera.Position, camera.Rotation);
        _eye.Add<NextSpring_CameraMove>(static move => move.showCursor = false).LookAlong(camera.Forward);
        help.Node.IsActive = true;
    }

    public void Leave()
    {
        _camera.Live?.SetLocalPlace(_before.Position, _before.Rotation);
        _eye?.Destroy();
        (_eye, _camera) = (null, null);
        help.Node.IsActive = false;
    }
}
