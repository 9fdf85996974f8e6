namespace Quarnby;

/// <summary>The clips that a skin may replace with its own, and the speeds between which a walk becomes a run.</summary>
public sealed class SkinAnimationSlots
{
    public Clip? idle;
    public Clip? walk;
    public Clip? run;
    public Clip? podiumIdle;
    public Clip? podiumSelected;
    public float walkBlendSpeed = 2;
    public float runBlendSpeed = 6;

    public static SkinAnimationSlots? Instance => Resources.Load<SkinAnimationSlots>("SkinAnimationSlots");

    public float EvaluateLocomotionScale(float speed, float walkScale, float runScale) =>
        walkBlendSpeed >= runBlendSpeed
            ? walkScale
            : float.Lerp(walkScale, runScale, Maths.Clamp01((speed - walkBlendSpeed) / (runBlendSpeed - walkBlendSpeed)));
}
