namespace Quarnby;

/// <summary>The models of vehicles bought in the store that still wait to enter a save.</summary>
public static class IapVehicleLedger
{
    public const string PrefsKey = "IapPendingVehicles";

    private static readonly DeviceLedger Models = new(PrefsKey);

    public static bool HasPending => Prefs.GetText(PrefsKey).Length > 0;

    /// <summary>True only when the disk has it; else the queue is as it was.</summary>
    public static bool Enqueue(string? modelId)
    {
        if (string.IsNullOrEmpty(modelId))
            return false;
        var before = Models.Read();
        Models.Set([.. before, modelId]);
        if (Prefs.Flush())
            return true;
        Models.Set(before);
        return false;
    }

    public static List<string>? PeekAll() => Models.Read() is { Count: > 0 } models ? models : null;

    public static void Clear()
    {
        Prefs.Delete(PrefsKey);
        Prefs.Flush();
    }
}
