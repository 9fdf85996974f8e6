namespace Quarnby;

/// <summary>Slides a part between two local positions while <see cref="KeyAB"/> and one of the other keys are held.</summary>
public class MovePos : Component
{
    public Node? target;
    public float speed;
    public Key KeyFOR,
        KeyAB,
        KeyBAK;
    public Vector3 forwardPos,
        rearPos;

    protected override void Frame()
    {
        if (Lever.IsPushed(KeyAB, KeyFOR))
            Slide(forward: true);
        if (Lever.IsPushed(KeyAB, KeyBAK))
            Slide(forward: false);
    }

    private protected virtual void Slide(bool forward) => Lever.Slide(target, forward ? forwardPos : rearPos, speed);
}
