namespace Quarnby;

/// <summary>Lets the player pick up a pack that lies in the world.</summary>
public sealed class HarvestPackInteractable : TellingPoint<ResourceType?>
{
    private const int PickupExp = 3;

    public static Signal<CargoPack> OnPackPickedUp { get; } = new();

    private CargoPack? _pack;

    /// <summary>Whether the first time in the hands pays experience.</summary>
    public bool GrantsExp { get; set; } = true;

    /// <summary>The zone that made it, until it first leaves the ground.</summary>
    public HarvestZoneController? SourceZone { get; private set; }

    public bool IsSavedByZone => SourceZone.Live?.Saves(this) ?? false;
    public bool IsOnGround => IsActiveAndEnabled && _pack.Live is { IsLoaded: false };

    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.TakePack);
    public override InteractionSlot Slot => InteractionSlot.Item;
    public override bool IsAvailable => _pack.Live is { IsLoaded: false } && !LocalHandsBusy;

    protected override ResourceType? Shown => _pack.Live?.CargoType;

    protected override void Created() => _pack = Get<CargoPack>();

    protected override string BuildPrompt(ResourceType? shown) =>
        Loc.GetOr("harvest_pack_take_prompt", "Взять: {0}", shown is { } type ? ResourceWarehouse.NameOf(type) : "");

    public void SetSourceZone(HarvestZoneController? zone) => SourceZone = zone;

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
        if (GrantsExp)
            pack.EarnHaulExp(HaulExpStage.Pickup, PickupExp);
    }

    /// <summary>For a pack that leaves its place in another way.</summary>
    public void ReleaseFromGround()
    {
        if (_pack.Live is { } pack)
            OnPackPickedUp.Raise(pack);
        SourceZone.Live?.NotifyPackRemoved();
        SourceZone = null;
    }
}
