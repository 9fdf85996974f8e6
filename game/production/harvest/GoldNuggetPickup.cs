/*
 * Turns a nugget on the ground and pays for it when the player picks it up. Interact pays through
 * GrantReward, tells the source zone and destroys the node. GrantReward is static and needs no
 * nugget, so the zone also calls it to pay for one that could not be laid.
 */
namespace Quarnby;

/// <summary>A nugget that turns on the ground until it is picked up for gems.</summary>
public sealed class GoldNuggetPickup : Interactable
{
    private const int PickupExp = 10;

    public string pickupPromptKey = "gold_nugget_prompt";
    public float spinDegreesPerSecond = 60;

    /// <summary>With the gems that it paid.</summary>
    public static Signal<int> OnCollected { get; } = new();

    public override string PromptText => Loc.GetOr(pickupPromptKey, "Подобрать самородок");
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.TakePack);
    public override InteractionSlot Slot => InteractionSlot.Item;
    public override bool IsAvailable => !_collected;

    private HarvestZoneController? _sourceZone;
    private int _gems = 1;
    private bool _collected;

    protected override void Frame() => Node.Rotation = Maths.Then(Node.Rotation, Maths.Yaw(spinDegreesPerSecond * Time.Delta));

    public void Setup(HarvestZoneController? zone, int gems) => (_sourceZone, _gems) = (zone, Math.Max(1, gems));

    public override void Interact(PlayerInteraction player)
    {
        if (_collected)
            return;
        // Set before the zone is told: it makes IsAvailable false, by which NotifyNuggetCollected
        // knows that this nugget must leave its list.
        _collected = true;
        GrantReward(_gems, Node.Position);
        _sourceZone.Live?.NotifyNuggetCollected();
        Node.Destroy();
    }

    public static void GrantReward(int gems, Vector3 position)
    {
        // Repeats the minimum of Setup, because the zone calls this without a nugget.
        gems = Math.Max(1, gems);
        PlayerWallet.Instance?.AddGems(gems);
        PlayerLevelSystem.Instance?.AddExp(PickupExp, ProfessionType.Mine);
        GameSfx.Play3D("gold_nugget", position, 1, 4, 30);
        HudHintToastUI.Instance?.Show(Loc.GetOr("gold_nugget_toast", "Золотой самородок! Слитки: +{0}", gems));
        OnCollected.Raise(gems);
    }
}
