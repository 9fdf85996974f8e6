namespace Quarnby;

/// <summary>An arm and its plate with a third part, which turns whenever the plate does, at the arm's speed.</summary>
public sealed class RotatePosB : RotatePosC
{
    public Node? Det;

    private Vector3 DetRot;

    protected override void Started()
    {
        base.Started();
        DetRot = Lever.AnglesOf(Det);
    }

    protected override void Frame()
    {
        base.Frame();
        Det.Live?.LocalAngles = DetRot;
    }

    private protected override void PlateTurned(int sense) => DetRot.Z += sense * armSpeed * Time.Delta;
}
