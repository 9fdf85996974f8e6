/*
 * Shows the shop window and ties its cards, tabs, dialogs and messages together. The Open methods
 * lead to OpenAt, which begins a visit, or just changes the tab when the window is open already.
 * Prepare collects the cards once; Refresh redraws them and then the state of the tabs when the
 * store, an offer or an opening calls for it. Close ends the visit, and Destroyed does so when
 * Close didn't run, which _isVisited tells. Cards answer the player through ShowMessage,
 * ShowReward and TryConfirmGems, which allow for a closed window.
 */
namespace Quarnby;

/// <summary>The shop's window, in the menu and in the game. Its cards sell; it shows them, and what became of a purchase.</summary>
public sealed partial class GemShopPanelUI : WindowPanel<GemShopPanelUI>
{
    /// <summary>
    /// ShopTabsUI.IndexOf compares ids exactly and gives −1 for a stranger, so these must equal
    /// what it derives from its tabs: a label key "shop_tab_gems", for one, becomes "gems".
    /// </summary>
    public const string TabIdSpecial = "special",
        TabIdGems = "gems",
        TabIdMoney = "money",
        TabIdVehicles = "vehicles",
        TabIdSkins = "skins",
        TabIdPets = "pets",
        TabIdFree = "free";
    private const float SoundVolume = 0.8f,
        ShortestMessage = 0.5f,
        MessageFadeSeconds = 0.15f,
        ResultSeconds = 3;

    public enum ShopTab
    {
        /// <summary>
        /// Stands for no tab in particular: TabId gives null for it, and an open shop stays where
        /// it is.
        /// </summary>
        Default = 0,
        Special = 1,
        Gems = 2,
        Money = 3,
        Vehicles = 4,
        Skins = 5,
        Pets = 6,
        Free = 7,
    }

    public ShopTabsUI tabs = null!;
    public ShopConfirmDialogUI confirmDialog = null!;
    public ShopRewardPopupUI rewardPopup = null!;
    public TimedMessage messagePanel = null!;

    private List<ShopCardBase> _cards = [];

    /// <summary>Of all tabs, also those that are hidden.</summary>
    public IReadOnlyList<ShopCardBase> Cards => _cards;
    public bool SellsMoneyPacks { get; private set; }
    public Label titleText => window.title;

    protected override void Prepare()
    {
        // Comes before the search below, so that a card which this call puts under the root is
        // found as well.
        ShopCardVipUI.EnsureInShop(panelRoot, tabs);
        _cards = panelRoot.GetAllInChildren<ShopCardBase>(evenInactive: true);
        // Worked out once, from hidden cards too, so hiding the money tab doesn't change the
        // answer.
        SellsMoneyPacks = _cards.Exists(static card => card is ShopCardPackUI { PackData.CurrencyKind: CurrencyType.Soft });
        PrepareBalances();
        Listen(restoreButton.Clicked, RestorePurchases);
        Listen(tabs.OnTabShown, OnTabShown);
        Listen(ShopFreeRewards.OnChanged, OnFreeRewardsChanged);
    }

    protected override void Started()
    {
        Listen(SystemUnlockManager.Instance?.OnSystemUnlocked, OnSystemUnlocked);
        RefreshCards();
        Run(WatchGift());
    }

    protected override void ListenWhileOpen(Subscriptions events)
    {
        ListenToBalances(events);
        ListenToStore(events);
        events.Listen(StarterPackManager.Instance?.OnOfferStateChanged, Refresh);
    }

    protected override void AppPaused(bool paused)
    {
        // A mobile system may end a paused app without a quit event, so the ledger is flushed here
        // already.
        if (paused)
            ShopSeenLedger.Flush();
    }

    protected override void AppQuitting() => ShopSeenLedger.Flush();

    protected override void Destroyed()
    {
        // True if the window goes while open. After Close the visit has ended, and its source
        // isn't cleared a second time.
        if (_isVisited)
            EndVisit();
        // The dots on other buttons hear of changes through a static signal and outlive this
        // window, so they must be told.
        SetAttention(false);
    }

    public static string? TabId(ShopTab tab) =>
        tab switch
        {
            ShopTab.Special => TabIdSpecial,
            ShopTab.Gems => TabIdGems,
            ShopTab.Money => TabIdMoney,
            ShopTab.Vehicles => TabIdVehicles,
            ShopTab.Skins => TabIdSkins,
            ShopTab.Pets => TabIdPets,
            ShopTab.Free => TabIdFree,
            _ => null,
        };

    public void Open() => OpenTab(ShopTab.Default);

    public void OpenTab(ShopTab tab) => OpenAt(tab, CurrencyType.Hard, deficit: 0);

    /// <param name="source">Where the player came from, for the analytics.</param>
    public void OpenTab(ShopTab tab, string source)
    {
        // Must precede the opening: OpenAt puts in a source of its own when it finds no fresh one.
        MonetizationAnalytics.SetShopSource(source);
        OpenTab(tab);
    }

    /// <summary>Points at the pack that covers what is lacking.</summary>
    public void OpenForGems(int deficit) => OpenAt(ShopTab.Gems, CurrencyType.Hard, deficit);

    /// <inheritdoc cref="OpenTab(ShopTab, string)"/>
    public void OpenForGems(int deficit, string source)
    {
        MonetizationAnalytics.SetShopSource(source);
        OpenForGems(deficit);
    }

    /// <inheritdoc cref="OpenForGems(int)"/>
    public void OpenForMoney(int deficit) => OpenAt(ShopTab.Money, CurrencyType.Soft, deficit);

    public override void Close()
    {
        // Without this, closing a closed shop would play the sound and end a visit that never
        // began.
        if (!IsOpen)
            return;
        ClearRecommendation();
        rewardPopup.Hide();
        confirmDialog.Hide();
        messagePanel.Hide();
        base.Close();
        EndVisit();
        GameSfx.Play2D("ui_panel_close", SoundVolume);
        UpdateAttention();
    }

    public void ShowMessage(string? message, float duration)
    {
        if (string.IsNullOrEmpty(message))
            return;
        // A shorter wish is raised: 0.2 seconds become 0.5, so that the fade of 0.15 leaves time
        // to read.
        messagePanel.Show(message, Math.Max(ShortestMessage, duration));
        messagePanel.Node.GetOrAdd<AlphaGroup>().FadeTo(1, MessageFadeSeconds, from: 0);
    }

    public void ShowReward(Sprite? art, string? lines, string? title = null)
    {
        if (string.IsNullOrEmpty(lines) && art is null)
            return;
        // The popup belongs to the open window. Otherwise the lines go out as a message for 3
        // seconds, without art and title; with art alone nothing is shown.
        if (!IsOpen)
        {
            ShowMessage(lines, ResultSeconds);
            return;
        }
        messagePanel.Hide();
        rewardPopup.Show(art, title, lines);
    }

    /// <summary>False while the shop is closed. The gems are paid when <paramref name="onConfirm"/> runs.</summary>
    public bool TryConfirmGems(Sprite? art, string title, string description, int cost, Action onConfirm, string source)
    {
        // True says that the question was put, not that gems were paid. On false
        // ShopCardBase.AskForGems turns to another dialog. OpenForGems is handed over for a player
        // who is short, and leads back into OpenAt.
        if (IsOpen)
            confirmDialog.Show(art, title, description, cost, onConfirm, OpenForGems, source);
        return IsOpen;
    }

    private void OpenAt(ShopTab tab, CurrencyType currency, int deficit)
    {
        // The visit goes on, so there is no second opening sound or report. OpenForGems(120) from
        // the skins tab switches to the gems and recommends for a deficit of 120; Default leaves
        // tab and recommendation alone.
        if (IsOpen)
        {
            if (tab == ShopTab.Default)
                return;
            SwitchToTab(tab);
            Recommend(currency, deficit);
            return;
        }
        // A card remembered from an earlier visit must not be taken for the one that buys now.
        _purchaseCard = null;
        ShowBalances();
        if (!MonetizationAnalytics.HasFreshShopSource)
            MonetizationAnalytics.SetShopSource(IsInMenu ? MonetizationAnalytics.MenuSource : MonetizationAnalytics.UnknownSource);
        messagePanel.Hide();
        ShowWindow();
        UpdateLoadingState();
        AskStoreToRetry();
        // Cards and tabs are brought up to date before a tab is chosen and a pack recommended
        // among them.
        Refresh();
        _isVisited = true;
        SelectInitialTab(tab);
        Recommend(currency, deficit);
        GameSfx.Play2D("ui_panel_open", SoundVolume);
        // Stands after the choice of the tab, or it would report the tab of the last visit, or
        // "none" at the first.
        MonetizationAnalytics.TrackShopOpen(tabs.CurrentTabId);
    }

    private void EndVisit()
    {
        _isVisited = false;
        ShopSeenLedger.Flush();
        MonetizationAnalytics.ClearShopSource();
    }

    private void Refresh()
    {
        RefreshCards();
        UpdateTabState();
    }

    private void RefreshCards()
    {
        foreach (var card in _cards)
        {
            // Caught card by card, so that one that fails is logged and the rest are still
            // redrawn.
            try
            {
                card.Refresh();
            }
            catch (Exception failure)
            {
                Log.Error($"[GemShopPanelUI] Карточка «{card.Node.Name}» не перерисована: {failure}", card);
            }
        }
    }
}
