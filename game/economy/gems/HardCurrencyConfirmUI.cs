namespace Quarnby;

/// <summary>
/// Asks before gems are spent, and takes them itself: whoever shows it only does what was paid for, or gives the gems back.
/// Buying the missing ones here comes with the shop.
/// </summary>
[Pending]
public sealed class HardCurrencyConfirmUI : Manager<HardCurrencyConfirmUI>
{
    public Node? popupRoot;
    public Label? titleText,
        descriptionText,
        costText,
        balanceText,
        notEnoughText;
    public Button? confirmButton,
        cancelButton;
    public Label? confirmButtonText;
    public Color affordColor = Color.White,
        cantAffordColor = new(1, 0.3f, 0.3f);

    private Action? _onConfirm,
        _onCancel;
    private int _currentCost;
    private string _source = "unknown";
    private PlayerWallet? _wallet;

    public bool IsVisible => popupRoot.Live is { IsActive: true };

    protected override void Created()
    {
        popupRoot?.IsActive = false;
        if (confirmButton is not null)
            confirmButton.Clicked += Confirm;
        if (cancelButton is not null)
            cancelButton.Clicked += Cancel;
    }

    protected override void Destroyed() => Listen(null);

    /// <param name="onConfirm">Runs when the gems are paid.</param>
    public void Show(string title, string description, int gemsCost, Action? onConfirm, Action? onCancel = null, string? source = null)
    {
        if (popupRoot.Live is not { } root)
        {
            Log.Error("[HardCurrencyConfirmUI] popupRoot не назначен!", this);
            return;
        }
        if (IsVisible)
            Cancel();
        (_onConfirm, _onCancel, _currentCost, _source) = (onConfirm, onCancel, gemsCost, string.IsNullOrEmpty(source) ? "unknown" : source);
        MonetizationAnalytics.ResetShortfallScope(this);
        titleText.Live?.Text = title;
        descriptionText.Live?.Text = description;
        costText.Live?.Text = $"{gemsCost}";
        Listen(PlayerWallet.Instance);
        Node.SiblingIndex = int.MaxValue;
        root.IsActive = true;
        Refresh(0);
    }

    public void Hide()
    {
        Listen(null);
        popupRoot.Live?.IsActive = false;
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

    private void Listen(PlayerWallet? wallet)
    {
        _wallet?.OnGemsChanged -= Refresh;
        _wallet = wallet;
        _wallet?.OnGemsChanged += Refresh;
    }

    private void Refresh(int gems)
    {
        var wallet = PlayerWallet.Instance;
        var canAfford = wallet?.HasGems(_currentCost) ?? false;
        if (wallet is not null && !canAfford)
            MonetizationAnalytics.TrackShortfallOnce("gems", _source, _currentCost, wallet.Gems, this);
        if (wallet is not null)
            balanceText.Live?.Text = Loc.Get("econ_your_gems", wallet.Gems);
        costText.Live?.Color = canAfford ? affordColor : cantAffordColor;
        notEnoughText.Live?.Node.IsActive = !canAfford;
        if (!canAfford)
            notEnoughText.Live?.Text = Loc.Get("dealer_not_enough_gems");
        confirmButton.Live?.IsInteractable = canAfford;
        confirmButtonText.Live?.Text = Loc.Get(canAfford ? "econ_confirm" : "econ_not_enough");
    }
}
