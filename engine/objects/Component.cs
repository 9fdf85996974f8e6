namespace Quarnby.Engine;

/// <summary>
/// A piece of behaviour or data on a <see cref="Node"/>. Override only the steps you use: the engine calls no others.
/// A failure in one step is logged, and the frame goes on.
/// </summary>
public abstract class Component : IAlive
{
    private bool _isEnabled = true;
    private Subscriptions? _whileAlive;
    private Subscriptions? _whileActive;

    public Node Node { get; internal set; } = null!;
    public bool IsDestroyed { get; internal set; }

    /// <summary>Off: no frame calls. Routines go on, and creation still happens.</summary>
    public bool IsEnabled
    {
        get => _isEnabled;
        set
        {
            if (_isEnabled == value)
                return;
            _isEnabled = value;
            Lifecycle.EnabledChanged(this);
        }
    }

    public bool IsActiveAndEnabled => _isEnabled && !IsDestroyed && Node.IsActiveInTree;

    internal ComponentKind Kind { get; }
    internal long Sequence { get; }
    internal LifeState State;
    internal CallPhases Listed,
        Present;
    internal int IndexPlace = -1;

    protected Component()
    {
        Kind = ComponentKind.Of(GetType());
        Sequence = Lifecycle.NextSequence();
    }

    // The life of a component, in the order of the calls.

    /// <summary>Once, at the moment the component first sits on an active node. Its whole tree exists already.</summary>
    protected internal virtual void Created() { }

    protected internal virtual void Activated() { }

    /// <summary>Once, before the first frame and after every component of the scene was created.</summary>
    protected internal virtual void Started() { }

    /// <summary>Before each physics step; <see cref="Time.Delta"/> is the step's length here.</summary>
    protected internal virtual void PhysicsStep() { }

    protected internal virtual void Frame() { }

    /// <summary>After all movement of the frame.</summary>
    protected internal virtual void LateFrame() { }

    protected internal virtual void Deactivated() { }

    protected internal virtual void Destroyed() { }

    // What happens to it.

    /// <summary>A zone was entered: on the zone, on what came in, and on the bodies of both.</summary>
    protected internal virtual void TriggerEntered(Collider other) { }

    /// <summary>After each physics step as long as the other one is inside.</summary>
    protected internal virtual void TriggerStayed(Collider other) { }

    /// <summary>Also when the other one was switched off, destroyed or moved away at once.</summary>
    protected internal virtual void TriggerLeft(Collider other) { }

    protected internal virtual void CollisionBegan(Collision collision) { }

    protected internal virtual void CollisionStayed(Collision collision) { }

    protected internal virtual void CollisionEnded(Collision collision) { }

    /// <summary>The game went to the background (minimised, machine asleep) or came back.</summary>
    protected internal virtual void AppPaused(bool paused) { }

    protected internal virtual void AppFocused(bool focused) { }

    /// <summary>Reaches every component before anything is destroyed.</summary>
    protected internal virtual void AppQuitting() { }

    public T? Get<T>()
        where T : class => Node.Get<T>();

    public T Add<T>(Action<T>? configure = null)
        where T : Component, new() => Node.Add(configure);

    /// <summary>Runs the steps at once up to their first wait. They end with the node's activity.</summary>
    public Routine Run(IEnumerator<Wait> steps) => Routines.Run(this, steps);

    /// <summary>Calls once after some scaled time, unless the node goes first.</summary>
    public Routine After(float seconds, Action action) => Run(AfterSteps(seconds, action));

    public void StopRoutines() => Routines.StopAll(this);

    /// <summary>
    /// Hears a signal of one who may be absent, until the component ends:
    /// <c>Listen(PlayerWallet.Instance?.OnMoneyChanged, Show);</c>
    /// </summary>
    protected void Listen<TListener>(SignalFor<TListener>? signal, TListener listener)
        where TListener : Delegate => (_whileAlive ??= new()).Listen(signal, listener);

    /// <summary>Events that the component leaves at a time of its own choosing, and at the latest when it is destroyed.</summary>
    protected Subscriptions NewSubscriptions() => (_whileAlive ??= new()).NewGroup();

    /// <summary>For <see cref="Activated"/>: what <c>WhileActive.Listen(…)</c> joins is left when the component is deactivated.</summary>
    protected Subscriptions WhileActive => _whileActive ??= new();

    /// <summary>Gone for everyone at once; its last calls come at the end of the frame.</summary>
    public void Destroy() => Lifecycle.Destroy(this);

    /// <summary>Decides whether the component may live at all; asked before <see cref="Created"/>.</summary>
    protected internal virtual bool Admit() => true;

    protected internal virtual void Dismiss() { }

    internal void LeaveEventsOfActivity() => _whileActive?.LeaveAll();

    internal void LeaveAllEvents()
    {
        _whileActive?.LeaveAll();
        _whileAlive?.LeaveAll();
    }

    private static IEnumerator<Wait> AfterSteps(float seconds, Action action)
    {
        yield return Wait.Seconds(seconds);
        action();
    }

    public override string ToString() => $"{Node?.Name ?? "?"} ({GetType().Name})";
}
