namespace Quarnby;

// How carrying looks.
public sealed partial class PlayerCarry
{
    private const float StandsBelow = 0.5f;
    private const float BendsBelow = 0.6f;
    private const float HandsDownAfter = 0.38f;

    public Animator? animator;
    /// <summary>The animator's flag for carrying with both hands; for everything, if there is no other.</summary>
    public string carryBoolParameter = "IsCarrying";
    public string carryCanisterBoolParameter = "";

    /// <summary>After another figure was given to the animator, which forgets its flags.</summary>
    public void RefreshAnimatorState()
    {
        if (animator.Live is not { } figure) return;
        var isOneHanded = _carried.Live is { } thing && IsOneHanded(thing);
        var hasOneHandedFlag = carryCanisterBoolParameter.Length > 0;
        if (carryBoolParameter.Length > 0) figure.SetBool(carryBoolParameter, HasCargo && !(isOneHanded && hasOneHandedFlag));
        if (hasOneHandedFlag) figure.SetBool(carryCanisterBoolParameter, isOneHanded);
    }

    /// <summary>Who stands bends down for what lies low. Returns the seconds until the hands are there.</summary>
    private float BendDown(string movement, Node thing)
    {
        if (animator.Live is not { } figure || Get<Walker>() is not { IsEnabled: true, IsGrounded: true } walker) return 0;
        var isLow = movement == "PutDown" || thing.Position.Y < Node.Position.Y + BendsBelow;
        if (!isLow || walker.Velocity.Length() > StandsBelow || !figure.Play(0, movement, fade: 0.1f)) return 0;
        return HandsDownAfter;
    }
}
