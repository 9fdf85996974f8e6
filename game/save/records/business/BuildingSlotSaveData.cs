namespace Quarnby;

public sealed class BuildingSlotSaveData
{
    public string slotId = "";
    public BuildingState state;
    public BuildingType buildingType;
    public float constructionProgress;

    /// <summary>In game minutes, counted from the day before the first.</summary>
    public float constructionStartTime;
}
