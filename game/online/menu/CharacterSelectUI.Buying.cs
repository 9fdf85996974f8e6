namespace Quarnby;

// A locked skin is paid from the saved game, or bought in the store.
public sealed partial class CharacterSelectUI
{
    private const string AnalyticsSource = "character_select";

    private readonly StoreSkinPurchase _storePurchase = new(AnalyticsSource);

    private void OnBuySkinClicked(SkinData skin)
    {
        if (skin.priceType == SkinPriceType.Iap)
            OnBuySkinIapClicked(skin);
        else if (!HasSave)
            ShowInfoMessage(Loc.GetOr("skin_need_save", "Сначала начни игру — купить этот скин можно за игровую валюту"));
        else if (CostOf(skin) is var (need, have) && have < need)
            TellShortfall(skin, need, have);
        else
            AskToBuy(skin, need, have);
    }

    private void OnBuySkinIapClicked(SkinData skin)
    {
        if (_storePurchase.Order(skin) is { } refusal)
            ShowInfoMessage(refusal);
    }

    private void ListenToStore(Subscriptions events)
    {
        var store = IAPManager.Instance;
        events.Listen(store?.OnIAPReady, Refresh);
        events.Listen(store?.OnIAPPurchaseSuccess, OnStoreDelivered);
        events.Listen(store?.OnIAPOwnershipRestored, OnStoreRestored);
        events.Listen(ShopFreeRewards.OnChanged, RefreshSaveInfo);
        events.Listen(store?.OnIAPPurchaseFailed, OnStoreFailed);
    }

    private void OnStoreDelivered(string productId, int amount)
    {
        var ordered = _storePurchase.End();
        RefreshMainMeta();
        if (ordered?.iapProductId == productId && IsScreenOpen && SelectedSkin == ordered && !IsSkinLocked(ordered))
            CommitPreview();
        Refresh();
    }

    private void OnStoreRestored(string productId) => RefreshSaveInfo();

    private void OnStoreFailed(string productId, string reason)
    {
        if (_storePurchase.EndInFailure(reason))
            ShowInfoMessage(Loc.Get("menu_iap_purchase_failed"));
    }

    private (int Need, int Have) CostOf(SkinData skin) =>
        IsForGems(skin) ? (skin.gemPrice, _mainMeta!.gems) : (skin.moneyPrice, _mainMeta!.money);

    private void TellShortfall(SkinData skin, int need, int have)
    {
        MonetizationAnalytics.TrackShortfall(IsForGems(skin) ? "gems" : "money", AnalyticsSource, need, have, skin.skinId);
        var (lack, balance) = IsForGems(skin)
            ? (Loc.Get("dealer_not_enough_gems_need", need), Loc.Get("econ_your_gems", have))
            : (
                Loc.GetOr("wardrobe_not_enough_money", "Не хватает денег"),
                Loc.GetOr("wardrobe_your_money", "Ваши деньги: ${0}", $"{have:N0}")
            );
        ShowInfoMessage($"{lack}\n{balance}");
    }

    private void AskToBuy(SkinData skin, int need, int have)
    {
        const string forMoney = "Купить скин «{0}» за ${1}?\nВаши деньги: ${2}";
        var question = IsForGems(skin)
            ? Loc.Get("char_skin_buy_confirm", skin.LocalizedName, need, have)
            : Loc.GetOr("char_skin_buy_confirm_money", forMoney, skin.LocalizedName, $"{need:N0}", $"{have:N0}");
        SetPodiumClicksEnabled(false);
        confirmDeleteDialog.ShowMessage(question, Loc.Get("char_skin_buy"), Answer(() => ExecutePurchase(skin)), Answer());
    }

    private void ExecutePurchase(SkinData skin)
    {
        var isBought = bootstrap.PurchaseSkin(skin, out var failKey);
        RefreshMainMeta();
        if (isBought && IsScreenOpen && SelectedSkin == skin)
            CommitPreview();
        else if (!isBought && HasSave && CostOf(skin) is var (need, have) && have < need)
            TellShortfall(skin, need, have);
        else if (!isBought)
            ShowInfoMessage(Loc.GetOr(failKey, failKey));
        Refresh();
    }

    private void ShowInfoMessage(string text)
    {
        SetPodiumClicksEnabled(false);
        confirmDeleteDialog.ShowNotice(text, Loc.Get("ftue_btn_got_it"), Answer());
    }

    private static bool IsForGems(SkinData skin) => skin.priceType == SkinPriceType.Gems;
}
