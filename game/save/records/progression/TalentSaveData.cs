namespace Quarnby;

public sealed class TalentSaveData : KeptRecord
{
    public int activeSet;
    public TalentSetSaveData set0 = new();
    public TalentSetSaveData set1 = new();
    public bool secondSetOwned;
    public long lastSetSwitchUnix;
    public int freeRespecs = 1;
    public int respecCount;
    public int catalogVersion;
    public long lastBlastUnix;
    public long mineCrewLastUnix; // up to when the crew was paid out; 0 while it doesn't work
    public long woodCrewLastUnix;
    public int mineCrewBatch; // packs since the last order was spent
    public int woodCrewBatch;
}
