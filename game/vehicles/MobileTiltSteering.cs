namespace Quarnby;

[Pending]
public static class MobileTiltSteering
{
    /// <summary>−1 to 1, from how the device is held.</summary>
    public static float ReadSteer() => 0;
    public static void Recalibrate() { }
}
