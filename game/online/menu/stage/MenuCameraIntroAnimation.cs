namespace Quarnby;

/// <summary>Flies its node along a way, once the sign-in prompt has gone.</summary>
[Unplaced("The menu's intro is a blend between two cameras of the MenuCameraDirector.")]
public sealed class MenuCameraIntroAnimation : Component
{
    public Node? authPromptPanel;
    public Spline? way;
    public float seconds = 2;
    public float gracePeriod = 3;
    public float startDelay;

    protected override void Started() => Run(Steps());

    private IEnumerator<Wait> Steps()
    {
        yield return Wait.For(MenuCameraDirector.AwaitPrompt(authPromptPanel, gracePeriod));
        if (way is { } flown)
            Tween.Start(this, "flight", 0, 1, seconds, share => Node.Position = flown.PointAt(share)).After(startDelay);
    }
}
