namespace Quarnby;

/// <summary>The models of vehicles bought in the store that still wait to enter a save.</summary>
public static class IapVehicleLedger
{
    public const string PrefsKey = "IapPendingVehicles";
    private const string TicketPrefsKey = "IapPendingVehiclesTicket";

    private static readonly DeviceLedger Models = new(PrefsKey);

    public static bool HasPending => Prefs.GetText(PrefsKey).Length > 0;

    /// <summary>Names the present queue. A save keeps it among its delivered keys, and so takes no queue twice.</summary>
    public static string Ticket => Prefs.GetText(TicketPrefsKey);

    /// <summary>True only when the disk has it; else the queue is as it was.</summary>
    public static bool Enqueue(string? modelId)
    {
        if (string.IsNullOrEmpty(modelId))
            return false;
        var before = Models.Read();
        if (before.Count == 0)
            Prefs.SetText(TicketPrefsKey, Convert.ToHexStringLower(SecureRandom.Bytes(8)));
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
        Prefs.Delete(TicketPrefsKey);
        Prefs.Flush();
    }
}
