namespace Quarnby.Bench;

// The customers. Each new one gets a load of crude, and whoever wants some while he is short of orders.
internal sealed partial class CareerPlayer
{
    private static ContractManager Contracts => ContractManager.Instance!;

    private static bool WantsCrude(ContractManager.NpcRuntime customer) =>
        customer.IsIdle && customer.Offers.Exists(ContractManager.IsOilOnly);

    private static ContractManager.NpcRuntime? NewCustomer() =>
        Contracts.Npcs.FirstOrDefault(static customer => customer.CompletedCount == 0 && WantsCrude(customer));

    private void ServeAnyCustomer()
    {
        if (!Contracts.Npcs.Any(WantsCrude))
            LetPass(Contracts.Npcs[0].CooldownRemainingSeconds);
        ServeCustomer(Contracts.Npcs.FirstOrDefault(WantsCrude));
    }

    /// <summary>His smallest order.</summary>
    private void ServeCustomer(ContractManager.NpcRuntime? customer)
    {
        Must(customer is not null, "find an order of crude");
        var (id, trust) = (customer!.Data.npcId, customer.CompletedCount == 0 ? 0 : customer.TrustLevel);
        var offer = customer.Offers.Where(ContractManager.IsOilOnly).MinBy(static one => one.TotalRequiredUnits)!;
        var place = ContractNPC.FindByNpcId(id)!.Node;
        DriveUpTo(place);
        Must(Contracts.TryAcceptOffer(id, offer.contractId, out var refusal), "take a contract", refusal);
        while (Contracts.GetNpc(id) is { HasActiveContract: true, Active: { } contract })
        {
            LoadCrude(contract.RemainingTotal);
            DriveUpTo(place);
            Must(Contracts.TryTurnIn(id, out refusal), "hand over the crude", refusal);
        }
        CloseWindows();
        diary.Count("contracts");
        if (Contracts.GetNpc(id)!.TrustLevel > trust || trust == 0)
            diary.Reward();
    }
}
