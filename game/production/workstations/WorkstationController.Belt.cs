/*
 * Moves packs along two straight legs, measured as one distance from the belt's start. Inputs run
 * from 0 to ProcessDistance and outputs from there to BeltLength, each in a list of its own.
 * PutOnBelt attaches a pack to the machine and places it; Advance then moves a list from front to
 * back through MoveTo, which turns the distance into a position in the world.
 */
namespace Quarnby;

// The belt: the input stretch from its start to the process point, the output stretch from there to its end.
public sealed partial class WorkstationController
{
    private const float InteractionAnchorHeight = 1;
    private const float ShortestStretch = 0.01f;
    /// <summary>
    /// An input this near the process point counts as arrived, so a rounding difference can't hold
    /// it up.
    /// </summary>
    private const float ArrivalMargin = 0.001f;

    public Node? beltStart;
    public Node? beltEnd;

    /// <summary>Without one it is halfway.</summary>
    public Node? processPoint;
    public float beltSpeed = 1.2f;
    public float packSpacing = 0.9f;
    public int maxInputQueue = 4;
    public int maxOutputPacks = 10;
    public float packHeightOffset = 0.15f;

    /// <summary>Degrees by which a pack is turned from the way it goes.</summary>
    public Vector3 packEulerOnBelt;

    /// <summary>A product so close to the end can be taken.</summary>
    public float takeReachDistance = 1;

    public bool IsConfigured => beltStart is not null && beltEnd is not null;
    public Vector3 StartPos => (beltStart ?? Node).Position;
    public Vector3 EndPos => (beltEnd ?? Node).Position;
    public Vector3 ProcessPos => processPoint?.Position ?? (StartPos + EndPos) / 2;
    public float ProcessDistance => Stretch(StartPos, ProcessPos);
    public float BeltLength => ProcessDistance + Stretch(ProcessPos, EndPos);
    public int InputCapacity => CapacityOf(ProcessDistance, maxInputQueue);
    public int OutputCapacity => CapacityOf(BeltLength - ProcessDistance, maxOutputPacks);
    public int InputCount => _inputs.Count;
    public int OutputCount => _outputs.Count;
    /// <summary>
    /// On a 5 m belt with a reach of 1, the front product can be taken from 4 m on.
    /// </summary>
    public bool HasTakeableOutput => OutputCount > 0 && _outputs[0].Travelled >= BeltLength - MathF.Max(ShortestStretch, takeReachDistance);

    // The front of each stretch comes first.
    private readonly List<BeltItem> _inputs = [];
    private readonly List<BeltItem> _outputs = [];

    private sealed class BeltItem(CargoPack pack)
    {
        public CargoPack Pack { get; } = pack;
        public ResourceType Type { get; } = pack.CargoType;

        /// <summary>Metres from the belt's start.</summary>
        public float Travelled { get; set; }
    }

    public Vector3 GetInteractionAnchor(bool atBeltStart) =>
        (atBeltStart ? beltStart : beltEnd) is { } end
            ? end.Position with
            {
                Y = Node.Position.Y + InteractionAnchorHeight,
            }
            : Node.Position;

    /// <summary>
    /// The result is above 0 even for an unconfigured belt, so MoveTo can divide by it.
    /// </summary>
    private float Stretch(Vector3 from, Vector3 to) => MathF.Max(ShortestStretch, IsConfigured ? Vector3.Distance(from, to) : 0);

    /// <summary>
    /// One pack at the far end and one for each full spacing behind it: 3 m at 0.9 spacing holds 4.
    /// A setting of 0 still leaves room for one.
    /// </summary>
    private int CapacityOf(float length, int most) => Math.Max(1, Math.Min(most, (int)(length / packSpacing) + 1));

    /// <summary>Each as far as the one before it lets it. True if one moved.</summary>
    private bool Advance(List<BeltItem> items, float limit, float step)
    {
        var moved = false;
        foreach (var item in items)
        {
            if (item.Travelled < limit)
            {
                MoveTo(item, MathF.Min(limit, item.Travelled + step));
                moved = true;
            }
            // With this pack at 3 m and a spacing of 0.9, the next may go to 2.1 m. One that is
            // already beyond its limit stays there and isn't pulled back.
            limit = item.Travelled - packSpacing;
        }
        return moved;
    }

    private void MoveTo(BeltItem item, float travelled)
    {
        item.Travelled = travelled;
        // The distance is stored first, so a pack without a live node still keeps its place in the
        // queue.
        if (item.Pack.Live?.Node is not { } pack)
            return;
        var (from, to, metres) =
            travelled <= ProcessDistance ? (StartPos, ProcessPos, travelled) : (ProcessPos, EndPos, travelled - ProcessDistance);
        var length = Stretch(from, to);
        var position = Vector3.Lerp(from, to, Maths.Clamp01(metres / length)) + new Vector3(0, packHeightOffset, 0);
        pack.SetPlace(
            position,
            length > ShortestStretch ? Maths.Then(Maths.FromAngles(packEulerOnBelt), Maths.LookRotation(to - from)) : pack.Rotation
        );
    }

    /// <summary>
    /// The caller must add the returned item to the list that fits its distance, or Advance won't
    /// move it.
    /// </summary>
    private BeltItem PutOnBelt(CargoPack pack, float travelled)
    {
        Carrying.Lift(pack.Node);
        pack.Node.SetParent(Node);
        pack.MarkAsLoaded(true);
        BeltItem item = new(pack);
        MoveTo(item, travelled);
        return item;
    }

    private CargoPack? CreatePack(ResourceType type) =>
        CargoPackCatalog.Instance.MakePack(type, ProcessPos, "[WorkstationController]", this);
}
