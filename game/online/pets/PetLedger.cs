namespace Quarnby;

/// <summary>The pets bought in the store on this device. They survive a new game.</summary>
public static class PetLedger
{
    private const string Key = "IapOwnedPets";

    private static readonly DeviceLedger Ledger = new(Key);

    public static void MarkOwned(string? petId) => Ledger.AddOnce(petId);

    // Asked every second of a player without a dog, so that case reads no list.
    public static bool IsOwned(string? petId) => Prefs.Has(Key) && Ledger.Contains(petId);

    public static void AppendTo(List<string>? target) => Ledger.AppendTo(target);
}
