namespace Quarnby;

/// <summary>
/// The card on which another player asks for something, with the time left to answer. Anybody can cause one, so it holds
/// nobody back.
/// </summary>
public abstract class RequestCardUI<T> : Widget
    where T : RequestCardUI<T>
{
    private const float RefreshPeriod = 0.25f;

    public Node card = null!;
    public Label bodyText = null!;
    public Button acceptButton = null!;
    public Label acceptLabel = null!;
    public Button declineButton = null!;

    /// <summary>Runs down with the time to answer.</summary>
    public Image? timeFill;

    private RefreshTimer _refresh;
    private Shown<int> _shownSeconds;

    public static T? Instance => Sole<T>.Instance;

    public bool IsOpen => card.IsActive;

    /// <summary>Until when the request waits, and for how long it was to wait; none once it is answered or withdrawn.</summary>
    protected abstract (double Until, float Seconds)? Waiting { get; }

    private Subscriptions WhileOpen => field ??= NewSubscriptions();

    protected sealed override bool Admit() => Sole<T>.Admit((T)this);

    protected sealed override void Dismiss() => Sole<T>.Dismiss((T)this);

    protected sealed override void Prepare()
    {
        Listen(acceptButton.Clicked, OnAccept);
        Listen(declineButton.Clicked, OnDecline);
        Hide();
    }

    protected sealed override void Frame()
    {
        if (IsOpen && _refresh.IsDue(RefreshPeriod))
            Refresh();
    }

    public abstract void OnAccept();

    public abstract void OnDecline();

    public void Hide()
    {
        WhileOpen.LeaveAll();
        card.IsActive = false;
    }

    public void Refresh()
    {
        if (Waiting is not { } waiting)
        {
            Hide();
            return;
        }
        var left = (float)Math.Max(0, waiting.Until - Time.RealNow);
        timeFill?.FillAmount = left / waiting.Seconds;
        var seconds = (int)MathF.Ceiling(left);
        if (_shownSeconds.Changes(seconds))
            ShowSeconds(seconds);
    }

    /// <summary>Joins what ends the request, so that the card goes with it and not a moment later.</summary>
    protected abstract void JoinEnd(Subscriptions whileOpen);

    protected abstract void ShowSeconds(int seconds);

    protected void Open()
    {
        WhileOpen.LeaveAll();
        JoinEnd(WhileOpen);
        (card.IsActive, _shownSeconds) = (true, default);
        Refresh();
    }
}
