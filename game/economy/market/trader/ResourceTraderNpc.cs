namespace Quarnby;

/// <summary>The trader himself: he opens his window, and vehicles count as near by their distance from him.</summary>
public sealed class ResourceTraderNpc : Merchant
{
    private const float UsualRadius = 15;

    public float deliverRadius = UsualRadius;

    /// <summary>His face in the window.</summary>
    public Func<Sprite>? portrait;

    public static ResourceTraderNpc? Current { get; private set; }
    public static bool IsUnlocked => ResourceTraderManager.Instance?.IsUnlocked ?? true;

    public float DeliverRadius => deliverRadius > 0 ? deliverRadius : UsualRadius;
    public override string PromptText => Loc.GetOr("trader_npc_prompt", "Обменять нефть");
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.Trade);
    public override bool IsAvailable => IsUnlocked;

    protected override bool IsOpenToPlayer => IsUnlocked;

    [AtStart(StartStage.Earliest)]
    private static void Reset() => Current = null;

    protected override void Activated()
    {
        Current = this;
        base.Activated();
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
}
