namespace Quarnby;

[Pending]
public sealed class TrailerManager : Manager<TrailerManager>
{
    public List<TrailerData> trailerCatalog = [];

    /// <summary>The trailer that comes with a vehicle model, or none.</summary>
    public static string? GetBundledTrailerId(string vehicleModelId) => null;

    public void LoadFromSave(List<TrailerSaveData>? trailers) { }

    public List<TrailerSaveData> BuildSaveData() => [];
}
