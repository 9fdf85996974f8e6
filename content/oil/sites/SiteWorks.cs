namespace Quarnby.Content;

/// <summary>The rig grows part by part as its building goes on, and the crane swings between it and the pipes.</summary>
public sealed class SiteWorks : Component
{
    private const float SwingSpeed = 0.35f;

    public DrillingSiteController? Site;
    public Node? CraneTop;

    /// <summary>Degrees of the crane over the rig, and from there to the pipes.</summary>
    public float OverRig,
        ToPipes;

    /// <summary>In the order in which they appear, evenly over the time.</summary>
    public List<Node> Parts = [];

    private float _swing;
    private int _shown = -1;

    protected override void Frame()
    {
        _swing = (_swing + (SwingSpeed * Time.Delta)) % MathF.Tau;
        // It rests at both ends.
        CraneTop?.LocalRotation = Maths.Yaw(OverRig + (ToPipes * Maths.SmoothStep(-0.6f, 0.6f, MathF.Sin(_swing))));
        var shown = (int)(Site!.CurrentProgress * (Parts.Count + 1));
        if (shown == _shown)
            return;
        _shown = shown;
        for (var i = 0; i < Parts.Count; i++)
            Parts[i].IsActive = i < shown;
    }
}
