namespace Quarnby;

/// <summary>Starts an animator somewhere in its movement and at a pace of its own, so that copies don't move in step.</summary>
public sealed class AnimatorDesync : Component
{
    public bool randomTimeOffset = true;
    public float fixedTimeOffset;
    public bool randomSpeed = true;
    public float minSpeed = 0.92f;
    public float maxSpeed = 1.08f;
    public int layer;
    public bool applyOnStart = true;
    public bool applyOnEnable;

    protected override void Activated()
    {
        if (applyOnEnable)
            Apply();
    }

    protected override void Started()
    {
        if (applyOnStart)
            Apply();
    }

    public void Apply()
    {
        if (Get<Animator>() is not { } animator)
            return;
        if (randomSpeed)
            animator.Speed = Chance.Range(minSpeed, maxSpeed);
        animator.Play(layer, animator.StateOf(layer), at: randomTimeOffset ? Chance.Value : fixedTimeOffset);
    }
}
