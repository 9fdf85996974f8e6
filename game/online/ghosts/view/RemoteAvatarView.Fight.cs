namespace Quarnby;

// The standing parts of a fist fight: the stance, and whom the ghost looks at. Its moves are played by others.
public sealed partial class RemoteAvatarView
{
    private const float BlockLowPredictHold = 0.6f,
        FightLookRadius = 4,
        FightLookInterval = 0.5f;

    private (bool Fighting, bool Blocking, bool BlockLow) _stance;
    private bool _fightAnimDirty;
    private double _blockLowHoldUntil,
        _nextFightLookResolve;
    private Node? _fightLookRoot;

    public bool IsFighting => _stance.Fighting;
    public bool IsBlocking => IsFighting && _stance.Blocking;
    public bool IsBlockLow => IsFighting && _stance.BlockLow;

    /// <summary>−1 while it isn't known.</summary>
    public float FightStamina01 { get; set; } = -1;

    public void OnFightState(bool fighting, bool blocking, bool blockLow) =>
        _fightAnimDirty |= Changes(ref _stance, (fighting, blocking, Time.Now < _blockLowHoldUntil ? _stance.BlockLow : blockLow));

    public void OnFightStamina(float stamina01) => FightStamina01 = stamina01;

    /// <summary>Shows the height of the block at once, and keeps it against the samples that are still under way.</summary>
    public void PredictBlockLow(bool low)
    {
        _blockLowHoldUntil = Time.Now + BlockLowPredictHold;
        _fightAnimDirty |= Changes(ref _stance.BlockLow, low);
    }

    private void ShowFightStance(Animator animator)
    {
        if (!IsFighting && !_fightAnimDirty)
            return;
        var stands = IsFighting && IsWalking;
        // A fighter also steps sideways and back, which only the way itself tells.
        animator.MeasuresSpeed = stands;
        if (FistFightAnim.SetStance(animator, stands, _stance.Blocking, _stance.BlockLow))
            _fightAnimDirty = false;
        if (!stands)
            LookAt(null, null);
        else if (Time.Now >= _nextFightLookResolve)
            RefreshFightLook();
    }

    /// <summary>At the nearest other fighter; of two that are equally near, at this game's player.</summary>
    private void RefreshFightLook()
    {
        _nextFightLookResolve = Time.Now + FightLookInterval;
        var nearest = FightLookRadius;
        (Node? Root, Animator? Animator) best = default;
        if (FistFighter.LocalFighting && LocalPlayerRig.PlayerTransform is { } player)
            Consider(player, player.Get<Animator>());
        foreach (var other in Views)
            if (other != this && other is { IsDestroyed: false, IsFighting: true, CharacterAnimator: { } theirs })
                Consider(other.Node, theirs);
        LookAt(best.Root, best.Animator);

        void Consider(Node fighter, Animator? animator)
        {
            if (Vector3.Distance(fighter.Position, Node.Position) is var distance && distance < nearest)
                (nearest, best) = (distance, (fighter, animator));
        }
    }

    private void LookAt(Node? fighter, Animator? animator)
    {
        if (Changes(ref _fightLookRoot, fighter))
            FistFightLookAt.Ensure(CharacterAnimator)?.SetTarget(fighter, animator);
    }
}
