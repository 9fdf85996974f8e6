/*
 * A component whose static entry point accepts a camera and returns without touching it.
 */
namespace Quarnby;

[Pending]
public sealed class VehicleCameraZoom : Component
{
    public static void Ensure(Veltra_Camera camera) { }
}
