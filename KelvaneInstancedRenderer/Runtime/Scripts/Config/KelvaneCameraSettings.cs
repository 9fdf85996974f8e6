namespace Quarnby;

/// <summary>Beside a camera: keeps the instances out of its pictures, or shows them finer or coarser.</summary>
public sealed class KelvaneCameraSettings : Component
{
    private static readonly List<KelvaneCameraSettings> s_activeInstances = [];

    public bool ExcludeFromRendering;
    public float lodBiasMultiplier = 1;

    public static IReadOnlyList<KelvaneCameraSettings> ActiveInstances => s_activeInstances;

    public Camera? Camera { get; private set; }

    /// <summary>The camera's settings, if they are enabled.</summary>
    public static KelvaneCameraSettings? Of(Camera? camera)
    {
        foreach (var settings in s_activeInstances)
            if (camera is not null && settings.Camera == camera)
                return settings;
        return null;
    }

    public static bool IsExcluded(Camera? camera) => Of(camera) is { ExcludeFromRendering: true };

    /// <summary>With the camera's next picture, every instance jumps to its level.</summary>
    public void SnapCrossfade()
    {
        if (Camera is not null)
            KelvaneRenderer.Existing?.SnapCrossfadeState(Camera);
    }

    protected override void Activated()
    {
        Camera = Node.Get<Camera>();
        s_activeInstances.Add(this);
    }

    protected override void Deactivated() => s_activeInstances.Remove(this);

    [AtStart(StartStage.Earliest)]
    private static void ResetStaticState() => s_activeInstances.Clear();
}
