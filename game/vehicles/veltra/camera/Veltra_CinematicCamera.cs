namespace Quarnby;

/// <summary>Drives ahead of the vehicle and looks back at it, slow to follow its turns.</summary>
[Pending]
public sealed class Veltra_CinematicCamera : Veltra_Singleton<Veltra_CinematicCamera>
{
    private const float Distance = 10;

    public float targetFOV = 60;

    protected override void LateFrame()
    {
        if (VeltraSceneManager.activePlayerCamera is not { cameraMode: CameraMode.CINEMATIC, cameraTarget.playerVehicle: { } vehicle })
            return;
        var now = Node.Angles;
        Node.Rotation = Quaternion.Slerp(
            Node.Rotation,
            Maths.FromAngles(now.X, vehicle.Node.Angles.Y + 180, now.Z),
            Maths.Clamp01(Time.Delta * 3)
        );
        Node.Position = vehicle.CenterPosition - (Node.Forward * Distance);
    }
}
