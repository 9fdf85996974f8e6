namespace Quarnby;

/// <summary>The lens of the cinematic camera above it, for an animation to turn.</summary>
public sealed class Veltra_FOVForCinematicCamera : Veltra_GenericComponent
{
    public Veltra_CinematicCamera? cinematicCamera;
    public float FOV = 30;

    protected override void Created() => cinematicCamera = Node.GetInParents<Veltra_CinematicCamera>();

    protected override void Frame() => cinematicCamera.Live?.targetFOV = FOV;
}
