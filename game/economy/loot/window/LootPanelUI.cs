/*
 * Holds the loot window together: it opens on the active container, decides which of five screens
 * is visible and keeps the shown figures current. ShowScreen is the one place that changes Screen,
 * and it refreshes the header, the main or collection screen and the starting control along with
 * it. Changes of loot state and gems arrive as events, while Frame handles what changes merely
 * with time. Open must find a manager and a container first, because the refreshes read both
 * fields without a null check. A running show is stopped before the window opens, closes or goes
 * back.
 */
namespace Quarnby;

/// <summary>
/// The window at the port's customs: containers and crates, the shows of their opening, and the collection. A show only
/// presents what the manager has handed over and saved already.
/// </summary>
public sealed partial class LootPanelUI : WindowPanel<LootPanelUI>
{
    public enum PanelScreen
    {
        Main,
        Spin,
        Reveal,
        Multi,
        Collection,
    }

    private const float LiveRefreshInterval = 1;

    public Button backButton = null!;
    public Label subtitleText = null!;
    public Label gemsText = null!;
    public Label keysText = null!;
    public Button buyGemsButton = null!;

    // Both are set while the window is open.
    private LootManager _loot = null!;
    private LootContainerData _container = null!;
    private double _nextLiveRefresh;

    public Label titleText => window.title;
    public PanelScreen Screen { get; private set; }

    protected override float OpeningVolume => 0.9f;
    protected override bool LocksWalking => true;

    protected override void Prepare()
    {
        Listen(backButton.Clicked, OnBackPressed);
        Listen(buyGemsButton.Clicked, OnBuyGemsPressed);
        PrepareMain();
        PrepareOdds();
        PrepareSpin();
        PrepareMulti();
        PrepareCollection();
    }

    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(_loot.OnStateChanged, OnLootStateChanged);
        events.Listen(PlayerWallet.Instance?.OnGemsChanged, OnGemsChanged);
    }

    protected override void Frame()
    {
        // While the window is closed the fields may not have been set yet, so nothing below may
        // run.
        if (!IsOpen)
            return;
        // The skip hint follows the clock and is checked each frame. The main screen's countdowns
        // need only one refresh a second, and other screens need none.
        if (Screen == PanelScreen.Spin)
            skipHint.IsActive = CanSkip;
        else if (Screen == PanelScreen.Main && Time.RealNow >= _nextLiveRefresh)
        {
            _nextLiveRefresh = Time.RealNow + LiveRefreshInterval;
            RefreshCrates();
            RefreshSubtitle();
        }
    }

    public void Open()
    {
        // The pattern demands both the manager and its active container. If either is missing, the
        // window stays as it was and the old fields are kept.
        if (LootManager.Instance is not { ActiveContainer: { } container } loot)
        {
            Log.Warning("[LootPanelUI] Нет LootManager или контейнера по умолчанию (Quarnby → Loot → 1, 2)");
            return;
        }
        (_loot, _container) = (loot, container);
        // Order matters from here: a show left running would switch screens later, and the
        // right-hand tab is reset before the main screen is refreshed. Both fields are assigned
        // above because ListenWhileOpen and these refreshes read them.
        StopFlow();
        ShowWindow();
        SetRightTab(odds: false, playSfx: false);
        ShowScreen(PanelScreen.Main);
        TakeReelPictures();
        AnalyticsManager.Instance?.LogScreenOpen("loot_panel");
    }

    public override void Close()
    {
        if (!IsOpen)
            return;
        // Stopped before the base class closes the window, so that the routine can't go on to show
        // a reveal in a closed window.
        StopFlow();
        base.Close();
    }

    public void Toggle() => Toggle(Open);

    /// <summary>
    /// Shows the two largest units and drops the rest: 90,061 seconds gives 1 day 1 hour, and 3,661
    /// gives 1 hour 1 minute. Less than an hour goes to the countdown format. The clamp keeps the
    /// value within what TimeSpan can hold.
    /// </summary>
    public static string FormatDuration(long seconds) =>
        TimeSpan.FromSeconds(Math.Clamp(seconds, 0, int.MaxValue)) switch
        {
            { Days: > 0 } span => Loc.GetOr("loot_time_dh", "{0}д {1}ч", span.Days, span.Hours),
            { Hours: > 0 } span => Loc.GetOr("loot_time_hm", "{0}ч {1}м", span.Hours, span.Minutes),
            _ => TimeText.Countdown(seconds),
        };

    /// <summary>
    /// Null and unlisted kinds give an empty string, which the reveal card takes as a sign to leave
    /// the kind out.
    /// </summary>
    public static string KindName(LootItemKind? kind) =>
        kind switch
        {
            LootItemKind.Gems => Loc.GetOr("loot_kind_gems", "Слитки"),
            LootItemKind.Money => Loc.GetOr("loot_kind_money", "Деньги"),
            LootItemKind.Pet => Loc.GetOr("loot_kind_pet", "Питомец"),
            LootItemKind.Emote => Loc.GetOr("loot_kind_emote", "Эмоция"),
            LootItemKind.Skin => Loc.GetOr("loot_kind_skin", "Скин персонажа"),
            LootItemKind.Vehicle => Loc.GetOr("loot_kind_vehicle", "Машина"),
            _ => "",
        };

    private void OnBackPressed()
    {
        // A spin can't be left by going back. It ends in the reveal, whose Done button comes
        // through this same method.
        if (Screen == PanelScreen.Spin)
            return;
        StopFlow();
        ShowScreen(PanelScreen.Main);
    }

    private void ShowScreen(PanelScreen screen)
    {
        // Set before the refreshes below, because FirstControl chooses by Screen.
        Screen = screen;
        mainScreen.IsActive = screen == PanelScreen.Main;
        spinScreen.IsActive = screen == PanelScreen.Spin;
        revealScreen.IsActive = screen == PanelScreen.Reveal;
        multiScreen.IsActive = screen == PanelScreen.Multi;
        collectionScreen.IsActive = screen == PanelScreen.Collection;
        // Back is offered on Reveal, Multi and Collection. During a spin the close button is
        // hidden as well, leaving the skip button as the way to hurry it.
        backButton.Node.IsActive = screen is not (PanelScreen.Main or PanelScreen.Spin);
        closeButton.Node.IsActive = screen != PanelScreen.Spin;
        RefreshHeader();
        if (screen == PanelScreen.Main)
            RefreshMain();
        else if (screen == PanelScreen.Collection)
            RefreshCollection(rebuild: true);
        // Comes last, since the choice on the main screen depends on which buttons are usable
        // after the refresh. Spin and Multi have no starting control and pass null.
        StartKeysAt(FirstControl());
    }

    /// <summary>After a show it is never one that spends: the press that was meant to skip may come late.</summary>
    private Control? FirstControl() =>
        Screen switch
        {
            PanelScreen.Main => ReadyCrateButton ?? (openButton.IsUsable ? openButton : allItemsButton),
            PanelScreen.Reveal => revealDoneButton,
            PanelScreen.Collection => collectionTiles.FirstOrDefault()?.Button,
            _ => null,
        };

    private void OnLootStateChanged()
    {
        // The header is on view whatever the screen. Spin and Multi get nothing more, so a change
        // of state in the middle of a show leaves its own contents alone.
        RefreshHeader();
        if (Screen == PanelScreen.Main)
            RefreshMain();
        else if (Screen == PanelScreen.Reveal)
            RefreshRevealButtons();
        else if (Screen == PanelScreen.Collection)
            RefreshCollection(rebuild: false);
    }

    private void OnGemsChanged(int gems) => RefreshHeader();

    private void RefreshHeader()
    {
        // A missing wallet counts as zero gems, whereas _loot and _container must be present.
        titleText.Text = _container.LocalizedName;
        gemsText.Text = $"{PlayerWallet.Instance?.Gems ?? 0:N0}";
        keysText.Text = $"{_loot.Keys}";
        RefreshSubtitle();
    }

    private void RefreshSubtitle() =>
        subtitleText.Text = _container.SeasonRemainingSeconds switch
        {
            < 0 => Loc.GetOr("loot_subtitle", "Порт · сезон без срока"),
            0 => Loc.GetOr("loot_season_over", "Сезон закончился"),
            var left => Loc.GetOr("loot_season_left", "Закроется через {0}", FormatDuration(left)),
        };

    private static void OnBuyGemsPressed()
    {
        if (GemShopPanelUI.Instance is not { } shop)
            return;
        shop.OpenTab(GemShopPanelUI.ShopTab.Gems, "loot");
    }

    private static void WriteInColorOf(LootRarity rarity, Label label, string text) =>
        (label.Text, label.Color) = (text, LootRarityUtil.GetColor(rarity));
}
