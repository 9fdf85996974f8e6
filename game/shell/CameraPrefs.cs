/*
 * Gives a fixed look sensitivity of 1, with no setter.
 */
namespace Quarnby;

[Pending]
public static class CameraPrefs
{
    public static float LookSensitivity => 1;
}
