/*
 * Draws one of two views, the offer to buy the station or the running business, from the current
 * state of GasStationBusinessManager, and keeps no copy of that state. RefreshAll picks the view
 * and fills it; it runs on opening and again on each state or money event listened to while open.
 * The click handlers only ask the manager to buy or hire and show its error on refusal. On success
 * they redraw nothing, so the new view depends on those events being raised.
 */
namespace Quarnby;

/// <summary>Sells the city's gas station, and then shows its fuel, its operator and its sales.</summary>
public sealed class GasStationBusinessPanelUI : WindowPanel<GasStationBusinessPanelUI>
{
    public Node notOwnedRoot = null!,
        ownedRoot = null!;
    public Button purchaseButton = null!,
        hireButton = null!;
    public Label purchaseInfoText = null!,
        purchaseButtonLabel = null!,
        fuelText = null!,
        sellStatusText = null!,
        sellInfoText = null!,
        operatorStatusText = null!,
        hireButtonLabel = null!;
    public Image fuelFill = null!;
    public TimedMessage feedback = null!;
    public float feedbackDuration = 2;

    private static GasStationBusinessManager? Business => GasStationBusinessManager.Instance;

    protected override void Prepare()
    {
        Listen(purchaseButton.Clicked, OnPurchaseClicked);
        Listen(hireButton.Clicked, OnHireClicked);
    }

    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(Business?.OnStateChanged, RefreshAll);
        // Money is watched as well as station state because ShowPrice enables and colours the
        // buttons by what the wallet holds.
        events.Listen(PlayerWallet.Instance?.OnMoneyChanged, OnMoneyChanged);
    }

    public void Open()
    {
        ShowWindow();
        RefreshAll();
        // Must follow RefreshAll, which decides which button is active and affordable. When
        // neither qualifies, for instance because the player cannot pay, Find returns null and
        // that is what StartKeysAt receives.
        StartKeysAt(Array.Find([purchaseButton, hireButton], static button => button.Node.IsActiveInTree && button.IsUsable));
    }

    public void Toggle() => Toggle(Open);

    public void RefreshAll()
    {
        // A missing manager counts as not owned, so exactly one of the two roots is active after
        // these two lines.
        ownedRoot.IsActive = Business is { IsOwned: true };
        notOwnedRoot.IsActive = !ownedRoot.IsActive;
        if (Business is { IsOwned: true } owned)
            ShowBusiness(owned);
        else if (Business is { } forSale)
            ShowOffer(forSale);
    }

    public void OnPurchaseClicked()
    {
        if (Business is { } business && !business.TryPurchase(out var error))
            ShowFeedback(error);
    }

    public void OnHireClicked()
    {
        if (Business is { } business && !business.TryHireOperator(out var error))
            ShowFeedback(error);
    }

    public void ShowFeedback(string text) => feedback.Show(text, feedbackDuration);

    private static void ShowPrice(Button button, Label label, string text, int cost)
    {
        // Having exactly the price is enough: with a cost of 500, 500 enables the button and 499
        // disables it. Without a wallet the button stays enabled, and the manager's Try method
        // gives the verdict on the click.
        button.IsInteractable = PlayerWallet.Instance is not { } wallet || wallet.Money >= cost;
        label.Show(text, button.IsInteractable ? Theme.Text : Theme.CannotPay);
    }

    private void OnMoneyChanged(int money) => RefreshAll();

    private void ShowOffer(GasStationBusinessManager business)
    {
        purchaseInfoText.Text = Loc.GetOr(
            "gas_purchase_info",
            "Купите заправку и продавайте бензин со своего НПЗ.\nОператор: ${0:N0} + ${1}/день. Продажа: ${2}/л.",
            business.OperatorHireCost,
            business.OperatorSalaryPerDay,
            business.SellPricePerLiter
        );
        ShowPrice(
            purchaseButton,
            purchaseButtonLabel,
            Loc.GetOr("gas_btn_buy", "Купить АЗС ${0:N0}", business.PurchaseCost),
            business.PurchaseCost
        );
    }

    private void ShowBusiness(GasStationBusinessManager business)
    {
        fuelText.Text = Loc.GetOr("gas_fuel_level", "{0:0} / {1} л", business.StationFuel, business.FuelCapacity);
        // A capacity below 1 shows an empty bar instead of dividing by zero; otherwise 750 of 3000
        // liters fills 0.25.
        fuelFill.FillAmount = business.FuelCapacity < 1 ? 0 : business.StationFuel / business.FuelCapacity;

        operatorStatusText.Text = business.OperatorHired
            ? Loc.GetOr("gas_operator_working", "Оператор: работает · ${0}/день", business.OperatorSalaryPerDay)
            : Loc.GetOr("gas_operator_none", "Оператор не нанят — продажи стоят");
        // The label is switched along with the button, and both vanish once an operator is hired.
        hireButton.Node.IsActive = hireButtonLabel.Node.IsActive = !business.OperatorHired;
        ShowPrice(
            hireButton,
            hireButtonLabel,
            Loc.GetOr("gas_btn_hire", "Нанять ${0:N0}", business.OperatorHireCost),
            business.OperatorHireCost
        );

        // The operator is tested before the fuel, so a station lacking both asks for an operator.
        // The colour comes from IsSelling and not from these tests, so a new reason for standing
        // still needs its own text here to match the warning colour.
        sellStatusText.Show(
            !business.OperatorHired ? Loc.GetOr("gas_sell_no_operator", "Продажи: нужен оператор")
                : !business.HasFuel ? Loc.GetOr("gas_sell_no_fuel", "Продажи: нет топлива")
                : Loc.GetOr("gas_sell_active", "Продажи идут ✓"),
            business.IsSelling ? Theme.Good : Theme.Warning
        );
        sellInfoText.Text = Loc.GetOr(
            "gas_sell_info",
            "${0}/л · {1:0.#} л/мин · Заработано: ${2:N0}",
            business.SellPricePerLiter,
            business.SellLitersPerMinute,
            business.TotalEarned
        );
    }
}
