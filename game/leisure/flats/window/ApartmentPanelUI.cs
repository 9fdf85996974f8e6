/*
 * Shows the flats of one building on three tabs and keeps them current while the window is open.
 * Show finds or spawns the window, and Open resets the selection and goes through SetTab to
 * RefreshAll, which redraws the header and the page of the current tab. After that, signals from
 * the flats, the wallet, the mailbox and the store lead to a redraw, while a change of session
 * closes the window. Frame polls what has no signal. Each redraw takes its data from
 * ApartmentManager again, and without one the window does not open.
 */
using System.Globalization;

namespace Quarnby;

/// <summary>The house's window: who lives here, what is for sale, and the player's own flat. It keeps only what is selected.</summary>
public sealed partial class ApartmentPanelUI : WindowPanel<ApartmentPanelUI>
{
    public const int MaxNickChars = 24;
    public const string AnalyticsSource = "apartment";

    /// <summary>
    /// The numbers are positions in the tab bar: CurrentTab and SetTab cast between the two, so the
    /// order here must match the order of the tabs.
    /// </summary>
    public enum Tab
    {
        Residents = 0,
        Buy = 1,
        Mine = 2,
    }

    public Label subtitleText = null!;
    public TabBar tabs = null!;

    /// <summary>By the name of the interior's scene.</summary>
    public Func<string, FlatPreview?>? previewOf;

    /// <summary>
    /// Connection as it was at the last RefreshAll; Frame compares against it to notice a change.
    /// </summary>
    private (bool, bool, bool) _shownConnection;

    public Label titleText => window.title;
    public Tab CurrentTab => (Tab)tabs.Selected;

    private static ApartmentManager? Manager => ApartmentManager.Instance;

    /// <summary>What the pages depend on and no event tells of.</summary>
    private static (bool, bool, bool) Connection => (ApartmentService.IsAvailable, Manager is { IsReconciled: true }, CanVisit);
    private static string OfflineText => Loc.GetOr("apt_panel_offline", "Нет связи с сервером");
    private static string LoadingText => Loc.GetOr("apt_panel_loading", "Загрузка списка…");
    private static string NotOnlineText => Loc.GetOr("apt_invite_err_offline", "Вы не в онлайн-мире");
    private static bool CanVisit => ApartmentInviteManager.Instance is { IsOnline: true } && !ApartmentSession.IsInside;

    protected override void Prepare()
    {
        Listen(tabs.Chosen, tab => SetTab((Tab)tab));
        PrepareResidents();
        Listen(buyButton.Clicked, OnBuyClicked);
        PrepareMine();
    }

    protected override void ListenWhileOpen(Subscriptions events)
    {
        // Changes to the units or to the player's flat can alter the header's free count, so they
        // redraw everything. The door code, money and unread letters concern the page alone.
        events.Listen(Manager?.OnUnitsUpdated, RefreshAll);
        events.Listen(Manager?.OnApartmentChanged, RefreshAll);
        events.Listen(Manager?.OnDoorCodeChanged, RefreshPage);
        events.Listen(Manager?.OnPurchaseResult, OnPurchaseResult);
        events.Listen(Manager?.OnSellResult, OnSellResult);
        events.Listen(PlayerWallet.Instance?.OnMoneyChanged, Counted);
        events.Listen(MailboxManager.Instance?.OnUnreadChanged, Counted);
        // A guest's answer takes the owner indoors at any moment, and the flat must not be sold from under him.
        events.Listen(ApartmentSession.OnChanged, Close);
        ListenToStore(events);

        // The number that the signal carries is dropped, because the page reads what it needs when
        // it is redrawn.
        void Counted(int _) => RefreshPage();
    }

    protected override void Frame()
    {
        if (!IsOpen)
            return;
        EndConfirmation();
        OfferLetters();
        // Tuples compare by value, so a flip of any one of the three flags is enough. RefreshAll
        // stores the new state, which keeps this from redrawing on every frame.
        if (Connection != _shownConnection)
            RefreshAll();
    }

    public static void Show() => (Instance ?? Spawn())?.Open();

    /// <summary>
    /// The invariant culture keeps the grouping the same in every language: 1500000 becomes
    /// 1,500,000.
    /// </summary>
    public static string FormatMoney(long amount) => amount.ToString("N0", CultureInfo.InvariantCulture);

    /// <summary>Another player's name, as one short line that is no tag.</summary>
    public static string SanitizeName(string? text) => DisplayNameSanitizer.Clean(text?.Replace('<', '‹').Replace('>', '›'), MaxNickChars);

    public static string TierName(ApartmentManager manager, int unit) => TierOf(manager, unit)?.DisplayName ?? "";

    public void Open()
    {
        if (Manager is not { } flats)
        {
            Log.Warning("[ApartmentPanel] ApartmentManager нет в сцене — панель не открыть.");
            return;
        }
        // Starts on the player's own floor if he lives here, otherwise on the floor last selected.
        // The upper bound is raised to at least 1 because Clamp throws when it lies below the
        // lower one; a building with 0 floors thus gives floor 1.
        _selectedFloor = Math.Clamp(flats.LivesHere ? flats.Floor : _selectedFloor, 1, Math.Max(1, flats.Building.floors));
        (_selectedUnit, _confirmUntil) = (0, null);
        HideLetters();
        ShowWindow();
        MonetizationAnalytics.ResetShortfallScope(this);
        flats.RefreshUnits(force: false);
        // Selecting the current tab again is what draws the window, since SetTab ends in
        // RefreshAll.
        SetTab(CurrentTab);
        AnalyticsManager.Track("apt_view");
    }

    public override void Close()
    {
        MonetizationAnalytics.ResetShortfallScope(this);
        base.Close();
    }

    public void SetTab(Tab tab)
    {
        // A confirmation begun on one tab must not still be waiting when the player comes to
        // another.
        _confirmUntil = null;
        tabs.Select((int)tab);
        if (tab == Tab.Buy)
            Manager?.RefreshUnits(force: false);
        RefreshAll();
    }

    public void RefreshAll()
    {
        // Stored before drawing, so a flag that flips during the redraw still differs at the next
        // Frame and causes another one.
        _shownConnection = Connection;
        RefreshHeader();
        RefreshPage();
    }

    private void RefreshHeader()
    {
        if (Manager is not { } flats)
            return;
        titleText.Text = flats.Building.DisplayName;
        // The counts mean something only once the units are loaded, so being offline and loading
        // are ruled out first, in that order.
        subtitleText.Text =
            !flats.IsCloudAvailable ? OfflineText
            : !flats.UnitsLoaded ? LoadingText
            : Loc.GetOr("apt_panel_free_fmt", "Свободно {0} из {1}", flats.FreeCount, flats.TotalUnits);
    }

    private void RefreshPage()
    {
        if (Manager is not { } flats)
            return;
        if (CurrentTab == Tab.Residents)
            RefreshResidents(flats);
        else if (CurrentTab == Tab.Buy)
            RefreshBuy(flats);
        else
            RefreshMine(flats);
    }

    private FlatPreview? PreviewOf(ApartmentTierData? tier) => tier is null ? null : previewOf?.Invoke(tier.interiorScene);

    /// <summary>
    /// Goes from the unit's number to the index of its tier and from there to the tier, which may
    /// be null; callers have to allow for that.
    /// </summary>
    private static ApartmentTierData? TierOf(ApartmentManager flats, int unit) => flats.Building.GetTier(flats.Building.TierIndexOf(unit));

    /// <summary>
    /// Zero or less stands for no purchase under way and gives an empty text.
    /// </summary>
    private static string PendingText(int unit) =>
        unit > 0 ? Loc.GetOr("apt_pending_banner_fmt", "Покупка кв. {0} подтверждается…", unit) : "";

    private static void Toast(string? message) => HudHintToastUI.Instance?.Show(message);
}
