namespace Quarnby;

public sealed class ContractsSaveData
{
    public int orders; // the orders currency
    public long totalOilSold;
    public string trackedContractId = "";
    public List<string> completedContractIds = []; // one for each time, up to a few
    public List<NpcContractSaveData> npcStates = [];
    public List<UnlistedCompletionsSaveData> unlistedCompletions = []; // the times beyond those
}
