namespace Quarnby;

/// <summary>How ghosts, which have no weight, find what they stand on.</summary>
public static class GhostGround
{
    /// <summary>Seconds. From a shorter frame no speed can be told.</summary>
    public const float ShortestFrame = 0.0001f;

    /// <summary>Ground that is farther from where the owner says to be is a bridge above or a hollow below.</summary>
    public const float GroundSnapTolerance = 2.5f;
    private const float GroundProbeUp = 2.5f,
        GroundProbeDown = 7;

    private static int? s_mask;

    public static int GroundMask => s_mask ??= Layers.Mask("Default", "Road", "Buildings");

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics() => s_mask = null;

    /// <summary>Loose things are no ground: they lie about in this game only, and the ghost's owner doesn't step on them.</summary>
    public static bool Probe(Vector3 at, out RayHit ground) =>
        Physics.Raycast(at + new Vector3(0, GroundProbeUp, 0), -Vector3.UnitY, out ground, GroundProbeUp + GroundProbeDown, GroundMask)
        && ground.Body is null;

    /// <summary>Heads as the yaw says, and leans with the slope.</summary>
    public static Quaternion Standing(float yaw, Vector3 up)
    {
        var level = Vector3.Transform(Vector3.UnitZ, Maths.Yaw(yaw));
        var along = level - (up * Vector3.Dot(level, up));
        return Maths.LookRotation(along.LengthSquared() < 0.0001f ? level : along, up);
    }
}
