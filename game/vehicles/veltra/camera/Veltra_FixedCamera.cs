namespace Quarnby;

/// <summary>Stands beside the road and watches the vehicle pass, then waits for it farther on.</summary>
public sealed class Veltra_FixedCamera : Veltra_Singleton<Veltra_FixedCamera>
{
    private const float NearestFOV = 70;

    public float maxDistance = 50,
        minimumFOV = 20,
        maximumFOV = 60;

    /// <summary>Set while the driving camera looks from here.</summary>
    public bool canTrackNow;

    public float distance { get; private set; }
    public Vector3 targetPosition { get; private set; }

    private static Veltra_CarController? Vehicle => VeltraSceneManager.activePlayerCamera?.cameraTarget.playerVehicle;

    protected override void LateFrame()
    {
        if (!canTrackNow || Vehicle is not { } vehicle)
            return;
        distance = Vector3.Distance(Node.Position, vehicle.CenterPosition);
        var widest = distance <= maxDistance / 10 ? NearestFOV : maximumFOV;
        VeltraSceneManager.activePlayerCamera!.targetFieldOfView = Maths.Lerp(widest, minimumFOV, distance * 1.5f / maxDistance);
        Node.Position += Vector3.Transform(vehicle.Node.Forward * (-vehicle.absoluteSpeed / 50 * Time.Delta), Node.Rotation);
        targetPosition = vehicle.CenterPosition + (vehicle.Node.Forward * (vehicle.absoluteSpeed * 0.025f));
        Node.LookAt(targetPosition);
        if (distance > maxDistance)
            ChangePosition();
    }

    /// <summary>Goes to the next thing ahead of the vehicle, or above the road.</summary>
    public void ChangePosition()
    {
        if (!canTrackNow || Vehicle is not { } vehicle)
            return;
        var centre = vehicle.CenterPosition;
        var way = Vector3.Transform(
            vehicle.Node.Forward,
            Quaternion.CreateFromAxisAngle(vehicle.Node.Up, Chance.Range(-15f, 15f) * Maths.ToRadians)
        );
        if (
            Physics.Raycast(centre + (way * Veltra_GetBounds.MaxBoundsExtent(vehicle.Node)), way, out var hit, maxDistance)
            && !hit.Node.IsBelow(vehicle.Node)
        )
        {
            Node.Position = hit.Point;
            Node.LookAt(centre);
            Node.Position += Node.Forward * 3;
            return;
        }
        Node.Position = centre + new Vector3(0, Chance.Range(2.5f, 7.5f), 0) + (way * (maxDistance * 0.9f));
        Node.LookAt(centre);
    }
}
