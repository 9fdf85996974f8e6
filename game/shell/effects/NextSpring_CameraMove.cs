namespace Quarnby;

[Pending]
public sealed class NextSpring_CameraMove : Component
{
    /// <summary>The settings' button: flies from where the player's camera is, until Escape.</summary>
    public static void TakeOff() { }
}
