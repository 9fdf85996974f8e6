namespace Quarnby;

/// <summary>One state of a figure's controller plays all emotes: the wanted clip takes the place of its placeholder.</summary>
public static class EmoteRig
{
    public const string PlaceholderClipName = "EmotePlaceholder";

    private const string LayerAndState = "Emote";
    private const float FadeSeconds = 0.2f;

    /// <summary>Gives the animator a fresh controller of its own, in which no clip is replaced yet.</summary>
    public static AnimatorController? EnsureOwnOverride(Animator? animator, out bool hasPlaceholder)
    {
        hasPlaceholder = false;
        if (animator?.Controller is not { } controller)
            return null;
        var shared = controller.Original ?? controller;
        hasPlaceholder = shared.FindClip(PlaceholderClipName) is not null;
        return animator.Controller = shared.WithOwnClips(shared.Name + " (EmoteOverride)");
    }

    public static void SetEmoteClip(AnimatorController? overrideController, Clip? clip)
    {
        if (clip is not null && overrideController?.FindClip(PlaceholderClipName) is { } placeholder)
            overrideController.Replace(placeholder, clip);
    }

    /// <summary>The state keeps its time when its clip is replaced: without this, a second emote would begin in its middle.</summary>
    public static void PlayFromStart(Animator animator) => animator.Play(animator.FindLayer(LayerAndState), LayerAndState, FadeSeconds);
}
