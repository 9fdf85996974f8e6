namespace Quarnby;

/// <summary>Lets the player pick up a pack that lies in the world.</summary>
public sealed class HarvestPackInteractable : Interactable
{
    private const int PickupExp = 3;

    public static event Action<CargoPack>? OnPackPickedUp;

    private CargoPack? _pack;
    private HarvestZoneController? _sourceZone;
    private string? _promptCache;

    /// <summary>Whether the first time in the hands pays experience.</summary>
    public bool GrantsExp { get; set; } = true;

    public bool IsOnGround => IsActiveAndEnabled && _pack.Live is { IsLoaded: false };

    public override string PromptText =>
        _pack.Live is not { } pack
            ? Loc.Get("harvest_pack_take_prompt")
            : _promptCache ??= Loc.GetOr(
                "harvest_pack_take_prompt",
                "Взять: {0}",
                ResourceWarehouse.Instance?.GetDisplayName(pack.CargoType) ?? pack.CargoType.ToString()
            );

    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.TakePack);
    public override InteractionSlot Slot => InteractionSlot.Item;
    public override bool IsAvailable => _pack.Live is { IsLoaded: false } && !LocalHandsBusy;

    [AtStart(StartStage.Earliest)]
    private static void Reset() => OnPackPickedUp = null;

    protected override void Created() => _pack = Get<CargoPack>();

    /// <summary>The zone that made the pack, and makes another when it is gone.</summary>
    public void SetSourceZone(HarvestZoneController? zone) => _sourceZone = zone;

    public override void Interact(PlayerInteraction player)
    {
        if (_pack.Live is not { IsLoaded: false } pack || player.Live is null)
            return;
        if (PlayerInteraction.FindCarry(player.Node) is not { } carry)
        {
            Log.Warning("[HarvestPackInteractable] На игроке нет PlayerCarry — подбор невозможен.", this);
            return;
        }
        if (!carry.TryPickUpPack(pack))
            return;
        ReleaseFromGround();
        if (GrantsExp && pack.TryClaimHaulExp(HaulExpStage.Pickup))
            PlayerLevelSystem.Instance?.AddExp(PickupExp, pack.CargoType);
    }

    /// <summary>For a pack that leaves its place in another way.</summary>
    public void ReleaseFromGround()
    {
        if (_pack.Live is { } pack)
            OnPackPickedUp.Raise(pack);
        _sourceZone.Live?.NotifyPackRemoved();
        _sourceZone = null;
    }
}
