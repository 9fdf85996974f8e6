namespace Quarnby;

/// <summary>A shopkeeper: opens the shop's window, and finds the vehicle that pays for a barter.</summary>
public sealed class ItemShopNPC : Merchant
{
    private const string UsualPromptKey = "item_shop_prompt";

    public ItemShopCatalog? catalog;
    public string promptLocKey = UsualPromptKey;

    /// <summary>0 keeps the window open however far the player goes.</summary>
    public float autoCloseDistance = 6;
    public float barterCargoRadius = 25;

    /// <summary>Empty: always open.</summary>
    public string requiredUnlockId = "";

    private static readonly List<ItemShopNPC> Enabled = new(4);

    public static IReadOnlyList<ItemShopNPC> All => Enabled;
    public ItemShopCatalog? Catalog => catalog;
    public float AutoCloseDistance => autoCloseDistance;
    public float BarterCargoRadius => barterCargoRadius;
    public bool IsUnlocked => requiredUnlockId.Length == 0 || SystemUnlockManager.IsGateOpen(requiredUnlockId);
    public override string PromptText => Loc.GetOr(promptLocKey.Length > 0 ? promptLocKey : UsualPromptKey, "Купить товары");
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.Buy);
    public override bool IsAvailable => catalog is not null && IsUnlocked && !ItemShopPanelUI.IsOpen;

    protected override bool IsOpenToPlayer => IsUnlocked;

    [AtStart(StartStage.Earliest)]
    private static void Reset() => Enabled.Clear();

    protected override void Activated()
    {
        Enabled.Add(this);
        base.Activated();
    }

    protected override void Deactivated() => Enabled.Remove(this);

    public override void Interact(PlayerInteraction player)
    {
        if (!IsUnlocked)
            return;
        if (catalog is null)
            Log.Warning("[ItemShopNPC] The field catalog is not set, so the shop can't open", this);
        ItemShopPanelUI.Show(this);
    }

    public VehicleCargo? FindBarterCargo() => GarageManager.Instance?.FindNearestCargo(Node.Position, barterCargoRadius);
}
