/*
 * Plays the wheel's sounds through child nodes: one looping source for the rolling ball, one for
 * the wheel, and a ring of sources for single shots. Build makes them on the first StartWheelLoop
 * or SpinStarted; until then shots and ticks do nothing. A spin goes from SpinStarted through a
 * Tick per frame, with hits and clicks between, to Settled, which stops the rolling. Volumes are
 * scaled by GameSfx.SfxVolume.
 */
namespace Quarnby;

/// <summary>The sounds of a wheel, each from where it is made. Its view says when.</summary>
public sealed class RouletteWheelAudio : Component
{
    /// <summary>
    /// With six sources, a seventh shot takes over the source of the first, even if that still
    /// sounds.
    /// </summary>
    public const int ShotSources = 6,
        MaxVariants = 6;
    /// <summary>
    /// A spin joined LatestLaunch seconds or more after its start has no launch sound.
    /// </summary>
    private const float FadeInSeconds = 0.18f,
        LatestLaunch = 0.35f;

    public float rollVolume = 0.9f,
        launchVolume = 0.8f,
        diamondVolume = 1,
        fretVolume = 0.85f,
        settleVolume = 0.9f,
        wheelVolume = 0.16f;
    public float rollPitchFast = 1.22f,
        rollPitchSlow = 0.6f;

    /// <summary>How much louder the ball is on the listener's side of the wheel.</summary>
    public float orbitSwish = 0.2f;

    /// <summary>What is left of the rolling once the ball is off the track.</summary>
    public float rollInRotorGain = 0.12f;
    public float rollDoppler = 0.35f;
    public float pitchJitter = 0.08f,
        volumeJitter = 0.25f;
    public float minDistance = 1,
        maxDistance = 14;

    private readonly SoundVariants _diamond = new("roulette_ball_diamond", MaxVariants),
        _fret = new("roulette_ball_fret", MaxVariants),
        _settle = new("roulette_ball_settle", MaxVariants);
    private SoundSource? _roll,
        _wheel;
    private SoundSource[] _shots = [];
    private int _shotIndex;
    private float _rollFade;

    /// <summary>
    /// Follows the volume setting while the loop runs; the rolling does so in Tick, and a shot
    /// keeps the volume it began with.
    /// </summary>
    protected override void Frame() => _wheel?.Volume = wheelVolume * GameSfx.SfxVolume;

    protected override void Deactivated()
    {
        StopRoll();
        _wheel.Live?.Stop();
    }

    public void StartWheelLoop(Node? rotor)
    {
        Build();
        if (rotor is not null)
            StartLoop(_wheel!, GameSfx.GetClip("roulette_wheel_loop"), rotor.Position, wheelVolume * GameSfx.SfxVolume);
    }

    public void SpinStarted(Vector3 ballPosition, float elapsed)
    {
        Build();
        // The loop starts silent, and Tick fades it in over FadeInSeconds.
        _rollFade = 0;
        StartLoop(_roll!, GameSfx.GetClip("roulette_ball_roll_loop"), ballPosition, volume: 0);
        if (elapsed < LatestLaunch)
            Play(GameSfx.GetClip("roulette_ball_launch"), ballPosition, launchVolume, jitter: 0.04f);
    }

    /// <param name="trackContact">1 on the track, 0 among the pockets.</param>
    public void Tick(Vector3 ballPosition, float speed01, float trackContact, Vector3 wheelCenter, Vector3 wheelAxis)
    {
        if (_roll is not { IsPlaying: true })
            return;
        var speed = Maths.Clamp01(speed01);
        // At a quarter of full speed this is 0.22 + 0.78 × 0.5 = 0.61 on the track, and 0.61 ×
        // 0.12, about 0.07, among the pockets.
        var loudness = (0.22f + (0.78f * MathF.Sqrt(speed))) * Maths.Lerp(rollInRotorGain, 1, trackContact);
        // By default between 0.8 on the far side and 1.2 on the near one; a negative orbitSwish
        // counts as 0.
        var swish = 1 + (Math.Max(0, orbitSwish) * NearSide(ballPosition, wheelCenter, wheelAxis));
        _rollFade = Maths.MoveTowards(_rollFade, 1, Time.Delta / FadeInSeconds);
        _roll.Node.Position = ballPosition;
        _roll.Pitch = Maths.Lerp(rollPitchSlow, rollPitchFast, MathF.Pow(speed, 0.7f));
        _roll.Volume = GameSfx.SfxVolume * _rollFade * rollVolume * loudness * swish;
    }

    public void DiamondHit(Vector3 position, float strength) => Play(_diamond, position, Maths.Lerp(0.55f, 1, strength) * diamondVolume);

    public void FretClick(Vector3 position, float strength) => Play(_fret, position, Maths.Lerp(0.4f, 1, strength) * fretVolume);

    public void Settled(Vector3 position)
    {
        StopRoll();
        Play(_settle, position, settleVolume);
    }

    public void StopRoll() => _roll.Live?.Stop();

    /// <summary>From −1 on the far side of the wheel to 1 on the camera's.</summary>
    private static float NearSide(Vector3 ball, Vector3 centre, Vector3 axis)
    {
        // The part along the axis is taken out of both directions, so the heights of ball and
        // camera don't count, only their sides. Without a camera the 0 leaves the loudness
        // unchanged.
        var up = Maths.DirectionOf(axis);
        return Camera.Main is { } camera ? Vector3.Dot(Toward(ball), Toward(camera.Node.Position)) : 0;

        Vector3 Toward(Vector3 point) => Maths.DirectionOf(point - centre - (up * Vector3.Dot(point - centre, up)));
    }

    private static void StartLoop(SoundSource source, SoundClip? clip, Vector3 position, float volume)
    {
        source.Node.Position = position;
        (source.Clip, source.Volume, source.Loops) = (source.Clip ?? clip, volume, true);
        if (!source.IsPlaying)
            source.Play();
    }

    private void Build()
    {
        // The sources are set together, so _roll speaks for all of them. Doppler and distances are
        // read only now: changing the fields later has no effect on sources already built.
        if (_roll is not null)
            return;
        (_roll, _wheel) = (Source("RouletteAudio_Roll"), Source("RouletteAudio_Wheel"));
        _roll.Doppler = rollDoppler;
        _shots = [.. Enumerable.Range(0, ShotSources).Select(i => Source($"RouletteAudio_Shot{i}"))];
    }

    private SoundSource Source(string name) =>
        new Node(name, Node).Add<SoundSource>(source =>
        {
            (source.SpatialBlend, source.RollOff) = (1, RollOff.Linear);
            (source.MinDistance, source.MaxDistance) = (minDistance, maxDistance);
        });

    /// <summary>A sound without variants is varied more.</summary>
    private void Play(SoundVariants bank, Vector3 position, float volume) =>
        Play(bank.Next(), position, volume * Chance.Range(1 - volumeJitter, 1f), bank.Count == 1 ? pitchJitter * 1.7f : pitchJitter);

    /// <summary>
    /// A missing clip uses up no source. The volume is clamped before the player's setting scales
    /// it, so a loud shot can't exceed that setting.
    /// </summary>
    private void Play(SoundClip? clip, Vector3 position, float volume, float jitter)
    {
        if (clip is null || _shots.Length == 0)
            return;
        var source = _shots[_shotIndex];
        _shotIndex = (_shotIndex + 1) % _shots.Length;
        source.Node.Position = position;
        source.Clip = clip;
        // A jitter of 0.08 gives a pitch from 0.92 to 1.08; a bank with a single variant gets
        // 0.136 instead.
        source.Pitch = 1 + Chance.Range(-jitter, jitter);
        source.Volume = Maths.Clamp01(volume) * GameSfx.SfxVolume;
        source.Play();
    }
}
