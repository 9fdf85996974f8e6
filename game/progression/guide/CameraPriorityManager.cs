namespace Quarnby;

/// <summary>Keeps one of three cameras above the other two, whatever else writes their priorities.</summary>
[Unplaced("In the game's scene it would undo every frame what WalkingView sets.")]
public sealed class CameraPriorityManager : Manager<CameraPriorityManager>
{
    public enum Mode
    {
        Intro = 0,
        OnFoot = 1,
        InVehicle = 2,
    }

    public VirtualCamera? introCam,
        onFootCam,
        vehicleCam;
    public int introPriority = 20,
        onFootPriority = 20,
        vehiclePriority = 25,
        inactivePriority;

    private Mode _mode;

    protected override void LateFrame() => Apply(_mode);

    public void SetIntro() => Apply(Mode.Intro);

    public void SetOnFoot() => Apply(Mode.OnFoot);

    public void SetInVehicle() => Apply(Mode.InVehicle);

    private void Apply(Mode mode)
    {
        _mode = mode;
        Hold(introCam, mode == Mode.Intro ? introPriority : inactivePriority);
        Hold(onFootCam, mode == Mode.OnFoot ? onFootPriority : inactivePriority);
        Hold(vehicleCam, mode == Mode.InVehicle ? vehiclePriority : inactivePriority);
    }

    /// <summary>Writing the same priority again would put the camera before its equals.</summary>
    private static void Hold(VirtualCamera? camera, int priority)
    {
        if (camera.Live is { } live && live.Priority != priority)
            live.Priority = priority;
    }
}
