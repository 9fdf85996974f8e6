namespace Quarnby;

/// <summary>The shop of the trailer park. It asks before a sale, and before a second trailer of one model is bought.</summary>
public sealed class TrailerShopPanelUI : WindowPanel
{
    private const float PurchasedMessageSeconds = 5;

    public RowList<TrailerShopCardUI> cards = null!;
    public Label deliveryText = null!;
    public TimedMessage messageText = null!;
    public WindowFrame confirmRoot = null!;
    public Label confirmText = null!;
    public Button confirmYesButton = null!;
    public float messageSeconds = 3;

    private Action? _confirmed;

    public Label titleText => window.title;
    public Button confirmNoButton => confirmRoot.closeButton;

    protected override void Prepare()
    {
        Listen(confirmYesButton.Clicked, Confirm);
        Listen(confirmNoButton.Clicked, HideConfirm);
    }

    protected override void ListenWhileOpen(Subscriptions events) => events.Listen(PlayerWallet.Instance?.OnMoneyChanged, MoneyChanged);

    public void Open()
    {
        if (TrailerManager.Instance?.GetCatalog().FindAll(static data => data.isAvailable) is not { Count: > 0 } models)
        {
            Log.Warning("[TrailerShopPanelUI] В каталоге TrailerManager нет прицепов — панель не открыта.", this);
            return;
        }
        messageText.Hide();
        HideConfirm();
        ShowWindow();
        cards.Show(models, (card, data) => card.Bind(data, RequestBuy, RequestSell));
        ShowDelivery();
        window.start = (cards.FirstOrDefault(static card => card.buyButton.IsReady) ?? cards[0]).buyButton;
    }

    public override void Close()
    {
        HideConfirm();
        base.Close();
    }

    public void ShowMessage(string text) => ShowMessage(text, messageSeconds);

    public void ShowMessage(string text, float seconds) => messageText.Show(text, seconds);

    public void RefreshCards()
    {
        foreach (var card in cards)
            card.RefreshState();
        ShowDelivery();
    }

    private void ShowDelivery() => deliveryText.Text = TrailerManager.Instance?.DescribeDelivery() ?? "";

    private void MoneyChanged(int money) => RefreshCards();

    private void RequestBuy(TrailerData data)
    {
        var owned = TrailerManager.Instance?.OwnedCountOf(data.trailerId) ?? 0;
        if (owned == 0)
        {
            Buy(data);
            return;
        }
        var question = Loc.GetOr("trailer_buy_again_confirm", "У вас уже есть {0} шт. Купить ещё за ${1}?", owned, $"{data.price:N0}");
        ShowConfirm(data, question, () => Buy(data), confirmYesButton);
    }

    private void Buy(TrailerData data)
    {
        if (TrailerManager.Instance is not { } trailers)
            return;
        if (trailers.TryPurchase(data, out var message))
        {
            ShowMessage(message, MathF.Max(messageSeconds, PurchasedMessageSeconds));
            RefreshCards();
            return;
        }
        ShowMessage(message);
        if (trailers.HasRoom && data is { trailerPrefab: not null, isAvailable: true } && PlayerWallet.Instance is { } wallet)
            MonetizationAnalytics.TrackShortfall("money", "trailer_shop", data.price, wallet.Money, data.trailerId);
    }

    private void RequestSell(TrailerData data)
    {
        if (TrailerManager.Instance is not { } trailers)
            return;
        if (trailers.FindSellableTrailer(data.trailerId, out var reason) is not { } trailer)
        {
            ShowMessage(reason);
            return;
        }
        var question = Loc.GetOr(
            "trailer_sell_confirm",
            "Продать за ${1}: {0}?",
            data.LocalizedName,
            $"{TrailerManager.GetSellPrice(data):N0}"
        );
        ShowConfirm(data, question, () => Sell(trailers, trailer, data), confirmNoButton);
    }

    private void Sell(TrailerManager trailers, GameTrailer trailer, TrailerData data)
    {
        var isSold = trailers.TrySellTrailer(trailer, out var refund, out var reason);
        ShowMessage(isSold ? Loc.GetOr("trailer_sold_msg", "Продано: {0} за ${1}", data.LocalizedName, $"{refund:N0}") : reason);
        RefreshCards();
    }

    private void ShowConfirm(TrailerData data, string question, Action onYes, Button start)
    {
        (_confirmed, confirmRoot.start) = (onYes, start);
        // Whoever has sold a trailer and presses on buys none.
        window.start = closeButton;
        confirmRoot.title.Text = data.LocalizedName;
        confirmText.Text = question;
        confirmRoot.Show();
    }

    private void Confirm()
    {
        var action = _confirmed;
        HideConfirm();
        action?.Invoke();
    }

    private void HideConfirm()
    {
        _confirmed = null;
        confirmRoot.Hide();
    }
}
