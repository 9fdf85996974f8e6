namespace Quarnby;

public sealed class ContractsSaveData
{
    public int orders; // the orders currency
    public long totalOilSold;
    public string trackedContractId = "";
    public List<string> completedContractIds = [];
    public List<NpcContractSaveData> npcStates = [];
}
