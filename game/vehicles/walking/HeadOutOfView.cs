namespace Quarnby;

/// <summary>Leaves the player's figure out of the picture, but not its shadow, while a wall pushes the camera against the head.</summary>
// After the camera has moved.
[CallOrder(1001)]
public sealed class HeadOutOfView : Component
{
    private const float HeadHeight = 1.6f,
        Nearest = 0.9f;

    private CharacterSkinController? _skin;

    // In a cab the view may be from the driver's own eyes, with the hands on the wheel.
    private static bool IsOnFoot => CarEnterExit.CurrentDrivenCar.Live is null;

    protected override void Created() => _skin = Get<CharacterSkinController>();

    protected override void LateFrame()
    {
        if (_skin?.CurrentInstance.Live?.Get<SkinnedRenderer>() is { } figure && Camera.Main is { } camera)
            figure.IsShadowOnly =
                IsOnFoot && Vector3.Distance(camera.Node.Position, Node.Position + new Vector3(0, HeadHeight, 0)) < Nearest;
    }
}
