namespace Quarnby;

/// <summary>The card on which another player offers a load. Anybody can cause one, so it holds nobody back.</summary>
public sealed partial class CargoTransferPopupUI : Widget
{
    private const float RefreshPeriod = 0.25f;
    private const int MostPictures = 6;

    public Node card = null!;
    public Label bodyText = null!;
    public Label freeText = null!;
    public Button acceptButton = null!;
    public Label acceptLabel = null!;
    public Button declineButton = null!;
    public RowList<Image>? pictures;

    /// <summary>Runs down with the time to answer.</summary>
    public Image? timeFill;

    private RefreshTimer _refresh;
    private Shown<int> _shownSeconds;

    public static CargoTransferPopupUI? Instance => Sole<CargoTransferPopupUI>.Instance;

    public bool IsOpen => card.IsActive;

    private Subscriptions WhileOpen => field ??= NewSubscriptions();

    protected override bool Admit() => Sole<CargoTransferPopupUI>.Admit(this);

    protected override void Dismiss() => Sole<CargoTransferPopupUI>.Dismiss(this);

    protected override void Prepare()
    {
        acceptButton.Clicked += static () => CargoTransferManager.Instance?.AcceptIncoming();
        declineButton.Clicked += static () => CargoTransferManager.Instance?.DeclineIncoming();
        Hide();
    }

    protected override void Frame()
    {
        if (IsOpen && _refresh.IsDue(RefreshPeriod))
            Refresh();
    }

    public static void ShowFor(CargoTransferManager.IncomingTransfer incoming) => Ensure()?.Show(incoming);

    public void Show(CargoTransferManager.IncomingTransfer incoming)
    {
        WhileOpen.LeaveAll();
        WhileOpen.Listen(CargoTransferManager.Instance, m => m.OnIncomingClosed += Hide, m => m.OnIncomingClosed -= Hide);
        card.IsActive = true;
        var goods = CargoTransferManager.DescribePairs(incoming.pairs);
        bodyText.Text = Loc.GetOr("mp_transfer_popup_body", "{0} хочет положить в ваш кузов: {1}", incoming.fromNick, goods);
        freeText.Text = LocalPlayerRig.GetLastCarCargo() is { } cargo
            ? Loc.GetOr("mp_transfer_popup_free", "свободно в кузове: {0} из {1}", cargo.Capacity - cargo.CurrentCount, cargo.Capacity)
            : Loc.GetOr("mp_transfer_popup_no_car", "у вас нет машины рядом — груз не поместится");
        pictures?.Show(
            PackPairs.Read(incoming.pairs).Take(MostPictures),
            static (picture, pair) => picture.ShowLate(pair.Type, () => ResourcePictures.OfPack(pair.Type))
        );
        _shownSeconds = default;
        Refresh();
    }

    public void Hide()
    {
        WhileOpen.LeaveAll();
        card.IsActive = false;
    }

    public void Refresh()
    {
        if (CargoTransferManager.Instance is not { HasIncoming: true } transfers)
        {
            Hide();
            return;
        }
        var left = (float)Math.Max(0, transfers.Incoming.expiresAt - Time.RealNow);
        timeFill?.FillAmount = left / CargoTransferManager.IncomingDecisionSeconds;
        var seconds = (int)MathF.Ceiling(left);
        if (_shownSeconds.Changes(seconds))
            acceptLabel.Text = Loc.GetOr("party_accept_timer", "Принять ({0})", seconds);
    }
}
