/*
 * Holds the new game at an opening card until the player starts or skips. One frame after the
 * start, ShowUnlessCompleted shows the card and the intro camera, unless the intro has been marked
 * as completed. Both buttons go through Finish, which removes the card and hands the view to the
 * player's camera, and only then call FtueManager. SetIntroCompleted can also end it from outside,
 * without starting or skipping the guide.
 */
namespace Quarnby;

/// <summary>The card that opens a new game, over a view of the land. It begins the guide, or skips it for one who has been through it.</summary>
public sealed class GameIntroFTUE : Manager<GameIntroFTUE>
{
    public const string IntroLineId = "free_intro1";

    private const int LivePriority = 20,
        WaitingPriority = 10;
    private const float ShortestBlend = 1.5f;

    public VirtualCamera? introCamera,
        playerCamera;
    public Component?[] componentsToDisableDuringIntro = [];
    public Node?[] gameObjectsToDisableDuringIntro = [];
    public Node? introPanel;
    public Button? startButton,
        skipAllButton;
    public FtueManager? ftueManager;

    private bool _introCompleted;
    private bool _isShown;

    protected override void Created()
    {
        Listen(startButton?.Clicked, OnClickStart);
        Listen(skipAllButton?.Clicked, OnClickSkipAll);
        // Stays hidden until the routine knows whether this player may skip.
        skipAllButton?.Node.IsActive = false;
    }

    protected override void Started() => Run(ShowUnlessCompleted());

    public bool IsIntroCompleted() => _introCompleted;

    public void SetIntroCompleted(bool completed)
    {
        _introCompleted = completed;
        // Before the card is up the flag is enough, as the routine reads it after its frame of
        // waiting.
        if (!completed || !_isShown)
            return;
        Remove();
        // Shown directly, while Finish only raises the priority and so leaves room for a blend.
        if (playerCamera.Live is { } own)
            WalkingView.Show(own, LivePriority);
    }

    public void OnClickStart()
    {
        // First, so that the switched-off parts are back and the view is on its way to the player
        // before the guide begins.
        Finish();
        FtueAnalytics.TutorialBegin();
        ftueManager.Live?.Begin();
    }

    public void OnClickSkipAll()
    {
        Finish();
        ftueManager.Live?.SkipAll();
    }

    /// <summary>A game that is past the intro gets its camera from <see cref="PlayerSpawnNormalizer"/>.</summary>
    private IEnumerator<Wait> ShowUnlessCompleted()
    {
        // Leaves a frame in which SetIntroCompleted can still prevent the card.
        yield return Wait.Frame;
        if (_introCompleted)
            yield break;
        // Below the intro camera's 20, so the player's own camera waits its turn.
        playerCamera.Live?.Priority = WaitingPriority;
        if (introCamera.Live is { } view)
            WalkingView.Show(view, LivePriority);
        SetShown(true);
        var canSkip = skipAllButton is not null && Prefs.GetInt(FtueManager.PrefsCompletedOnce) == 1;
        skipAllButton?.Node.IsActive = canSkip;
        FtueTargetMarker.Instance?.Hide();
        FtueVoice.Instance?.Play(IntroLineId);
        FtueAnalytics.IntroShown(returning: canSkip);
    }

    private void Finish()
    {
        _introCompleted = true;
        Remove();
        // Set before the player's camera is raised, so that this change already uses it. A blend
        // under 1.5 seconds, such as 0.5, takes the usual length; one of 2 seconds keeps its own.
        if (Scenes.Find<CameraBrain>() is { DefaultBlend: var blend } brain)
            brain.DefaultBlend = CameraBlend.Usual with
            {
                Seconds = blend.Seconds < ShortestBlend ? CameraBlend.Usual.Seconds : blend.Seconds,
            };
        playerCamera.Live?.Priority = LivePriority;
    }

    private void Remove()
    {
        FtueVoice.Instance?.Stop();
        SetShown(false);
        introCamera.Live?.Priority = 0;
    }

    /// <summary>
    /// The listed components and nodes take the opposite state to the card's; those that are gone
    /// are passed over.
    /// </summary>
    private void SetShown(bool isShown)
    {
        _isShown = isShown;
        introPanel.Live?.IsActive = isShown;
        foreach (var component in componentsToDisableDuringIntro)
            component.Live?.IsEnabled = !isShown;
        foreach (var node in gameObjectsToDisableDuringIntro)
            node.Live?.IsActive = !isShown;
    }
}
