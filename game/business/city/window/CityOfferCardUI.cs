/*
 * Fills one offer card from the first line of a city order and from the city's progress. Show asks
 * CityPortLink how the goods would be supplied, and its answer decides the title, the source chip,
 * the cost and the wording of the button. Bind supplies a slot index and a handler, and a click
 * hands back that index, not the offer. The card keeps no offer, so its owner has to call Show
 * again when the offer or the city's points change.
 */
using static Quarnby.CityDevelopmentManager;

namespace Quarnby;

/// <summary>One order on offer: what is wanted, what it brings, and where the goods would come from.</summary>
public sealed class CityOfferCardUI : Widget
{
    public Image iconImage = null!,
        sourceChip = null!;
    public Label titleText = null!,
        sourceText = null!,
        rewardText = null!,
        shareText = null!,
        levelUpText = null!,
        statusText = null!,
        acceptLabel = null!,
        ordersCostText = null!;
    public Node levelUpChip = null!,
        ordersCostRoot = null!;
    public Button acceptButton = null!;
    public Color sourcePortColor = CityGoodTileUI.PortBlue,
        sourceFactoryColor = CityGoodTileUI.FactoryBrown;

    private Action<int>? _onAccept;
    private int _index;

    /// <summary>
    /// Subscribed once; Bind may swap the handler later without a second subscription. A click
    /// before Bind does nothing.
    /// </summary>
    protected override void Prepare() => Listen(acceptButton.Clicked, () => _onAccept?.Invoke(_index));

    public void Bind(int index, Action<int> onAccept) => (_index, _onAccept) = (index, onAccept);

    /// <summary>Without an offer the card is hidden.</summary>
    public void Show(CityOrder? offer, CityDevelopmentManager? city)
    {
        // An order without a first line counts as no offer. The texts of a hidden card stay as
        // they were until the next Show.
        Node.IsActive = offer?.FirstLine is not null;
        if (offer?.FirstLine is not { } line)
            return;
        // The call also yields the good and the cost. The good may be null, in which case the
        // order number serves as the title; the cost is shown just for WillOrder.
        var ordersShip = CityPortLink.EvaluateOffer(offer, out var good, out var cost) == CityPortLink.OfferSupply.WillOrder;
        PortUI.SetIcon(iconImage, PortUI.GoodIcon(good));
        titleText.Text = good is null
            ? Loc.GetOr("city_order_title", "Заказ №{0}", offer.OrderId)
            : Loc.GetOr("city3_offer_title", "{0} ×{1}", good.LocalizedName, line.Required);
        ShowSource(good);
        // The crate bonus is asked for local goods alone. For others 0 is passed, which ShowPoints
        // leaves out since it isn't above the plain points: 100 and 120 show both numbers, 100 and
        // 0 show just +100.
        ShowPoints(offer.PointsReward, good is { isLocal: true } ? city?.WithCrateBonus(offer.PointsReward) ?? 0 : 0);
        // A missing city and one at its top level both become null, so they share the text that
        // promises no reward.
        ShowShareOfLevel(offer.PointsReward, city is { IsAtMaxLevel: false } ? city : null);
        statusText.Text = CityPortLink.BuildOfferStatus(offer);
        (ordersCostRoot.IsActive, ordersCostText.Text) = (ordersShip, $"{cost}");
        acceptLabel.Text = ordersShip ? Loc.GetOr("city3_btn_accept_order", "Принять и заказать") : Loc.GetOr("city_btn_accept", "Принять");
    }

    private void ShowSource(TradeGoodData? good)
    {
        sourceChip.Node.IsActive = good is not null;
        if (good is not null)
        {
            sourceChip.Color = good.isLocal ? sourceFactoryColor : sourcePortColor;
            sourceText.Text = CityGoodTileUI.SourceOf(good);
        }
    }

    private void ShowPoints(int points, int inCrates) =>
        rewardText.Text =
            points < inCrates
                ? Loc.GetOr("city3_offer_points_crates", "+{0} очк. · в ящиках {1}", points, inCrates)
                : Loc.GetOr("city3_offer_points", "+{0} очк.", points);

    /// <param name="city">None when it can't grow any more.</param>
    private void ShowShareOfLevel(int points, CityDevelopmentManager? city)
    {
        // Reaching the threshold exactly is enough: 80 points and an offer of 20 against 100 light
        // the chip. The share is shown whenever the chip isn't, so the two never appear together.
        levelUpChip.IsActive = city is not null && points + city.Points >= city.NextLevelPoints;
        shareText.Node.IsActive = !levelUpChip.IsActive;
        if (city is null)
        {
            shareText.Text = Loc.Get("city3_offer_no_reward");
            return;
        }
        // Held between 1 and 99, so a small order never reads 0% and one that doesn't bring the
        // level never reads 100%. With a span of 200, 30 points give 15; with a span of 1000, 2
        // points give 0.2, which rounds to 0 and is raised to 1. The 100f keeps the division from
        // being done in whole numbers.
        var share = Math.Clamp(Maths.Round(points * 100f / CityRewardTexts.SpanToward(city.Level + 1)), 1, 99);
        levelUpText.Text = Loc.GetOr("city3_offer_levelup", "Даст ур. {0}", city.Level + 1);
        shareText.Text = Loc.GetOr("city3_offer_share", "{0}% уровня", share);
    }
}
