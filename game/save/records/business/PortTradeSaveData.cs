namespace Quarnby;

public sealed class PortTradeSaveData
{
    public int totalTrips; // counter of an earlier version, zeroed by the migration
    public int exportTrips;
    public int activeExportTypeInt = -1; // -1: none
    public int exportLoaded;
    public bool tankerBusy;
    public long tankerEndUnix;
    public int tankerPayout;
    public int tankerUnits;
    public int tankerGoodInt = -1; // -1: none
    public bool secondImportSlotUnlocked;
    public List<ImportSlotSaveData> importSlots = [];
    public List<ImportStockSaveData> importStock = [];
}
