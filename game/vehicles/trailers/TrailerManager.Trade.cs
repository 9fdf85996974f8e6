/*
 * Trades trailers for the player's money. CanPurchase and FindSellableTrailer only answer, while
 * TryPurchase and TrySellTrailer check again for themselves before they act. A purchase takes the
 * money first and gives it back if no trailer could be spawned; a sale removes the trailer first
 * and pays afterwards. Both raise their signal and then save. The trailers owned are those in
 * _spawned, which the saving code reads as well.
 */
namespace Quarnby;

// Buying and selling. A refusal says why and changes nothing.
public sealed partial class TrailerManager
{
    private static string NotFound => Loc.GetOr("trailer_not_found", "Прицеп недоступен");
    private static string NoneOwned => Loc.GetOr("trailer_sell_none", "У вас нет этого прицепа");
    private static string StillLoaded => Loc.GetOr("trailer_sell_cargo", "Сначала разгрузите прицеп");
    private static string StillAttached => Loc.GetOr("trailer_sell_attached", "Сначала отцепите прицеп");

    /// <summary>The park has a bay for one more.</summary>
    public bool HasRoom => TrailerParkingZone.Instance is { } park && TotalOwned < park.HubCapacity;

    /// <summary>
    /// The first obstacle in this order is the one told, and an empty reason means yes. Without a
    /// parking zone there is no room, and without a wallet nothing is affordable, so after a yes
    /// both the data and the wallet exist.
    /// </summary>
    public bool CanPurchase(TrailerData? data, out string reason)
    {
        reason =
            data?.trailerPrefab is null ? NotFound
            : !data.isAvailable ? Loc.GetOr("dealer_coming_soon", "Скоро в продаже")
            : !HasRoom ? Loc.GetOr("trailer_parking_full", "Стоянка прицепов заполнена")
            : PlayerWallet.Instance?.CanAfford(CurrencyType.Soft, data.price) != true
                ? Loc.Get("dealer_not_enough_money_need", $"{data.price:N0}")
            : "";
        return reason.Length == 0;
    }

    /// <param name="message">Where the trailer waits, or why there is none.</param>
    public bool TryPurchase(TrailerData? data, out string message)
    {
        if (!CanPurchase(data, out message))
            return false;
        var wallet = PlayerWallet.Instance!;
        // The wallet has the last word, even after CanPurchase agreed. Nothing has been spawned
        // yet, so a refusal here leaves nothing to undo.
        if (!wallet.TrySpendMoney(data!.price))
        {
            message = Loc.GetOr("dealer_not_enough_money", "Недостаточно денег");
            return false;
        }
        if (SpawnPurchasedTrailer(data, out var atDealer) is not { } trailer)
        {
            Log.Error($"[TrailerManager] Спавн прицепа '{data.trailerId}' не удался ПОСЛЕ списания денег!", this);
            // The whole price goes back, so that a failed spawn costs nothing.
            wallet.AddMoneyUntracked(data.price);
            message = NotFound;
            return false;
        }
        GameSfx.Play2D("vehicle_purchase", 0.5f);
        OnTrailerPurchased.Raise(data, trailer);
        SaveManager.Instance?.QuickSave();
        // A missing tractor matters more than the way there: the marker is set only when the
        // player owns something that can tow this trailer.
        var note = GetMissingTractorNote(data);
        if (note is null && CanBeFetchedNow(trailer) && MinimapUI.Instance is { } minimap)
        {
            minimap.SetDynamicMarker(trailer.Node);
            note = Loc.Get("port_disp_marked");
        }
        message = atDealer
            ? Loc.GetOr("trailer_delivered_dealer_msg", "Прицеп ждёт у автосалона — подъезжай тягачом задним ходом!")
            : Loc.GetOr("trailer_purchased_msg", "Прицеп ждёт на стоянке — подъезжай тягачом задним ходом!");
        if (note is not null)
            message += "\n" + note;
        return true;
    }

    /// <summary>Where the next one that is bought will stand.</summary>
    public string DescribeDelivery() =>
        TrailerParkingZone.Instance is { } park && park.TryGetDeliveryPose(_spawned, out var place, out _)
            ? Loc.Get("trailer_waits_at_dealer", Loc.Get("map_distance_meters", Maths.FlatDistance(park.Node.Position, place)))
            : Loc.Get("trailer_waits_here");

    /// <summary>None when the player has something that can tow it.</summary>
    public static string? GetMissingTractorNote(TrailerData? data) =>
        data is null || PlayerOwnsTractorWithHitch(data.hitchClass) ? null
        : data.hitchClass == HitchClass.Drawbar ? Loc.GetOr("trailer_need_drawbar", "Нужен трактор (сцепка-дышло)")
        : Loc.GetOr("trailer_need_tractor", "Нужен седельный тягач («Буран» или «Север»)");

    /// <summary>
    /// Never below zero. With a factor of 0.5, a price of 350000 would give 175000.
    /// </summary>
    public static int GetSellPrice(TrailerData? data) =>
        data is null ? 0 : Math.Max(0, Maths.Round(GameBalanceConfig.Instance.vehicleSellFactor * data.price));

    /// <summary>One of the model that is free and empty.</summary>
    public GameTrailer? FindSellableTrailer(string? trailerId, out string reason)
    {
        var owned = _spawned.FindAll(trailer => trailer.TrailerDataId == trailerId);
        var found = owned.Find(static trailer => trailer is { IsAttached: false, HasAnyCargo: false });
        // Names the obstacle nearest to being solved. Of two trailers, one towed and one free but
        // loaded, the answer is to unload; only when all are towed is it to detach.
        reason =
            found is not null ? ""
            : owned.Count == 0 ? NoneOwned
            : owned.Exists(static trailer => !trailer.IsAttached) ? StillLoaded
            : StillAttached;
        return found;
    }

    public bool TrySellTrailer(GameTrailer? trailer, out int refund, out string reason)
    {
        var data = GetTrailerData(trailer?.TrailerDataId);
        refund = 0;
        // A trailer both towed and loaded is told to detach first. One whose model the catalog
        // doesn't know can't be sold, as it has no price.
        reason =
            trailer is null || !_spawned.Contains(trailer) ? NoneOwned
            : trailer.IsAttached ? StillAttached
            : trailer.HasAnyCargo ? StillLoaded
            : data is null ? NotFound
            : "";
        if (reason.Length > 0)
            return false;
        refund = GetSellPrice(data);
        // The manager lets go of it before its node is destroyed, and the save comes last, when
        // trailer and money are both settled.
        RemoveTrailer(trailer!);
        trailer!.Node.Destroy();
        if (refund > 0)
            PlayerWallet.Instance?.AddMoneyUntracked(refund);
        GameSfx.Play2D("vehicle_sell", 0.5f);
        OnTrailerSold.Raise(data!, refund);
        SaveManager.Instance?.QuickSave();
        return true;
    }
}
