namespace Quarnby;

/// <summary>
/// Asks before gems are spent, and takes them itself: whoever shows it only does what was paid for, or gives the gems back.
/// Buying the missing ones here comes with the shop.
/// </summary>
[Pending]
public sealed class HardCurrencyConfirmUI : WindowPanel<HardCurrencyConfirmUI>
{
    public Label descriptionText = null!;
    public Label costText = null!;
    public Label balanceText = null!;
    public Label notEnoughText = null!;
    public Button confirmButton = null!;
    public Label confirmButtonText = null!;
    public Color affordColor = Color.White,
        cantAffordColor = Theme.CannotPay;

    private Action? _onConfirm,
        _onCancel;
    private int _currentCost;
    private string _source = "unknown";

    public bool IsVisible => IsOpen;
    public Node popupRoot => panelRoot;
    public Label titleText => window.title;
    public Button cancelButton => closeButton;

    protected override void Prepare() => confirmButton.Clicked += Confirm;

    protected override void ListenWhileOpen(Subscriptions events) =>
        events.Listen(PlayerWallet.Instance, w => w.OnGemsChanged += Refresh, w => w.OnGemsChanged -= Refresh);

    protected override void CloseAsked() => Cancel();

    /// <param name="onConfirm">Runs when the gems are paid.</param>
    public void Show(string title, string description, int gemsCost, Action? onConfirm, Action? onCancel = null, string? source = null)
    {
        if (IsVisible)
            Cancel();
        (_onConfirm, _onCancel, _currentCost, _source) = (onConfirm, onCancel, gemsCost, string.IsNullOrEmpty(source) ? "unknown" : source);
        MonetizationAnalytics.ResetShortfallScope(this);
        titleText.Text = title;
        descriptionText.Text = description;
        costText.Text = $"{gemsCost}";
        ShowWindow();
        Refresh(0);
    }

    /// <summary>Without either answer.</summary>
    public void Hide() => Close();

    public override void Close()
    {
        base.Close();
        (_onConfirm, _onCancel) = (null, null);
    }

    private void Confirm()
    {
        if (!IsVisible)
            return;
        if (PlayerWallet.Instance?.TrySpendGems(_currentCost) != true)
        {
            Log.Warning("[HardCurrencyConfirmUI] Не удалось списать слитки!");
            Refresh(0);
            return;
        }
        var paidFor = _onConfirm;
        Hide();
        paidFor.Raise();
    }

    private void Cancel()
    {
        var cancelled = _onCancel;
        Hide();
        cancelled.Raise();
    }

    private void Refresh(int gems)
    {
        var wallet = PlayerWallet.Instance;
        var canAfford = wallet?.HasGems(_currentCost) ?? false;
        if (wallet is not null && !canAfford)
            MonetizationAnalytics.TrackShortfallOnce("gems", _source, _currentCost, wallet.Gems, this);
        if (wallet is not null)
            balanceText.Text = Loc.Get("econ_your_gems", wallet.Gems);
        costText.Color = canAfford ? affordColor : cantAffordColor;
        notEnoughText.Node.IsActive = !canAfford;
        if (!canAfford)
            notEnoughText.Text = Loc.Get("dealer_not_enough_gems");
        confirmButton.IsInteractable = canAfford;
        confirmButtonText.Text = Loc.Get(canAfford ? "econ_confirm" : "econ_not_enough");
    }
}
