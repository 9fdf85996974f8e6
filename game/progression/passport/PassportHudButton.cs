namespace Quarnby;

/// <summary>Opens the passport from the HUD, and counts the talent points that wait.</summary>
public sealed class PassportHudButton : Widget
{
    private const float PollPeriod = 2;
    private const int BadgeMax = 99;

    public Button button = null!;
    public Node badgeRoot = null!;
    public Label badgeText = null!;

    private bool _badgeHiddenByDesign;
    private bool? _isLocked;
    private int _shownPoints = -1;
    private double _nextPollAt;

    protected override void Prepare()
    {
        Listen(button.Clicked, OnClicked);
        _badgeHiddenByDesign = !badgeRoot.IsActive;
    }

    protected override void Started()
    {
        Listen(ProfessionManager.Instance?.OnLevelUp, LevelledUp);
        Listen(TalentManager.Instance?.OnTalentsChanged, Refresh);
        Listen(SystemUnlockManager.Instance?.OnSystemUnlocked, Unlocked);
    }

    protected override void Frame()
    {
        if (Time.RealNow >= _nextPollAt)
            Refresh();
    }

    public void Refresh()
    {
        _nextPollAt = Time.RealNow + PollPeriod;
        var isLocked = SystemUnlockManager.Instance?.IsUnlocked(SystemUnlockManager.Passport) == false;
        if (isLocked != _isLocked)
            FtueHudLock.Apply(button.Node, isLocked);
        _isLocked = isLocked;

        var points = isLocked ? 0 : TalentManager.Instance?.GetTotalFreePoints() ?? 0;
        if (_badgeHiddenByDesign || points == _shownPoints)
            return;
        _shownPoints = points;
        (badgeRoot.IsActive, badgeText.Text) = (points > 0, points > BadgeMax ? $"{BadgeMax}+" : $"{points}");
    }

    private void LevelledUp(ProfessionType profession, int level) => Refresh();

    private void Unlocked(string id)
    {
        if (id == SystemUnlockManager.Passport)
            Refresh();
    }

    private void OnClicked()
    {
        PhonePanelUI.Instance?.Close();
        PassportPanelUI.Open();
    }
}
