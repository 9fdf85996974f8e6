namespace Quarnby;

public sealed class ProfessionSaveData : KeptRecord
{
    public int[] exp = [0, 0, 0, 0]; // totals in the order of ProfessionType
    public bool seeded;
    public bool levelMerged;
    public int lastActive; // ProfessionType
}
