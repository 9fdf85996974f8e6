/*
 * Runs the local fighter from BeginDuel, which resets everything and must come first, to EndDuel.
 * PressLight and PressDodge start timed actions through Begin, which keeps the state, its end and
 * the waiting punch together; SetBlockHeld only notes the button. Frame then lands punches, ends
 * actions, restores stamina and records changes of the guard, and the signals tell listeners.
 * ReceiveHit later asks the recorded guard and dodge what held at the moment of impact.
 */
using static Quarnby.FistFightAnim;

namespace Quarnby;

/// <summary>
/// The player's side of a duel: health and stamina, punch, block and dodge. It is the judge of every hit that it takes; the
/// opponent only says that a punch arrived.
/// </summary>
// After the inputs, which it clears, and before the walking that reads them.
[CallOrder(-99)]
public sealed partial class FistFighter : Component
{
    /// <summary>
    /// A dodge that began here is over before any clock time from zero up, as long as dodgeDuration
    /// is under 100 seconds.
    /// </summary>
    private const double Never = -100;

    /// <summary>The least that a punch lasts after its contact.</summary>
    private const float FollowThrough = 0.05f;

    public enum ActionState
    {
        Idle,
        Punching,
        Dodging,
        Stunned,
    }

    private static FistFighter? s_local;

    /// <summary>
    /// Guard changes with their times, because a hit is judged by the moment of impact and not by
    /// the moment its message is handled.
    /// </summary>
    private readonly BlockHistory<double> _blocks = new(static (at, time) => at <= time);
    private Animator? _animator;
    private Node? _opponent;
    private ActionState _state;
    private double _fightStartAt,
        _stateUntil,
        _regenAt,
        _dodgeStartAt = Never;

    /// <summary>The punch that has yet to arrive.</summary>
    private (Move Kind, float Damage, double ImpactAt)? _punch;
    private bool _nextLeft,
        _blockHeld,
        _stanceDirty;

    public Signal<bool> OnBlockChanged { get; } = new();

    /// <summary>With the speed at which it plays.</summary>
    public Signal<Move, float> OnMoveStarted { get; } = new();

    /// <summary>With its damage, whether or not anybody is in reach.</summary>
    public Signal<Move, float> OnPunchImpact { get; } = new();

    /// <summary>With position and yaw.</summary>
    public Signal<Vector3, float> OnGotUp { get; } = new();

    /// <summary>None before the first duel.</summary>
    public static FistFighter? Local => s_local.Live;
    /// <summary>
    /// Already true during the countdown, when he stands in the duel but can't act yet.
    /// </summary>
    public static bool LocalFighting => Local is { IsStanding: true };
    public static bool LocalBlocking => Local is { IsBlocking: true };
    public static bool LocalBlockLow => Local is { IsBlockLow: true };
    public static float LocalStamina01 => Local is { InDuel: true } fighter ? fighter.StaminaFraction : 0;

    public bool InDuel { get; private set; }
    public float Hp { get; private set; }
    public float Stamina { get; private set; }
    public float MaxHp => Config.maxHp;
    public float MaxStamina => Config.maxStamina;
    public bool IsCountdown => InDuel && Time.Now < _fightStartAt;
    public float CountdownLeft => (float)Math.Max(0, _fightStartAt - Time.Now);

    /// <summary>Any other action lowers the guard; it comes back while the button is held.</summary>
    public bool IsBlocking => IsReady && _blockHeld;
    public bool IsBlockLow { get; private set; }
    public bool IsDodging => _state == ActionState.Dodging;
    public bool IsStunned => _state == ActionState.Stunned;
    public bool CanAct => IsReady && !_blockHeld;
    /// <summary>
    /// Unlike a punch, a dodge may start while the block button is held.
    /// </summary>
    public bool CanDodge => IsReady && Stamina >= Config.dodgeStaminaCost;

    private static FistFightConfig Config => FistFightConfig.Get();
    private bool IsStanding => InDuel && !IsKnockedOut;
    private bool IsReady => IsStanding && !IsCountdown && _state == ActionState.Idle;
    /// <summary>
    /// The divisor is at least 1, so a maximum of zero doesn't divide by zero.
    /// </summary>
    private float StaminaFraction => Stamina / MathF.Max(1, MaxStamina);

    [AtStart(StartStage.Earliest)]
    private static void Reset() => s_local = null;

    protected override void Created() => s_local = this;

    protected override void Frame()
    {
        // Comes before the return below, so that a fighter on the ground can't walk either.
        ClearMoveInput();
        if (IsKnockedOut)
        {
            if (Time.Now >= _getUpAt)
                GetUp();
            // While he lies, and in the frame in which he gets up, no action, stamina or guard is
            // updated.
            return;
        }
        ReturnControlsWhenDue();
        UpdateLockOn();
        if (InDuel)
        {
            // Goes first, so that an action that ends in this frame lets stamina return and the
            // held guard come up in the same frame.
            TickAction();
            TickStamina();
            ReturnToSpot();
            RecordBlock();
        }
        // Set every frame in a duel. After it, the stance is tried again until SetStance returns
        // true, so the animator doesn't stay in the fighting pose.
        if (InDuel || _stanceDirty)
            _stanceDirty = !SetStance(_animator, InDuel, IsBlocking, IsBlockLow) || InDuel;
    }

    protected override void LateFrame()
    {
        if (IsStanding)
            FaceOpponent(TurnSpeed * Time.Delta);
    }

    protected override void Deactivated()
    {
        // The flags are cleared before UpdateLockOn and ApplyLocks, which read them; otherwise the
        // player would stay locked with nothing running to free him.
        _ragdoll.Live?.Deactivate(0);
        (IsKnockedOut, InDuel, _controlsBackAt) = (false, false, null);
        UpdateLockOn();
        ApplyLocks();
    }

    public static bool BlockLowFor(Move punch) => IsBodyPunch(punch) && Config.blockLowClip is not null;

    public void BeginDuel(Vector3 standPos, float faceYaw, Node? opponent, Animator? opponentAnimator, float countdown)
    {
        // Comes first because the steps below use the animator and the controller that it finds.
        FindReferences();
        FistFightLookAt.Ensure(_animator)?.SetTarget(opponent, opponentAnimator);
        _ragdoll.Live?.Deactivate(0);
        (IsKnockedOut, _controlsBackAt) = (false, null);
        (InDuel, _opponent, _fightStartAt) = (true, opponent, Time.Now + MathF.Max(0, countdown));
        (Hp, Stamina, _regenAt) = (MaxHp, MaxStamina, 0);
        (IsBlockLow, _nextLeft, _dodgeStartAt) = (false, true, Never);
        // Lowers the guard before RecordBlock, so the first entry of a duel is an open guard.
        Relax();
        // With the history empty, RecordBlock finds no newest entry to equal the lowered guard,
        // and so it reports even if the last duel ended with the guard down.
        _blocks.Clear();
        RecordBlock();
        TakeSpot(standPos, faceYaw);
        ApplyLocks();
        FistFightCamera.Show(this, opponentAnimator);
    }

    /// <summary>Who lies goes on lying, and gets up by themselves.</summary>
    public void EndDuel()
    {
        if (!InDuel)
            return;
        (InDuel, _stanceDirty) = (false, true);
        // InDuel must be false by now, since ApplyLocks inside decides by it. For a fighter on the
        // ground IsKnockedOut keeps the lock closed.
        LetGoOfOpponent();
    }

    /// <summary>The hands take turns. Without stamina it is weak and slow, but it is thrown.</summary>
    public void PressLight()
    {
        if (!CanAct)
            return;
        var (head, body, bodyClip) = _nextLeft
            ? (Move.PunchLeft, Move.PunchBodyLeft, Config.punchBodyLeftClip)
            : (Move.PunchRight, Move.PunchBodyRight, Config.punchBodyRightClip);
        // The hand changes with each punch thrown, whether to the head or the body; a press that
        // CanAct turns away doesn't count.
        _nextLeft = !_nextLeft;
        StartPunch(bodyClip is not null && Chance.Of(Config.bodyPunchChance) ? body : head);
    }

    public void PressDodge()
    {
        if (!CanDodge)
            return;
        Spend(Config.dodgeStaminaCost);
        Begin(ActionState.Dodging, Config.dodgeRecovery);
        // Kept apart from the state, since the dodge protects for dodgeDuration while the action
        // lasts for dodgeRecovery.
        _dodgeStartAt = Time.Now;
        Play(_animator, Move.Dodge);
        Announce(Move.Dodge, Config.reactionAnimSpeed);
    }

    /// <summary>
    /// Outside a duel a press is ignored, but letting go always counts.
    /// </summary>
    public void SetBlockHeld(bool held) => _blockHeld = held && InDuel;

    /// <summary>The guard goes to where the opponent aims.</summary>
    public void OnOpponentPunch(Move punch)
    {
        if (InDuel && IsPunch(punch))
            IsBlockLow = BlockLowFor(punch);
    }

    public void Stun(float seconds) => Begin(ActionState.Stunned, seconds);

    /// <summary>
    /// A time for which the history has no answer gives null, which counts as unguarded.
    /// </summary>
    public bool WasBlockingAt(double time) => _blocks.At(time) == true;

    /// <summary>
    /// The end is excluded: a dodge at 10.0 with a duration of 0.4 covers 10.0 but no longer 10.4.
    /// Only the latest dodge is known.
    /// </summary>
    public bool WasDodgingAt(double time) => time >= _dodgeStartAt && time < _dodgeStartAt + Config.dodgeDuration;

    private void StartPunch(Move kind)
    {
        // Read before Spend, so a punch is weakened by the stamina he had before paying for it.
        var (damage, speed) = (
            Config.lightDamage * Config.DamageMultForStamina(StaminaFraction),
            Config.PunchSpeedForStamina(StaminaFraction)
        );
        var contact = Config.lightHitTime / speed;
        Spend(Config.lightStaminaCost);
        if (_opponent.Live is { } opponent && Maths.FlatDistance(opponent.Position, Node.Position) <= Config.aimAssistRange)
            FaceOpponent(mostDegrees: 180);
        // Lasts at least until just after the contact, because a new action would clear the
        // waiting punch. At speed 0.5, a hit time of 0.3 gives contact after 0.6 seconds, so the
        // state holds for 0.65 or more.
        Begin(ActionState.Punching, MathF.Max(Config.lightRecovery / speed, contact + FollowThrough));
        // Must follow Begin, which empties this field.
        _punch = (kind, damage, Time.Now + contact);
        SetPunchSpeed(_animator, speed);
        PlayPunch(_animator, kind);
        Announce(kind, speed);
    }

    private void Announce(Move move, float speed)
    {
        FistFightLookAt.SuppressFor(_animator, move, speed);
        FistFightSounds.PlaySwing(Node.Position);
        OnMoveStarted.Raise(move, speed);
    }

    private void Begin(ActionState state, float seconds) => (_state, _stateUntil, _punch) = (state, Time.Now + seconds, null);

    private void Relax()
    {
        Begin(ActionState.Idle, 0);
        _blockHeld = false;
    }

    /// <summary>
    /// Callers change InDuel or IsKnockedOut first, and the opponent is dropped before
    /// UpdateLockOn, which would otherwise go on aiming the view at him.
    /// </summary>
    private void LetGoOfOpponent()
    {
        _opponent = null;
        Relax();
        FistFightLookAt.Ensure(_animator)?.SetTarget(null, null);
        UpdateLockOn();
        ApplyLocks();
    }

    private void TickAction()
    {
        if (_punch is var (kind, damage, impactAt) && Time.Now >= impactAt)
        {
            // Emptied before the signal, so a listener that calls back into the fighter doesn't
            // find the same punch still waiting.
            _punch = null;
            OnPunchImpact.Raise(kind, damage);
        }
        if (Time.Now >= _stateUntil)
            _state = ActionState.Idle;
    }

    /// <summary>
    /// Each cost starts the delay anew, including what a blocked hit drains.
    /// </summary>
    private void Spend(float stamina) => (Stamina, _regenAt) = (MathF.Max(0, Stamina - stamina), Time.Now + Config.staminaRegenDelay);

    private void TickStamina()
    {
        // A stunned fighter does recover stamina once the delay is over; one who punches or dodges
        // doesn't.
        if (Time.Now < _regenAt || _state is ActionState.Punching or ActionState.Dodging)
            return;
        var rate = Config.staminaRegen * (IsBlocking ? Config.staminaRegenBlockingMult : 1);
        Stamina = MathF.Min(MaxStamina, Stamina + (rate * Time.Delta));
    }

    /// <summary>A duel's beginning always reports: the challenger takes that as the sign that the other has begun too.</summary>
    private void RecordBlock()
    {
        // Only a change is recorded and raised, though this runs every frame.
        if (_blocks.Newest == IsBlocking)
            return;
        _blocks.Record(Time.Now, IsBlocking);
        OnBlockChanged.Raise(IsBlocking);
    }
}
