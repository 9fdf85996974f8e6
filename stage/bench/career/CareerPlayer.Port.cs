namespace Quarnby.Bench;

// The two piers and the customs booth.
internal partial class CareerPlayer
{
    protected static PortTradeManager Port => PortTradeManager.Instance!;

    private void ExportCrude()
    {
        LoadShip();
        LetPass(Port.TankerRemainingSeconds);
    }

    /// <summary>It pays more than the terminal, and its voyages open further goods.</summary>
    private void LoadShip()
    {
        var pier = Scenes.Find<PortExportIntakeZone>()!;
        while (Port.FindExport(ResourceType.Oil)!.batchUnits - Port.ExportLoaded is > 0 and var missing)
        {
            LoadCrude(missing);
            UnloadIn(pier, pier.OnUnloadClicked);
        }
        Must(Port.TrySendTanker(out var refusal), "send the ship", refusal);
        diary.Count("voyages");
    }

    private void Import(string goodId)
    {
        while (!Contracts.HasOrders(Port.GetImportOrderCost(Port.FindImport(goodId))))
            ServeAnyCustomer();
        Must(Port.TryOrderImport(Port.FindImport(goodId), out var refusal), $"import {goodId}", refusal);
        LetPass(Port.FindImport(goodId)!.DeliverySeconds);
    }

    private void LoadImport(string goodId)
    {
        var pier = Scenes.Find<PortImportLoadingZone>()!;
        DriveInto(pier);
        pier.OnLoadClicked(Port.FindImport(goodId));
        WaitFor(() => !Bed.HasFreeSlot || Port.GetImportLoadLimit(Port.FindImport(goodId), Bed) < 1, 10, $"the pier loads {goodId}");
    }

    private void OpenContainer()
    {
        EarnUntil(static () => Loot.GetContainerCount(Loot.DefaultContainer) > 0);
        DriveUpTo(Scenes.Find<LootPortTerminal>()!.Node);
        OpenContainers(1);
    }
}
