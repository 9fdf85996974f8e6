namespace Quarnby;

/// <summary>Opens the talents from the HUD, counts the points that wait, and reminds of them now and then.</summary>
public sealed class ProfessionsTopBarButton : Widget
{
    private const float PollPeriod = 2;
    private const float RetrySeconds = 10;
    private const int BadgeMax = 99;
    private const double Never = double.PositiveInfinity;

    public Button button = null!;
    public Node badgeRoot = null!;
    public Label badgeText = null!;
    public Rectangle toastRoot = null!;
    public AlphaGroup toastGroup = null!;
    public Label toastText = null!;
    public Label hintText = null!;
    public float firstToastDelay = 8;
    public float newPointDelay = 5;

    /// <summary>To the second reminder. Each further one takes twice as long, until all points are spent.</summary>
    public float reminderSeconds = 300;
    public float toastHoldSeconds = 5;
    public float fadeSeconds = 0.25f;

    private int _points = -1;
    private int _repeats;
    private double _nextPollAt;
    private double _nextToastAt = Never;
    private double _toastHideAt = Never;

    protected override void Prepare() => Listen(button.Clicked, OnClicked);

    protected override void Activated()
    {
        HideToastAtOnce();
        WhileActive.Listen(ProfessionManager.Instance?.OnLevelUp, HandleProfessionLevelUp);
        WhileActive.Listen(TalentManager.Instance?.OnTalentsChanged, Refresh);
    }

    protected override void Started()
    {
        Refresh();
        _nextToastAt = _points > 0 ? Time.RealNow + firstToastDelay : Never;
    }

    protected override void Frame()
    {
        if (Time.RealNow >= _nextPollAt)
            Refresh();
        if (Time.RealNow >= _toastHideAt)
            HideToast();
        if (Time.RealNow >= _nextToastAt)
            TryShowToast();
    }

    public static bool IsTalentWindowOpen() => TalentTreePanelUI.Instance is { IsOpen: true } || TalentPanelUI.Instance is { IsOpen: true };

    public void Refresh()
    {
        _nextPollAt = Time.RealNow + PollPeriod;
        var (previous, points) = (_points, TalentManager.Instance?.GetTotalFreePoints() ?? 0);
        if (points == previous)
            return;
        _points = points;
        if (points > 0)
            WriteToast();
        (badgeRoot.IsActive, badgeText.Text) = (points > 0, points > BadgeMax ? $"{BadgeMax}+" : $"{points}");
        if (points < 1)
        {
            (_nextToastAt, _repeats) = (Never, 0);
            HideToast();
        }
        else if (previous >= 0 && points > previous)
            _nextToastAt = Math.Min(_nextToastAt, Time.RealNow + newPointDelay);
    }

    private void HandleProfessionLevelUp(ProfessionType profession, int level) => Refresh();

    private void OnClicked()
    {
        HideToastAtOnce();
        ScheduleReminder();
        if (PhonePanelUI.Instance is { IsOpen: true } phone)
            phone.Close();
        var waiting = Enum.GetValues<ProfessionType>().Where(static p => TalentManager.Instance?.GetFreePoints(p) > 0).ToArray();
        if (waiting is [var only])
            TalentTreePanelUI.Open(only);
        else
            TalentTreePanelUI.Open();
    }

    private void ScheduleReminder() =>
        _nextToastAt = _points > 0 && reminderSeconds > 0 ? Time.RealNow + (reminderSeconds * Math.Pow(2, _repeats)) : Never;

    private void TryShowToast()
    {
        if (FtueGates.AmbientToastsSuppressed || IsTalentWindowOpen())
        {
            _nextToastAt = Time.RealNow + RetrySeconds;
            return;
        }
        WriteToast();
        hintText.Text = Loc.GetOr("topbar_talents_hint", "Нажми, чтобы прокачать профессии");
        toastRoot.Node.IsActive = true;
        _toastHideAt = Time.RealNow + Math.Max(1, toastHoldSeconds);
        toastRoot.ScaleTo(1, fadeSeconds + 0.1f, from: 0.85f).With(Ease.OutBack);
        toastGroup.FadeTo(1, fadeSeconds, from: 0);
        button.Node.Rect.Punch(0.18f, 0.45f);
        ScheduleReminder();
        _repeats++;
    }

    private void WriteToast() => toastText.Text = Loc.GetOr("passport_talent_points", "Очки талантов: {0}", _points);

    private void HideToast()
    {
        _toastHideAt = Never;
        if (toastRoot.Node.IsActive)
            toastGroup.FadeTo(0, fadeSeconds).Then(HideToastAtOnce);
    }

    private void HideToastAtOnce() => (_toastHideAt, toastRoot.Node.IsActive) = (Never, false);
}
