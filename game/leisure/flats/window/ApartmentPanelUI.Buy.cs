using Result = Quarnby.ApartmentPurchaseResult;

namespace Quarnby;

// The plan of a floor, and a button that always says why the selected flat can or can't be had.
public sealed partial class ApartmentPanelUI
{
    public RowList<ApartmentUnitCellUI> floorButtons = null!;
    public RowList<ApartmentUnitCellUI> cells = null!;
    public ApartmentTierCardUI? tierCard;
    public Label buyInfoText = null!;
    public Label buyHintText = null!;
    public Button buyButton = null!;
    public Label buyButtonLabel = null!;

    public Color cellFreeColor = Theme.Accent.WithAlpha(0.55f),
        cellIapColor = new(0.55f, 0.36f, 0.75f, 0.6f),
        cellOccupiedColor = Color.White.WithAlpha(0.08f),
        cellMineColor = Theme.Gold.WithAlpha(0.6f),
        cellSelectedColor = new(0.2f, 0.66f, 0.33f),
        floorActiveColor = Theme.Accent,
        floorInactiveColor = Color.White.WithAlpha(0.08f);

    private int _selectedFloor = 1;

    /// <summary>0 is none.</summary>
    private int _selectedUnit;

    private static string NoCloudText => Loc.GetOr("apt_buy_button_nocloud", "Нет связи с сервером");
    private static string OwnedText => Loc.GetOr("apt_buy_button_owned", "У вас уже есть квартира");
    private static string ConfirmingText => Loc.GetOr("apt_buy_button_pending", "Покупка подтверждается…");
    private static string SyncingText => Loc.GetOr("apt_buy_button_syncing", "Синхронизация…");
    private static string SelectText => Loc.GetOr("apt_buy_select", "Выберите квартиру на плане");
    private static string SignInText => Loc.GetOr("apt_res_signin", "Войдите в главном меню, чтобы купить квартиру");

    public static string ResultMessage(Result result, int unit) =>
        result switch
        {
            Result.Success => Loc.GetOr("apt_res_success_fmt", "Квартира №{0} ваша!", unit),
            Result.Occupied => Loc.GetOr("apt_res_occupied_fmt", "Кв. {0} только что купили — деньги возвращены", unit),
            Result.Denied => Loc.GetOr("apt_res_denied", "Сервер отклонил покупку — деньги возвращены"),
            Result.PendingNetwork => Loc.GetOr("apt_res_pending", "Нет связи — покупка подтвердится позже"),
            Result.NoCloud => NoCloudText,
            Result.SignInRequired => SignInText,
            Result.AlreadyOwned => OwnedText,
            Result.PurchasePending => ConfirmingText,
            Result.IapTierRequiresIap or Result.NoEntitlement => Loc.GetOr("apt_buy_button_iap", "Только за реальные деньги (скоро)"),
            Result.NotEnoughMoney => Loc.GetOr("apt_res_nomoney", "Недостаточно денег"),
            Result.ListNotLoaded or Result.NotSynced => SyncingText,
            Result.NotSaved => SaveHealthIndicator.SaveFailedText,
            _ => Impossible(result),
        };

    public static string? TierAnalyticsId(ApartmentManager manager, int unit) => TierOf(manager, unit)?.tierId;

    private static string Impossible(Enum reason) => Loc.GetOr("apt_res_generic", "Покупка невозможна: {0}", reason);

    private void RefreshBuy(ApartmentManager flats)
    {
        var house = flats.Building;
        floorButtons.Show(Enumerable.Range(1, house.floors).Reverse(), (button, floor) => ShowFloor(house, button, floor));
        cells.Show(flats.Units.Where(info => house.FloorOf(info.unit) == _selectedFloor), (cell, info) => ShowCell(flats, cell, info));
        var tierIndex = house.TierIndexOfFloor(_selectedFloor);
        tierCard?.Show(flats, tierIndex, PreviewOf(house.GetTier(tierIndex)));
        buyInfoText.Text =
            _selectedUnit == 0
                ? SelectText
                : Loc.GetOr("apt_buy_info_fmt", "Кв. {0} · {1} этаж · {2}", _selectedUnit, _selectedFloor, TierName(flats, _selectedUnit));
        (buyButtonLabel.Text, buyButton.IsInteractable) = Obstacle(flats) is { } obstacle ? (obstacle, false) : Offer(flats);
        buyHintText.Text = BuyHint(flats, tierIndex);
    }

    private void ShowFloor(ApartmentBuildingData house, ApartmentUnitCellUI button, int floor)
    {
        button.Node.Name = $"Floor{floor}";
        button.Show(
            floor,
            Loc.GetOr("apt_floor_fmt", "{0} этаж", floor),
            house.GetTier(house.TierIndexOfFloor(floor))?.DisplayName ?? "",
            floor == _selectedFloor ? floorActiveColor : floorInactiveColor,
            OnFloorClicked
        );
    }

    private void ShowCell(ApartmentManager flats, ApartmentUnitCellUI cell, ApartmentUnitInfo info)
    {
        var (sub, color) =
            info.IsOwnedBy(ApartmentService.MyUid) ? (Loc.GetOr("apt_cell_mine", "Моя"), cellMineColor)
            : !info.IsFree ? (SanitizeName(info.nick), cellOccupiedColor)
            : flats.IsIapUnit(info.unit) ? (StoreText, cellIapColor)
            : (Loc.GetOr("apt_cell_free", "Свободно"), cellFreeColor);
        cell.Node.Name = $"Unit{info.unit}";
        cell.Show(info.unit, $"{info.unit}", sub, info.unit == _selectedUnit ? cellSelectedColor : color, OnCellClicked);
    }

    private string? Obstacle(ApartmentManager flats) =>
        flats.IsPurchasePending ? ConfirmingText
        : !flats.IsCloudAvailable ? NoCloudText
        : !flats.CanPurchase ? Loc.GetOr("apt_buy_button_signin", "Нужен вход в главном меню")
        : flats.HasApartment ? OwnedText
        : !flats.IsReconciled || !flats.UnitsLoaded ? SyncingText
        : _selectedUnit == 0 ? SelectText
        : !flats.IsUnitFreeCached(_selectedUnit) ? Loc.GetOr("apt_buy_button_occupied", "Занята")
        : null;

    private (string Text, bool CanBePressed) Offer(ApartmentManager flats)
    {
        if (flats.IsIapUnit(_selectedUnit))
            return StoreOffer(flats);
        var (price, money) = (flats.GetUnitPrice(_selectedUnit), PlayerWallet.Instance?.Money ?? 0);
        if (price <= 0)
            return (NoCloudText, false);
        if (money >= price)
            return (
                _confirmUntil is null
                    ? Loc.GetOr("apt_buy_button_fmt", "Купить за ${0}", FormatMoney(price))
                    : Loc.Get("apt_buy_confirm_fmt", FormatMoney(price)),
                true
            );
        var item = TierAnalyticsId(flats, _selectedUnit);
        MonetizationAnalytics.TrackShortfallOnce(MonetizationAnalytics.Money, AnalyticsSource, price, money, this, item);
        return (Loc.GetOr("apt_buy_button_nomoney", "Не хватает ${0}", FormatMoney((long)price - money)), false);
    }

    private string BuyHint(ApartmentManager flats, int tierIndex) =>
        flats.IsPurchasePending ? PendingText(flats.PendingUnit)
        : !flats.IsCloudAvailable ? Loc.Get("apt_needs_server")
        : flats.UnitsLoaded && _selectedUnit == 0 && tierIndex >= 0 && flats.FreeCountInTier(tierIndex) == 0
            ? Loc.GetOr("apt_buy_sold_out_tier", "В этом тире всё продано")
        : _confirmUntil is not null
            ? Loc.Get("apt_buy_refund_fmt", FormatMoney(ApartmentManager.RefundOf(flats.GetUnitPrice(_selectedUnit))))
        : "";

    private void OnFloorClicked(int floor)
    {
        (_selectedFloor, _selectedUnit, _confirmUntil) = (floor, 0, null);
        RefreshPage();
    }

    private void OnCellClicked(int unit)
    {
        (_selectedUnit, _confirmUntil) = (unit == _selectedUnit ? 0 : unit, null);
        RefreshPage();
    }

    private void OnBuyClicked()
    {
        var unit = _selectedUnit;
        if (Manager is not { } flats || unit <= 0)
            return;
        if (!flats.IsIapUnit(unit))
        {
            if (IsConfirmed())
                TellStart(flats, flats.TryBuy(unit), unit);
        }
        else if (flats.HasIapEntitlement)
            TellStart(flats, flats.ClaimWithEntitlement(unit), unit);
        else
            BuyInStore(unit);
        RefreshPage();
    }

    private static void TellStart(ApartmentManager flats, Result result, int unit)
    {
        if (result == Result.Started)
        {
            Toast(Loc.GetOr("apt_buy_sent_fmt", "Покупка кв. {0} отправлена…", unit));
            return;
        }
        UISoundManager.PlayCancel();
        Toast(ResultMessage(result, unit));
        if (result is Result.ListNotLoaded or Result.Occupied)
            flats.RefreshUnits(force: true);
        else if (result == Result.NotEnoughMoney && PlayerWallet.Instance is { Money: var money })
            MonetizationAnalytics.TrackShortfall(
                MonetizationAnalytics.Money,
                AnalyticsSource,
                flats.GetUnitPrice(unit),
                money,
                TierAnalyticsId(flats, unit)
            );
    }

    private void OnPurchaseResult(Result result, int unit)
    {
        Toast(ResultMessage(result, unit));
        if (result != Result.Success)
        {
            RefreshAll();
            return;
        }
        UISoundManager.PlayConfirm();
        _selectedUnit = 0;
        SetTab(Tab.Mine);
        StartKeysAt(enterButton);
    }
}
