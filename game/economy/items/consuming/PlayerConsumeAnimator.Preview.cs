/*
 * Lets a tool start a use, halt the animator, move through the start or loop clip, and read or set
 * the prop's place in the hand. PlayPreview goes through the same Begin as a real use, but leaves
 * no pending callbacks. While IsPreviewPaused is set, Frame doesn't advance the timing, though a
 * car, cargo, chopping or another controller still ends the use. ScrubPreview works only in that
 * pause. Begin and End both call Unpause, so a pause doesn't outlive its use.
 */
namespace Quarnby;

// For fitting a prop into the hand: a use that can be halted and moved through. The game doesn't call it.
public sealed partial class PlayerConsumeAnimator
{
    /// <summary>
    /// The animator's own speed, which is apart from the speed parameter that the hold motion
    /// writes.
    /// </summary>
    private float _speedBeforePause = 1;

    public Signal<bool> OnPreviewPausedChanged { get; } = new();

    public bool IsPreviewPaused { get; private set; }
    public float PreviewLoopTime => PreviewStateTime(startClip: false);
    public bool HasStartState => ActiveProfile is { } profile && animator.Live?.HasState(_layerIndex, profile.StartStateName) == true;

    public bool PlayPreview(ItemData? item, float seconds)
    {
        if (item is null or { useAnimation: ItemUseAnimation.None })
            return false;
        if (!CanPlay(item.useAnimation, out var reason))
            return Refuse($"Превью {item.itemId} нельзя: {reason}");
        // At least 1 second; a length above 0 also keeps the timing from being corrected by the
        // clips.
        Begin(item, MathF.Max(seconds, 1));
        return true;
    }

    public void SetPreviewPaused(bool paused)
    {
        // Needs a running use for pausing and for going on alike.
        if (paused == IsPreviewPaused || !IsPlaying || animator.Live is not { } body)
            return;
        if (paused)
        {
            _speedBeforePause = body.Speed;
            body.Speed = 0;
            IsPreviewPaused = true;
            OnPreviewPausedChanged.Raise(true);
            return;
        }
        Unpause();
        // A hold that began during the pause was only noted, and the hand is raised now.
        _motion.Resume();
        // The expected end has moved by the length of the pause, so listeners need the remaining
        // time again.
        AnnounceTiming(force: true);
    }

    public void ScrubPreview(float normalizedTime, bool startClip)
    {
        if (!IsPreviewPaused || ActiveProfile is not { } profile || animator.Live is not { } body)
            return;
        if (startClip && !HasStartState)
            Log.Warning($"{Tag} Стейта {profile.StartStateName} нет — у профиля нет клипа Start", this);
        else if (body.Play(_layerIndex, startClip ? profile.StartStateName : profile.LoopStateName, at: Maths.Clamp01(normalizedTime)))
            body.Update(0);
    }

    /// <summary>−1 while another state plays.</summary>
    public float PreviewStateTime(bool startClip)
    {
        if (ActiveProfile is not { } profile || animator.Live is not { } body)
            return -1;
        if (body.StateOf(_layerIndex) != (startClip ? profile.StartStateName : profile.LoopStateName))
            return -1;
        // A loop's share counts its rounds, so 2.25 becomes 0.25; the start clip stops at 1.
        return Maths.Clamp01(startClip ? body.ShareOf(_layerIndex) : body.ShareOf(_layerIndex) % 1);
    }

    public void SetPropOffsets(Vector3 position, Vector3 euler, float scale)
    {
        // Kept without a prop too, but the next AttachProp replaces them with its own.
        _offsets = new(position, euler, MathF.Max(scale, 0.01f));
        if (_prop.Live is not null)
            PlaceHolder();
    }

    /// <summary>From the holder, which may have been moved by hand. False, with the last ones, while no prop is shown.</summary>
    public bool TryReadPropOffsets(out Vector3 position, out Vector3 euler, out float scale)
    {
        // The holder's parent is the bone only while a prop is shown; RemoveProp moves it back
        // under this node.
        var bone = _prop.Live is null ? null : PropHolder?.Parent;
        if (bone is not null)
        {
            var (holder, size) = (PropHolder!, ConsumePropUtil.ScaleOf(bone));
            var angles = holder.LocalAngles;
            // Undoes the division by the bone's scale in ConsumePropUtil.PlaceHolder: on a bone
            // scaled 0.5, a local offset of 0.2 is 0.1 in the world.
            _offsets = new(
                holder.LocalPosition * size,
                new(Signed(angles.X), Signed(angles.Y), Signed(angles.Z)),
                holder.LocalScale.X * size
            );
        }
        (position, euler, scale) = _offsets;
        return bone is not null;

        // Brings an angle to between −180 and 180, so 350 reads as −10.
        static float Signed(float degrees) => MathF.IEEERemainder(degrees, 360);
    }

    private void Unpause()
    {
        if (!IsPreviewPaused)
            return;
        // Cleared before the signal, so that listeners already see the use as running.
        IsPreviewPaused = false;
        animator.Live?.Speed = _speedBeforePause;
        OnPreviewPausedChanged.Raise(false);
    }
}
