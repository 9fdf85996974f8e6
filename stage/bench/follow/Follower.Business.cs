/*
 * Does what the card asks at the port, and takes on work from customers and the city. WorkAtPort
 * turns the state of the port's task into one deed, and leaves goods that must be moved first to
 * Carry. The other methods go to the place where they can, ask the manager there, and pass its
 * refusal on through Must, so that the exception tells why the game said no.
 */
using Quarnby.Staging;

namespace Quarnby.Bench;

// Customers, city and port.
internal sealed partial class Follower
{
    private void WorkAtPort(PortDeliveryTask.State work)
    {
        // Goods come before the stage: as long as there is a haul, the stage isn't looked at.
        if (work.haul.What != HaulStep.Kind.None)
        {
            Carry(work.haul);
            return;
        }
        // The arm for no orders has to stand before the general one for the same stage, or he
        // would order a ship where he first needs a contract.
        Action deed = work.stage switch
        {
            PortDeliveryTask.Stage.OrderNeeded when work.orderState == PortTradeManager.ImportOrderState.NoOrders => TakeContract,
            PortDeliveryTask.Stage.OrderNeeded => () => OrderShip(work.good!),
            PortDeliveryTask.Stage.WaitingDelivery => () => Wait(WorthWaitingFor),
            PortDeliveryTask.Stage.PickupAtPort => () => CollectAtPier(work.good!),
            PortDeliveryTask.Stage.ReturnToPort => () => Deliver(HaulPlace.ImportPier),
            PortDeliveryTask.Stage.ExportSend => SendShip,
            _ => throw new StageException($"Nothing tells what to do for {work.stage}."),
        };
        deed();
    }

    private void OrderShip(TradeGoodData good)
    {
        DriveToPin();
        // Arguments are evaluated from left to right, so the refusal is filled in before it is
        // passed as the last one.
        Must(Port.TryOrderImport(good, out var refusal), $"order {good.goodId}", refusal);
    }

    private void CollectAtPier(TradeGoodData good)
    {
        // The button returns nothing, so success shows only in the count. It is compared with the
        // count before, as the bed may have held goods already: 3 before and 3 after is a failure.
        var before = BedWithRoom(good.resourceType).CurrentCount;
        UseBay<PortImportLoadingZone>(pier => pier.OnLoadClicked(good));
        Must(Bed.CurrentCount > before, $"load {good.goodId}", Scenes.Find<PortImportLoadingZone>()!.statusText.Text);
    }

    private void SendShip()
    {
        DriveToPin();
        Must(Port.TrySendTanker(out var refusal), "send the ship", refusal);
    }

    /// <summary>From the customer at whom the pin is, if there is one.</summary>
    private void TakeContract()
    {
        var customers = Contracts.Npcs.Where(static one => one.HasOffer).ToList();
        Must(customers.Count > 0, "find a customer with an offer");
        // If none of those with an offer stands at the pin, any of them will do.
        var customer =
            customers.Find(static one => IsSamePlace(ContractNPC.FindByNpcId(one.Data.npcId)?.Node, Pin))
            ?? customers[_dice.Next(customers.Count)];
        // A customer without a figure in the scene is dealt with from where he is.
        if (ContractNPC.FindByNpcId(customer.Data.npcId) is { } figure)
            DriveUpTo(figure.Node, 5);
        var offer = customer.Offers[_dice.Next(customer.Offers.Count)];
        Must(Contracts.TryAcceptOffer(customer.Data.npcId, offer.contractId, out var refusal), "take a contract", refusal);
    }

    private void TakeCityOrder()
    {
        DriveUpTo(Scenes.Find<CityHallTerminal>()!.Node);
        // With no offers the index is still 0, and the city's own answer decides.
        Must(City.TryAcceptOffer(_dice.Next(Math.Max(1, City.Offers.Count)), out var refusal), "take the city's order", refusal);
    }
}
