namespace Quarnby;

/// <summary>The player's hub: it shows what needs attention, and its apps open the windows of everything else.</summary>
public sealed partial class PhonePanelUI : WindowPanel<PhonePanelUI>
{
    /// <summary>The apps that code can open; the others are reached by their tiles alone.</summary>
    public enum App
    {
        Garage = 0,
        Missions = 1,
        Contracts = 2,
        Management = 3,
        NetWorth = 4,
        Research = 5,
        Market = 6,
        Port = 7,
        Professions = 8,
        Apartment = 9,
        DailyReward = 10,
    }

    private const float LockHintDelay = 2.5f;

    public TimedMessage lockHint = null!;
    public PhoneStripUI strip = null!;

    public static Signal OnOpened { get; } = new();

    public static Signal OnClosed { get; } = new();

    private PhoneApp[] _apps = [];

    public Node lockHintRoot => lockHint.Node;
    public Label lockHintBarText => lockHint.text;
    public Button ManagementAppButtonRef => managementApp.ButtonRef;

    protected override void Prepare()
    {
        _apps = ListApps();
        Listen(strip.Chosen, Close);
        foreach (var app in _apps)
        {
            Listen(app.Tile.OnClicked, () => Launch(app));
            Listen(app.Tile.OnLockedClicked, ShowLockHint);
        }
    }

    protected override void Started()
    {
        foreach (var app in _apps)
        {
            app.Tile.SetLabelKey(app.LabelKey);
            app.Tile.SetLockHint(app.LockKey, app.ShortLockKey);
        }
        if (!RegionProgressManager.IsEnabled)
            regionApp.SetAvailable(false);
        Listen(CompanyManager.Instance?.OnCompanyRegistered, Refresh);
        Listen(OfficeManager.Instance?.OnOfficeBuilt, RefreshAppStates);
        Listen(ConstructionManager.Instance?.OnConstructionCompleted, Refresh);
        Listen(RegionProgressManager.Instance?.OnCycleStarted, Refresh);
        Listen(SystemUnlockManager.Instance?.OnSystemUnlocked, Refresh);
        RefreshAppStates();
    }

    public void Open() => OpenAt(null);

    public override void Close()
    {
        var wasOpen = IsOpen;
        HideLockHint();
        base.Close();
        if (!wasOpen)
            return;
        GameSfx.Play2D("phone_close");
        OnClosed.Raise();
    }

    public void Toggle() => Toggle(Open);

    /// <summary>False for an app that is still locked; a toast then says why.</summary>
    public bool TryOpenApp(App app)
    {
        RefreshAppStates();
        var found = Array.Find(_apps, one => one.Id == app)!;
        if (found.Tile is { IsAvailable: true, IsUnlocked: false })
        {
            if (found.Tile.LockHintKey is { Length: > 0 } key)
                HudHintToastUI.Instance?.Show(Loc.Get(key));
            return false;
        }
        Launch(found);
        return true;
    }

    public void RefreshAppStates()
    {
        foreach (var app in _apps)
            app.Tile.SetUnlocked(app.IsUnlocked?.Invoke() ?? true);
    }

    private void Refresh<T>(T news) => RefreshAppStates();

    private void Refresh<T1, T2>(T1 subject, T2 news) => RefreshAppStates();

    private void Launch(PhoneApp app)
    {
        var wasOpen = IsOpen;
        Close();
        app.Open();
        if (wasOpen)
            Topmost?.ThenLeadsTo(() => OpenAt(app));
    }

    /// <param name="left">The app that the player comes from.</param>
    private void OpenAt(PhoneApp? left)
    {
        RefreshAppStates();
        ShowWindow();
        StartKeysAt(left?.Tile.button ?? strip.WaitingAnswer ?? FirstApp()?.Tile.button);
        GameSfx.Play2D("phone_open");
        OnOpened.Raise();
    }

    /// <summary>The missions while a reward waits there: a gamepad claims it through the phone, as the HUD's card says.</summary>
    private PhoneApp? FirstApp()
    {
        var usable = _apps.Where(static app => app.Tile is { IsAvailable: true, IsUnlocked: true });
        var doesRewardWait = MissionManager.Instance?.GetClaimableCount() > 0;
        return usable.FirstOrDefault(app => doesRewardWait && app.Id == App.Missions) ?? usable.FirstOrDefault();
    }

    private void ShowLockHint(PhoneAppEntry tile)
    {
        if (tile.LockHintKey is { Length: > 0 } key)
            lockHint.Show(Loc.Get(key), LockHintDelay);
    }

    private void HideLockHint() => lockHint.Hide();
}
