/*
 * Opens, closes and switches the company window, and keeps the page in view current. The public
 * Open methods meet in OpenInternal, which checks the company and office, shows the window and
 * passes the tab to SwitchTab; that stores the tab and fills its page through RefreshCurrentTab.
 * While the window is open, events from the managers refill pages or set _staffRefreshPending, and
 * Frame carries out that pending refill and redraws header and badges on timers. Positions in the
 * tab bar follow TabOrder, not the numbers of the enum.
 */
using static Quarnby.ManagementFeedback;

namespace Quarnby;

/// <summary>The window that runs the company. It needs a registered company and an office.</summary>
public sealed partial class ManagementPanelUI : WindowPanel<ManagementPanelUI>
{
    public enum Tab
    {
        Rigs = 0,

        /// <summary>Has no page, and leads to the staff.</summary>
        Buildings = 1,
        Vehicles = 2,
        Staff = 3,
        Business = 4,
        Overview = 5,
    }

    private const float HeaderInterval = 0.25f,
        BadgeInterval = 1;

    /// <summary>Within it a shortfall is reported once for each opening.</summary>
    public static readonly object AnalyticsScope = new();

    /// <summary>As buttons, pages and badges stand in the layout.</summary>
    private static readonly Tab[] TabOrder = [Tab.Overview, Tab.Rigs, Tab.Vehicles, Tab.Staff, Tab.Business];

    public TabBar tabBar = null!;
    public ManagementOverviewUI overview = null!;
    public ManagementBusinessCardUI gasStationBusinessCard = null!;
    public RowList<ManagementBuildingCardUI> buildingCards = null!;
    public BuildingType[] buildingTypes = [];

    /// <summary>Also when it was open already.</summary>
    public Signal OnPanelOpened { get; } = new();
    public Signal OnPanelClosed { get; } = new();

    /// <summary>A page was filled anew; its rows may stand for other things now.</summary>
    public Signal OnUiRefreshed { get; } = new();

    /// <summary>
    /// SwitchTab resolves a tab before storing it here, so Buildings becomes Staff and the value
    /// can be found in TabOrder.
    /// </summary>
    public Tab CurrentTab { get; private set; } = Tab.Staff;
    public Tab DefaultTab => ResolveAvailableTab(Tab.Overview);
    public Button TabRigsButtonRef => ButtonOf(Tab.Rigs);
    public Button TabVehiclesButtonRef => ButtonOf(Tab.Vehicles);
    public Button TabStaffButtonRef => ButtonOf(Tab.Staff);

    private RefreshTimer _headerRefreshTimer,
        _badgeRefreshTimer;
    /// <summary>
    /// Set by changes of staff or seats while the staff page is in view, and consumed by the next
    /// Frame.
    /// </summary>
    private bool _staffRefreshPending;
    /// <summary>
    /// The control last selected inside this window, to return to once a popup has gone.
    /// </summary>
    private Control? _ownSelection;

    protected override void Prepare()
    {
        // The bar reports a position, which TabOrder turns into a tab: position 0 is Overview,
        // although its enum value is 5.
        Listen(tabBar.Chosen, place => SwitchTab(TabOrder[place]));
        Listen(markDealerButton.Clicked, OnMarkDealerClicked);
        Listen(noLandmanHireButton.Clicked, OnHireLandmanClicked);
        overview.Bind(SwitchTab, OnHireLandmanClicked, OnAssignVehicleRequested, OnOpenGasStationRequested);
        Node.GetOrAdd<ManagementFtueHint>();
    }

    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(StaffManager.Instance?.OnStaffListChanged, StaffChanged);
        events.Listen(PlayerWallet.Instance?.OnMoneyChanged, MoneyChanged);
        events.Listen(OfficeManager.Instance?.OnSlotsChanged, SeatsChanged);
        events.Listen(GarageManager.Instance?.OnVehicleAdded, GarageChanged);
        events.Listen(GarageManager.Instance?.OnVehicleRemoved, GarageChanged);
    }

    protected override void Frame()
    {
        if (!IsOpen)
            return;
        if (_staffRefreshPending && CurrentTab == Tab.Staff)
            RefreshCurrentTab();
        // Dropped even when another tab is in view by now, since switching back to the staff fills
        // that page anyway.
        _staffRefreshPending = false;
        if (_headerRefreshTimer.IsDue(HeaderInterval))
            UpdateHeader();
        if (_badgeRefreshTimer.IsDue(BadgeInterval))
            UpdateTabBadges();
        KeepSelectionOverPopups();
    }

    public void Open() => OpenInternal(DefaultTab);

    public void Toggle() => Toggle(Open);

    public void OpenToStaffTab() => OpenInternal(Tab.Staff);

    public void OpenToVehiclesTab() => OpenInternal(Tab.Vehicles);

    public void OpenToRigsTab() => OpenInternal(Tab.Rigs);

    public void OpenToBuildingsTab() => OpenInternal(Tab.Buildings);

    public override void Close()
    {
        base.Close();
        // Forgotten so that the next opening doesn't bring back a selection from this one.
        _ownSelection = null;
        // These popups can be opened from this window and would otherwise stay behind on their
        // own. OnPanelClosed is raised after them, so its listeners run when they have been told
        // to close.
        HireStaffPanelUI.Instance?.Close();
        ManagementStaffDetailsUI.Instance?.Close();
        VehiclePickerPopupUI.Instance?.Close();
        DriverPickerPopupUI.Instance?.Close();
        MonetizationAnalytics.ResetShortfallScope(AnalyticsScope);
        OnPanelClosed.Raise();
    }

    public void SwitchTab(Tab tab)
    {
        // Must come first: both the tab bar and RefreshCurrentTab work from the stored value.
        CurrentTab = ResolveAvailableTab(tab);
        tabBar.Select(Array.IndexOf(TabOrder, CurrentTab));
        RefreshCurrentTab();
        // A button of the page that went can't be a start for the arrows.
        if (Interface.Selected is { Node.IsActiveInTree: false })
            StartKeysAt(tabBar.pages[tabBar.Selected].GetAllInChildren<Button>().Find(button => button.IsUsable && !StopsRig(button)));
    }

    /// <summary>
    /// Keeps the keys from starting on a rig's toggle, where the next press would act on that rig.
    /// </summary>
    private bool StopsRig(Button button) => RigRows.Any(row => row.toggleButton == button);

    public void RefreshCurrentTab()
    {
        // A closed window isn't filled; OpenInternal therefore shows the window before it switches
        // the tab.
        if (!IsOpen)
            return;
        switch (CurrentTab)
        {
            case Tab.Rigs:
                RefreshRigsTab();
                break;
            case Tab.Vehicles:
                RefreshVehiclesTab();
                break;
            case Tab.Staff:
                RefreshStaffTab();
                break;
            case Tab.Business:
                gasStationBusinessCard.Refresh();
                buildingCards.Show(buildingTypes, static (card, type) => card.Setup(type));
                break;
            case Tab.Overview:
                overview.Refresh(force: true);
                break;
        }
        // Raised after the page is filled, so listeners meet the new rows.
        OnUiRefreshed.Raise();
    }

    private static Tab ResolveAvailableTab(Tab tab) => tab == Tab.Buildings ? Tab.Staff : tab;

    private static bool CheckCanOpen()
    {
        // A missing manager fails the pattern like an unregistered company does. The company is
        // checked before the office, so a player lacking both is told about the company first.
        if (CompanyManager.Instance is not { IsRegistered: true })
        {
            Log.Warning("[ManagementPanelUI] Cannot open: company not registered");
            Toast(Loc.GetOr("mgmt_err_need_company", "Сначала зарегистрируйте компанию"));
            return false;
        }
        if (OfficeManager.Instance is not { IsOfficeBuilt: true })
        {
            Log.Warning("[ManagementPanelUI] Cannot open: office not built");
            Toast(Loc.GetOr("mgmt_err_need_office", "Сначала постройте офис"));
            return false;
        }
        return true;
    }

    /// <summary>
    /// Takes a tab that stands in TabOrder. For Buildings, IndexOf gives -1, which is no valid
    /// index.
    /// </summary>
    private Button ButtonOf(Tab tab) => tabBar.tabs[Array.IndexOf(TabOrder, tab)];

    private void OpenInternal(Tab tab)
    {
        if (!CheckCanOpen())
            return;
        // A tab wanted by the guide overrides the one the caller asked for.
        if (ManagementFtueHint.TryGetGuideTab(out var wanted))
            tab = wanted;
        // Skipped when the window is already open: the call then just refreshes it and switches
        // the tab, and the shortfall scope keeps what it has reported.
        if (!IsOpen)
        {
            ShowWindow();
            _shownHeader = default;
            MonetizationAnalytics.ResetShortfallScope(AnalyticsScope);
        }
        // Runs before the header, badges and page are filled, so that they don't work from
        // references of an earlier opening.
        CacheSceneRefs();
        UpdateHeader();
        UpdateTabBadges();
        SwitchTab(tab);
        OnPanelOpened.Raise();
    }

    /// <summary>After a popup, arrows and gamepad go on where they were.</summary>
    private void KeepSelectionOverPopups()
    {
        // Acts only while this window is the topmost modal. A selection inside it is remembered;
        // one outside it, such as a closed popup's button, is replaced by the remembered one.
        if (Modal.Topmost != window.modal || Interface.Selected is not { } selected)
            return;
        if (selected.Node.IsBelow(Node))
            _ownSelection = selected;
        else
            StartKeysAt(_ownSelection.Live);
    }

    private void OnOpenGasStationRequested()
    {
        // The station's own panel opens in place of this window; without one, the business tab
        // with the station's card has to do.
        if (GasStationBusinessPanelUI.Instance is { } station)
            MakeWayFor(station.Open);
        else
            SwitchTab(Tab.Business);
    }

    /// <summary>A hire raises several events; the staff's page is filled once, in the next frame.</summary>
    private void StaffChanged()
    {
        // Other pages are refilled at once, and only the staff page waits for the next frame.
        if (CurrentTab == Tab.Staff)
            _staffRefreshPending = true;
        else
            RefreshCurrentTab();
    }

    private void MoneyChanged(int money) => UpdateHeader();

    private void SeatsChanged(int used, int total)
    {
        UpdateHeader();
        // Or-assignment keeps a request already made by StaffChanged; a plain assignment could
        // erase it.
        _staffRefreshPending |= CurrentTab == Tab.Staff;
    }

    private void GarageChanged(Node vehicle, int spot)
    {
        // The cached vehicles are renewed before the badges are redrawn. Of the pages, only the
        // vehicles page is refilled here.
        CacheVehicles();
        UpdateTabBadges();
        if (CurrentTab == Tab.Vehicles)
            RefreshCurrentTab();
    }
}
