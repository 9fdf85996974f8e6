namespace Quarnby;

/// <summary>A side of a trailer, where the player puts down what they carry. It takes it only while it is towed.</summary>
public sealed class TrailerLoadZone : Interactable
{
    public GameTrailer? trailer;

    public override InteractionSlot Slot => InteractionSlot.Item;
    public override bool IsAvailable => LocalHandsBusy;
    public override InteractionIcon PromptIcon => Cargo?.PromptIcon ?? InteractionIcon.Blocked;
    public override string PromptText => Cargo?.PromptText ?? Loc.GetOr("trailer_load_not_attached", "Прицепите к тягачу");

    public override int FocusPriority =>
        Cargo is { HasFreeSlot: true } && LocalCarry is { HasBarrel: true } or { HasPack: true } ? 0 : HintPriority;

    private VehicleCargo? Cargo => trailer.Live?.AttachedCargo;

    protected override void Created() => trailer ??= Node.GetInParents<GameTrailer>();

    public override void Interact(PlayerInteraction player) => Cargo?.Interact(player);
}
