namespace Quarnby;

/// <summary>
/// A place where the player can make a new rig: scout the ground, buy the land, pay for the building and wait for it. Its
/// panel offers the next step.
/// </summary>
public sealed partial class DrillingSiteController : Interactable
{
    private const int ScoutExp = 10,
        LandExp = 20,
        BuildStartExp = 30,
        BuildExp = 50;

    /// <summary>Key of its record in the save; never changes.</summary>
    public string siteId = "";
    public DrillingSiteData? siteData;
    public MapPOI? mapPoi;

    /// <summary>One for each state before the rig stands. All but the first are put where the rig will be.</summary>
    public Node? emptyMarker,
        scoutedMarker,
        landOwnedMarker,
        constructionVisual;
    public Node? rigSpawnPoint;
    public DrillingSitePanelUI? panelUI;

    private static readonly List<DrillingSiteController> Sites = [];
    private static int s_rigCounter;

    public static Signal<DrillingSiteController> OnProcessingStarted { get; } = new();

    public static Signal<DrillingSiteController> OnProcessingCompleted { get; } = new();
    public static Signal<DrillingSiteController> OnScanBegan { get; } = new();

    public static Signal<DrillingSiteController> OnScanEnded { get; } = new();

    /// <summary>In every frame of a scan, with the strength of the signal.</summary>
    public static Signal<DrillingSiteController, float> OnScanProximityChanged { get; } = new();

    /// <summary>With the new rig.</summary>
    public static Signal<DrillingSiteController, OilRigController> OnRigBuilt { get; } = new();

    public Signal<DrillingSiteController> OnScoutStarted { get; } = new();

    public Signal<DrillingSiteController> OnLandPurchased { get; } = new();

    public Signal<DrillingSiteController> OnBuildStarted { get; } = new();

    /// <summary>With the oil per minute that was found.</summary>
    public Signal<DrillingSiteController, float> OnScoutCompleted { get; } = new();

    /// <summary>Those that are switched on.</summary>
    public static IReadOnlyList<DrillingSiteController> All => Sites;

    public string SiteId => siteId;
    public DrillingSiteData? Data => siteData;
    public DrillingSiteState State { get; private set; }

    /// <summary>Oil per minute.</summary>
    public float ScoutedOilPotential { get; private set; }
    public OilRigController? SpawnedRig { get; private set; }

    public int EffectiveScoutCost => siteData?.scoutCost ?? 0;
    public int EffectiveLandCost => siteData?.landCost ?? 0;
    public int EffectiveBuildCost => siteData is null ? 0 : Maths.Round(siteData.buildCost * TalentManager.RigBuildCostMult);

    /// <summary>Of all that is left to be paid until the rig stands.</summary>
    public int CostToRig =>
        (State == DrillingSiteState.Empty ? EffectiveScoutCost : 0)
        + (State < DrillingSiteState.LandOwned ? EffectiveLandCost : 0)
        + (State < DrillingSiteState.Building ? EffectiveBuildCost : 0);

    public override string PromptText =>
        State switch
        {
            DrillingSiteState.Empty => Loc.Get("rig_purchase_prompt_inspect"),
            DrillingSiteState.Scouted => Loc.Get("rig_purchase_prompt_buy_menu"),
            DrillingSiteState.LandOwned => Loc.Get("rig_purchase_prompt_build"),
            DrillingSiteState.Building => Loc.Get("rig_purchase_prompt_in_progress"),
            _ => "",
        };

    public override InteractionIcon PromptIcon =>
        State switch
        {
            DrillingSiteState.Empty => InteractionIcon.Inspect,
            DrillingSiteState.Scouted => InteractionIcon.Buy,
            DrillingSiteState.LandOwned => InteractionIcon.Build,
            DrillingSiteState.Building => InteractionIcon.InProgress,
            _ => promptIcon,
        };

    public override bool IsAvailable => State != DrillingSiteState.Built;
    public override int FocusPriority => IsProcessing ? HintPriority : 0;

    private static bool HasRoomForRig => OilRigLimitManager.Instance?.CanBuildNewRig() ?? true;

    [AtStart(StartStage.Earliest)]
    private static void Reset()
    {
        Sites.Clear();
        s_rigCounter = 0;
    }

    protected override void Created()
    {
        if (siteId.Length == 0)
            siteId = PathOf(Node);
        PrepareSounds();
    }

    protected override void Activated()
    {
        if (!Sites.Contains(this))
            Sites.Add(this);
    }

    protected override void Started()
    {
        panelUI ??= FindPanel();
        UpdateVisuals();
        ShowProgressBar(IsProcessing);
    }

    protected override void Frame()
    {
        if (_owesScan)
            GiveBackScan();
        if (IsScanning)
            FollowSignal();
        else if (IsProcessing)
            Advance();
    }

    protected override void Deactivated() => Sites.Remove(this);

    public override void Interact(PlayerInteraction player)
    {
        if (player.Live is null)
            return;
        _scanPlayerTransform = player.Node;
        if (State == DrillingSiteState.Built || IsProcessing)
            return;
        FtueTargetMarker.Instance?.Hide();
        panelUI = panelUI.Live ?? FindPanel();
        if (panelUI is null)
            Log.Warning("[DrillingSiteController] DrillingSitePanelUI не найден!", this);
        else
            panelUI.Open(this);
    }

    public bool CanBuyLand() => State == DrillingSiteState.Scouted && CanPay(EffectiveLandCost);

    public bool TryBuyLand()
    {
        if (!CanBuyLand() || !PlayerWallet.Instance!.TrySpendMoney(EffectiveLandCost))
            return false;
        State = DrillingSiteState.LandOwned;
        UpdateVisuals();
        Play(purchaseSound);
        OnLandPurchased.Raise(this);
        GrantExp(LandExp);
        return true;
    }

    /// <summary>One for each state; a finished site has its rig.</summary>
    private void UpdateVisuals()
    {
        if (rigSpawnPoint.Live is { } spot)
            foreach (var marker in (ReadOnlySpan<Node?>)[scoutedMarker, landOwnedMarker, constructionVisual])
                marker.Live?.Position = spot.Position;
        mapPoi.Live?.IsVisible = State != DrillingSiteState.Built;
        emptyMarker.Live?.IsActive = State == DrillingSiteState.Empty;
        scoutedMarker.Live?.IsActive = State == DrillingSiteState.Scouted;
        landOwnedMarker.Live?.IsActive = State == DrillingSiteState.LandOwned;
        constructionVisual.Live?.IsActive = State == DrillingSiteState.Building;
    }

    private static bool CanPay(int price) => PlayerWallet.Instance is { } wallet && wallet.Money >= price;

    private static void GrantExp(int amount) => PlayerLevelSystem.Instance?.AddExp(amount, ProfessionType.Oil);

    private static DrillingSitePanelUI? FindPanel() => Scenes.Find<DrillingSitePanelUI>(evenInactive: true);

    /// <summary>The same in each run, as long as the scene is built the same way.</summary>
    private static string PathOf(Node node) => (node.Parent is { } parent ? PathOf(parent) : "site") + $"/{node.Name}_{node.SiblingIndex}";
}
