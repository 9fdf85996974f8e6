namespace Quarnby;

/// <summary>Lets the player pick up a barrel that lies in the world.</summary>
public sealed class BarrelInteractable : Interactable
{
    private const int PickupExp = 5;

    public static Signal<OilBarrel> OnPickedUp { get; } = new();

    private OilBarrel? _barrel;

    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.TakeBarrel);
    public override InteractionSlot Slot => InteractionSlot.Item;
    public override bool IsAvailable => !LocalHandsBusy;

    protected override void Created() => _barrel = Get<OilBarrel>();

    public override void Interact(PlayerInteraction player)
    {
        if (_barrel.Live is not { } barrel || player.Live is null)
        {
            Log.Warning($"[BarrelInteractable] Interact failed: barrel={_barrel}, player={player}", this);
            return;
        }
        if (PlayerInteraction.FindCarry(player.Node) is not { } carry)
        {
            Log.Warning("[BarrelInteractable] PlayerCarry не найден на игроке (GetComponent/InParent/InChildren).", this);
            return;
        }
        if (carry.HasCargo)
            return;
        if (!carry.TryPickUpBarrel(barrel))
        {
            Log.Warning("[BarrelInteractable] TryPickUpBarrel вернул false. Проверь carrySocket в Inspector.", this);
            return;
        }
        barrel.EarnHaulExp(HaulExpStage.Pickup, PickupExp);
        OnPickedUp.Raise(barrel);
    }
}
