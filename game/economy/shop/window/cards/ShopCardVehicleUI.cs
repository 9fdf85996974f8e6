/*
 * Sells a vehicle for gems or in the store, any number of times. The gem path asks the player and
 * then spawns the vehicle in the garage, or returns the gems. The store path checks for room,
 * subscribes to the store's answers, starts the purchase and waits; a matching answer, a failed
 * start or a new attempt after the timeout ends the waiting. In the menu there is no garage to
 * use, so there the card listens to a different event and announces the vehicle as waiting.
 */
namespace Quarnby;

/// <summary>A vehicle from the store or for gems. Each purchase brings another one.</summary>
public sealed class ShopCardVehicleUI : ShopCardBase
{
    /// <summary>Seconds after which a purchase without an answer no longer blocks a new tap.</summary>
    public const float PendingTimeout = 60;
    private const string Source = "shop_vehicle";

    public VehicleData vehicle = null!;
    public Label nameText = null!,
        capacityText = null!,
        speedText = null!,
        ownedText = null!;
    public Node capacityRow = null!,
        trailerRow = null!,
        ownedRoot = null!,
        gemsPriceIcon = null!;

    /// <summary>When this card asked the store; none while it waits for no answer.</summary>
    private double? _pendingSince;

    public override string ProductKey => vehicle.iapProductId.Length > 0 ? vehicle.iapProductId : vehicle.vehicleId;

    /// <summary>
    /// Without a save manager the scene counts as gameplay.
    /// </summary>
    private static bool IsGameplayScene => SaveManager.Instance?.IsGameplaySceneActive ?? true;
    /// <summary>
    /// Null outside gameplay even if a manager exists, so callers treat the menu and a missing
    /// garage alike.
    /// </summary>
    private static GarageManager? Garage => IsGameplayScene ? GarageManager.Instance : null;
    private bool IsValidIapProduct => vehicle.IsRealMoney && vehicle.iapProductId.Length > 0;
    /// <summary>
    /// Made on first use and kept; StopWaiting empties it for the next purchase.
    /// </summary>
    private Subscriptions Answers => field ??= NewSubscriptions();

    public override void Refresh()
    {
        Node.IsActive = vehicle.isAvailable && (vehicle.IsPremium || vehicle.IsRealMoney);
        if (!Node.IsActive)
            return;
        nameText.Text = vehicle.LocalizedName;
        ShowStats();
        gemsPriceIcon.IsActive = vehicle.IsPremium;
        if (vehicle.IsPremium)
        {
            priceText.Text = $"{vehicle.EffectivePrice:N0}";
            ApplyAvailability(vehicle.EffectivePrice > 0 && Garage is not null);
        }
        else if (IsValidIapProduct)
        {
            ApplyIapPrice(vehicle.iapProductId, vehicle.fallbackPriceString);
            // While an answer is awaited, this step is left out, so a Refresh in mid-purchase
            // doesn't release the button here.
            if (_pendingSince is null)
                SetInteractable(true);
        }
        else
            ApplyAvailability(false);
    }

    protected override void OnBuyPressed()
    {
        if (vehicle.IsPremium)
            BuyForGems();
        else if (IsValidIapProduct)
            BuyInStore();
    }

    protected override Sprite? DrawArt() => vehicle.PictureIn(0);

    private void ShowStats()
    {
        var barrels = vehicle.cargoCapacity;
        ShowLine(capacityRow, capacityText, barrels > 0 ? Loc.GetOr("dealer_barrel_capacity", "Бочки: {0}", barrels) : null);
        speedText.Text = Loc.GetOr("shop3_vehicle_speed", "{0} км/ч", (int)MathF.Round(vehicle.maxSpeed));
        // The row shows if the model comes with a trailer, that is, if its bundled trailer id is
        // neither null nor empty.
        trailerRow.IsActive = !string.IsNullOrEmpty(TrailerManager.GetBundledTrailerId(vehicle.vehicleId));
        // Counts the vehicles of this model in the garage; without a garage the count is 0 and the
        // line gets null.
        var owned = Garage?.CountVehiclesOfModel(vehicle.vehicleId) ?? 0;
        ShowLine(ownedRoot, ownedText, owned > 0 ? Loc.GetOr("dealer_owned_count", "В гараже: {0}", owned) : null);
    }

    private void BuyInStore()
    {
        // With no purchase pending the difference is null and the comparison false, so the tap
        // goes on. Asked at second 100, a tap at 130 is ignored and one at 170 starts a new
        // attempt.
        if (Time.RealNow - _pendingSince < PendingTimeout)
            return;
        // Drops the listeners of a timed-out attempt, which would otherwise handle the same answer
        // a second time.
        StopWaiting();
        if (!MayBuyWithoutRoom())
            return;
        // Listening starts before the store is asked, so that an answer given during the call
        // isn't missed. If no purchase begins, the waiting is undone at once.
        AwaitAnswer();
        if (!TryBeginIapPurchase(vehicle.iapProductId))
            StopWaiting();
    }

    private bool MayBuyWithoutRoom()
    {
        // Passes without a question if a physical spot is free, and also if there is no garage to
        // check, as in the menu.
        if (Garage is not { HasFreePhysicalSpot: false } garage)
            return true;
        const string note = "Все места гаража заняты. Купленная машина будет ждать, пока вы не освободите место.";
        // With a full garage the player may go on after the notice, provided that selling can free
        // a spot. Otherwise the purchase is refused, as the vehicle would have no way to be
        // placed.
        if (garage.CanFreeSpotBySelling)
            return IsTappedDespite(Loc.GetOr("dealer_iap_garage_full_note", note));
        Notify(CarDealershipTerminal.GarageBlockedReason(), 3);
        Log.Warning($"[ShopCardVehicleUI] Покупка '{ProductKey}' не начата: все споты заняты, освободить продажей нечего", this);
        return false;
    }

    private void AwaitAnswer()
    {
        _pendingSince = Time.RealNow;
        var store = IAPManager.Instance;
        // In gameplay the event brings the vehicle itself; in the menu there is just the product
        // id. Failure and deferral are heard in both.
        if (IsGameplayScene)
            Answers.Listen(store?.OnVehicleIAPPurchased, OnPaid);
        else
            Answers.Listen(store?.OnIAPPurchaseSuccess, OnPaidInMenu);
        Answers.Listen(store?.OnIAPPurchaseFailed, OnFailed);
        Answers.Listen(store?.OnIAPPurchaseDeferred, OnDeferred);
    }

    private void StopWaiting()
    {
        _pendingSince = null;
        Answers.LeaveAll();
    }

    /// <summary>False for the answer to somebody else's purchase.</summary>
    private bool TakeAnswer(string productId)
    {
        // The store's events tell of other products too, and those must not end this card's
        // waiting.
        if (productId != vehicle.iapProductId)
            return false;
        // Must precede Refresh, which makes the button tappable only when nothing is pending.
        StopWaiting();
        Refresh();
        return true;
    }

    private void OnFailed(string productId, string reason) => TakeAnswer(productId);

    private void OnDeferred(string productId) => TakeAnswer(productId);

    private void OnPaidInMenu(string productId, int amount)
    {
        if (TakeAnswer(productId))
            Celebrate(Loc.GetOr("shop_vehicle_delivered_menu", "Куплено и ждёт в гараже: {0}", vehicle.LocalizedName));
    }

    private void OnPaid(VehicleData paid, bool wasLive)
    {
        // TakeAnswer stands first so that the waiting ends even when the other conditions rule out
        // an announcement.
        if (TakeAnswer(paid.iapProductId) && wasLive && IsActiveAndEnabled && Garage is { } garage)
            Run(AnnounceWhenPlaced(garage));
    }

    /// <summary>The store tells of the payment before the garage places the vehicle.</summary>
    private IEnumerator<Wait> AnnounceWhenPlaced(GarageManager garage)
    {
        var model = vehicle.vehicleId;
        // Counted before the one-frame wait and compared after it. From 1 parked and 1 owned, 2
        // parked means delivered; still 1 parked but 2 owned means the vehicle waits for a spot,
        // and the garage's notice is shown if there is one.
        var (parked, owned) = (garage.CountVehiclesOfModel(model), garage.CountOwnedOfModel(model));
        yield return Wait.Frame;
        if (garage.CountVehiclesOfModel(model) > parked)
            AnnounceDelivered();
        else if (garage.CountOwnedOfModel(model) > owned && garage.WaitingVehiclesNotice is { } notice)
            OpenShop?.ShowReward(ArtSprite, notice);
        Refresh();
    }

    private void AnnounceDelivered() => Celebrate(Loc.GetOr("shop_vehicle_delivered", "Доставлено в гараж: {0}", vehicle.LocalizedName));

    private void BuyForGems()
    {
        var cost = vehicle.EffectivePrice;
        if (Garage is not { } garage)
            Notify(ShopTexts.OnlyInGame, NoticeSeconds);
        else if (!garage.HasFreeSpot)
            Notify(Loc.Get("dealer_garage_full"), NoticeSeconds);
        else if (cost > 0)
        {
            var title = Loc.Get("dealer_confirm_buy_title", vehicle.LocalizedName);
            var description = Loc.Get("dealer_confirm_buy_desc", vehicle.cargoCapacity, vehicle.maxSpeed);
            // The callback takes this same cost, so a failed delivery returns the amount the
            // player was asked for, even if the price has changed since.
            AskForGems(title, description, cost, () => DeliverForGems(cost), Source);
        }
    }

    private void DeliverForGems(int cost)
    {
        // The garage may have filled up or gone while the question was open, so the spawn decides.
        // If it yields nothing, the gems go back and the player is told; success is logged and
        // announced only after it.
        if (Garage?.SpawnIAPVehicleToGarage(vehicle) is not null)
        {
            GameSfx.Play2D("vehicle_purchase", 0.5f);
            GameplayAnalytics.LogVehicleAcquired(vehicle, "gem_shop");
            AnnounceDelivered();
        }
        else
        {
            PlayerWallet.Instance?.AddGems(cost);
            Notify(Loc.Get("dealer_garage_full"), NoticeSeconds);
            Log.Error($"[ShopCardVehicleUI] Машина {vehicle.vehicleId} за слитки не заспавнена — {cost} слитков возвращены", this);
        }
        // Runs after both outcomes, since the count of owned vehicles may have changed.
        Refresh();
    }
}
