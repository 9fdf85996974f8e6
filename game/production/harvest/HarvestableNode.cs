namespace Quarnby;

/// <summary>One tree or rock of a harvest zone. It costs nothing a frame unless it is being worked on.</summary>
public sealed partial class HarvestableNode : Interactable
{
    private const int ChopExp = 5;
    private const int HandsBusyPriority = -10;
    private const float GoldenLabelHeight = 3;

    private enum NodeState
    {
        Ready,
        Chopping,
        Stump,
    }

    public Node? readyVisual;
    public Node? stumpVisual;
    public Node? packSpawnPoint;

    /// <summary>Nodes may share one: only one is worked on at a time.</summary>
    public Node? progressRoot;
    public Image? progressFill;

    public HarvestZoneController? Zone { get; private set; }
    public bool IsGolden { get; private set; }
    public float RespawnRemainSeconds { get; private set; }

    public bool IsReady => _state == NodeState.Ready;
    public bool IsStump => _state == NodeState.Stump;
    public Vector3 PackSpawnPosition => packSpawnPoint.Live?.Position ?? Node.Position + (Node.Forward * 1.2f) + new Vector3(0, 0.3f, 0);

    public override bool IsAvailable => IsReady;
    public override InteractionSlot Slot => InteractionSlot.Item;

    public override int FocusPriority =>
        Zone is { HasPermit: false } ? HintPriority
        : LocalHandsBusy ? HandsBusyPriority
        : 0;

    public override InteractionIcon PromptIcon =>
        Zone switch
        {
            { HasPermit: false } => InteractionIcon.Locked,
            { toolKind: HarvestToolKind.Pickaxe } => InteractionIcon.Mine,
            _ => InteractionIcon.Chop,
        };

    public override string PromptText
    {
        get
        {
            if (Zone is { HasPermit: false })
                return Loc.GetOr(Zone.permitPromptKey, "Нужно разрешение");
            if (_promptCache is null || _promptVersion != ToolManager.Version)
            {
                var tool = Zone is null ? "" : ToolManager.PromptSuffix(Zone.toolKind);
                _promptCache = Loc.GetOr(Zone?.chopPromptKey ?? "harvest_chop_prompt", "Рубить дерево") + tool;
                _promptVersion = ToolManager.Version;
            }
            return _promptCache;
        }
    }

    private NodeState _state;
    private string? _promptCache;
    private int _promptVersion;
    private Node? _goldenLabel;

    protected override void Created()
    {
        Zone = Node.GetInParents<HarvestZoneController>();
        if (Zone is null)
            Log.Warning("[HarvestableNode] Узел вне HarvestZoneController — рубка не будет спавнить паки.", this);
        ApplyVisuals();
    }

    protected override void Deactivated()
    {
        CancelChop();
        _chopElapsed = 0;
    }

    public override void Interact(PlayerInteraction player)
    {
        if (!IsReady || player.Live is null || Worked is not null)
            return;
        if (Zone is { HasPermit: false })
            HudHintToastUI.Instance?.Show(Loc.GetOr(Zone.permitToastKey, "Купите разрешение на добычу"));
        else if (LocalHandsBusy)
            HudHintToastUI.Instance?.Show(Loc.Get("trunk_hands_busy"));
        else if (Zone is { IsPackStorageFull: true })
            HudHintToastUI.Instance?.Show(
                Zone.toolKind == HarvestToolKind.Axe
                    ? Loc.GetOr("harvest_storage_full_toast", "Сначала заберите брёвна — вся площадка занята")
                    : Loc.GetOr("harvest_rock_storage_full_toast", "Сначала заберите добытое — вся площадка занята")
            );
        else
            StartChop(player.Node);
    }

    /// <summary>False unless it stands untouched and there is room for its pack.</summary>
    public bool CompleteByBlast()
    {
        if (!IsReady || Zone is { IsPackStorageFull: true })
            return false;
        CompleteChop(byBlast: true);
        return true;
    }

    /// <summary>True when it has just grown back.</summary>
    public bool TickRespawn(float deltaSeconds)
    {
        if (!IsStump)
            return false;
        RespawnRemainSeconds -= deltaSeconds;
        if (RespawnRemainSeconds > 0)
            return false;
        RestoreState(0);
        return true;
    }

    /// <summary>A stump for so long; with no time left it stands.</summary>
    public void RestoreState(float stumpRemainSeconds)
    {
        CancelChop();
        _chopElapsed = 0;
        _state = stumpRemainSeconds > 0 ? NodeState.Stump : NodeState.Ready;
        RespawnRemainSeconds = IsStump ? stumpRemainSeconds : 0;
        ApplyVisuals();
    }

    public void SetGolden(bool golden)
    {
        if (IsGolden == golden)
            return;
        IsGolden = golden;
        _goldenLabel.Live?.Destroy();
        _goldenLabel = golden
            ? TalentMilestoneRuntime.CreateWorldLabel(
                Node,
                GoldenLabelHeight,
                Loc.GetOr("talent_goldvein_label", "Золотая жила"),
                PartyUiBuild.Gold
            )
            : null;
    }

    private void CompleteChop(bool byBlast)
    {
        RestoreState(Zone?.NodeRespawnSeconds ?? HarvestZoneController.UsualRespawnSeconds);
        if (!byBlast)
            GameSfx.Play3D(Zone?.CompleteSfxId ?? "tree_fall", Node.Position, 1, 4, 35, 0.1f);
        if (Zone is not { } zone)
        {
            PlayerLevelSystem.Instance?.AddExp(ChopExp);
            return;
        }
        // The pack first: whatever saves on the way must not find a stump without it.
        zone.NotifyNodeChopped(this);
        PlayerLevelSystem.Instance?.AddExp(ChopExp, zone.packResourceType);
        if (!byBlast)
            ToolManager.NotifyChop(zone.toolKind);
        zone.Announce(this, HarvestMoment.Completed);
    }

    private void ApplyVisuals()
    {
        readyVisual?.IsActive = !IsStump;
        stumpVisual?.IsActive = IsStump;
    }
}
