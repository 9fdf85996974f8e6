namespace Quarnby;

public sealed class DrillingSiteSaveData
{
    public string? siteId;
    public int state; // DrillingSiteState
    public float scoutedOilPotential; // per minute
    public float progressTimer; // seconds of the survey or build that goes on
    public bool isProcessing;
    public int chosenPocketIndex = -1;
    public string? spawnedRigId; // of the rig that stands there
    public bool isScanning; // paid for, and given back after the load
}
