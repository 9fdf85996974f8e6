using System.Text.RegularExpressions;

namespace Quarnby;

/// <summary>Knows whether the device is a small one, which no desktop is, and frees memory on any device that runs short of it.</summary>
public static partial class LowMemoryDeviceProfile
{
    public const int LowMemoryRamMb = 4096;
    public const int BaseMipmapLimit = 1,
        MaxMipmapLimit = 2;
    public const float LowMemoryStreamingBudgetMb = 192;
    public const float UnloadCooldownSeconds = 30;

    private const float UsualStreamingBudgetMb = 512;

    private static readonly string[] WeakGpus = ["PowerVR", "Mali-T", "Mali-4", "Mali-G31", "Mali-G51", "Mali-G52 MC1", "Mali-G52 MC2"];

    private static double s_lastUnload;
    private static bool s_isSubscribed;

    public static bool Initialized { get; private set; }
    public static bool IsLowMemoryDevice { get; private set; }
    public static bool IsWeakGpu { get; private set; }

    /// <summary>Below 1: unknown.</summary>
    public static int RamMb { get; private set; }
    public static string GpuName { get; private set; } = "";
    public static bool LeversApplied { get; private set; }
    public static MemoryUsage LastMemoryUsage { get; private set; }
    public static int UnloadCount { get; private set; }

    /// <summary>How many of their finest levels textures would leave out. Only reported: the models have no textures.</summary>
    public static int MipmapLimit { get; private set; }
    public static float StreamingBudgetMb { get; private set; }

    [AtStart(StartStage.Earliest)]
    private static void Reset()
    {
        (Initialized, LeversApplied, s_isSubscribed) = (false, false, false);
        (LastMemoryUsage, UnloadCount, s_lastUnload) = (MemoryUsage.Unknown, 0, -1000);
        (MipmapLimit, StreamingBudgetMb) = (0, UsualStreamingBudgetMb);
    }

    [AtStart(StartStage.BeforeFirstScene)]
    private static void Init()
    {
        EnsureDetected();
        ApplyLevers();
    }

    public static void EnsureDetected()
    {
        if (!Initialized)
            Detect(OperatingSystem.IsAndroid(), DeviceFacts.MemoryMb, GraphicsSettings.DeviceName);
    }

    public static void Detect(bool isAndroid, int ramMb, string? gpuName)
    {
        (Initialized, RamMb, GpuName) = (true, ramMb, gpuName ?? "");
        IsLowMemoryDevice = isAndroid && ramMb is >= 1 and <= LowMemoryRamMb;
        IsWeakGpu = isAndroid && DetectWeakGpu(GpuName);
    }

    public static void ApplyLevers()
    {
        if (IsLowMemoryDevice)
        {
            MipmapLimit = Math.Max(MipmapLimit, BaseMipmapLimit);
            StreamingBudgetMb = Math.Min(StreamingBudgetMb, LowMemoryStreamingBudgetMb);
            LeversApplied = true;
        }
        if (s_isSubscribed)
            return;
        s_isSubscribed = true;
        MemoryWatch.UsageChanged.Join(OnMemoryUsageChanged);
    }

    public static bool DetectWeakGpu(string gpuName) =>
        Array.Exists(WeakGpus, weak => gpuName.Contains(weak, StringComparison.OrdinalIgnoreCase))
        || ParseAdrenoModel(gpuName) is >= 1 and <= 599;

    /// <summary>640 of "Adreno (TM) 640"; 0 for other makes.</summary>
    public static int ParseAdrenoModel(string gpuName) =>
        AdrenoModel().Match(gpuName) is { Success: true } found ? int.Parse(found.Groups[1].ValueSpan, provider: null) : 0;

    public static string Describe()
    {
        EnsureDetected();
        return $"RAM {RamMb} МБ, GPU {GpuName}, lowMemory={IsLowMemoryDevice}, weakGpu={IsWeakGpu}, "
            + $"mipLimit={MipmapLimit}, streamBudget={StreamingBudgetMb:0} МБ";
    }

    private static void OnMemoryUsageChanged(MemoryUsage usage)
    {
        LastMemoryUsage = usage;
        if (usage == MemoryUsage.Critical && IsLowMemoryDevice && MipmapLimit < MaxMipmapLimit)
            MipmapLimit++;
        if (usage >= MemoryUsage.High)
            TryUnload();
    }

    private static void TryUnload()
    {
        if (Time.RealNow - s_lastUnload < UnloadCooldownSeconds)
            return;
        s_lastUnload = Time.RealNow;
        UnloadCount++;
        DropSilentMusic();
        MemoryWatch.FreeUnused();
    }

    private static void DropSilentMusic()
    {
        var playing = Scenes.FindAll<SoundSource>().Where(static source => source.IsPlaying).Select(static source => source.Clip);
        foreach (var clip in Resources.Load<SoundLibrary>("Sounds")?.Clips.Except(playing) ?? [])
            if (clip?.Bus == SoundBus.Music)
                clip.Drop();
    }

    [GeneratedRegex("Adreno[^0-9]*([0-9]{1,5})", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex AdrenoModel();
}
