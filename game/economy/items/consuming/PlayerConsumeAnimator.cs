/*
 * Runs one use at a time, from a check through to its callbacks. TryPlay asks CanPlay, Begin sets
 * the animator's bool, the hold motion, the timing and the prop, and Frame then advances the use
 * or breaks it off. Every use ends in End, unless a new Begin takes its place. The other parts of
 * the class hold the prop, the timing and the preview; all share ActiveProfile, which is non-null
 * exactly while a use plays, and _motion, which owns the hold.
 */
namespace Quarnby;

/// <summary>
/// Plays drinking and smoking on the player's upper body, says when the use is over, and breaks it off when hands or body
/// are needed for something else.
/// </summary>
public sealed partial class PlayerConsumeAnimator : Component
{
    public const int NetKindMask = 15;
    /// <summary>
    /// The bit just above the mask, so kind and hold fit in one byte: kind 2 with a hold gives 18.
    /// </summary>
    public const int NetHoldBit = 16;
    private const string Tag = "[PlayerConsumeAnimator]";

    public Animator? animator;

    /// <summary>Instead of the shared one.</summary>
    public ConsumeAnimationLibrary? library;
    public string consumeLayerName = "UpperBody_Consume";
    public string choppingBoolParameter = "IsChopping";
    public float fallbackLoopSeconds = 3;

    private static PlayerConsumeAnimator? s_local;

    private readonly ConsumeHoldMotion _motion = new(Tag);
    /// <summary>
    /// Looked up at each Begin, as it belongs to the bound controller; negative when there is no
    /// such layer.
    /// </summary>
    private int _layerIndex = -1;
    private bool _warnedOfSetup;
    /// <summary>
    /// The controller that the use began under, null between uses. Another one on the animator, as
    /// in a car, ends the use.
    /// </summary>
    private AnimatorController? _boundController;
    /// <summary>
    /// Set only by the TryPlay that takes an item. Uses without it can be replaced by a new one,
    /// while this one makes CanPlay refuse.
    /// </summary>
    private PendingUse? _pending;
    private PlayerCarry? _carry;

    public static Signal<PlayerConsumeAnimator?> LocalChanged { get; } = new();
    public Signal<ItemUseAnimation> OnStarted { get; } = new();
    public Signal<bool> OnHoldChanged { get; } = new();

    /// <summary>With the seconds that it took. A use that was broken off only stops.</summary>
    public Signal<ItemUseAnimation, ItemData?, float> OnFinished { get; } = new();
    public Signal OnStopped { get; } = new();

    public static PlayerConsumeAnimator? Local => s_local.Live;
    public ConsumeAnimationLibrary? Library => library ?? ConsumeAnimationLibrary.Instance;
    public ConsumeAnimationLibrary.Profile? ActiveProfile { get; private set; }
    public ItemUseAnimation Active => ActiveProfile?.kind ?? ItemUseAnimation.None;
    public ItemData? CurrentItem { get; private set; }
    public bool IsPlaying => ActiveProfile is not null;
    public bool HasPendingItem => _pending is not null;
    public bool IsHolding => _motion.IsHolding;
    public bool IsHoldFrozen => _motion.IsFrozen;

    /// <summary>For other players, who raise the hand by themselves.</summary>
    public byte NetState => (byte)(((int)Active & NetKindMask) | (IsHolding ? NetHoldBit : 0));

    internal static bool IsInVehicle => CarEnterExit.CurrentDrivenCar is not null || PassengerRideController.IsRiding;
    internal static string NotInVehicleText => Loc.GetOr("consume_deny_car", "Нельзя в машине");

    private bool HasCargo => _carry.Live is { HasCargo: true };
    private bool IsChopping => animator.Live?.GetBool(choppingBoolParameter) == true;
    /// <summary>
    /// False too when the animator is gone, so Frame can use it unchecked once this has passed.
    /// </summary>
    private bool HasBoundController => animator.Live is { } one && one.Controller == _boundController;

    private sealed record PendingUse(ItemData Item, Action<ItemData, float>? Finished, Action<ItemData>? Cancelled);

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics() => s_local = null;

    protected override void Created()
    {
        animator ??= Node.GetInChildren<Animator>();
        if (animator is null)
            Log.Warning($"{Tag} Animator не найден — анимации употребления работать не будут", this);
        _carry = Node.GetInChildren<PlayerCarry>(evenInactive: true);
        // Figures with another tag can play uses as well, but don't become Local.
        if (Node.Tag != "Player")
            return;
        s_local = this;
        LocalChanged.Raise(this);
    }

    protected override void Activated()
    {
        // An emote needs the same body, so it breaks the use off and empties the hand.
        WhileActive.Listen(EmoteController.OnEmoteStarted, GiveWay);
        WhileActive.Listen(Get<CharacterSkinController>()?.OnModelChanged, GoOn);

        void GiveWay(string emoteId) => Stop();
        void GoOn(string skinId) => GoOnWithNewFigure();
    }

    protected override void Frame()
    {
        if (!IsPlaying)
            RemovePropWhenDue();
        else if (!HasBoundController || IsInVehicle || HasCargo || IsChopping)
            End(finished: false);
        else if (!IsPreviewPaused)
            Advance();
    }

    protected override void Deactivated()
    {
        // Stop leads to RemoveProp, which reads this flag and then leaves the node tree alone.
        _disabling = true;
        Stop();
        _disabling = false;
    }

    protected override void Destroyed()
    {
        // Another player may have taken the place since, and must not be cleared.
        if (s_local != this)
            return;
        s_local = null;
        LocalChanged.Raise(null);
    }

    /// <param name="reason">For the player; none for a fault of the set-up, which is logged.</param>
    public bool CanPlay(ItemUseAnimation kind, out string? reason)
    {
        reason = null;
        if (kind == ItemUseAnimation.None)
            return false;
        // The first hindrance that applies gives the text. The set-up is checked only when there
        // is none, so false with a null reason means a kind of None or a faulty set-up.
        reason =
            HasPendingItem ? Loc.GetOr("consume_deny_busy", "Сначала закончи с предыдущим")
            : IsInVehicle ? NotInVehicleText
            : HasCargo ? Loc.GetOr("consume_deny_cargo", "Руки заняты грузом")
            : IsChopping ? Loc.GetOr("consume_deny_chop", "Сначала закончи рубку")
            : null;
        return reason is null && IsSetUpFor(kind);
    }

    public bool TryPlay(ItemData? item, Action<ItemData, float>? onFinished, Action<ItemData>? onCancelled)
    {
        if (item is null || !CanPlay(item.useAnimation, out _))
            return false;
        // A length of 0 or less lets the clips decide.
        Begin(item, item.useAnimDuration);
        // Noted after Begin, so listeners of OnStarted still see HasPendingItem as false. End
        // passes the item to one of the two callbacks.
        _pending = new(item, onFinished, onCancelled);
        return true;
    }

    /// <summary>A use without an item.</summary>
    public bool TryPlay(ItemUseAnimation kind, float duration, Node? propSource, Vector3 propPos, Vector3 propEuler, float propScale)
    {
        if (!CanPlay(kind, out _))
            return false;
        Begin(kind, duration, null, propSource, new(propPos, propEuler, propScale));
        return true;
    }

    /// <summary>Keeps the hand at the mouth, which uses the item up faster.</summary>
    public void SetHold(bool hold)
    {
        // A hold without a use is ignored; letting go gets through.
        hold &= IsPlaying;
        if (hold == IsHolding)
            return;
        // A raised hand jumps about in the clips, so from here on their shares say nothing of how
        // much is used up.
        _timingPhase = TimingPhase.Settled;
        _motion.SetHold(hold, raiseNow: !IsPreviewPaused);
        // The rate has changed, so the same _remaining now lasts a different time.
        AnnounceTiming(force: true);
        OnHoldChanged.Raise(hold);
    }

    /// <summary>Breaks a use off, and empties the hand.</summary>
    public void Stop()
    {
        End(finished: false);
        // End does nothing when no use runs, but a prop from a finished one may still be waiting
        // out its delay.
        RemoveProp();
    }

    private bool IsSetUpFor(ItemUseAnimation kind)
    {
        if (animator.Live is not { Controller: not null } body)
            return Refuse("Нет Animator/контроллера — анимация недоступна");
        if (Library is not { } known)
            return false;
        if (known.Get(kind) is not { } profile)
            return Refuse($"Нет профиля для {kind} в ConsumeAnimationLibrary");
        // A use can do without the layer or the speed parameter, so this only warns, and once. The
        // bool parameter below is what starts the clip, and without it the use is refused.
        if (!_warnedOfSetup && (body.FindLayer(consumeLayerName) < 0 || !body.Has(known.speedParameter)))
        {
            _warnedOfSetup = true;
            Log.Warning(
                $"{Tag} Нет слоя {consumeLayerName} или параметра {known.speedParameter} (заморозка у рта без него не работает)",
                this
            );
        }
        return body.Has(profile.boolParameter) || Refuse($"В контроллере нет {profile.boolParameter}");
    }

    /// <summary>
    /// Returns false so that a check can log and refuse in one expression.
    /// </summary>
    private bool Refuse(string why)
    {
        Log.Warning($"{Tag} {why}", this);
        return false;
    }

    private void Begin(ItemData item, float duration) =>
        Begin(
            item.useAnimation,
            duration,
            item,
            ConsumePropUtil.ResolveSource(item, Library),
            new(item.handPropPositionOffset, item.handPropEulerOffset, item.handPropScale)
        );

    /// <summary>
    /// Needs a CanPlay that returned true, which vouches for the animator, the library and the
    /// profile. A use that still runs is replaced without OnFinished or OnStopped.
    /// </summary>
    private void Begin(ItemUseAnimation kind, float duration, ItemData? item, Node? propSource, PropOffsets offsets)
    {
        // Read now, as _motion.Begin clears the hold.
        var (body, profile, wasHolding) = (animator!, Library!.Get(kind)!, IsHolding);
        Unpause();
        if (EmoteController.Instance is { IsEmoting: true } emotes)
            emotes.StopEmote();
        // The old bool goes off before the new one goes on, so that it ends up true when both uses
        // share it.
        if (ActiveProfile is { } before)
            body.SetBool(before.boolParameter, false);
        (_boundController, _layerIndex) = (body.Controller, body.FindLayer(consumeLayerName));
        body.SetBool(profile.boolParameter, true);
        _motion.Bind(body, _layerIndex, Library.speedParameter, fallbackLoopSeconds);
        _motion.Begin(profile);
        // Listeners such as the hold button must let go, since the new use starts without a hold.
        if (wasHolding)
            OnHoldChanged.Raise(false);
        (ActiveProfile, CurrentItem) = (profile, item);
        // Comes after ActiveProfile is set and before the signals, because RemainingSeconds and
        // Progress are read by their listeners.
        BeginTiming(profile, duration);
        AttachProp(propSource, offsets);
        OnStarted.Raise(kind);
        AnnounceTiming(force: true);
    }

    private void End(bool finished)
    {
        // A second call does nothing, so callers needn't check whether a use runs.
        if (ActiveProfile is not { } profile)
            return;
        Unpause();
        // Copied before the state is cleared: Elapsed, for one, is 0 as soon as ActiveProfile is
        // null.
        var (wasHolding, pending, seconds) = (IsHolding, _pending, Elapsed);
        _motion.End(writeSpeed: true);
        // Also under another controller: parameters outlast it, and the player would drink on after getting out of a car.
        animator.Live?.SetBool(profile.boolParameter, false);
        (ActiveProfile, CurrentItem) = (null, null);
        (_pending, _boundController) = (null, null);
        // After a finished use the prop stays 0.6 s by default while the hand sinks; after a
        // broken one it goes at once.
        ReleaseProp(after: finished ? propHideDelay : 0);
        if (wasHolding)
            OnHoldChanged.Raise(false);
        if (finished)
        {
            LastDuration = seconds;
            // The state is already cleared here, so the callback finds nothing playing and no
            // pending item.
            pending?.Finished?.Invoke(pending.Item, seconds);
            OnFinished.Raise(profile.kind, pending?.Item, seconds);
        }
        else
            pending?.Cancelled?.Invoke(pending.Item);
        // Comes last after both outcomes; the progress ring relies on OnFinished having come
        // before it.
        OnStopped.Raise();
    }

    /// <summary>
    /// Carries a running use over to the new figure, if the controller is still the same; otherwise
    /// the use is broken off.
    /// </summary>
    private void GoOnWithNewFigure()
    {
        if (ActiveProfile is not { } profile || !HasBoundController)
        {
            Stop();
            return;
        }
        // The bool is set again in case the exchange has reset the animator's parameters; the hold
        // and the prop's place are then renewed too.
        animator!.SetBool(profile.boolParameter, true);
        _motion.OnRebind();
        // A figure without the hand bone goes on with the use but shows no prop.
        if (_prop.Live is not null && !PlaceHolder())
            RemoveProp();
    }
}
