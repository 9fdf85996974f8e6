namespace Quarnby;

/// <summary>The quality with which a device begins.</summary>
public static class GraphicsAutoQuality
{
    public const int StrongAdrenoModel = 640;

    /// <summary>The highest is for the player to choose.</summary>
    public const GraphicsQuality MaxAutoQuality = GraphicsQuality.Medium;

    private static readonly string[] StrongGpus =
    [
        "Mali-G77",
        "Mali-G78",
        "Mali-G710",
        "Mali-G715",
        "Mali-G720",
        "Mali-G925",
        "Immortalis",
        "Xclipse",
    ];

    public static GraphicsQuality DetectHardwareQuality() => GameSettings.IsLowTierDevice ? GameSettings.LowTierQuality : MaxAutoQuality;

    public static bool IsStrongAndroidGpu(string gpuName) =>
        gpuName.Contains("Adreno", StringComparison.OrdinalIgnoreCase)
            ? LowMemoryDeviceProfile.ParseAdrenoModel(gpuName) >= StrongAdrenoModel
            : Array.Exists(StrongGpus, strong => gpuName.Contains(strong, StringComparison.OrdinalIgnoreCase));
}
