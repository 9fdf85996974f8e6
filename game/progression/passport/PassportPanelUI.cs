/*
 * Shows the passport window and leads from it to the windows behind its numbers. Show opens it,
 * has PlaceParts build the profession rows and sections on the first opening, and refreshes
 * everything. While it is open, game events only set one of three dirty flags, and LateFrame calls
 * RefreshWhatChanged, so a burst of events in one frame doesn't redraw once per event. Clicks on
 * rows, cards and buttons go the other way: they close the passport and open a talent tree, shop,
 * ranking or phone app. Card ids are turned into targets by PassportStats.
 */
using App = Quarnby.PhonePanelUI.App;

namespace Quarnby;

/// <summary>Who the player is and what he has come to: level, professions, company and the numbers of his business.</summary>
public sealed partial class PassportPanelUI : WindowPanel<PassportPanelUI>
{
    private const string ShopSource = "passport";

    public Button talentsButton = null!;
    public Button recipesButton = null!;
    public Button leaderboardButton = null!;
    public ScrollView scrollRect = null!;
    public PassportProfessionRowUI professionRowTemplate = null!;
    public PassportSectionUI sectionTemplate = null!;

    /// <summary>
    /// Stays empty until the first opening; Show takes a row in it as the sign that the parts are
    /// placed.
    /// </summary>
    private readonly List<PassportProfessionRowUI> _rows = new(4);
    private readonly List<PassportSectionUI> _sections = new(PassportStats.SectionCount);
    /// <summary>
    /// Progress is set by experience and talents, company by branding, stats by money, vehicles,
    /// net worth and lifetime counts. A league change sets both company and stats.
    /// </summary>
    private bool _dirtyProgress,
        _dirtyCompany,
        _dirtyStats;

    /// <summary>
    /// Looked up anew at each use, inactive objects included, because a closed ranking would
    /// otherwise not be found. Null when the scene has none.
    /// </summary>
    private static GlobalLeaderboardPanelUI? WorldRanking => Scenes.Find<GlobalLeaderboardPanelUI>(evenInactive: true);

    protected override void Prepare()
    {
        Listen(talentsButton.Clicked, OnTalentsClicked);
        Listen(recipesButton.Clicked, OnRecipesClicked);
        Listen(leaderboardButton.Clicked, OnLeaderboardClicked);
    }

    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(ProfessionManager.Instance?.OnExpChanged, ExpChanged);
        events.Listen(TalentManager.Instance?.OnTalentsChanged, TalentsChanged);
        events.Listen(PlayerWallet.Instance?.OnMoneyChanged, BalanceChanged);
        events.Listen(PlayerWallet.Instance?.OnGemsChanged, BalanceChanged);
        events.Listen(CompanyManager.Instance?.OnCompanyRegistered, Branded);
        events.Listen(CompanyManager.Instance?.OnCompanyBrandingChanged, Branded);
        events.Listen(GarageManager.Instance?.OnVehicleAdded, FleetChanged);
        events.Listen(GarageManager.Instance?.OnVehicleRemoved, FleetChanged);
        events.Listen(LeaderboardManager.Instance?.OnLeagueChanged, LeagueChanged);
        events.Listen(LeaderboardManager.Instance?.OnNetWorthChanged, WorthChanged);
        events.Listen(PlayerLifetimeStats.Instance?.OnStatChanged, StatChanged);
        // A new language touches the texts of all parts, so this one skips the flags and refreshes
        // at once.
        events.Listen(LocalizationManager.OnLanguageChanged, RefreshAll);
    }

    protected override void LateFrame()
    {
        if (IsOpen)
            RefreshWhatChanged();
    }

    public static void Open() => Instance?.Show();

    public static void Hide() => Instance?.Close();

    /// <summary>
    /// An invalid profession gives null here and gold in ColorOf, so callers needn't check the
    /// value first.
    /// </summary>
    public static Sprite? IconOf(ProfessionType profession) => ProfessionUtil.IsValid(profession) ? TalentIcons.For(profession) : null;

    public static Color ColorOf(ProfessionType profession) =>
        ProfessionUtil.IsValid(profession) ? ProfessionUtil.ColorOf(profession) : Theme.Gold;

    private void Show()
    {
        // A second call while open would otherwise throw the player back to the top of the list
        // and click again.
        if (IsOpen)
            return;
        ShowWindow();
        // Rows and sections are placed once and kept; later openings only refresh them.
        if (_rows.Count == 0)
            PlaceParts();
        scrollRect.StopMovement();
        scrollRect.Offset = Vector2.Zero;
        // Decided at each opening, since the ranking's presence depends on the scene. The click
        // handler checks again.
        leaderboardButton.Show(WorldRanking is not null);
        RefreshAll();
        GameSfx.Play2D("ui_click");
    }

    private void PlaceParts()
    {
        var rows = PassportParts.Place(
            Node,
            professionRowTemplate,
            PassportStats.RowPrefix,
            PassportProfessionRowUI.Ids,
            static r => r.DesignIndex
        );
        foreach (var (row, index, _) in rows)
        {
            // The index is a position in Ids, which follows the enum's values, so the cast holds
            // only while ProfessionType runs from 0 without gaps. Bind must come before
            // ApplyStyle, whose icon and colour are read from row.Profession.
            row.Bind((ProfessionType)index);
            row.ApplyStyle(IconOf(row.Profession), ColorOf(row.Profession));
            Listen(row.OnClicked, OnProfessionClicked);
            _rows.Add(row);
        }
        var sections = PassportParts.Place(
            Node,
            sectionTemplate,
            PassportStats.SectionPrefix,
            PassportSectionUI.Ids,
            static s => s.DesignIndex
        );
        foreach (var (section, index, _) in sections)
        {
            // The same cast as for the rows: a section's position in Ids has to equal its enum
            // value.
            section.Setup((PassportStatSection)index, OnStatClicked);
            _sections.Add(section);
        }
    }

    private void ExpChanged(ProfessionType profession, int level, int exp, int toNext) => _dirtyProgress = true;

    private void TalentsChanged() => _dirtyProgress = true;

    private void Branded(CompanyData company) => _dirtyCompany = true;

    private void LeagueChanged(LeagueType old, LeagueType league) => _dirtyCompany = _dirtyStats = true;

    private void BalanceChanged(int balance) => _dirtyStats = true;

    private void WorthChanged(long worth) => _dirtyStats = true;

    private void FleetChanged(Node vehicle, int spot) => _dirtyStats = true;

    private void StatChanged(WorldStatKind kind, long value) => _dirtyStats = true;

    private void OnTalentsClicked()
    {
        Close();
        TalentTreePanelUI.Open();
    }

    private void OnProfessionClicked(ProfessionType profession)
    {
        Close();
        TalentTreePanelUI.Open(profession);
    }

    private void OnRecipesClicked() => OpenApp(App.Research);

    private void OnLeaderboardClicked()
    {
        // Checked before Close, so that a missing ranking leaves the passport on screen.
        if (WorldRanking is not { } ranking)
        {
            Log.Warning("[Passport] GlobalLeaderboardPanelUI не найден в сцене.");
            return;
        }
        Close();
        ranking.Open();
    }

    private void OnStatClicked(string statId)
    {
        // "gems" gives Shop and opens the Gems tab; "money" and "orders" give Shop too but open
        // the Money tab. "rigs" gives Management and goes to the phone. "earned" gives None, for
        // which AppOf returns null, and nothing happens.
        var target = PassportStats.GetTarget(statId);
        if (target == PassportStatTarget.Shop)
            OpenShop(statId == PassportStats.Gems ? GemShopPanelUI.ShopTab.Gems : GemShopPanelUI.ShopTab.Money);
        else if (AppOf(target) is { } app)
            OpenApp(app);
    }

    /// <summary>
    /// Null for None and also for Shop, which is no phone app and is handled by the caller before
    /// this. A new target needs an arm here or its cards do nothing when clicked.
    /// </summary>
    private static App? AppOf(PassportStatTarget target) =>
        target switch
        {
            PassportStatTarget.NetWorth => App.NetWorth,
            PassportStatTarget.Management => App.Management,
            PassportStatTarget.Garage => App.Garage,
            PassportStatTarget.Research => App.Research,
            PassportStatTarget.Missions => App.Missions,
            PassportStatTarget.Contracts => App.Contracts,
            _ => null,
        };

    private void OpenShop(GemShopPanelUI.ShopTab tab)
    {
        if (GemShopPanelUI.Instance is not { } shop)
        {
            Log.Warning("[Passport] GemShopPanelUI не найден в сцене.");
            return;
        }
        Close();
        shop.OpenTab(tab, ShopSource);
    }

    /// <summary>A locked one leaves the passport open; the phone says why.</summary>
    private void OpenApp(App app)
    {
        if (PhonePanelUI.Instance is not { } phone)
            Log.Warning("[Passport] PhonePanelUI не найден — приложение не открыть.");
        else if (phone.TryOpenApp(app))
            Close();
    }
}
