namespace Quarnby;

/// <summary>Before a fuel station's shop: sells canisters to who comes on foot.</summary>
public sealed class CanisterRack : Interactable
{
    public override string PromptText => Loc.Get("canister_rack_buy");
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.Buy);
    public override bool IsAvailable => FtueGates.CanisterPurchaseAllowed;

    public override void Interact(PlayerInteraction player) => GasStationPanelUI.Instance?.Open(player);
}
