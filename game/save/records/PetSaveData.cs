namespace Quarnby;

public sealed class PetSaveData
{
    public List<string> ownedPetIds = [];
    public string petName = "";
    public string activePetId = ""; // the first pet granted becomes active
    public long nextTreasureUnix;
    public bool petHidden;
}
