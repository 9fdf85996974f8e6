namespace Quarnby;

/// <summary>
/// The rules of a window. It stays active around its <see cref="WindowFrame"/>, which comes and goes. Each panel has an
/// <c>Open</c> of its own, with what it needs to know, that calls <see cref="ShowWindow"/>.
/// </summary>
public abstract class WindowPanel : Widget
{
    private const int MostSteps = 3;

    public WindowFrame window = null!;

    private readonly WalkingLock _walking = new();
    private Action? _wayBack;

    /// <summary>Also while it fades out.</summary>
    public virtual bool IsOpen => !IsDestroyed && window.IsShown;

    public Node panelRoot => window.Node;
    public AlphaGroup canvasGroup => window.group;
    public Button closeButton => window.closeButton;

    /// <summary>None: it is there, and gone, at once.</summary>
    protected virtual WindowFade Fade => default;

    /// <summary>Every window holds back the player's input; this one also stops him dead and switches his walking off.</summary>
    protected virtual bool LocksWalking => false;

    /// <summary>How loud it opens and closes; most windows are silent.</summary>
    protected virtual float OpeningVolume => 0;

    private Subscriptions WhileOpen => field ??= NewSubscriptions();

    private protected sealed override void Begin()
    {
        window.Hide();
        Listen(closeButton.Clicked, GoBack);
        Prepare();
    }

    /// <summary>False, after it was said what leaving would cost: whoever asks again within a moment means it.</summary>
    public static bool MayLeaveAll() => Scenes.FindAll<WindowPanel>().TrueForAll(static panel => !panel.IsOpen || panel.MayLeave());

    /// <summary>Closes all windows for what happens in the world and can't wait.</summary>
    public static void LeaveAll()
    {
        foreach (var modal in Scenes.FindAll<Modal>())
            if (modal.Node.GetInParents<WindowPanel>() is { } panel)
                panel.Leave();
            else
                // Furnishing puts the piece in hand back first, and goes with the next step.
                for (var steps = 0; steps < MostSteps && modal.IsActiveAndEnabled; steps++)
                    modal.RequestClose();
    }

    /// <summary>The window in front, if it is one of these.</summary>
    public static WindowPanel? Topmost => Modal.Topmost?.Node.GetInParents<WindowPanel>();

    /// <summary>Follows when the player closes the window himself, and nothing else is open; not when it makes way for something.</summary>
    public void ThenLeadsTo(Action wayBack) => _wayBack = wayBack;

    /// <summary>Opens another window instead of this one, which leads back to where this one did.</summary>
    public void MakeWayFor(Action open)
    {
        var wayBack = _wayBack;
        Close();
        open();
        if (wayBack is not null)
            Topmost?.ThenLeadsTo(wayBack);
    }

    /// <summary>Does no harm to a window that is closed already.</summary>
    public virtual void Close()
    {
        if (OpeningVolume > 0 && IsOpen)
            GameSfx.Play2D("ui_panel_close", OpeningVolume);
        WhileOpen.LeaveAll();
        _wayBack = null;
        _walking.Release();
        window.Hide(Fade);
    }

    /// <summary>Also for a window that is open or still fading out: it listens only once.</summary>
    protected void ShowWindow()
    {
        WhileOpen.LeaveAll();
        ListenWhileOpen(WhileOpen);
        // The window that takes the keys must also be the one in front.
        Node.SiblingIndex = int.MaxValue;
        window.Show(Fade);
        if (LocksWalking)
            _walking.Take();
        if (OpeningVolume > 0)
            GameSfx.Play2D("ui_panel_open", OpeningVolume);
    }

    /// <summary>Closes the window, or opens it in the panel's own way.</summary>
    protected void Toggle(Action open)
    {
        if (IsOpen)
            Close();
        else
            open();
    }

    /// <summary>Arrows and gamepad begin here instead of at the top left, also when their control is gone. A finger needs no mark.</summary>
    protected void StartKeysAt(Control? control)
    {
        (window.start, window.startsKeys) = (control, true);
        if (Input.Device != InputDevice.Touch)
            Interface.Selected = control;
    }

    /// <summary>What is joined here is left when the window closes or is destroyed.</summary>
    protected virtual void ListenWhileOpen(Subscriptions events) { }

    /// <summary>Tells what would be lost, where that has to be confirmed.</summary>
    protected virtual bool MayLeave() => true;

    /// <summary>Closes at once, even where the player would be asked again.</summary>
    protected virtual void Leave() => CloseAsked();

    /// <summary>The player wants out: by the cross, Escape, the gamepad or a click beside the window.</summary>
    protected virtual void CloseAsked() => Close();

    private void GoBack()
    {
        var wayBack = _wayBack;
        CloseAsked();
        if ((!IsOpen || window.IsClosing) && (Modal.Topmost is null || Modal.Topmost == window.modal))
            wayBack?.Invoke();
    }
}
