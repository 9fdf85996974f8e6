namespace Quarnby;

/// <summary>The trader himself: he opens his window, and vehicles count as near by their distance from him.</summary>
public sealed class ResourceTraderNpc : Interactable
{
    private const float StateCheckInterval = 0.5f,
        UsualRadius = 15;

    public float deliverRadius = UsualRadius;

    /// <summary>The marker above him.</summary>
    public Node? iconRoot;
    public bool lookAtCamera = true;

    /// <summary>None: the one on his own node.</summary>
    public MapPOI? mapPoi;

    /// <summary>His face in the window.</summary>
    public Func<Sprite>? portrait;

    private float _stateTimer;

    public static ResourceTraderNpc? Current { get; private set; }
    public static bool IsUnlocked => ResourceTraderManager.Instance?.IsUnlocked ?? true;

    public float DeliverRadius => deliverRadius > 0 ? deliverRadius : UsualRadius;
    public override string PromptText => Loc.GetOr("trader_npc_prompt", "Обменять нефть");
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.Trade);
    public override bool IsAvailable => IsUnlocked;

    [AtStart(StartStage.Earliest)]
    private static void Reset() => Current = null;

    protected override void Activated()
    {
        Current = this;
        mapPoi ??= Get<MapPOI>();
        ShowUnlockState();
    }

    protected override void Started()
    {
        if (lookAtCamera)
            Billboard.Ensure(iconRoot, Billboard.Mode.LockYAxis);
    }

    protected override void Frame()
    {
        _stateTimer += Time.Delta;
        if (_stateTimer < StateCheckInterval)
            return;
        _stateTimer = 0;
        ShowUnlockState();
    }

    protected override void Deactivated()
    {
        if (Current == this)
            Current = null;
    }

    public override void Interact(PlayerInteraction player)
    {
        if (!IsUnlocked)
            return;
        if (ResourceTraderPanelUI.Instance is { } panel)
            panel.Open();
        else
            Log.Warning("[ResourceTraderNpc] The trader's window is missing from the scene.");
    }

    private void ShowUnlockState()
    {
        mapPoi.Live?.IsVisible = IsUnlocked;
        iconRoot.Live?.IsActive = IsUnlocked;
    }
}
