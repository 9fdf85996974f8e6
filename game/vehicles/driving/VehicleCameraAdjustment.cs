namespace Quarnby;

/// <summary>Tells the driving camera, before it looks for its place, how else to stand there.</summary>
public abstract class VehicleCameraAdjustment : Component
{
    private Veltra_Camera? _camera;

    private protected Veltra_Camera? DrivingCamera => _camera.Live ?? (_camera = Get<Veltra_Camera>());

    private protected static float Ease(float from, float to, float rate) => from + ((to - from) * Maths.EaseShare(rate, Time.Delta));
}
