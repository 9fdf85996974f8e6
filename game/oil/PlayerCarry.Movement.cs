namespace Quarnby;

// How carrying looks.
public sealed partial class PlayerCarry
{
    private const float StandsBelow = 0.5f;
    private const float BendsBelow = 0.6f;
    private const float GripsAfter = 0.38f, LetsGoAfter = 0.12f;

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

    private bool LiesLow(Node thing) => thing.Position.Y < Node.Position.Y + BendsBelow;

    /// <summary>Only who stands bends down. Returns the seconds until the thing changes hands.</summary>
    private float BendDown(string movement, float handsReadyAfter)
    {
        if (animator.Live is not { } figure || Get<Walker>() is not { IsEnabled: true, IsGrounded: true } walker || walker.Velocity.Length() > StandsBelow) return 0;
        return figure.Play(0, movement, fade: 0.1f) ? handsReadyAfter : 0;
    }
}
