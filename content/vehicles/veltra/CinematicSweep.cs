namespace Quarnby.Content;

/// <summary>On the pivot of the cinematic camera: slowly circles the vehicle's nose, and zooms in and out.</summary>
internal sealed class CinematicSweep : Component
{
    private const float Swing = 38,
        SwingSeconds = 23;
    private const float Lens = 50,
        Zoom = 8,
        ZoomSeconds = 14;

    protected override void Frame()
    {
        if (Veltra_SceneManager.Instance.activePlayerCamera is not { cameraMode: CameraMode.CINEMATIC })
            return;
        var turn = Maths.Yaw(Swing * Wave(SwingSeconds));
        var toVehicle = new Vector3(0, 0, Veltra_CinematicCamera.Distance);
        Node.SetLocalPlace(toVehicle - Vector3.Transform(toVehicle, turn), turn);
        Get<Veltra_FOVForCinematicCamera>()!.FOV = Lens + (Zoom * Wave(ZoomSeconds));
    }

    private static float Wave(float seconds) => (float)Math.Sin(Time.Now * Math.Tau / seconds);
}
