/*
 * Turns a vehicle's damage into one record and back. Save and Load go through Veltra_DamageData,
 * which takes the car's damage component and calls Record or TryRestore on it. Both do nothing
 * until Initialize has run.
 */
namespace Quarnby;

// Damage that is kept among the preferences.
public sealed partial class Veltra_Damage
{
    /// <param name="lightData">Which of <see cref="lights"/> are broken.</param>
    public sealed record DamageData(
        OriginalMeshVerts[] originalMeshData,
        OriginalMeshVerts[] damagedMeshData,
        OriginalWheelPos[] originalWheelData,
        OriginalWheelPos[] damagedWheelData,
        bool[] lightData
    );

    public void Save()
    {
        if (initialized && CarController is { } car)
            Veltra_DamageData.SaveDamage(car, saveName);
    }

    public void Load()
    {
        if (initialized && CarController is { } car)
            Veltra_DamageData.LoadDamage(car, saveName);
    }

    public void Delete() => Prefs.Delete(Veltra_DamageData.KeyOf(saveName));

    internal DamageData Record()
    {
        CheckMeshData();
        var broken = Array.ConvertAll(lights, static l => l.Live is { broken: true });
        return new(originalMeshData, damagedMeshData, originalWheelData, damagedWheelData, broken);
    }

    /// <summary>False for the damage of a vehicle that is built otherwise.</summary>
    internal bool TryRestore(DamageData data)
    {
        // The present arrays are the measure for the stored ones. All four are checked before the
        // first assignment, so a refusal takes over nothing.
        CheckMeshData();
        if (!Fits(data.originalMeshData) || !Fits(data.damagedMeshData) || !Fits(data.originalWheelData) || !Fits(data.damagedWheelData))
            return false;
        originalMeshData = data.originalMeshData;
        damagedMeshData = data.damagedMeshData;
        originalWheelData = data.originalWheelData;
        damagedWheelData = data.damagedWheelData;
        // Pairs end with the shorter list, so without lightData the lamps stay as they are.
        foreach (var (light, broken) in lights.Zip(data.lightData ?? []))
            light.Live?.broken = broken;
        // Clears repaired, without which Frame would ignore a later repairNow. ShowDamage then
        // ends the wait that this begins.
        MarkDamaged();
        ShowDamage(Veltra_SceneManager.multithreadingSupported);
        return true;
    }

    /// <summary>
    /// Compares vertex counts mesh by mesh, in order: stored 120, 80 doesn't fit 80, 120.
    /// </summary>
    private bool Fits(OriginalMeshVerts[]? meshes) =>
        meshes is not null
        && meshes.Select(static m => m.meshVerts?.Length).SequenceEqual(originalMeshData.Select(static m => m.meshVerts?.Length));

    private bool Fits(OriginalWheelPos[]? places) => places?.Length == originalWheelData.Length;
}
