using static Quarnby.MarketLook;

namespace Quarnby;

/// <summary>One of the three ways to sell. A blocked one can still be chosen: the action then tells why not.</summary>
public sealed class MarketOfferCardUI : Widget
{
    public MarketOfferKind kind;
    public Button button = null!;
    public Node selectedFrame = null!;
    public Node radioDot = null!;
    public AlphaGroup contentGroup = null!;
    public Label titleText = null!;
    public Label termsText = null!;
    public Label capText = null!;
    public Label payoutText = null!;
    public Label averageText = null!;
    public Node chanceRoot = null!;
    public Label chanceText = null!;
    public Image chanceFill = null!;
    public Node costRoot = null!;
    public Label timeText = null!;
    public Node ordersRoot = null!;
    public Label ordersText = null!;
    public Label noteText = null!;
    public float blockedAlpha = 0.55f;

    private Action<MarketOfferKind>? _onClicked;

    public MarketOfferKind Kind => kind;
    public Button ButtonRef => button;

    protected override void Prepare() => Listen(button.Clicked, () => _onClicked?.Invoke(kind));

    public void Init(Action<MarketOfferKind> onClicked) => _onClicked = onClicked;

    public void SetSelected(bool selected) => selectedFrame.IsActive = radioDot.IsActive = selected;

    public void Show(in MarketOfferView view)
    {
        var blocked = !string.IsNullOrEmpty(view.BlockNote);
        titleText.Text = view.Title;
        termsText.Text = view.Terms;
        payoutText.Text = Dollars.Of(view.Payout);
        capText.ShowOrHide(view.CappedVolume > 0 ? Units(view.CappedVolume) : null);
        averageText.ShowOrHide(view.IsInstant ? null : Loc.GetOr("market_offer_average", "в среднем ${0}", Grouped(view.Average)));
        averageText.Color = view.AverageIsGain ? Theme.InkGood : Theme.InkBad;
        noteText.ShowOrHide(view.BlockNote);
        chanceRoot.IsActive = !blocked;
        costRoot.IsActive = !blocked && !view.IsInstant;
        contentGroup.Alpha = blocked ? blockedAlpha : 1;
        if (blocked)
            return;

        var chance = view.IsInstant ? 100 : view.ChancePercent;
        chanceText.Text = Percents.Of(Maths.Round(chance));
        chanceFill.FillAmount = Maths.Clamp01(chance / 100);
        if (view.IsInstant)
            return;
        timeText.Text = view.Time;
        ordersRoot.IsActive = view.OrdersCost > 0;
        ordersText.Show($"{view.OrdersCost}", ColorOfCost(view.OrdersEnough));
    }
}
