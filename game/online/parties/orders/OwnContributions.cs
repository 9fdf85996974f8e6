namespace Quarnby;

/// <summary>
/// The orders to which this device has delivered and that haven't paid yet, with the actor numbers it had then. A player who comes
/// back to a room has a new number, and an order that somebody made up has none of them.
/// </summary>
internal static class OwnContributions
{
    private const string PrefsKey = "po_own";

    /// <summary>Those of orders that were never finished fall out in time.</summary>
    private const int MostKept = 32;

    private static string[] Lines => Prefs.GetText(PrefsKey).Split('\n', StringSplitOptions.RemoveEmptyEntries);

    public static bool Has(string instanceId, int actor) => Lines.Contains(LineOf(instanceId, actor));

    public static void Add(string instanceId, int actor)
    {
        if (!Has(instanceId, actor))
            Store(Lines.Append(LineOf(instanceId, actor)).TakeLast(MostKept));
    }

    public static void Remove(string instanceId, IEnumerable<int> actors) =>
        Store(Lines.Except(actors.Select(actor => LineOf(instanceId, actor))));

    private static string LineOf(string instanceId, int actor) => $"{actor} {Uri.EscapeDataString(instanceId)}";

    private static void Store(IEnumerable<string> lines)
    {
        Prefs.SetText(PrefsKey, string.Join('\n', lines));
        Prefs.Flush();
    }
}
