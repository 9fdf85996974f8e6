/*
 * Carries out haul steps by hand for as long as a small budget of steps lasts. GoOnFoot leaves the
 * truck away from the first rig and fills _stepsOnFoot; CarriesByHand then spends one per call on
 * picking up or handing over. Once it returns false the budget is zero and the hands are emptied,
 * and the step is left to a vehicle.
 */
namespace Quarnby.Bench;

// Barrels carried by hand, with no vehicle near.
internal sealed partial class Follower
{
    private const int StepsOnFoot = 6;

    /// <summary>Metres around a place in which he finds where to put down what he carries.</summary>
    private const float Reach = 25;

    private int _stepsOnFoot;

    private void GoOnFoot()
    {
        // A truck within SamePlace of the rig would be at hand, so it is taken to the warehouse
        // first.
        if (IsSamePlace(Rigs[0].Node, Truck))
            DriveToWarehouse();
        WalkTo(Rigs[0].Node.Position + (Rigs[0].Node.Forward * Reach));
        _stepsOnFoot = StepsOnFoot;
    }

    /// <summary>False where only a vehicle will do, to which he goes back.</summary>
    private bool CarriesByHand(HaulStep step, string? customer)
    {
        // The count drops here even with empty hands. Starting from 6, pick-ups and deliveries in
        // turn make three barrels; the sixth call leaves 0, so it can still hand over but no
        // longer pick up.
        if (_stepsOnFoot-- > 0 && Hands.HasCargo && IsAboard(step))
        {
            HandOver(step, customer);
            return true;
        }
        if (_stepsOnFoot > 0 && !Hands.HasCargo && step is { What: HaulStep.Kind.Fetch, From: HaulPlace.Rig, Target: { } place })
        {
            PickUpBarrel(place.Get<OilRigController>()!);
            return true;
        }
        _stepsOnFoot = 0;
        EmptyHands();
        return false;
    }

    private void EmptyHands()
    {
        if (Hands.HasCargo && LocalPlayerRig.GetLastCarCargo() is { HasFreeSlot: true })
            PutOnTruck();
        else
            Hands.DropCargoNearby();
    }

    private void PickUpBarrel(OilRigController rig)
    {
        WalkTo(rig.Node.Position + (rig.Node.Forward * Reach));
        WaitForBarrel(rig);
        TakeBarrel(rig);
        Must(Hands.HasCargo, "pick up a barrel");
    }

    private void HandOver(HaulStep step, string? customer)
    {
        var place = step.Target!.Position;
        WalkTo(place);
        Wait(Glance);
        if (step.To == HaulPlace.Customer)
            Contracts.TryTurnIn(ContractNPC.FindByNpcId(customer)!.NpcId, out _);
        else if (step.To == HaulPlace.Trader)
            ResourceTraderManager.Instance!.TryDepositBarrels(out _, out _);
        else if (
            Scenes
                .FindAll<Interactable>(fits: one => one is { Slot: InteractionSlot.Item, IsAvailable: true, FocusPriority: >= 0 })
                .Where(one => Maths.FlatDistance(one.Node.Position, place) < Reach)
                .MinBy(one => Maths.FlatDistance(one.Node.Position, place)) is
            { } point
        )
        {
            WalkTo(point.Node.Position);
            Use(point);
        }
        // Refusals above are discarded, and finding no point within Reach does nothing; empty
        // hands are the one proof of success.
        Must(!Hands.HasCargo, $"hand over at {step.To} what he carries");
    }
}
