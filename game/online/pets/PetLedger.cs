namespace Quarnby;

/// <summary>The pets bought in the store on this device. They survive a new game.</summary>
public static class PetLedger
{
    private const string Key = "IapOwnedPets";

    private static string[] Ids => Prefs.GetText(Key).Split(',', StringSplitOptions.RemoveEmptyEntries);

    public static void MarkOwned(string? petId)
    {
        if (string.IsNullOrEmpty(petId) || IsOwned(petId))
            return;
        Prefs.SetText(Key, string.Join(',', [.. Ids, petId]));
        Prefs.Flush();
    }

    public static bool IsOwned(string? petId) => Array.IndexOf(Ids, petId) >= 0;

    public static void AppendTo(List<string>? target)
    {
        foreach (var id in Ids)
            if (target?.Contains(id) == false)
                target.Add(id);
    }
}
