namespace Quarnby;

/// <summary>The axe or the pickaxe in the player's hand, while he works with it.</summary>
public sealed partial class PlayerChopTool : Component
{
    private const string HitEvent = "OnChopHit";

    public Model? axePrefab;
    public Model? pickaxePrefab;

    /// <summary>By tool id: what is shown instead of the plain ones to who owns that tool.</summary>
    public IReadOnlyDictionary<string, Model>? ownedModels;
    public string handBone = "ToolSocket";

    public HarvestToolKind ActiveKind { get; private set; }

    private ModelRenderer? _instance;
    private bool _visibleBeforeDetach;
    private bool _warnedNoBone;

    private bool IsShown => _instance.Live is { Node.IsActive: true };

    protected override void Started() => Listen(Node.GetInChildren<Animator>()?.Happened, Hear);

    public Model? GetToolPrefab(HarvestToolKind kind) => kind == HarvestToolKind.Pickaxe ? pickaxePrefab : axePrefab;

    public bool IsToolVisible(HarvestToolKind kind) => IsShown && kind == ActiveKind;

    public void ShowTool(HarvestToolKind kind)
    {
        ActiveKind = kind;
        HideTool();
        var owned = ToolManager.Instance?.GetTool(kind)?.def;
        var animator = Node.GetInChildren<Animator>();
        animator?.SetBool("IsMining", kind == HarvestToolKind.Pickaxe);
        animator?.SetBool("IsToolPowered", owned?.tier == ToolTier.Powered);
        if ((ownedModels?.GetValueOrDefault(owned?.id ?? "") ?? GetToolPrefab(kind)) is not { } model || FindHand(animator) is not { } hand)
            return;
        _instance = _instance.Live ?? new Node("Tool", hand).Add<ModelRenderer>();
        _instance.Node.SetParent(hand, keepPlace: false);
        (_instance.Model, _instance.Node.IsActive) = (model, true);
        ApplyActiveOffsets();
    }

    public void HideTool() => _instance.Live?.Node.IsActive = false;

    public void SetActiveKind(HarvestToolKind kind)
    {
        ActiveKind = kind;
        if (IsShown)
            ShowTool(kind);
    }

    /// <summary>Hides the tool and takes it off a skeleton that is about to go.</summary>
    public void DetachTools()
    {
        _visibleBeforeDetach = IsShown;
        HideTool();
        _instance.Live?.Node.SetParent(Node, keepPlace: false);
    }

    public void ReattachTools()
    {
        if (_visibleBeforeDetach)
            ShowTool(ActiveKind);
        _visibleBeforeDetach = false;
    }

    /// <summary>The moment at which the tool lands.</summary>
    public void OnChopHit()
    {
        if (HarvestableNode.Worked is not { Zone: { } zone } node)
            return;
        if (zone.chopSoundMode == ChopSoundMode.AnimationEvent)
            zone.PlayChopHit(Node.Position);
        zone.Announce(node, HarvestMoment.Hit);
    }

    private void Hear(string happening, float weight)
    {
        if (happening == HitEvent)
            OnChopHit();
    }

    private Node? FindHand(Animator? animator)
    {
        if ((animator?.Bone(handBone) ?? animator?.Node.FindDeep(handBone)) is { } hand)
            return hand;
        var reason = animator?.Rig is null ? "нет Animator/не Humanoid-риг" : $"кость {handBone} не найдена";
        if (!_warnedNoBone)
            Log.Warning($"[PlayerChopTool] Инструмент не показан: {reason}. Добыча работает с пустыми руками.", this);
        _warnedNoBone = true;
        return null;
    }
}
