/*
 * Finds breeds by id in a catalog loaded from resources; a missing catalog gives null and one
 * warning until Reset runs.
 */
namespace Quarnby;

/// <summary>All breeds.</summary>
public sealed class PetCatalog
{
    public const string ResourcesName = "PetCatalog";

    public PetData[] pets = [];

    private static bool s_hasWarned;

    public static PetCatalog? Instance => Resources.Load<PetCatalog>(ResourcesName) ?? Missing();

    public int Count => pets.Length;

    [AtStart(StartStage.Earliest)]
    private static void Reset() => s_hasWarned = false;

    /// <summary>
    /// Null for an empty or unknown id; of two breeds with the same id, the first is found.
    /// </summary>
    public PetData? GetById(string? petId) => string.IsNullOrEmpty(petId) ? null : Array.Find(pets, pet => pet.petId == petId);

    private static PetCatalog? Missing()
    {
        if (!s_hasWarned)
            Log.Warning($"[PetCatalog] There is no resource '{ResourcesName}'.");
        s_hasWarned = true;
        return null;
    }
}
