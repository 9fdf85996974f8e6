/*
 * A component whose static entry point takes a camera and leaves it unchanged.
 */
namespace Quarnby;

[Pending]
public sealed class VehicleCameraProfile : Component
{
    public static void Ensure(Veltra_Camera camera) { }
}
