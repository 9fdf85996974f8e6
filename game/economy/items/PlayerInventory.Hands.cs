/*
 * Moves units between the slots, the player's hands and the ground. Holding and dropping both copy
 * a pickup prefab through Make, and take units from the slot only after the copy exists and, for
 * the hands, was accepted. Stowing goes the other way: room is checked, the held thing is
 * destroyed and one unit is added to the bag. Refusals leave the slots as they were; some show a
 * toast, others log a warning through Refuse.
 */
namespace Quarnby;

// Out of the bag: into the hands, back again, or onto the ground.
public sealed partial class PlayerInventory
{
    private const float DropWallClearance = 0.3f,
        DropTossForward = 1.2f,
        DropTossUp = 1,
        DropTossSpin = 2.5f,
        LeastLookHeight = 0.6f;

    /// <summary>For items without a pickup of their own.</summary>
    public ItemPickup? defaultPickupPrefab;
    public float dropForwardDistance = 1.5f;
    public float dropHeightOffset = 0.5f;

    private PlayerCarry? _playerCarry;

    public Signal OnHeldItemChanged { get; } = new();

    public ItemData? HeldItem => Hands?.CarriedItem?.Item;

    /// <summary>
    /// Keeps the found carry while it is live and searches again after that, so a replaced player
    /// object is picked up.
    /// </summary>
    private PlayerCarry? Hands => _playerCarry = _playerCarry.Live ?? PlayerInteraction.FindLocalCarry();

    public bool TryHoldFromSlot(int index)
    {
        // TryPutInHands stands last because it creates the object; the checks before it can refuse
        // without leaving one behind.
        if (SlotAt(index).item is not { canHold: true } item || RefusesInVehicle() || !TryPutInHands(item))
            return false;
        RemoveFromSlot(index, 1);
        OnHeldItemChanged.Raise();
        SaveSoon();
        return true;
    }

    public bool TryStowHeldItem()
    {
        if (HeldItem is not { } item)
            return false;
        // Checked before the hands are emptied, since EmptyHands destroys the thing and a failed
        // AddItem would then lose it.
        if (!CanAdd(item, 1))
        {
            HudHintToastUI.Instance?.Show(FullText);
            OnInventoryFull.Raise();
            return false;
        }
        EmptyHands();
        AddItem(item, 1);
        OnHeldItemChanged.Raise();
        SaveSoon();
        return true;
    }

    public bool TryDropFromSlot(int index, int amount)
    {
        if (amount < 1 || SlotAt(index) is not { item: { canDrop: true } item, count: var count } || RefusesInVehicle())
            return false;
        if (ApartmentInteriorLoader.RefusesPuttingDown())
            return false;
        if (PickupOf(item) is not { } template)
            return Refuse($"Нет префаба для дропа {item.itemId}: задай ItemData.worldPrefab или defaultPickupPrefab");
        if (LocalPlayerRig.PlayerTransform is not { } player)
            return Refuse("Игрок (тег Player) не найден — дроп невозможен");
        var turn = Maths.Then(Maths.LookRotation(player.Forward), Maths.Yaw(Chance.Range(0f, 360)));
        // Asking for 8 from a stack of 5 makes a pickup of 5, and RemoveFromSlot below cuts the
        // amount the same way.
        var pickup = Make(template, item, Math.Min(amount, count), LandingPoint(player), turn);
        // Without a body that physics moves, the thing gets no toss and stays where it was placed.
        if (pickup.Get<Body>() is { IsKinematic: false } body)
        {
            body.Velocity = (player.Forward * DropTossForward) + (Vector3.UnitY * DropTossUp);
            body.AngularVelocity = Chance.InBall() * DropTossSpin;
        }
        RemoveFromSlot(index, amount);
        return true;
    }

    private bool TryPutInHands(ItemData item)
    {
        if (Hands is not { } hands)
            return Refuse("PlayerCarry не найден на игроке — взять в руки нельзя");
        if (hands.HasCargo)
        {
            HudHintToastUI.Instance?.Show(Loc.GetOr("inv_hands_busy", "Руки заняты"));
            return false;
        }
        if (PickupOf(item) is not { } template)
            return Refuse($"Нет префаба для {item.itemId}: задай ItemData.worldPrefab или defaultPickupPrefab");
        // Ahead of the belt: the player would turn to what is beside him, and bend down to what is at his feet.
        var pickup = Make(template, item, 1, hands.Node.ToWorld(new(0, 1.2f, 0.3f)), hands.Node.Rotation);
        if (hands.TryPickUpItem(pickup))
            return true;
        // The refused copy must go, or it would lie in the world as an extra unit, since the slot
        // keeps its own.
        pickup.Node.Destroy();
        return Refuse($"PlayerCarry.TryPickUpItem вернул false для {item.itemId} (нет carrySocket?)");
    }

    private void EmptyHands() => Hands?.TakeCarriedItem()?.Node.Destroy();

    private ItemPickup? PickupOf(ItemData item) => item.worldPrefab ?? defaultPickupPrefab;

    private static ItemPickup Make(ItemPickup template, ItemData item, int count, Vector3 position, Quaternion rotation)
    {
        var pickup = template.Node.Copy(position: position, rotation: rotation).Get<ItemPickup>()!;
        pickup.Setup(item, count);
        return pickup;
    }

    /// <summary>
    /// Looks from at least 0.6 above the player's position toward the drop point, so that the thing
    /// doesn't land behind a wall. With the defaults the target is 1.5 ahead; a wall hit 1.0 ahead
    /// gives a point 0.7 ahead. A hit on the player's own node doesn't count.
    /// </summary>
    private Vector3 LandingPoint(Node player)
    {
        var from = player.Position + (Vector3.UnitY * MathF.Max(dropHeightOffset, LeastLookHeight));
        var target = player.Position + (player.Forward * dropForwardDistance) + (Vector3.UnitY * dropHeightOffset);
        var way = target - from;
        return Physics.Raycast(from, Vector3.Normalize(way), out var hit, way.Length()) && hit.Node != player && !hit.Node.IsBelow(player)
            ? hit.Point - (player.Forward * DropWallClearance)
            : target;
    }

    /// <summary>The thing would appear inside the vehicle.</summary>
    private static bool RefusesInVehicle()
    {
        if (PlayerConsumeAnimator.IsInVehicle)
            HudHintToastUI.Instance?.Show(PlayerConsumeAnimator.NotInVehicleText);
        return PlayerConsumeAnimator.IsInVehicle;
    }

    private bool Refuse(string why)
    {
        Log.Warning("[PlayerInventory] " + why, this);
        return false;
    }
}
