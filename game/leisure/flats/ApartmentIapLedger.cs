namespace Quarnby;

/// <summary>Whether the flat was bought in the store on this device.</summary>
public static class ApartmentIapLedger
{
    public const string PrefsKey = "ApartmentIapOwned";

    public static bool IsOwned => Prefs.GetInt(PrefsKey) == 1;

    public static void MarkOwned()
    {
        if (IsOwned)
            return;
        Prefs.Keep(PrefsKey, 1);
    }
}
