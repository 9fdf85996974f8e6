namespace Quarnby;

/// <summary>The seller beside a harvest zone: its permit, its tool and repairs.</summary>
public sealed class LumberjackNpc : Interactable
{
    private static readonly List<LumberjackNpc> Enabled = [];

    public ResourceType packType = ResourceType.Log;
    public string permitUnlockId = SystemUnlockManager.LoggingPermit;
    public string promptKey = "lumberjack_npc_prompt";
    public string titleKey = "lumberjack_title";
    public string hintKey = "lumberjack_hint";
    public string permitBuyKey = "lumberjack_permit_buy";
    public string permitOwnedKey = "lumberjack_permit_owned";

    /// <summary>His face in the panel.</summary>
    public Func<Sprite>? portrait;

    /// <summary>The marker above him.</summary>
    public Node? iconRoot;
    public bool lookAtCamera = true;

    public static IReadOnlyList<LumberjackNpc> All => Enabled;

    /// <summary>The one last talked to, or else last enabled.</summary>
    public static LumberjackNpc? Current { get; private set; }

    public override string PromptText => Loc.GetOr(promptKey, "Поговорить");
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.Talk);

    [AtStart(StartStage.Earliest)]
    private static void Reset()
    {
        Enabled.Clear();
        Current = null;
    }

    protected override void Activated()
    {
        Enabled.Add(this);
        Current = this;
    }

    protected override void Started()
    {
        if (lookAtCamera)
            Billboard.Ensure(iconRoot, Billboard.Mode.LockYAxis);
    }

    protected override void Deactivated()
    {
        Enabled.Remove(this);
        if (Current == this)
            Current = null;
    }

    public override void Interact(PlayerInteraction player)
    {
        Current = this;
        if (LumberjackPanelUI.Instance is { } panel)
            panel.Open();
        else
            Log.Warning(
                "[LumberjackNpc] LumberjackPanelUI не найдена в сцене! Запусти тул Quarnby → Harvest → Построить UI и сохрани сцену."
            );
    }
}
