namespace Quarnby;

// Which tabs there are, where something is new, and the pack for a shortfall.
public sealed partial class GemShopPanelUI
{
    public const float AttentionPollSeconds = 5;
    private const float ShortfallSeconds = 4;

    public static Signal OnAttentionChanged { get; } = new();

    public bool hideEmptyTabs = true;

    /// <summary>Open, and past the opening: the tab that the strip comes up with isn't the one that the player gets to see.</summary>
    private bool _isVisited;
    private bool _wasGiftWaiting;
    private ShopCardPackUI? _recommendedCard;

    /// <summary>A gift waits, or something was never seen.</summary>
    public bool HasAttention { get; private set; }

    private IEnumerable<int> AllTabs => Enumerable.Range(0, tabs.TabCount);

    /// <summary>False while the shop is closed, or the tab hidden.</summary>
    public bool SwitchToTab(ShopTab tab)
    {
        var index = tabs.IndexOf(TabId(tab));
        if (!IsOpen || !tabs.IsTabVisible(index))
            return false;
        tabs.SwitchTo(index);
        return true;
    }

    private void SelectInitialTab(ShopTab requested)
    {
        int[] choices = [tabs.IndexOf(TabId(requested)), .. AllTabs.Where(HasOffer), .. AllTabs];
        if (choices.FirstOrDefault(tabs.IsTabVisible, -1) is >= 0 and var index)
            tabs.Select(index);

        bool HasOffer(int tab) => ShownIn(tab).Any(static card => !card.IsOwnedOneTime && card.CountsAsOffer);
    }

    private void OnTabShown(int tab)
    {
        if (!_isVisited)
            return;
        MarkSeen(tab);
        LeadGamepadTo(ShownIn(tab).FirstOrDefault(static card => card.buyButton.IsUsable));
    }

    private void LeadGamepadTo(ShopCardBase? card)
    {
        if (Input.Device == InputDevice.Gamepad)
            StartKeysAt(card?.buyButton);
    }

    private void UpdateTabState()
    {
        if (!ShopSeenLedger.IsInitialized)
        {
            foreach (var card in AllTabs.SelectMany(ShownIn).Where(static card => !card.IsOwnedOneTime))
                ShopSeenLedger.MarkSeen(card.ProductKey);
            ShopSeenLedger.MarkInitialized();
        }
        foreach (var tab in AllTabs)
        {
            tabs.SetTabVisible(tab, !hideEmptyTabs || ShownIn(tab).Any());
            tabs.SetNewDot(tab, HasNews(tab));
        }
        if (_isVisited)
            MarkSeen(tabs.CurrentIndex);
    }

    private void MarkSeen(int tab)
    {
        foreach (var card in ShownIn(tab))
            ShopSeenLedger.MarkSeen(card.ProductKey);
        tabs.SetNewDot(tab, false);
    }

    private bool HasNews(int tab) =>
        ShownIn(tab)
            .Any(static card =>
                card.WantsAttention || (ShopSeenLedger.IsInitialized && !card.IsOwnedOneTime && !ShopSeenLedger.IsSeen(card.ProductKey))
            );

    /// <summary>The cards that the page would show if it were chosen.</summary>
    private IEnumerable<ShopCardBase> ShownIn(int tab)
    {
        var page = tabs.GetContent(tab);
        return _cards.Where(card => page is not null && LeadsToPage(card.Node));

        bool LeadsToPage(Node? node) => node == page || (node is { IsActive: true } && LeadsToPage(node.Parent));
    }

    private void Recommend(CurrencyType currency, int deficit)
    {
        ClearRecommendation();
        if (deficit < 1)
            return;
        var packs = _cards.OfType<ShopCardPackUI>().Where(card => card.PackData.CurrencyKind == currency && IsOffered(card)).ToList();
        var covering = packs.Where(card => card.EffectiveAmount >= deficit).MinBy(static card => card.EffectiveAmount);
        if ((covering ?? packs.MaxBy(static card => card.EffectiveAmount)) is not { } chosen)
            return;
        _recommendedCard = chosen;
        chosen.SetRecommended(true);
        LeadGamepadTo(chosen);
        ShowMessage(ShopTexts.Shortfall(currency, deficit, isCovered: covering is not null), ShortfallSeconds);

        static bool IsOffered(ShopCardPackUI card) =>
            card.Node.IsActiveInTree
            && (IAPManager.Instance is not { IsInitialized: true } store || store.IsProductAvailable(card.ProductKey));
    }

    private void ClearRecommendation()
    {
        _recommendedCard?.SetRecommended(false);
        _recommendedCard = null;
    }

    private IEnumerator<Wait> WatchGift()
    {
        _wasGiftWaiting = ShopFreeRewards.IsDailyGiftWaiting;
        UpdateAttention();
        while (true)
        {
            yield return Wait.RealSeconds(AttentionPollSeconds);
            if (ShopFreeRewards.IsDailyGiftWaiting != _wasGiftWaiting)
                OnFreeRewardsChanged();
        }
    }

    private void OnFreeRewardsChanged()
    {
        _wasGiftWaiting = ShopFreeRewards.IsDailyGiftWaiting;
        if (IsOpen)
        {
            ShowBalances();
            UpdateTabState();
        }
        UpdateAttention();
    }

    private void OnSystemUnlocked(string id)
    {
        if (id == SystemUnlockManager.GemShop)
            UpdateAttention();
    }

    private void UpdateAttention() => SetAttention(ShopShortfall.IsShopAvailable && AllTabs.Any(HasNews));

    private void SetAttention(bool hasAttention)
    {
        if (hasAttention == HasAttention)
            return;
        HasAttention = hasAttention;
        OnAttentionChanged.Raise();
    }
}
