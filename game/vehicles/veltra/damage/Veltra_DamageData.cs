/*
 * Writes a vehicle's damage as JSON text under a key made from its save name, and reads it back.
 * Saving asks the damage component for a record; loading parses the text and lets the component
 * accept or refuse it. A vehicle without that component is logged and skipped.
 */
using System.Text.Json;

namespace Quarnby;

/// <summary>Keeps a vehicle's <see cref="Veltra_Damage"/> among the preferences, vertex by vertex.</summary>
public static class Veltra_DamageData
{
    /// <summary>
    /// The serializer skips public fields unless told otherwise. Reading needs the same naming as
    /// writing: an array that isn't found arrives as null, which TryRestore refuses.
    /// </summary>
    private static readonly JsonSerializerOptions Format = new()
    {
        IncludeFields = true,
        IgnoreReadOnlyProperties = true,
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
    };

    /// <summary>
    /// "taxi" gives "taxi_DamageData"; vehicles with the same save name overwrite each other's
    /// damage.
    /// </summary>
    public static string KeyOf(string saveName) => saveName + "_DamageData";

    public static void SaveDamage(Veltra_CarController vehicle, string saveName)
    {
        if (DamageOf(vehicle) is not { } damage)
            return;
        Prefs.SetText(KeyOf(saveName), JsonSerializer.Serialize(damage.Record(), Format));
        Log.Info($"Damage Saved For {vehicle.Node.Root.Name}");
    }

    public static void LoadDamage(Veltra_CarController vehicle, string saveName)
    {
        if (DamageOf(vehicle) is not { } damage)
            return;
        // Unreadable text and damage that doesn't fit end in the same error.
        if (Read(saveName) is { } data && damage.TryRestore(data))
            Log.Info($"Damage data loaded on vehicle named: {vehicle.Node.Name}");
        else
            Log.Error($"Damage data couldn't found on the vehicle named: {vehicle.Node.Name}!");
    }

    private static Veltra_Damage? DamageOf(Veltra_CarController vehicle)
    {
        if (vehicle.Damage is null)
            Log.Error($"Damage component couldn't found on the vehicle named: {vehicle.Node.Name}!");
        return vehicle.Damage;
    }

    private static Veltra_Damage.DamageData? Read(string saveName)
    {
        try
        {
            return JsonSerializer.Deserialize<Veltra_Damage.DamageData>(Prefs.GetText(KeyOf(saveName)), Format);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
