namespace Quarnby;

/// <summary>Lets the player fly about and look, while the figure or the vehicle waits. Its plate names the keys; Escape leads back.</summary>
// After every camera that follows somebody.
[CallOrder(2000)]
public sealed class FreeCamera : WindowPanel<FreeCamera>
{
    private Node? _eye,
        _camera;
    private (Vector3 Position, Quaternion Rotation) _before;

    protected override void Prepare() => window.modal.CloseRequested = Close;

    protected override void LateFrame()
    {
        if (_eye is null)
            return;
        _camera.Live?.SetPlace(_eye.Position, _eye.Rotation);
        // The mouse looks around: only a finger can press it.
        closeButton.Node.IsActive = Input.Device == InputDevice.Touch;
    }

    public void Open()
    {
        if (IsOpen || Camera.Main?.Node is not { } camera)
            return;
        (_camera, _before) = (camera, (camera.LocalPosition, camera.LocalRotation));
        _eye = Scenes.Active.Add("FreeCameraEye");
        _eye.SetPlace(camera.Position, camera.Rotation);
        _eye.Add<NextSpring_CameraMove>(static move => move.showCursor = false).LookAlong(camera.Forward);
        ShowHud(false);
        ShowWindow();
    }

    public override void Close()
    {
        _camera.Live?.SetLocalPlace(_before.Position, _before.Rotation);
        _eye?.Destroy();
        (_eye, _camera) = (null, null);
        ShowHud(true);
        base.Close();
    }

    [Unplaced("The canvas is named after its layer.")]
    private static void ShowHud(bool isShown) => Scenes.FindNamed("Hud")?.GetOrAdd<AlphaGroup>().Alpha = isShown ? 1 : 0;
}
