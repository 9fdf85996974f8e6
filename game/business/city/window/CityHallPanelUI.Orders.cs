/*
 * Runs the order section of the panel, which shows one of three roots. PrepareOrders wires the
 * buttons and cards once; after that RefreshOrderSection chooses the root from the city's state
 * and calls the one refresh method that fits it. Accept and RerollFree pass the player's choice on
 * and show the answer as a message. StartKeysAtNextStep reads which root is active, so it needs a
 * refresh before it.
 */
using static Quarnby.CityDevelopmentManager;

namespace Quarnby;

// One of three: offers to choose from, the active order, or the wait for the first goods.
public sealed partial class CityHallPanelUI
{
    public Node chooseRoot = null!,
        offerPlaceholder = null!;
    public CityOfferCardUI[] offerCards = [];
    public Button freeRerollButton = null!;
    public Label freeRerollLabel = null!;
    public RewardedButtonUI adRerollButton = null!;

    public Node activeRoot = null!;
    public PortCityCardUI orderCard = null!;
    public Label outcomeText = null!;

    /// <summary>The points now, and behind them those after the order.</summary>
    public Image outcomeFill = null!,
        outcomeGhostFill = null!;
    public Color outcomeTextColor = Theme.Ink,
        outcomeLevelUpColor = Theme.InkGood;

    public Node sleepRoot = null!;
    public Label sleepText = null!,
        sleepProgressText = null!;
    public Image sleepFill = null!;
    public Button sleepPortButton = null!;

    private void PrepareOrders()
    {
        Listen(sleepPortButton.Clicked, GoToPort);
        Listen(freeRerollButton.Clicked, RerollFree);
        adRerollButton.Bind(static () => City?.ApplyRerollFromAd(), null);
        // A card knows its offer only by index, the same index by which RefreshOffers fills it, so
        // the two must keep the same order.
        foreach (var (index, card) in offerCards.Index())
            card.Bind(index, Accept);
        orderCard.Init(this);
    }

    private void Accept(int offerIndex)
    {
        // The result text is shown either way; only its colouring as an error depends on success.
        var isAccepted = CityPortLink.AcceptAndOrder(offerIndex, out var result);
        ShowMessage(result, isError: !isAccepted);
        Refresh();
        // Not at the card's action: a second press must not find a speed-up for gems there.
        if (isAccepted && Interface.Selected is not null)
            StartKeysAt(closeButton);
    }

    private void RerollFree()
    {
        // Only a refusal gives a message.
        if (City is { } city && !city.TryRerollFree(out var error))
            ShowMessage(error, isError: true);
    }

    private void StartKeysAtNextStep()
    {
        // Gives a gamepad a starting point at the button for the next step, and falls back to the
        // close button when the order card's action cannot be used.
        if (Input.Device == InputDevice.Gamepad)
            StartKeysAt(
                chooseRoot.IsActive ? offerCards[0].acceptButton
                : sleepRoot.IsActive ? sleepPortButton
                : orderCard.actionButton.IsActiveAndEnabled ? orderCard.actionButton
                : closeButton
            );
    }

    private void RefreshOrderSection(CityDevelopmentManager city)
    {
        // Each root is derived from those before it, so exactly one is active: an active order
        // wins over offers, and the wait remains when there is neither.
        activeRoot.IsActive = city.ActiveOrder is not null;
        chooseRoot.IsActive = !activeRoot.IsActive && city.Offers.Count > 0;
        sleepRoot.IsActive = !activeRoot.IsActive && !chooseRoot.IsActive;
        if (city.ActiveOrder is { } order)
            RefreshActiveOrder(city, order);
        else if (chooseRoot.IsActive)
            RefreshOffers(city);
        else
            RefreshSleep();
        // Set for all three roots, since the button depends on whether a reroll could change the
        // offers and not on the root shown.
        adRerollButton.SetHostVisible(city.CanRerollChangeOffers);
        adRerollButton.Refresh();
    }

    private void RefreshOffers(CityDevelopmentManager city)
    {
        // Cards beyond the number of offers are shown with null: two offers and three cards leave
        // the third without one.
        foreach (var (index, card) in offerCards.Index())
            card.Show(city.Offers.ElementAtOrDefault(index), city);
        offerPlaceholder.IsActive = city.Offers.Count == 1;
        freeRerollButton.IsInteractable = city.CanRerollFree;
        // Reasons are tested from the most basic: nothing else to offer, then level too low, then
        // ready. What is left over is read as already used today.
        freeRerollLabel.Text =
            !city.CanRerollChangeOffers ? Loc.GetOr("city3_reroll_nothing", "Других заказов пока нет")
            : city.Level < RerollLevel ? Loc.GetOr("city_reroll_free_locked", "Другие заказы — с ур. 3")
            : city.CanRerollFree ? Loc.GetOr("city_reroll_free", "Другие заказы (1/день)")
            : Loc.GetOr("city_reroll_free_used", "Другие заказы — завтра");
    }

    private void RefreshActiveOrder(CityDevelopmentManager city, CityOrder order)
    {
        orderCard.Refresh(Port);
        // With 120 points, an order worth 50 and a goal of 160, after is 170 and the level-up text
        // appears. With a goal of 200 the text says that 30 remain.
        var (now, after) = (city.Points, city.Points + city.PointsFor(order));
        var (nextLevel, goal) = (city.Level + 1, city.NextLevelPoints);
        outcomeFill.FillAmount = city.LevelProgressAt(now);
        outcomeGhostFill.FillAmount = city.LevelProgressAt(after);
        // The highest level is ruled out first, so the goal is not compared where no further level
        // exists.
        var isLevelUp = !city.IsAtMaxLevel && after >= goal;
        outcomeText.Color = isLevelUp ? outcomeLevelUpColor : outcomeTextColor;
        outcomeText.Text =
            city.IsAtMaxLevel ? Loc.Get("city3_outcome_max")
            : isLevelUp
                ? Loc.GetOr(
                    "city3_outcome_levelup",
                    "Сдайте заказ — город вырастет до ур. {0}: {1}",
                    nextLevel,
                    CityRewardTexts.Describe(nextLevel)
                )
            : Loc.GetOr(
                "city3_outcome_progress",
                "{0:N0} → {1:N0} из {2:N0} очк. · до ур. {3} останется {4:N0}",
                now,
                after,
                goal,
                nextLevel,
                goal - after
            );
    }

    private void RefreshSleep()
    {
        // Without a port or a next locked import there is no goal to count towards, so a general
        // hint replaces the numbers and the bar is emptied.
        if (Port is not { } port || port.NextLockedImport() is not { } next)
        {
            sleepText.Text = Loc.GetOr(
                "city_sleep_hint",
                "Город ждёт товаров из порта. Возите нефть на экспорт — откроются товары для поставок."
            );
            (sleepFill.FillAmount, sleepProgressText.Text) = (0, "");
            return;
        }
        // At least 1, so the division below cannot be by zero, and done is capped at needed: 7
        // trips of 5 show 5 / 5 with 0 left, while 3 of 5 leave 2 and fill 0.6.
        var needed = Math.Max(1, next.requiredExportTrips);
        var done = Math.Min(port.ExportTrips, needed);
        sleepText.Text = Loc.GetOr(
            "city_sleep_teaser_v2",
            "Город ждёт товаров из порта.\nОсталось рейсов экспорта: {0}. Потом откроется «{1}», и город начнёт делать заказы.",
            needed - done,
            next.LocalizedName
        );
        sleepFill.FillAmount = (float)done / needed;
        sleepProgressText.Text = Loc.GetOr("city3_sleep_trips", "Рейсы: {0} / {1}", done, needed);
    }
}
