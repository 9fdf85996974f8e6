namespace Quarnby.Engine;

/// <summary>
/// Where one figure is in one layer. States that are left go on playing below the new one until it has faded in, so that
/// a change in the middle of a change is as smooth as any.
/// </summary>
internal sealed class LayerPlayer
{
    private const int MostPlays = 8;
    private const int MostLaps = 128;

    private readonly Animator _animator;
    private readonly AnimatorLayer _layer;
    private readonly Play[] _plays = new Play[MostPlays];
    private int _count;

    private struct Play
    {
        public AnimatorState State;
        public Clip? Clip;
        public float Seconds,
            ClipTime,
            Fade,
            Faded,
            Luck;
        public readonly float Weight => Faded * Faded * (3 - (2 * Faded));
        public readonly float Share => Clip is null ? 1 : ClipTime / Clip.Length;
    }

    public AnimatorState State => _plays[_count - 1].State;
    public float Share => _plays[_count - 1].Share;
    public bool IsChanging => _count > 1;

    /// <summary>The clip of a walk or run that is coming or here; none when the figure stands.</summary>
    public Clip? Gait => _plays[_count - 1].Clip is { Speed: > 0 } clip ? clip : null;

    public LayerPlayer(Animator animator, AnimatorLayer layer)
    {
        (_animator, _layer) = (animator, layer);
        Begin(layer.States[0], 0);
    }

    /// <param name="at">Share of the clip to start at; none leaves it to the state.</param>
    public void Begin(AnimatorState state, float fade, float? at = null)
    {
        if (fade <= 0)
            _count = 0;
        if (_count == MostPlays)
        {
            Array.Copy(_plays, 1, _plays, 0, MostPlays - 1);
            _count--;
        }
        var clip = _animator.Controller!.ClipOf(state);
        var length = clip?.Length ?? 0;
        var start =
            at is { } share ? share * length
            : state.StartsAnywhere ? Chance.Value * length
            : state.StartAt;
        _plays[_count++] = new()
        {
            State = state,
            Clip = clip,
            Fade = fade,
            Faded = fade <= 0 ? 1 : 0,
            Luck = Chance.Value,
            ClipTime = start,
        };
        // What happens at the very start of a movement counts too.
        if (clip is { Speed: 0 } && start == 0)
            _animator.TellEvents(clip, -1e-4f, 0, 1);
    }

    public void Advance(float seconds, float[] parameters)
    {
        ref var current = ref _plays[_count - 1];
        // The game may have put another clip in the place of the one that plays.
        if (current.Clip != _animator.Controller!.ClipOf(current.State))
            Begin(current.State, 0.2f);
        foreach (var rule in _layer.Rules)
        {
            if (!rule.Holds(current.State, current.Seconds, current.Share, current.Luck, parameters))
                continue;
            Begin(rule.Target, rule.Fade);
            break;
        }
        for (var i = 0; i < _count; i++)
            Advance(ref _plays[i], seconds, parameters);
        if (_count > 1 && _plays[_count - 1].Faded >= 1)
        {
            _plays[0] = _plays[_count - 1];
            _count = 1;
        }
    }

    private void Advance(ref Play play, float seconds, float[] parameters)
    {
        play.Seconds += seconds;
        play.Faded = play.Fade <= 0 ? 1 : MathF.Min(1, play.Faded + (seconds / play.Fade));
        if (play.Clip is not { Speed: 0 } clip)
            return;
        var before = play.ClipTime;
        var tempo = play.State.Speed * (play.State.StartsAnywhere ? _animator.Tempo : 1);
        play.ClipTime += seconds * tempo * (play.State.SpeedParameter < 0 ? 1 : parameters[play.State.SpeedParameter]);
        if (!clip.Loops)
            play.ClipTime = MathF.Min(play.ClipTime, clip.Length);
        if (clip.Events.Length > 0)
            _animator.TellEvents(clip, before, play.ClipTime, play.Weight);
        // A large number would move in jerks after some hours.
        if (play.ClipTime > MostLaps * clip.Length)
            play.ClipTime -= MostLaps / 2 * clip.Length;
    }

    /// <summary>Lays the layer over the pose of those below.</summary>
    public void Apply(Span<float> pose, Span<float> below, Span<float> target, PoseLayout layout, Stride stride)
    {
        if (_count == 1 && _plays[0].Clip is null)
            return;
        pose.CopyTo(below);
        for (var i = 0; i < _count; i++)
        {
            ref var play = ref _plays[i];
            below.CopyTo(target);
            if (play.Clip is { Speed: > 0 } gait)
                stride.Sample(gait, target);
            else
                play.Clip?.Sample(play.ClipTime, target);
            if (_layer.StandingOnly != 0)
                layout.Mix(target, below, stride.Moving, _layer.StandingOnly);
            layout.Mix(pose, target, i == 0 ? 1 : play.Weight, layout.All);
        }
    }

    /// <summary>Share of the pose that wants its soles on the ground.</summary>
    public float GroundShare()
    {
        var share = _plays[0].State.StandsOnGround ? 1f : 0;
        for (var i = 1; i < _count; i++)
            share += ((_plays[i].State.StandsOnGround ? 1 : 0) - share) * _plays[i].Weight;
        return share;
    }
}
