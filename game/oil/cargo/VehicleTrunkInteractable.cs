/*
 * Works out what the two buttons at a vehicle's back do, afresh at each read: nothing is stored,
 * so caption, icon and action follow the hands and cargo of that moment. Primary and Secondary
 * each choose one Offer, and TextOf, IconOf and Act turn that Offer into a caption, an icon and a
 * call on the barrel or fuel cargo. The cargo components move the goods; this class only picks the
 * call. A new Offer needs a case in all three switches, or it falls to their defaults: the
 * empty-trunk text, the blocked icon and no action.
 */
namespace Quarnby;

/// <summary>
/// The back of a vehicle, where the player loads and unloads by hand. What it offers follows from what the hands hold and
/// what the vehicle carries; the second button takes the other kind of goods.
/// </summary>
public sealed class VehicleTrunkInteractable : Interactable, IMultiInteractable
{
    public VehicleCargo? barrelCargo;
    public VehicleFuelCargo? fuelCargo;

    /// <summary>None: the player at this machine.</summary>
    public PlayerInteraction? playerInteractionOverride;

    /// <summary>
    /// These are keys for Loc.Get, not the shown texts. The two pack texts also receive the name of
    /// the resource as an argument.
    /// </summary>
    public string textLoadBarrel = "trunk_load_barrel";
    public string textLoadCanister = "trunk_load_canister";
    public string textTakeBarrel = "trunk_take_barrel";
    public string textTakeCanister = "trunk_take_canister";
    public string textEmptyTrunk = "trunk_empty";
    public string textFullForBarrels = "trunk_full_barrels";
    public string textFullForCanisters = "trunk_full_canisters";
    public string textLoadPack = "trunk_load_pack";
    public string textTakePack = "trunk_take_pack";

    /// <summary>
    /// Loading and its lack of room are separate values because caption, icon and rank differ,
    /// although Act sends both to the same call.
    /// </summary>
    private enum Offer
    {
        Nothing,
        TakeBarrel,
        TakePack,
        TakeCanister,
        LoadBarrel,
        NoRoomForBarrel,
        LoadPack,
        NoRoomForPack,
        LoadCanister,
        NoRoomForCanister,
        HandsBusy,
    }

    public override string PromptText => PrimaryPromptText;
    public override InteractionIcon PromptIcon => PrimaryPromptIcon;
    /// <summary>
    /// Loaded hands are enough even when nothing fits, so that the player gets to see why.
    /// </summary>
    public override bool IsAvailable => Hands is { HasCargo: true } || HasOil || HasPacks || HasCanisters;
    public override InteractionSlot Slot => InteractionSlot.Item;
    /// <summary>
    /// A blocked prompt ranks at -50, so an area's offer of priority 0 takes the main button from
    /// it; at 0 the object would win that draw.
    /// </summary>
    public override int FocusPriority => PrimaryPromptIcon == InteractionIcon.Blocked ? HintPriority : 0;

    public string PrimaryPromptText => TextOf(Primary);
    public InteractionIcon PrimaryPromptIcon => IconOf(Primary);
    public bool HasSecondaryAction => Secondary != Offer.Nothing;
    public string SecondaryPromptText => HasSecondaryAction ? TextOf(Secondary) : "";
    public InteractionIcon SecondaryPromptIcon => HasSecondaryAction ? IconOf(Secondary) : InteractionIcon.Default;

    private PlayerCarry? Hands => (playerInteractionOverride.Live ?? PlayerInteraction.Local)?.Carry;
    private bool HasOil => barrelCargo.Live is { HasOilBarrels: true };
    private bool HasPacks => barrelCargo.Live is { HasNonOilPacks: true };
    private bool HasCanisters => fuelCargo.Live is { HasAnyCanisters: true };
    /// <summary>
    /// Barrels and packs share these slots, which is why they also share one text for a full trunk.
    /// </summary>
    private bool HasPackRoom => barrelCargo.Live is { HasFreeSlot: true };
    private bool HasCanisterRoom => fuelCargo.Live is { HasFreeSlot: true };

    /// <summary>
    /// The order of the cases matters: HasCargo comes after the three known kinds and catches
    /// whatever else is carried. Missing hands count as empty. Empty hands take oil barrels first,
    /// then packs, then canisters; with all three aboard this gives TakeBarrel and Secondary gives
    /// TakeCanister, so packs come up once the oil is gone.
    /// </summary>
    private Offer Primary =>
        Hands switch
        {
            { HasBarrel: true } => HasPackRoom ? Offer.LoadBarrel : Offer.NoRoomForBarrel,
            { HasCanister: true } => HasCanisterRoom ? Offer.LoadCanister : Offer.NoRoomForCanister,
            { HasPack: true } => HasPackRoom ? Offer.LoadPack : Offer.NoRoomForPack,
            { HasCargo: true } => Offer.HandsBusy,
            _ => HasOil ? Offer.TakeBarrel
            : HasPacks ? Offer.TakePack
            : HasCanisters ? Offer.TakeCanister
            : Offer.Nothing,
        };

    /// <summary>With empty hands: what the first button doesn't take.</summary>
    private Offer Secondary =>
        Hands is { HasCargo: true } ? Offer.Nothing
        : HasCanisters && (HasOil || HasPacks) ? Offer.TakeCanister
        : HasOil && HasPacks ? Offer.TakePack
        : Offer.Nothing;

    public override void Interact(PlayerInteraction player) => PrimaryInteract(player);

    /// <summary>
    /// The offer is chosen anew at the press, so it can differ from the caption drawn earlier if
    /// the cargo has changed since.
    /// </summary>
    public void PrimaryInteract(PlayerInteraction player) => Act(Primary);

    public void SecondaryInteract(PlayerInteraction player) => Act(Secondary);

    private void Act(Offer offer)
    {
        if (Hands is not { } hands)
            return;
        // A switch expression has to yield a value, hence the discard. When the cargo component is
        // missing the call is skipped and nothing moves.
        _ = offer switch
        {
            Offer.TakeBarrel => barrelCargo.Live?.TryTakeBarrelToHands(hands),
            Offer.TakePack => barrelCargo.Live?.TryTakeNonOilPackToHands(hands),
            Offer.TakeCanister => fuelCargo.Live?.TryTakeCanisterToHands(hands),
            // Without room they say so by their sound.
            Offer.LoadBarrel or Offer.NoRoomForBarrel => barrelCargo.Live?.TryLoadBarrelFromHands(hands),
            Offer.LoadPack or Offer.NoRoomForPack => barrelCargo.Live?.TryLoadPackFromHands(hands),
            Offer.LoadCanister or Offer.NoRoomForCanister => fuelCargo.Live?.TryLoadCanisterFromHands(hands),
            _ => false,
        };
    }

    /// <summary>
    /// For taking, the pack's name comes from a peek at the last non-oil pack, and for loading from
    /// the pack in the hands. Oil only fills in when neither can be read.
    /// </summary>
    private string TextOf(Offer offer) =>
        offer switch
        {
            Offer.TakeBarrel => Loc.Get(textTakeBarrel),
            Offer.TakePack => Loc.Get(
                textTakePack,
                ResourceWarehouse.NameOf(
                    barrelCargo.Live is { } cargo && cargo.TryPeekLastNonOilPack(out var type) ? type : ResourceType.Oil
                )
            ),
            Offer.TakeCanister => Loc.Get(textTakeCanister),
            Offer.LoadBarrel => Loc.Get(textLoadBarrel),
            Offer.LoadPack => Loc.Get(textLoadPack, ResourceWarehouse.NameOf(Hands?.CarriedPack?.CargoType ?? ResourceType.Oil)),
            Offer.LoadCanister => Loc.Get(textLoadCanister),
            Offer.NoRoomForBarrel or Offer.NoRoomForPack => Loc.Get(textFullForBarrels),
            Offer.NoRoomForCanister => Loc.Get(textFullForCanisters),
            Offer.HandsBusy => Loc.Get("trunk_hands_busy"),
            _ => Loc.Get(textEmptyTrunk),
        };

    /// <summary>
    /// Lack of room, busy hands and nothing to offer all end in Blocked, and FocusPriority reads
    /// that icon to rank the prompt as a hint.
    /// </summary>
    private static InteractionIcon IconOf(Offer offer) =>
        offer switch
        {
            Offer.TakeBarrel => InteractionIcon.TakeBarrel,
            Offer.TakePack => InteractionIcon.TakePack,
            Offer.TakeCanister => InteractionIcon.TakeCanister,
            Offer.LoadBarrel => InteractionIcon.PutBarrel,
            Offer.LoadPack => InteractionIcon.PutPack,
            Offer.LoadCanister => InteractionIcon.PutCanister,
            _ => InteractionIcon.Blocked,
        };
}
