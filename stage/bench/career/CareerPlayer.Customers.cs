/*
 * Picks a customer whose offer can be filled and carries one contract through to its end. CanFill
 * decides what counts as fillable, and both the choice of customer and the choice of offer rest on
 * it. ServeCustomer accepts the offer, then loads with LoadFor and hands over in turns until the
 * contract is no longer active.
 */
namespace Quarnby.Bench;

// The customers. Each new one gets a load of crude, and later whatever they want that is in stock.
internal partial class CareerPlayer
{
    protected static ContractManager Contracts => ContractManager.Instance!;

    private static bool CanServe(ContractManager.NpcRuntime customer) => customer.IsIdle && customer.Offers.Exists(CanFill);

    /// <summary>His materials are for buildings and upgrades.</summary>
    private static bool CanFill(ContractData offer) =>
        offer.requirements.All(static needed =>
            needed.resourceType == ResourceType.Oil
            || (!Sources.ContainsKey(needed.resourceType) && Warehouse.GetAmount(needed.resourceType) >= needed.amount)
        );

    private static ContractManager.NpcRuntime? NewCustomer() =>
        Contracts.Npcs.FirstOrDefault(static customer => customer.CompletedCount == 0 && CanServe(customer));

    private void ServeAnyCustomer()
    {
        // Waits only for the first customer's cooldown. If there is still nobody to serve, the
        // null is caught at the start of ServeCustomer.
        if (!Contracts.Npcs.Any(CanServe))
            LetPass(Contracts.Npcs[0].CooldownRemainingSeconds);
        ServeCustomer(Contracts.Npcs.FirstOrDefault(CanServe));
    }

    /// <summary>What is in stock goes first, else his smallest order of crude.</summary>
    private void ServeCustomer(ContractManager.NpcRuntime? customer)
    {
        Must(customer is not null, "find an order that he can fill");
        var (id, trust) = (customer!.Data.npcId, customer.CompletedCount == 0 ? 0 : customer.TrustLevel);
        // False sorts before true, so a mixed order of 40 units goes before one of 10 units of
        // crude alone. Among equals the fewest units win.
        var offer = customer.Offers.Where(CanFill).MinBy(static one => (ContractManager.IsOilOnly(one), one.TotalRequiredUnits))!;
        var place = ContractNPC.FindByNpcId(id)!.Node;
        DriveUpTo(place);
        Must(Contracts.TryAcceptOffer(id, offer.contractId, out var refusal), "take a contract", refusal);
        while (Contracts.GetNpc(id) is { HasActiveContract: true, Active: { } contract })
        {
            LoadFor(contract);
            DriveUpTo(place);
            Must(Contracts.TryTurnIn(id, out refusal), "hand over the load", refusal);
        }
        if (Bed.CurrentCount > 0)
            Unload();
        CloseWindows();
        diary.Count("contracts");
        // A new customer starts with a trust of 0 here, so his first contract is rewarded even if
        // his level stays the same.
        if (Contracts.GetNpc(id)!.TrustLevel > trust || trust == 0)
            diary.Reward();
    }

    private void LoadFor(ContractRuntime contract)
    {
        for (var i = 0; i < contract.RequirementCount && Bed.HasFreeSlot; i++)
        {
            var (good, missing) = (contract.GetRequirementType(i), contract.GetRemaining(i));
            if (good == ResourceType.Oil)
                LoadCrude(missing);
            else if (missing > 0)
                LoadFromStock(good, (int)MathF.Ceiling((float)missing / CargoPackCatalog.Instance.UnitsPerPack(good)));
        }
    }
}
