/*
 * Hides the node's alpha group on creation; activation or a call to Play then runs a routine that
 * waits for another node, sits out the delay and raises alpha along the curve. Starting again or
 * setting alpha directly stops the running routine first, so two never write to the same group.
 * Blocked taps come back only when alpha reaches 1.
 */
namespace Quarnby;

/// <summary>Fades the group of its node in whenever that is switched on.</summary>
public sealed class UIFadeIn : Component
{
    public float duration = 0.5f;
    public float delay;
    public Func<float, float> curve = static share => Maths.SmoothStep(0, 1, share);
    public bool playOnEnable = true;
    public bool useUnscaledTime = true;
    public bool blockRaycastsDuringFade = true;

    /// <summary>It begins when this has gone, or after <see cref="waitTimeout"/> seconds.</summary>
    public Node? waitFor;
    public float waitTimeout = 10;

    private Routine? _fade;

    private AlphaGroup Group => Node.GetOrAdd<AlphaGroup>();
    private float Delta => useUnscaledTime ? Time.RealDelta : Time.Delta;

    protected override void Created() => Conceal();

    protected override void Activated()
    {
        if (playOnEnable)
            Play();
    }

    public void Play()
    {
        if (!Node.IsActiveInTree)
            return;
        _fade?.Stop();
        _fade = Run(FadeSteps());
    }

    public void SetAlphaInstant(float alpha)
    {
        _fade?.Stop();
        Show(Maths.Clamp01(alpha));
    }

    private IEnumerator<Wait> FadeSteps()
    {
        Conceal();
        for (var waited = 0f; waited < waitTimeout && waitFor.Live is { IsActiveInTree: true }; waited += Delta)
            yield return Wait.Frame;
        // Time starts below zero to count the delay: with delay 0.2 and duration 0.5, alpha stays
        // 0 for 0.2 seconds, and at time 0.25 the curve gets 0.5. A duration of 0 never reaches
        // the division.
        for (var time = -delay; time < duration; time += Delta)
        {
            Group.Alpha = time > 0 ? curve(time / duration) : 0;
            yield return Wait.Frame;
        }
        Show(1);
    }

    private void Conceal()
    {
        Group.Alpha = 0;
        if (blockRaycastsDuringFade)
            Group.IsInteractable = Group.CatchesTaps = false;
    }

    private void Show(float alpha)
    {
        Group.Alpha = alpha;
        Group.IsInteractable = Group.CatchesTaps = alpha >= 1;
    }
}
