using Quarnby.Staging;

namespace Quarnby.Tests;

internal static class ContractPlay
{
    public const string Buyer = "npz_buyer";

    public static ContractManager Contracts => ContractManager.Instance!;
    public static ContractDialogPanelUI Board => ContractDialogPanelUI.Instance!;

    /// <summary>What the office does.</summary>
    public static void OpenContracts(this Stage stage)
    {
        SystemUnlockManager.Instance!.DebugUnlock(SystemUnlockManager.Contracts);
        stage.Run(1.1);
    }

    /// <summary>Every customer is unlocked; those named have their contract running, with so much of its first good delivered.</summary>
    public static void LoadRunning(params (string NpcId, string ContractId, int Delivered)[] running)
    {
        var record = Contracts.GetSaveData();
        foreach (var npc in record.npcStates)
        {
            var (_, contractId, delivered) = Array.Find(running, one => one.NpcId == npc.npcId);
            (npc.unlocked, npc.cooldownUntilUnix) = (true, 0);
            (npc.activeContractId, npc.deliveredUnits) = (contractId, [delivered]);
        }
        Contracts.LoadFromSave(record);
    }
}
