/*
 * Starts an emote through TryPlay and ends it through StopEmote, which Frame calls once the player
 * moves, jumps, drives, has cargo or the clip's time runs out. TryPlay puts the clip in place of
 * the animator's placeholder, looked for once in Created, and refuses if there was none. _active
 * marks a running emote, and the network index, stop time and music change along with it. Both
 * signals are raised after the state is set, so listeners read current values.
 */
namespace Quarnby;

/// <summary>Plays the player's emotes, with their music, for as long as the player stands still with empty hands.</summary>
public sealed class EmoteController : Component
{
    /// <summary>
    /// Compared with the squared length, so it stands for a move input of 0.2: 0.15 gives 0.0225
    /// and is ignored, 0.3 gives 0.09 and cancels.
    /// </summary>
    public const float MoveCancelSqrThreshold = 0.04f;

    public static Signal<string> OnEmoteStarted { get; } = new();
    public static Signal OnEmoteStopped { get; } = new();

    public Animator? animator;
    public string emotingBoolParameter = "IsEmoting";
    public float musicMinDistance = 4;
    public float musicMaxDistance = 30;

    private ThirdPersonController? _controller;
    private CharacterInputs? _input;
    private PlayerCarry? _carry;
    private AnimatorController? _override;
    private bool _hasPlaceholder;
    private EmoteData? _active;
    private double _autoStopAt;
    private SoundSource? _music;

    public static EmoteController? Instance { get; private set; }

    /// <summary>What other players are told.</summary>
    public static byte LocalActiveNetIndex => Instance?.ActiveEmoteNetIndex ?? 0;

    public bool IsEmoting => _active is not null;
    public string? ActiveEmoteId => _active?.emoteId;
    public byte ActiveEmoteNetIndex { get; private set; }

    private static bool IsDriving => CarEnterExit.CurrentDrivenCar is not null;
    private bool HasCargo => _carry is { HasCargo: true };
    private bool IsAloft => _controller is { Grounded: false };
    private bool IsMoving => _input?.move.LengthSquared() > MoveCancelSqrThreshold;

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics() => Instance = null;

    protected override void Created()
    {
        Instance = this;
        animator ??= Get<Animator>();
        _controller = Get<ThirdPersonController>();
        _input = Get<CharacterInputs>();
        _carry = Node.GetInChildren<PlayerCarry>(evenInactive: true);
        _override = EmoteRig.EnsureOwnOverride(animator, out _hasPlaceholder);
        if (!_hasPlaceholder)
            Log.Warning($"[EmoteController] The animator has no clip \"{EmoteRig.PlaceholderClipName}\": emotes will not work", this);
    }

    protected override void Frame()
    {
        if (IsEmoting && (IsDriving || IsMoving || _input is { jump: true } || IsAloft || HasCargo || Time.Now >= _autoStopAt))
            StopEmote();
    }

    protected override void Destroyed()
    {
        // A newer controller may have taken the place already, and must keep it.
        if (Instance == this)
            Instance = null;
    }

    /// <param name="denyReason">For the player, where there is something to do about it.</param>
    public bool TryPlay(EmoteData? data, out string? denyReason)
    {
        denyReason = null;
        if (data?.clip is not { } clip)
            return false;
        if (animator is null || !_hasPlaceholder)
        {
            Log.Warning("[EmoteController] TryPlay: аниматор не настроен (нет EmotePlaceholder).", this);
            return false;
        }
        // Driving refuses without a reason; otherwise Hindrance fills denyReason, and null from it
        // lets the emote go on.
        if (IsDriving || (denyReason = Hindrance()) is not null)
            return false;
        // Asking for the running emote again succeeds without restarting clip, music or timer.
        if (data == _active)
            return true;

        // A different emote replaces the running one directly, without OnEmoteStopped in between.
        // The clip must be in place before the animator plays from the start.
        EmoteRig.SetEmoteClip(_override, clip);
        _controller?.HardStop();
        animator.SetBool(emotingBoolParameter, true);
        EmoteRig.PlayFromStart(animator);
        _active = data;
        // The index counts from 1 and has to fit a byte. An emote missing from the catalogue, no
        // catalogue at all or an index of 300 gives 0, which tells others there is no emote.
        ActiveEmoteNetIndex = EmoteCatalog.Instance?.NetIndexOf(data) is <= byte.MaxValue and int index ? (byte)index : (byte)0;
        _autoStopAt = data.loop ? double.PositiveInfinity : Time.Now + clip.Length;
        PlayMusic(data);
        OnEmoteStarted.Raise(data.emoteId);
        return true;
    }

    public void StopEmote()
    {
        if (!IsEmoting)
            return;
        (_active, ActiveEmoteNetIndex, _autoStopAt) = (null, 0, 0);
        animator?.SetBool(emotingBoolParameter, false);
        _music?.Stop();
        OnEmoteStopped.Raise();
    }

    private string? Hindrance()
    {
        if (HasCargo)
            return Loc.GetOr("emote_deny_carry", "Нельзя танцевать с грузом в руках");
        if (IsAloft)
            return Loc.GetOr("emote_deny_air", "Нельзя в прыжке");
        return IsMoving ? Loc.GetOr("emote_deny_moving", "Сначала остановись") : null;
    }

    private void PlayMusic(EmoteData data)
    {
        _music?.Stop();
        if (data.music is not { } tune)
            return;
        // Made at the first emote with music and reused after that, so the distances are read
        // once, while the volume is taken afresh at each start.
        _music ??= new Node("EmoteMusic", Node).Add<SoundSource>(SetUpMusic);
        (_music.Clip, _music.Volume) = (tune, data.musicVolume * SoundSettings.EffectiveMusicVolume);
        _music.Play();
    }

    private void SetUpMusic(SoundSource source)
    {
        source.Loops = true;
        source.SpatialBlend = 1;
        source.RollOff = RollOff.Linear;
        source.MinDistance = musicMinDistance;
        source.MaxDistance = musicMaxDistance;
    }
}
