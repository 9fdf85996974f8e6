namespace Quarnby;

// Items for materials out of a vehicle that stands near the shopkeeper.
public sealed partial class ItemShopPanelUI
{
    private const float BarterCargoPollInterval = 1;

    /// <summary>Of the chosen offer's material; none without a vehicle. Only whole packs can be removed.</summary>
    private (int Units, int Removable)? _barterCargo;
    private float _barterPollTimer;

    /// <summary>The offer's id, what was given and how much, what was got and how many.</summary>
    public static Signal<string, ResourceType, int, ItemData, int> OnBarterCompleted { get; } = new();

    private void PollBarterCargo(ItemShopCatalog.BarterOffer offer)
    {
        _barterPollTimer += WatchInterval;
        if (_barterPollTimer < BarterCargoPollInterval)
            return;
        _barterPollTimer = 0;
        if (RefreshBarterCargo(offer))
            Refresh();
    }

    /// <summary>True when the reading has changed.</summary>
    private bool RefreshBarterCargo(ItemShopCatalog.BarterOffer? offer)
    {
        var before = _barterCargo;
        _barterCargo =
            offer is not null && _npc?.FindBarterCargo() is { } cargo
                ? (cargo.CountUnits(offer.giveResource), cargo.CountRemovableUnits(offer.giveResource, offer.giveUnits))
                : null;
        return _barterCargo != before;
    }

    private string? RefusalOf(ItemShopCatalog.BarterOffer offer) =>
        !ItemShopCatalog.IsLevelOk(offer) ? ItemShopTexts.LevelNeeded(offer.minPlayerLevel)
        : PlayerInventory.Instance is not { } bag ? ItemShopTexts.NoInventory
        : !bag.CanAdd(offer.item, offer.count) ? PlayerInventory.FullText
        : _barterCargo is not { } cargo ? Loc.GetOr("item_shop_barter_need_vehicle", "Нужна машина у магазина")
        : cargo.Removable < offer.giveUnits
            ? Loc.GetOr("item_shop_barter_need_fmt", "Нужно {0} ×{1} в кузове", ItemShopTexts.ResourceName(offer), offer.giveUnits)
        : null;

    private void RefreshBarterDetails(ItemShopCatalog.BarterOffer offer)
    {
        var material = ItemShopTexts.ResourceName(offer);
        detailNameText.Text = ItemShopTexts.BarterName(offer);
        detailOwnedText.Text = _barterCargo is { } cargo
            ? Loc.GetOr("item_shop_barter_cargo_fmt", "В кузове: {0} ×{1} · нужно {2}", material, cargo.Units, offer.giveUnits)
            : Loc.GetOr("item_shop_barter_no_vehicle", "Подгони машину с грузом к магазину");
        totalText.Text = Loc.GetOr("item_shop_barter_total_fmt", "Отдаёшь: {0} ×{1}", material, offer.giveUnits);
        ShowQuantity(1, most: 1);
        SetBuyState(RefusalOf(offer), Loc.GetOr("item_shop_barter_btn", "Обменять"));
    }

    private void DoBarter(ItemShopCatalog.BarterOffer offer)
    {
        RefreshBarterCargo(offer);
        if (RefusalOf(offer) is { } refusal)
        {
            Fail(refusal);
            return;
        }
        var (item, given, added) = (offer.item!, 0, 0);
        AsOneChange(() =>
        {
            given = _npc!.FindBarterCargo()!.RemoveUnits(offer.giveResource, offer.giveUnits);
            added = PlayerInventory.Instance!.AddItem(item, offer.count);
        });
        DoublePress.Paid();
        LogBarter(offer, given, added);
        OnBarterCompleted.Raise(offer.offerId, offer.giveResource, given, item, added);
        RefreshBarterCargo(offer);
        Succeed(Loc.GetOr("item_shop_barter_done_fmt", "Обмен: получено {0} ×{1}", item.DisplayName, added));
    }

    private void LogBarter(ItemShopCatalog.BarterOffer offer, int given, int added)
    {
        if (given != offer.giveUnits)
            Log.Error($"[ItemShop] The barter '{offer.offerId}' took {given} units instead of {offer.giveUnits}", this);
        if (added < offer.count)
            Log.Warning($"[ItemShop] The barter '{offer.offerId}' gave {added} items instead of {offer.count}", this);
        AnalyticsManager.Track(
            "item_shop_barter",
            AnalyticsParam.Of("shop", ShopId),
            AnalyticsParam.Of("offer", offer.offerId),
            AnalyticsParam.Of("item", offer.item!.itemId),
            AnalyticsParam.Of("given", given),
            AnalyticsParam.Of("count", added)
        );
    }
}
