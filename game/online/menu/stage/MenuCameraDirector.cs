namespace Quarnby;

/// <summary>Decides which of the menu's cameras is live: first the intro's, then that of the chosen class.</summary>
[CallOrder(-100)]
public sealed class MenuCameraDirector : Component
{
    private static readonly Key[] AllKeys = Enum.GetValues<Key>();

    /// <summary>None: no intro.</summary>
    public VirtualCamera? introCamera;

    /// <summary>One for all classes, in place of <see cref="characterCameras"/>.</summary>
    public VirtualCamera? characterCamera;
    public VirtualCamera[] characterCameras = [];
    public int introPriority = 100;
    public int focusedPriority = 20;

    /// <summary>The intro holds while this asks the player to sign in, and waits <see cref="gracePeriod"/> seconds for it to appear.</summary>
    public Node? authPromptPanel;
    public float gracePeriod = 3;
    public float startDelay;

    public Signal<int> OnFocusChanged { get; } = new();
    public Signal OnIntroEnded { get; } = new();

    public int FocusedIndex { get; private set; } = -1;
    public bool IsIntroActive { get; private set; }
    public bool IsSingleCamera => characterCamera is not null;
    public int CameraCount => IsSingleCamera ? 1 : characterCameras.Length;
    public int FocusedCameraIndex => FocusedIndex < 0 ? -1 : CameraIndexFor(FocusedIndex);

    protected override void Created()
    {
        IsIntroActive = introCamera is not null;
        introCamera?.Priority = introPriority;
        for (var i = 0; i < CameraCount; i++)
            GetCameraAt(i)!.Priority = 0;
    }

    protected override void Started()
    {
        if (CameraCount == 0)
        {
            Log.Error(
                "[MenuCameraDirector] Не задана Character Camera, а массив Character Cameras пуст — назначьте виртуальные камеры персонажей (порядок: Worker, Engineer, Businessman, Sheikh)."
            );
        }
        if (IsIntroActive)
            Run(IntroSteps());
    }

    // Any key ends the intro, and does nothing else.
    protected override void Frame()
    {
        if (IsIntroActive && authPromptPanel.Live is not { IsActiveInTree: true } && Array.Exists(AllKeys, Input.Take))
            EndIntro();
    }

    public int CameraIndexFor(int characterIndex) => IsSingleCamera ? 0 : characterIndex;

    public VirtualCamera? GetCameraAt(int index) =>
        !IsSingleCamera ? characterCameras.ElementAtOrDefault(index)
        : index == 0 ? characterCamera
        : null;

    public void FocusCharacter(int index)
    {
        if (CameraCount == 0)
            return;
        FocusedIndex = index;
        if (GetCameraAt(CameraIndexFor(index)) is null)
            Log.Warning($"[MenuCameraDirector] Нет камеры для персонажа {index} (в массиве {CameraCount}) — кадр не сменится.");
        for (var i = 0; i < CameraCount; i++)
            GetCameraAt(i)!.Priority = i == CameraIndexFor(index) ? focusedPriority : 0;
        OnFocusChanged.Raise(index);
    }

    /// <summary>Waits some real seconds for a prompt to appear, and then for as long as it shows.</summary>
    internal static IEnumerator<Wait> AwaitPrompt(Node? prompt, float gracePeriod)
    {
        if (prompt is null)
            yield break;
        for (var waited = 0f; waited < gracePeriod && prompt.Live is not { IsActiveInTree: true }; waited += Time.RealDelta)
            yield return Wait.Frame;
        while (prompt.Live is { IsActiveInTree: true })
            yield return Wait.Frame;
    }

    private IEnumerator<Wait> IntroSteps()
    {
        yield return Wait.For(AwaitPrompt(authPromptPanel, gracePeriod));
        if (startDelay > 0)
            yield return Wait.RealSeconds(startDelay);
        EndIntro();
    }

    private void EndIntro()
    {
        if (!IsIntroActive)
            return;
        if (FocusedIndex < 0)
            FocusCharacter(0);
        introCamera!.Priority = 0;
        IsIntroActive = false;
        OnIntroEnded.Raise();
    }
}
