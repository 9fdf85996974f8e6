/*
 * Builds the ghost's figure and shows on it what the player does. EnsureCharGhost creates the
 * figure and marks its skin as pending; ApplyPendingSkin puts the skin on once the figure is
 * shown, then applies emote, chopping, consuming and carrying again. Those states are kept in
 * fields, so news that arrives without a figure isn't lost. AnimateCharacter feeds speed and
 * posture to the animator.
 */
namespace Quarnby;

// The figure: its skin, and what it is seen to do.
public sealed partial class RemoteAvatarView
{
    private const float FastestShownRun = 6;
    private const string LastResortClass = "worker";

    private readonly List<Clip> _ghostAnimOriginals = [];
    private Node? _charGhost;
    private GhostCharacterRig? _charRig;
    private DriverIKController? _driverHands;
    private AnimatorController? _charOverride;
    private bool _charHasEmotePlaceholder;
    private bool _skinPending;
    private float _smoothedSpeed;
    private byte _emoteIndex;
    /// <summary>
    /// The clip last handed to the animator, kept so that an emote isn't started anew by each
    /// update. A new figure resets it to null, and the current emote then plays on it.
    /// </summary>
    private Clip? _appliedEmoteClip;
    private byte _consumeState,
        _consumeItem;
    private GhostConsumeDriver? _consume;

    public Animator? CharacterAnimator => _charRig.Live?.animator;
    public bool IsWalkingVisible => !_inVehicle && !_farSleep && IsCharacterShown;

    private bool IsCharacterShown => _charGhost.Live is { IsActiveInTree: true };
    private bool IsWalking => !_inVehicle && _passengerAnchor is null;

    public void OnConsumeState(byte state, byte item)
    {
        (_consumeState, _consumeItem) = (state, item);
        // Without an animator this does nothing; the values stored above are applied with the
        // other activities later.
        ApplyConsume();
    }

    private void ApplyConsume()
    {
        if (CharacterAnimator is not { } animator)
            return;
        _consume ??= new();
        _consume.Bind(animator, _visualRoot);
        _consume.Apply(_consumeState, _consumeItem, allowed: IsWalking && IsCharacterShown);
    }

    private void EnsureCharGhost()
    {
        // A living figure is kept. If creation yields null, the next call tries again.
        if (_charGhost.Live is not null || (_charGhost = GhostModelFactory.CreateCharacterGhost(_visualRoot)) is not { } character)
            return;
        (_charRig, _driverHands) = (character.Get<GhostCharacterRig>(), character.Get<DriverIKController>());
        _charOverride = EmoteRig.EnsureOwnOverride(CharacterAnimator, out _charHasEmotePlaceholder);
        (_appliedEmoteClip, _skinPending) = (null, true);
        _ghostAnimOriginals.Clear();
        CharacterAnimator?.SetBool("Grounded", true);
    }

    /// <summary>Waits until the figure is shown, for only then its bones can be found.</summary>
    private void ApplyPendingSkin()
    {
        if (!_skinPending || !IsCharacterShown)
            return;
        // Cleared before the attempt, so a skin that can't be applied isn't tried again every
        // frame. The activities below are applied in either case.
        _skinPending = false;
        if (_charRig!.ApplySkin(ResolveGhostSkinId()))
        {
            ApplyGhostAnimationOverrides(_charRig);
            _consume?.OnRebind();
        }
        ApplyActivities();
    }

    /// <summary>
    /// The first that has a prefab: the player's own skin, the default of their character, then
    /// that of the last-resort class. Null if none has one.
    /// </summary>
    private string? ResolveGhostSkinId() =>
        Array.Find(
            [_skinId, SkinManager.DefaultSkinFor(_characterId), SkinManager.DefaultSkinFor(LastResortClass)],
            static skin => SkinManager.Get(skin) is { HasPrefab: true }
        );

    private void ApplyGhostAnimationOverrides(GhostCharacterRig rig)
    {
        List<(Clip, Clip)> pairs = [];
        rig.CollectGameOverrides(SkinAnimationSlots.Instance, pairs);
        SkinAnimationOverrides.Apply(_charOverride, pairs, _ghostAnimOriginals);
    }

    private void ApplyActivities()
    {
        ApplyEmote();
        ApplyChopState();
        ApplyConsume();
        UpdateCarryVisual();
    }

    private void ApplyEmote()
    {
        if (CharacterAnimator is not { } animator)
            return;
        // Without a placeholder in the animator there is no slot for the clip, so no emote is
        // shown.
        var clip = _charHasEmotePlaceholder ? EmoteCatalog.Instance?.GetByNetIndex(_emoteIndex)?.clip : null;
        animator.SetBool("IsEmoting", clip is not null);
        // A change to null is recorded too: the same emote chosen again after a stop starts from
        // the beginning, while a repeated update during it doesn't.
        if (!Changes(ref _appliedEmoteClip, clip) || clip is null)
            return;
        EmoteRig.SetEmoteClip(_charOverride, clip);
        EmoteRig.PlayFromStart(animator);
    }

    private void AnimateCharacter(Vector3 way)
    {
        if (!IsCharacterShown || CharacterAnimator is not { } animator)
            return;
        var walks = IsWalking;
        // The larger of the reported speed and the flat way covered this frame: 0.05 metres in
        // 0.02 seconds give 2.5 even if 0 is reported. The cap of 6 keeps a sudden jump from
        // showing as an absurd run.
        var wanted = MathF.Min(MathF.Max(NetSpeed, (way with { Y = 0 }).Length() / Time.Delta), FastestShownRun);
        // Sitting drops the speed to 0 at once, so walking afterwards eases up from standstill.
        _smoothedSpeed = walks ? Maths.Lerp(_smoothedSpeed, wanted, Maths.EaseShare(LerpSharpness, Time.Delta)) : 0;
        HoldSteeringWheel();
        animator.SetFloat("Speed", _smoothedSpeed);
        animator.SetFloat("MotionSpeed", _charRig!.LocomotionAnimScale(_smoothedSpeed));
        animator.SetBool("Grounded", true);
        animator.SetBool("IsSitting", !walks);
        animator.SetBool("IsCarrying", walks && CarriesWithBothHands);
        animator.SetBool("IsCarryingCanister", walks && CarriesWithOneHand);
        animator.SetBool("IsChopping", walks && _chopState != 0);
        ShowFightStance(animator);
    }

    private void HoldSteeringWheel()
    {
        // A passenger is seen in a vehicle too, but mustn't reach for the wheel. The hands are
        // touched only when the wheel changes, null letting go.
        var wheel = IsDrivingVisible && !IsPassenger ? _vehicle!.SteeringWheel : null;
        if (_driverHands is not { } hands || hands.steeringWheel == wheel)
            return;
        hands.SetSteeringWheel(wheel);
        hands.IKActive = wheel is not null;
    }
}
