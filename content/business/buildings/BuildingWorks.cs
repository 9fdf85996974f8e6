/*
 * Shows a lot under construction, driven by the progress of the slot it hangs under. Make
 * assembles the site once per lot and fills Stages and Jib. When the component is created it looks
 * for its slot among the parents, and from then on Frame swings the crane and reveals stages.
 */
namespace Quarnby.Content;

/// <summary>A building site: behind its fence the footing is laid, the walls rise and the rafters go up, under a swinging crane.</summary>
public sealed class BuildingWorks : Component
{
    private const float SwingSpeed = 0.3f,
        SwingDegrees = 55;

    /// <summary>In the order in which they appear, evenly over the time.</summary>
    public List<Node> Stages = [];
    public Node? Jib;

    private BuildingSlot? _slot;
    private float _swing;

    internal static Node Make(BuildingLot lot)
    {
        var (works, looks) = (new Node("Building site").Add<BuildingWorks>(), lot.Looks);
        var site = works.Node;
        looks.Fence.PutOn(site).Clearing(lot.Aside);
        foreach (var stage in looks.Stages)
            works.Stages.Add(stage.PutOn(site));
        SiteLooks.Mast.PutOn(site, looks.CraneAt);
        // The jib is a node apart from the mast, at the same spot but raised to the crane's
        // height, so that it can turn alone.
        works.Jib = SiteLooks.Jib.PutOn(site, looks.CraneAt with { Y = SiteLooks.CraneHeight });
        WorkModels.SandHeap.PutOn(site, looks.Yard(-0.8f));
        StreetProps.Bricks.PutOn(site, looks.Yard(-0.3f), 6);
        WorkModels.Wheelbarrow.PutOn(site, looks.Yard(0.1f), 70);
        WorkModels.Pallets.PutOn(site, looks.Yard(0.45f), 10);
        StreetProps.Bricks.PutOn(site, looks.Yard(0.85f), -8);
        new Node("Dust", site) { LocalPosition = new(0, 1, 0) }.Add<ParticleEmitter>(dust =>
        {
            (dust.Rate, dust.Life, dust.Size) = (2, 5, 1.6f);
            (dust.Width, dust.IsMisty, dust.Color) = (lot.Size.Z / 2, true, new(0.8f, 0.74f, 0.62f, 0.3f));
        });
        return site;
    }

    protected override void Created()
    {
        _slot = Node.GetInParents<BuildingSlot>();
        // Without this the first sight of the site could show the finished stages.
        ShowStages();
    }

    protected override void Started() => GameSfx.CreateLoop3D("build_loop", Node, 0.6f, 8, 55);

    protected override void Frame()
    {
        _swing = (_swing + (SwingSpeed * Time.Delta)) % MathF.Tau;
        // The smooth step rests at either end while the sine is beyond 0.7, so the jib pauses at
        // 20 and at 75 degrees.
        Jib?.LocalRotation = Maths.Yaw(20 + (SwingDegrees * Maths.SmoothStep(-0.7f, 0.7f, MathF.Sin(_swing))));
        ShowStages();
    }

    private void ShowStages()
    {
        // The first stage shows even at zero progress or without a slot. With four stages,
        // progress 0.5 gives 2 and shows three of them; the last appears at 0.75.
        var reached = (int)((_slot?.ConstructionProgress ?? 0) * Stages.Count);
        for (var i = 0; i < Stages.Count; i++)
            Stages[i].IsActive = i <= reached;
    }
}
