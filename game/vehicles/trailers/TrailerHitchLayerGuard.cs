namespace Quarnby;

[Pending]
public static class TrailerHitchLayerGuard
{
    public static void EnsureVehicle(Node vehicle) { }
}
