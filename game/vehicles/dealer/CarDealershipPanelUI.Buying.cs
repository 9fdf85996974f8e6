/*
 * Runs the dealer's buy button, the shortcut to the shop and the restoring of purchases.
 * UpdateBuyButton asks the terminal whether the selected model can be bought and shows its price
 * or, through WhyNot, the first reason against it. Only a model that can't be bought is passed on
 * to ShowShortcut, which decides between gems and money. A click on buy hands the model to
 * _onPurchase, while the shortcut's click works out the missing sum from the current selection and
 * wallet.
 */
namespace Quarnby;

// The buy button tells the price, or why there is nothing to buy; beside it a way to the shop for who only lacks the means.
public sealed partial class CarDealershipPanelUI
{
    public Button buyButton = null!;
    public Button buyGemsButton = null!;
    public Button restorePurchasesButton = null!;
    public Label buyButtonText = null!;
    public Label buyGemsButtonText = null!;

    public Button BuyButtonRef => buyButton;

    /// <summary>Money is the one thing that the player lacks for the model.</summary>
    public static bool IsOnlyShortOfMoney(VehicleData vehicle) =>
        vehicle is { currencyType: CurrencyType.Soft, IsReleased: true }
        && SystemUnlockManager.IsGateOpen(vehicle.requiredUnlockId)
        && !CarDealershipTerminal.LacksRigTank(vehicle)
        && !CarDealershipTerminal.LacksLevel(vehicle)
        && GarageManager.Instance is null or { HasFreeSpot: true }
        && PlayerWallet.Instance is { } wallet
        && wallet.Money < vehicle.EffectivePrice;

    private void OnBuyClicked()
    {
        if (SelectedVehicle is not { } vehicle)
            return;
        // Set before the callback, so that the source is known by the time the purchase starts.
        if (vehicle.IsRealMoney)
            MonetizationAnalytics.SetShopSource(AnalyticsSource);
        _onPurchase?.Invoke(vehicle);
    }

    private void UpdateBuyButton(VehicleData vehicle)
    {
        // Comes before the terminal's check: while the tutorial allows a single model, others stay
        // locked and offer no shortcut, even if the player could pay.
        if (FtueGates.RestrictedDealerVehicleId is { } only && vehicle.vehicleId != only)
        {
            buyButton.IsInteractable = false;
            buyButtonText.Text = Loc.GetOr("ftue_locked_hint", "Доступно после обучения");
            ShowShortcut(null);
            return;
        }
        // Without a live terminal nothing can be bought. The label and the shortcut below follow
        // this one answer, so the three can't disagree.
        buyButton.IsInteractable = _terminal.Live?.CanPurchase(vehicle) ?? false;
        buyButtonText.Text = buyButton.IsInteractable ? PriceLabel(vehicle) : WhyNot(vehicle);
        ShowShortcut(buyButton.IsInteractable ? null : vehicle);
    }

    /// <summary>
    /// Real money uses the ready-made price text, the others the number in EffectivePrice. Soft
    /// currency has no case of its own and falls to the last one.
    /// </summary>
    private static string PriceLabel(VehicleData vehicle) =>
        vehicle.currencyType switch
        {
            CurrencyType.Real => Loc.Get("dealer_buy_for_real", vehicle.FormattedPrice),
            CurrencyType.Hard => Loc.Get("dealer_buy_for_gems", vehicle.EffectivePrice),
            CurrencyType.Chips => Loc.GetOr("dealer_buy_for_chips", "Купить за {0} фишек", $"{vehicle.EffectivePrice:N0}"),
            _ => Loc.Get("dealer_buy_for_money", $"{vehicle.EffectivePrice:N0}"),
        };

    /// <summary>What the player can do something about soonest: the price comes before level and garage.</summary>
    private string WhyNot(VehicleData vehicle)
    {
        // The order matters, as the first match is shown. A model that is unreleased or behind a
        // closed gate never gets as far as the price, so no shortfall is tracked for it.
        if (!vehicle.IsReleased)
            return Loc.Get("dealer_coming_soon");
        if (!SystemUnlockManager.IsGateOpen(vehicle.requiredUnlockId))
            return SystemUnlockManager.GetLockReason(vehicle.requiredUnlockId);
        // Never true for real money, so such a model goes on to the terminal's reason.
        if (LacksPrice(vehicle))
        {
            TrackShortfall(vehicle);
            return vehicle.currencyType switch
            {
                CurrencyType.Hard => Loc.Get("dealer_not_enough_gems"),
                CurrencyType.Chips => Loc.GetOr("dealer_not_enough_chips", "Не хватает фишек казино"),
                _ => Loc.Get("dealer_not_enough_money"),
            };
        }
        // Level, garage space and whatever else the terminal checks are explained by the terminal
        // itself.
        return _terminal.Live?.GetUnavailabilityReason(vehicle) ?? Loc.Get("dealer_unavailable");
    }

    /// <summary>
    /// Without a wallet this is false: a balance that isn't known isn't reported as too small.
    /// </summary>
    private static bool LacksPrice(VehicleData vehicle) =>
        !vehicle.IsRealMoney && PlayerWallet.Instance is { } wallet && wallet.GetBalance(vehicle.currencyType) < vehicle.EffectivePrice;

    /// <summary>Once for each model and visit, and only where the price is what holds the player back.</summary>
    private void TrackShortfall(VehicleData vehicle)
    {
        // Chips are left out, and so are models that would stay locked by level or rig tank even
        // with the price in hand.
        if (vehicle.IsChips || CarDealershipTerminal.LacksLevel(vehicle) || CarDealershipTerminal.LacksRigTank(vehicle))
            return;
        // The wallet is there, because WhyNot calls this only after LacksPrice has found one.
        MonetizationAnalytics.TrackShortfallOnce(
            vehicle.IsPremium ? "gems" : "money",
            AnalyticsSource,
            vehicle.EffectivePrice,
            PlayerWallet.Instance!.GetBalance(vehicle.currencyType),
            this,
            vehicle.vehicleId
        );
    }

    /// <param name="vehicle">The model that can't be bought; none hides the shortcut.</param>
    private void ShowShortcut(VehicleData? vehicle)
    {
        // Unlike the offer of money, this one doesn't look at level or garage space: a released
        // premium model with an open gate and too few gems is enough.
        var forGems =
            vehicle is { IsPremium: true, IsReleased: true }
            && SystemUnlockManager.IsGateOpen(vehicle.requiredUnlockId)
            && LacksPrice(vehicle);
        // Needs a shop that can offer money at the moment, besides a model that lacks nothing
        // else.
        var forMoney = vehicle is not null && IsOnlyShortOfMoney(vehicle) && ShopShortfall.CanOfferMoney;
        buyGemsButton.Node.IsActive = forGems || forMoney;
        // Set even while the button is hidden; the gem text is the default.
        buyGemsButtonText.Text = forMoney ? Loc.GetOr("shop3_btn_buy_money", "Купить деньги") : Loc.Get("dealer_buy_gems");
    }

    private void OnBuyGemsClicked()
    {
        var wallet = PlayerWallet.Instance;
        // A model for soft currency is settled here and never reaches the gem shop. With a price
        // of 50,000 and 42,000 in the wallet the shop is asked for 8,000; without a wallet, for
        // the full price.
        if (SelectedVehicle is { currencyType: CurrencyType.Soft } dear)
        {
            if (!ShopShortfall.TryOpenForMoney(dear.EffectivePrice - (wallet?.Money ?? 0), AnalyticsSource))
                ShowMessage(Loc.Get("dealer_shop_unavailable"), 2);
            return;
        }
        if (GemShopPanelUI.Instance is not { } shop)
        {
            ShowMessage(Loc.Get("dealer_shop_unavailable"), 2);
            Log.Warning("[CarDealershipPanelUI] GemShopPanelUI.Instance == null!", this);
            return;
        }
        // The first argument is the number of gems missing: 300 for the model less 120 owned gives
        // 180. With no premium model selected the price counts as 0, so the result isn't above
        // zero.
        shop.OpenForGems(
            (SelectedVehicle is { IsPremium: true } premium ? premium.EffectivePrice : 0) - (wallet?.Gems ?? 0),
            AnalyticsSource
        );
    }

    private void OnRestorePurchasesClicked()
    {
        if (IAPManager.Instance is not { } store)
        {
            ShowMessage(Loc.Get("dealer_iap_not_ready"), 2);
            return;
        }
        ShowMessage(Loc.Get("dealer_restoring"), 3);
        // The answer comes through a callback, so the message about restoring stands until then.
        // Nothing to restore and a store that doesn't support it share one text, and a result not
        // named here counts as failed.
        store.RestorePurchases(result =>
        {
            ShowMessage(
                Loc.Get(
                    result switch
                    {
                        IAPManager.RestoreResult.Restored => "dealer_restore_ok",
                        IAPManager.RestoreResult.NothingToRestore or IAPManager.RestoreResult.NotSupported => "econ_restore_nothing",
                        _ => "dealer_restore_failed",
                    }
                ),
                3
            );
            // Done after every result, failures included, so that the list reflects what is owned
            // by then.
            GenerateVehicleList();
        });
    }
}
