namespace Quarnby;

/// <summary>The pets bought in the store on this device. They survive a new game.</summary>
public static class PetLedger
{
    private static readonly DeviceLedger Pets = new("IapOwnedPets");

    public static void MarkOwned(string? petId) => Pets.AddOnce(petId);

    public static bool IsOwned(string? petId) => Pets.Contains(petId);

    public static void AppendTo(List<string>? target) => Pets.AppendTo(target);
}
