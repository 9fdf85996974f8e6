namespace Quarnby;

/// <summary>Lets the player pick up a canister that lies in the world.</summary>
public sealed class FuelCanisterInteractable : Interactable
{
    private const int PickupExp = 5;

    private FuelCanister? _canister;

    public override string PromptText => Loc.GetOr("trunk_take_canister", "Взять канистру");
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.TakeCanister);
    public override InteractionSlot Slot => InteractionSlot.Item;
    public override bool IsAvailable => !LocalHandsBusy;

    protected override void Created() => _canister = Get<FuelCanister>();

    public override void Interact(PlayerInteraction player)
    {
        if (_canister.Live is not { } canister || player.Live is null)
            return;
        if (PlayerInteraction.FindCarry(player.Node) is not { } carry)
        {
            Log.Warning("[FuelCanisterInteractable] PlayerCarry не найден на игроке (GetComponent/InParent/InChildren).", this);
            return;
        }
        if (carry.HasCargo || !carry.TryPickUpCanister(canister))
            return;
        canister.EarnHaulExp(HaulExpStage.Pickup, PickupExp);
    }
}
