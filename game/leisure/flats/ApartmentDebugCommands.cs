/*
 * Registers console commands that call ApartmentManager and the store purchaser, and tells their
 * outcome in a toast. Started connects it all if both console and manager exist; otherwise the
 * component does nothing. Purchases go through WithList, which loads the list of units when
 * needed, and then take the first free unit of a tier. How a purchase or sale ended comes later by
 * signal, and _awaitsResult decides whether it is told here.
 */
using static Quarnby.DebugManager;

namespace Quarnby;

/// <summary>Lets the developer's console buy, sell and reconcile, as the panel does.</summary>
public sealed class ApartmentDebugCommands : Component
{
    public const string Category = "🏠 Квартиры";

    private const string NoEliteLeft = "Свободных элитных нет";

    /// <summary>
    /// Set in Started before any command or listener exists, so they can all rely on it.
    /// </summary>
    private ApartmentManager _flats = null!;

    // The results of what the player does himself are the panel's to tell.
    private bool _awaitsResult;

    protected override void Started()
    {
        // Both must exist by now: this is not tried again.
        if (DebugManager.Instance is not { } console || ApartmentManager.Instance is not { } flats)
            return;
        _flats = flats;
        Listen(flats.OnPurchaseResult, TellPurchase);
        Listen(flats.OnSellResult, TellSale);
        foreach (var command in Commands())
            console.RegisterCommand(Category, command);
    }

    /// <summary>
    /// The list is built once, but the status functions read the manager anew at each call. The
    /// tier's place in the array is passed on as its index for the manager, so the order must be
    /// kept.
    /// </summary>
    private DebugCommand[] Commands() =>
        [
            new("Список: обновить", RefreshList, "Перечитать buildings/{bid}/units одним запросом", OverallStatus),
            .. _flats.Building.tiers.Select((tier, index) => tier.IsIap ? ClaimCommand(tier, index) : BuyCommand(tier, index)),
            new(
                "IAP Элит: купить через стор",
                () => WithList(BuyInStore),
                "ApartmentIapPurchaser.TryStartPurchase первой свободной элитной квартиры",
                StoreStatus
            ),
            new(
                "Продать банку",
                Sell,
                "Release в базе + возврат pricePaid × apartmentSellFactor",
                () => _flats.HasApartment ? $"Возврат ${_flats.SellRefund:N0}" : "Квартиры нет"
            ),
            new(
                "Сверка (Reconcile)",
                () => Do(_flats.ForceReconcile, "Сверка запущена"),
                "Перечитать apartmentIndex/{uid}, ретрай pending, снимок",
                () => _flats.IsReconciled ? "Сверено" : "Не сверено"
            ),
            new(
                "Снимок: переписать",
                () => Do(() => _flats.PublishSnapshotIfNeeded(force: true), "Снимок отправлен"),
                "Форсировать WriteSnapshot (ник/компания/лого/seen)"
            ),
        ];

    /// <summary>
    /// The {0} is no interpolation: TakeFirstFree fills in the unit once it is known.
    /// </summary>
    private DebugCommand BuyCommand(ApartmentTierData tier, int index) =>
        new(
            $"Купить: {tier.nameFallback}",
            () => WithList(() => TakeFirstFree(index, _flats.TryBuy, "Свободных квартир тира нет", "Покупка кв. {0}: отправлено...")),
            $"TryBuy первой свободной квартиры тира «{tier.nameFallback}» (этажи {tier.fromFloor}–{tier.toFloor})",
            () => $"Свободно: {_flats.FreeCountInTier(index)} | цена ${_flats.GetTierPrice(index):N0}"
        );

    /// <summary>
    /// Differs from buying in that the manager is asked to settle the player by store entitlement;
    /// the search for a unit and the messages are shared.
    /// </summary>
    private DebugCommand ClaimCommand(ApartmentTierData tier, int index) =>
        new(
            $"Заселиться по праву IAP: {tier.nameFallback}",
            () => WithList(() => TakeFirstFree(index, _flats.ClaimWithEntitlement, NoEliteLeft, "Заселение кв. {0}: отправлено...")),
            $"ClaimWithEntitlement в первую свободную квартиру тира «{tier.nameFallback}» (этажи {tier.fromFloor}–{tier.toFloor})",
            () => $"Свободно: {_flats.FreeCountInTier(index)} | право IAP: {(_flats.HasIapEntitlement ? "есть" : "нет")}"
        );

    private void RefreshList() =>
        _flats.RefreshUnits(
            force: true,
            ok => Tell(ok ? $"Список: свободно {_flats.FreeCount}/{_flats.TotalUnits}" : "Список: не удалось")
        );

    /// <summary>
    /// The free units are known only from a loaded list. If there is none, the command runs later,
    /// from the callback of the refresh, and a failed refresh runs a message in its place.
    /// </summary>
    private void WithList(Action command)
    {
        if (_flats.UnitsLoaded)
            command();
        else
            _flats.RefreshUnits(force: true, ok => (ok ? command : static () => Tell("Список не загружен"))());
    }

    private void TakeFirstFree(int tierIndex, Func<int, ApartmentPurchaseResult> take, string noneLeft, string sent)
    {
        var unit = _flats.FindFirstFreeUnit(tierIndex);
        // Zero or less means that no unit is free.
        if (unit <= 0)
        {
            Tell(noneLeft);
            return;
        }
        var result = take(unit);
        // Only a started purchase has a result still to come; any other answer is final and is
        // told at once, by its name.
        _awaitsResult = result == ApartmentPurchaseResult.Started;
        Tell(_awaitsResult ? string.Format(sent, unit) : $"Кв. {unit}: {result}");
    }

    private void BuyInStore()
    {
        // Without a store tier this is −1. The search is still made with it, and the message below
        // then tells a missing tier from a full one.
        var tierIndex = Array.FindIndex(_flats.Building.tiers, static tier => tier.IsIap);
        var unit = _flats.FindFirstFreeUnit(tierIndex);
        if (unit <= 0)
        {
            Tell(tierIndex < 0 ? "IAP-тира в конфиге дома нет" : NoEliteLeft);
            return;
        }
        // Doesn't set _awaitsResult: this command tells how the start went, not how the store
        // purchase ends.
        var result = ApartmentIapPurchaser.TryStartPurchase(unit);
        Tell(result == ApartmentIapPurchaser.StartResult.Started ? $"IAP кв. {unit}: стор..." : $"IAP кв. {unit}: {result}");
    }

    private void Sell()
    {
        // A refused sale sends no request, so the flag is cleared and a result that comes later
        // stays untold.
        _awaitsResult = _flats.TrySell();
        Tell(_awaitsResult ? "Продажа отправлена..." : "Продать нельзя (нет квартиры / IAP / нет сети / pending)");
    }

    private string OverallStatus()
    {
        // The order matters: without a sign-in the question of whether it allows purchases doesn't
        // arise.
        var user =
            !ApartmentService.IsAvailable ? "нет входа"
            : ApartmentService.CanPurchase ? "платформенный вход"
            : "аноним (покупка закрыта)";
        var flat = _flats.HasApartment ? _flats.Address : "квартиры нет";
        var pending = _flats.IsPurchasePending ? $" | pending кв. {_flats.PendingUnit}" : "";
        var list = _flats.UnitsLoaded ? $"свободно {_flats.FreeCount}/{_flats.TotalUnits}" : "список не загружен";
        return $"{user} | {flat}{pending} | {list}";
    }

    /// <summary>
    /// The price is asked for only when the store is ready. A house without a store tier passes
    /// null, for which GetPriceLabel has a default.
    /// </summary>
    private string StoreStatus() =>
        !ApartmentIapPurchaser.HasIapManager ? "IAPManager нет"
        : !ApartmentIapPurchaser.IsStoreReady ? "Стор не готов"
        : $"Стор готов, цена {ApartmentIapPurchaser.GetPriceLabel(_flats.Building.tiers.FirstOrDefault(static tier => tier.IsIap))}";

    private void TellPurchase(ApartmentPurchaseResult result, int unit) => TellResult($"Кв. {unit}: {result}");

    private void TellSale(bool ok, int refund) => TellResult(ok ? $"Продано, возврат ${refund:N0}" : "Продажа не удалась");

    private void TellResult(string text)
    {
        if (_awaitsResult)
            Tell(text);
        // Stays set only while a purchase is still pending: a result that comes in the meantime is
        // told, and so is the next. Once nothing is pending, the first result ends the waiting.
        _awaitsResult = _flats.IsPurchasePending && _awaitsResult;
    }

    /// <summary>
    /// The text comes as soon as the action returns, so it can say that a reconcile was started,
    /// not that it is done.
    /// </summary>
    private static void Do(Action action, string told)
    {
        action();
        Tell(told);
    }

    private static void Tell(string text) => HudHintToastUI.Instance?.Show(text);
}
