namespace Quarnby;

/// <summary>Slides two parts at one speed, each between its own ends.</summary>
public sealed class MovePos2 : MovePos
{
    public Node? targetB;
    public Vector3 forwardPosB,
        rearPosB;

    private protected override void Slide(bool forward)
    {
        base.Slide(forward);
        Lever.Slide(targetB, forward ? forwardPosB : rearPosB, speed);
    }
}
