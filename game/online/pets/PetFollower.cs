/*
 * Moves a dog by a small state machine in which CurrentMode decides what a frame does. Init binds
 * owner and breed data and must succeed before anything moves. Frame then measures the owner's
 * speed, lets TickMode act on the distance, and hands CurrentSpeed to the animator before barks
 * and greetings read it. Digging is entered through StartDig and can be broken off through
 * CancelDig. Only the local player's dog makes sounds, digs and polls for the owner's car.
 */
namespace Quarnby;

/// <summary>
/// Moves a dog after its owner, this player or another. It has no body: it feels its way with rays, so it pushes nothing
/// and sets nothing off.
/// </summary>
public sealed partial class PetFollower : Component
{
    private const float OwnerPollPeriod = 0.25f,
        TeleportSpeed = 50,
        PettedSeconds = 3,
        GoDigSeconds = 12;

    /// <summary>Metres behind the owner.</summary>
    private const float ArrivesAt = 3,
        ReturnsAt = 2.5f;

    /// <summary>The child that is shown and hidden.</summary>
    public Node? visualRoot;
    public Animator? animator;

    private PetData _data = null!;
    private Node? _target;
    private bool _initialized;
    private bool _ownerInVehicle;
    private float _ownerPollTimer;
    /// <summary>
    /// Null until the first frame after activation has been sampled, so ground covered while
    /// inactive isn't taken for speed.
    /// </summary>
    private Vector3? _prevOwnerPos;
    private float _ownerSpeed;
    private bool _sitting;
    private PetNameplate? _nameplate;
    private double _nextBarkAt;
    private bool _pendingGreet;
    private double _pettedUntil;

    public enum Mode
    {
        /// <summary>
        /// Holds until Init succeeds, and again once the owner is gone. Frame stops early in it, so
        /// it takes a new Init to get the dog moving.
        /// </summary>
        Inactive = 0,
        Follow = 1,
        ChaseVehicle = 2,

        /// <summary>Left behind by a vehicle, and out of sight.</summary>
        Lost = 3,

        /// <summary>Back from being lost.</summary>
        Rush = 4,
        GoDig = 5,
        Digging = 6,
    }

    public Signal OnDigComplete { get; } = new();

    public Mode CurrentMode { get; private set; }
    public bool IsLocal { get; private set; }
    public float CurrentSpeed { get; private set; }
    public bool IsBusyDigging => CurrentMode is Mode.GoDig or Mode.Digging;
    public bool IsHidden => visualRoot is { IsActive: false };
    public Node? Target => _target.Live;

    /// <summary>Along the ground; −1 without an owner.</summary>
    public float DistanceToTarget => Target is { } owner ? Maths.FlatDistance(Node.Position, owner.Position) : -1;

    private Mode UsualMode => _ownerInVehicle ? Mode.ChaseVehicle : Mode.Follow;

    protected override void Activated()
    {
        _prevOwnerPos = null;
        RestartStuckCheck();
        // Without an owner the distance is −1, which can't pass a limit of zero or more.
        if (_initialized && DistanceToTarget > _data.teleportDistance)
            ForceTeleportToOwner();
    }

    protected override void Frame()
    {
        if (Target is null)
            CurrentMode = Mode.Inactive;
        // WatchOwner divides by Time.Delta, so a frame in which time stands still must end here.
        if (CurrentMode == Mode.Inactive || Time.Delta <= 0.0001f)
            return;
        WatchOwner();
        TickMode(DistanceToTarget);
        animator?.SetFloat("Speed", CurrentSpeed);
        BarkNowAndThen();
        GreetOnceStanding();
        if (Time.Now >= _nextSideBiasReroll)
            RollSideBias();
    }

    public void Init(Node? target, PetData? data, bool isLocal)
    {
        (_target, IsLocal) = (target, isLocal);
        // _data stays null until both arguments have been given once; methods that may be called
        // earlier test this flag before reading it.
        _initialized = target is not null && data is not null;
        if (!_initialized)
        {
            Log.Warning("[PetFollower] Init без цели или PetData — питомец выключен.", this);
            CurrentMode = Mode.Inactive;
            return;
        }
        _data = data!;
        // The animator must be found before RefreshTuning sets its speed, and _data must be in
        // place before that and RollNextBark.
        FindParts();
        RefreshTuning();
        CurrentMode = Mode.Follow;
        RollStopDistance();
        RollSideBias();
        PlaceBehindOwner(ArrivesAt);
        RollNextBark();
    }

    public void InitLocal(Node? target, PetData? data) => Init(target, data, isLocal: true);

    /// <summary>Another player's dog, which can't be petted.</summary>
    public void InitRemote(Node? target, PetData? data)
    {
        Init(target, data, isLocal: false);
        Node.GetInChildren<PetInteractable>(evenInactive: true)?.IsEnabled = false;
    }

    public void RefreshTuning()
    {
        // The floor of 0.1 keeps a zero or negative scale in the data from freezing the animation.
        if (_initialized)
            animator?.Speed = Math.Max(0.1f, _data.animatorPlaybackScale);
    }

    public void SetOwnerInVehicle(bool inVehicle)
    {
        // WatchOwner repeats the same answer several times a second; without this return each poll
        // would set the vehicle timers back to zero.
        if (_ownerInVehicle == inVehicle)
            return;
        (_ownerInVehicle, _vehicleStillTime, _catchupTimer) = (inVehicle, 0, 0);
        // _ownerInVehicle is already true here, so CancelDig sends a digging dog straight to
        // ChaseVehicle.
        if (inVehicle)
            CancelDig();
        // Rush gives way only when the owner gets in. A lost dog keeps its mode either way.
        if (CurrentMode is Mode.Follow or Mode.ChaseVehicle || (inVehicle && CurrentMode == Mode.Rush))
            CurrentMode = UsualMode;
    }

    public bool StartDig(Vector3 point, float durationSeconds)
    {
        // A dig starts only from plain following. False means nothing was changed, and the caller
        // has to arrange another try.
        if (!IsLocal || _ownerInVehicle || CurrentMode != Mode.Follow)
            return false;
        (_digPoint, _digDuration, _goDigDeadline) = (point, Math.Max(1, durationSeconds), Time.Now + GoDigSeconds);
        CurrentMode = Mode.GoDig;
        RestartStuckCheck();
        return true;
    }

    /// <summary>
    /// Doesn't raise OnDigComplete, so a broken-off dig pays no treasure.
    /// </summary>
    public void CancelDig()
    {
        if (!IsBusyDigging)
            return;
        animator?.SetBool("Dig", false);
        CurrentMode = UsualMode;
    }

    public void PlayGreet()
    {
        // The sound comes at once, while the gesture waits in GreetOnceStanding until the dog is
        // nearly still.
        _pendingGreet = true;
        Sound("pet_bark_greet", 0.9f, 3, 25, 0.5f);
    }

    public void OnPetted()
    {
        if (!_initialized)
            return;
        _pettedUntil = Time.Now + PettedSeconds;
        if (CurrentSpeed < 0.5f)
            animator?.SetTrigger("Bark");
        Sound("pet_bark_greet", 0.8f, 3, 20, 0.5f);
    }

    public void ForceTeleportToOwner()
    {
        if (!_initialized || Target is null)
            return;
        PlaceBehindOwner(ReturnsAt);
        // Being lost or rushing is settled by the jump, unless the owner is driving: then the dog
        // counts as lost. Other modes, digging included, go on unchanged.
        if (CurrentMode is Mode.Lost or Mode.Rush)
            CurrentMode = _ownerInVehicle ? Mode.Lost : Mode.Follow;
    }

    public void SetPetName(string? name)
    {
        // Before Init the name is shown as given; afterwards the breed can suppress it. A plate
        // that exists is then emptied rather than removed.
        var shown = !_initialized || _data.showNameplate ? name ?? "" : "";
        if (_nameplate is not null)
            _nameplate.SetText(shown);
        else if (visualRoot is not null && shown.Length > 0)
            _nameplate = PetNameplate.Attach(visualRoot, (_initialized ? _data : new()).nameplateHeight, shown);
    }

    private void FindParts()
    {
        // A root that is missing, or is this very node, is replaced by the first child, so that
        // hiding the dog doesn't switch off the node carrying this component.
        if ((visualRoot is null || visualRoot == Node) && Node.ChildCount > 0)
        {
            visualRoot = Node.Child(0);
            Log.Warning($"[PetFollower] visualRoot не задан — беру '{visualRoot.Name}'.", this);
        }
        animator ??= Node.GetInChildren<Animator>(evenInactive: true);
    }

    private void WatchOwner()
    {
        var position = _target!.Position;
        // A step of 0.1 m in 0.02 s is 5 m/s and is eased into the average; 2 m in the same time
        // is 100 m/s, counts as a teleport and leaves the average alone.
        if (_prevOwnerPos is { } before && Maths.FlatDistance(before, position) / Time.Delta is < TeleportSpeed and var speed)
            _ownerSpeed += Maths.EaseShare(8, Time.Delta) * (speed - _ownerSpeed);
        _prevOwnerPos = position;
        if (!IsLocal || (_ownerPollTimer += Time.Delta) < OwnerPollPeriod)
            return;
        _ownerPollTimer = 0;
        SetOwnerInVehicle(CarEnterExit.CurrentDrivenCar is not null);
    }

    private void SetSitting(bool isSitting)
    {
        // The field is assigned inside the conditional call, so without an animator it keeps its
        // old value.
        if (_sitting != isSitting)
            animator?.SetBool("Sit", _sitting = isSitting);
    }

    private void RollNextBark() => _nextBarkAt = Time.Now + Chance.Range(_data.barkIntervalMin, _data.barkIntervalMax);

    private void BarkNowAndThen()
    {
        // The due time isn't moved while the dog is hidden or digging, so an overdue bark follows
        // as soon as that ends.
        if (!IsLocal || IsHidden || IsBusyDigging || Time.Now < _nextBarkAt)
            return;
        RollNextBark();
        if (CurrentSpeed < 0.3f && CurrentMode == Mode.Follow)
            animator?.SetTrigger("Bark");
        Bark(3, 25, 1);
    }

    private void GreetOnceStanding()
    {
        if (!_pendingGreet || CurrentSpeed >= 0.5f)
            return;
        _pendingGreet = false;
        animator?.SetTrigger(animator.Has("Greet") ? "Greet" : "Bark");
    }

    private void Bark(float near, float far, float interval) =>
        Sound(Chance.Of(0.5f) ? "pet_bark_a" : "pet_bark_b", 0.8f, near, far, interval);

    /// <summary>The dogs of other players keep quiet.</summary>
    private void Sound(string id, float volume, float near, float far, float interval)
    {
        if (IsLocal)
            GameSfx.Play3D(id, Node.Position, volume, near, far, interval);
    }
}
