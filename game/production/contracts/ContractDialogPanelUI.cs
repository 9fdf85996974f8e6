namespace Quarnby;

[Pending]
public sealed class ContractDialogPanelUI : WindowPanel<ContractDialogPanelUI>
{
    public void Open(ContractNPCData? npcData) { }
}
