namespace Quarnby;

/// <summary>A lumber camp, a quarry or a mine: its trees or rocks, what they yield, and their growing back.</summary>
public sealed partial class HarvestZoneController : Component, ISaved<HarvestZoneSaveData>
{
    private const float RespawnTickInterval = 1;
    private const float ShortestRespawn = 5;

    private static readonly List<HarvestZoneController> Enabled = [];

    /// <summary>The key of its record; without one it isn't saved.</summary>
    public string zoneId = "lumber_camp_01";
    public ResourceType packResourceType = ResourceType.Log;
    public Node? packPrefabOverride;

    /// <summary>With so many lying around, nothing more is harvested. 0: no limit.</summary>
    public int maxPacksAround = 8;
    public HarvestToolKind toolKind;
    public string chopPromptKey = "harvest_chop_prompt";
    public string permitPromptKey = "harvest_need_permit_prompt";
    public string permitToastKey = "harvest_need_permit_toast";
    public string permitUnlockId = SystemUnlockManager.LoggingPermit;

    /// <summary>Without one, nuggets are paid at once.</summary>
    public GoldNuggetPickup? nuggetPrefab;

    /// <summary>The record knows them by their place in this list.</summary>
    public HarvestableNode[] nodes = [];

    public static IReadOnlyList<HarvestZoneController> All => Enabled;

    /// <summary>The zone, what the pack holds, and how many units.</summary>
    public static Signal<HarvestZoneController, ResourceType, int> OnPackHarvested { get; } = new();

    /// <summary>For what is to be seen of the work.</summary>
    public Signal<HarvestableNode, HarvestMoment> OnNodeWorked { get; } = new();

    public string ZoneId => zoneId;
    public ResourceType PackResourceType => packResourceType;
    public string PermitUnlockId => permitUnlockId;
    public HarvestToolKind ToolKind => toolKind;
    public bool HasPermit => SystemUnlockManager.Instance is null || SystemUnlockManager.IsGateOpen(permitUnlockId);
    public float NodeRespawnSeconds => MathF.Max(ShortestRespawn, UsualRespawnSeconds / TalentManager.RespawnSpeedMult(packResourceType));

    public static float ChopSeconds => MathF.Max(0.5f, Balance.lumberChopSeconds);
    public static float UsualRespawnSeconds => MathF.Max(ShortestRespawn, Balance.lumberTreeRespawnSeconds);

    private float _respawnTickTimer;

    private static GameBalanceConfig Balance => GameBalanceConfig.Instance;

    [AtStart(StartStage.Earliest)]
    private static void Reset()
    {
        Enabled.Clear();
    }

    protected override void Created()
    {
        if (packResourceType == ResourceType.GoldOre)
        {
            Log.Warning(
                $"[HarvestZoneController] Зона '{zoneId}' добывает GoldOre — золотая шахта удалена, объект выключен. Удали его из сцены (Quarnby → Harvest → 4).",
                this
            );
            Node.IsActive = false;
        }
        else if (nodes.Length == 0)
            nodes = [.. Node.GetAllInChildren<HarvestableNode>(evenInactive: true)];
    }

    protected override void Activated()
    {
        Enabled.Add(this);
        WhileActive.Listen(GameLoop.Slept, GrowOn);
    }

    protected override void Deactivated() => Enabled.Remove(this);

    protected override void Frame()
    {
        _respawnTickTimer += Time.Delta;
        if (_respawnTickTimer < RespawnTickInterval)
            return;
        PayOwedNuggets();
        foreach (var node in nodes)
            if (node.TickRespawn(_respawnTickTimer))
                Announce(node, HarvestMoment.Regrown);
        _respawnTickTimer = 0;
    }

    private void GrowOn(double seconds) => _respawnTickTimer += (float)seconds;

    public int CountReadyNodes() => nodes.Count(static node => node.IsReady);

    public int CountReadyNodesAround(Vector3 position, float radius) => ReadyAround(position, radius).Count();

    /// <summary>Where it has too few, the index is lowered by their number, so that the next zone can be asked with it.</summary>
    public HarvestableNode? GetReadyNode(ref int index)
    {
        foreach (var node in nodes)
        {
            if (!node.IsReady)
                continue;
            if (index == 0)
                return node;
            index--;
        }
        return null;
    }

    /// <summary>Completes what stands around a point until the ground is full, and tells how many.</summary>
    public int BlastAround(Vector3 position, float radius) =>
        HasPermit ? ReadyAround(position, radius).TakeWhile(static node => node.CompleteByBlast()).Count() : 0;

    internal void Announce(HarvestableNode node, HarvestMoment moment) => OnNodeWorked.Raise(node, moment);

    private IEnumerable<HarvestableNode> ReadyAround(Vector3 position, float radius) =>
        nodes.Where(node => node.IsReady && Vector3.Distance(node.Node.Position, position) <= radius);
}
