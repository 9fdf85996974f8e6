/*
 * Puts a gem price before the player, takes the gems from the wallet on confirmation and only then
 * runs the caller's action. Show stores the callbacks, cost and source, then opens the window and
 * lets Refresh fit the texts and buttons to the balance. While the window is open, each wallet
 * change leads back to Refresh, so a player who was short can confirm once the gems arrive. Close
 * wipes the callbacks, so the paths that still need one copy it before closing.
 */
using System.Runtime.CompilerServices;

namespace Quarnby;

/// <summary>
/// Asks before gems are spent, and takes them itself: whoever shows it only does what was paid for, or gives the gems back.
/// </summary>
public sealed partial class HardCurrencyConfirmUI : WindowPanel<HardCurrencyConfirmUI>
{
    /// <summary>When the gems have just arrived, a click that was meant for the shop must not spend them.</summary>
    public const float ConfirmGuardSeconds = 0.6f;

    public Label descriptionText = null!;
    public Image gemIcon = null!;
    public Label costText = null!;
    public Label balanceText = null!;
    public Label notEnoughText = null!;
    public Button confirmButton = null!;
    public Label confirmButtonText = null!;
    public Color affordColor = Color.White,
        cantAffordColor = Theme.CannotPay;

    /// <summary>
    /// Both belong to the question on screen; Close sets them to null.
    /// </summary>
    private Action? _onConfirm,
        _onCancel;
    private int _currentCost;
    private string _source = "unknown";
    /// <summary>
    /// Stops a second confirmation, and stops Refresh while the gems are being taken.
    /// </summary>
    private bool _isProcessing;
    private bool _wasAffordable = true;
    private double _confirmGuardUntil;

    public bool IsVisible => IsOpen;
    public Node popupRoot => panelRoot;
    public Label titleText => window.title;
    public Button cancelButton => closeButton;

    protected override void Prepare()
    {
        Listen(confirmButton.Clicked, OnConfirmClicked);
        PrepareWaysToBuy();
    }

    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(PlayerWallet.Instance?.OnGemsChanged, OnGemsChanged);
        _directFlow.Attach(_source);
        events.UntilLeft(_directFlow.Detach);
    }

    /// <summary>
    /// A request to close the window counts as a refusal, so it runs onCancel, which Hide does not.
    /// </summary>
    protected override void CloseAsked() => OnCancelClicked();

    /// <param name="onConfirm">Runs when the gems are paid.</param>
    /// <param name="onCancel">Also runs when another question takes this one's place.</param>
    public void Show(
        string title,
        string description,
        int gemsCost,
        Action? onConfirm,
        Action? onCancel = null,
        string? source = null,
        [CallerMemberName] string caller = "unknown"
    )
    {
        // The old question is closed and told before the new values are stored, because Close
        // would otherwise wipe the new callbacks.
        if (IsVisible)
            CancelReplaced();
        (_onConfirm, _onCancel, _currentCost) = (onConfirm, onCancel, gemsCost);
        // Without a source, the name of the calling method stands in, supplied by the compiler.
        _source = string.IsNullOrEmpty(source) ? caller : source;
        (_wasAffordable, _confirmGuardUntil, _shownOverShop) = (true, 0, IsShopOpen);
        MonetizationAnalytics.ResetShortfallScope(this);
        titleText.Text = title;
        (descriptionText.Text, descriptionText.UsesTags, descriptionText.GroupsDigits) = (description, true, true);
        costText.Text = $"{gemsCost}";
        ShowWindow();
        Refresh();
    }

    /// <summary>Without either answer.</summary>
    public void Hide() => Close();

    /// <summary>
    /// Overridden so that closing through here also drops the callbacks; a later question can't run
    /// those of an earlier one.
    /// </summary>
    public override void Close()
    {
        base.Close();
        (_onConfirm, _onCancel, _isProcessing) = (null, null, false);
        MonetizationAnalytics.ResetShortfallScope(this);
    }

    private void OnConfirmClicked()
    {
        if (!IsVisible || _isProcessing || Time.RealNow < _confirmGuardUntil)
            return;
        _isProcessing = true;
        // A missing wallet gives null, which also differs from true, so it is handled as a failed
        // payment.
        if (PlayerWallet.Instance?.TrySpendGems(_currentCost) != true)
        {
            Log.Warning("[HardCurrencyConfirmUI] Не удалось списать слитки!");
            // Must be lowered before Refresh, which does nothing while it is set.
            _isProcessing = false;
            Refresh();
            return;
        }
        // Copied first because Hide clears the callback. The action then runs with the window
        // closed, so it may show another question.
        var (paidFor, price, source) = (_onConfirm, _currentCost, _source);
        Hide();
        // No refund: it may have done half of what was paid for.
        Attempt(paidFor, $"Слитки списаны ({price}, {source}), но действие завершилось ошибкой");
    }

    private void OnCancelClicked()
    {
        var cancelled = _onCancel;
        Hide();
        cancelled.Raise();
    }

    private void CancelReplaced()
    {
        var cancelled = _onCancel;
        Hide();
        Attempt(cancelled, "onCancel прежнего показа завершился ошибкой");
    }

    /// <summary>
    /// The number passed in is ignored, as Refresh reads the wallet itself. A failure is logged and
    /// does not reach the wallet's signal.
    /// </summary>
    private void OnGemsChanged(int gems) => Attempt(Refresh, "Ошибка обновления попапа по событию баланса");

    private void Refresh()
    {
        if (_isProcessing || !IsVisible)
            return;
        var wallet = PlayerWallet.Instance;
        // Without a wallet nothing is affordable, and the balance text keeps what it had.
        var canAfford = wallet?.HasGems(_currentCost) ?? false;
        if (wallet is not null)
        {
            MonetizationAnalytics.TrackShortfallOnce("gems", _source, _currentCost, wallet.Gems, this);
            balanceText.Text = Loc.Get("econ_your_gems", wallet.Gems);
        }
        costText.Color = canAfford ? affordColor : cantAffordColor;
        notEnoughText.Node.IsActive = !canAfford;
        notEnoughText.Text = Loc.Get("dealer_not_enough_gems");
        confirmButton.IsInteractable = canAfford;
        confirmButtonText.Text = Loc.Get(canAfford ? "econ_confirm" : "econ_not_enough");
        ShowWaysToBuy(canAfford);
        window.start = canAfford ? confirmButton : buyGemsButton;
        // Only a change from too little to enough arms the guard. With a cost of 50, going from 30
        // to 80 gems blocks clicks for 0.6 seconds; a window that opens with 80 has no delay,
        // since Show sets _wasAffordable to true.
        if (canAfford && !_wasAffordable)
        {
            _confirmGuardUntil = Time.RealNow + ConfirmGuardSeconds;
            confirmButton.Node.Rect.Punch(0.08f, 0.35f);
        }
        _wasAffordable = canAfford;
    }

    /// <summary>
    /// Runs a step whose exception must not break the caller; it is logged with the complaint, and
    /// a null step does nothing.
    /// </summary>
    private static void Attempt(Action? step, string complaint)
    {
        try
        {
            step?.Invoke();
        }
        catch (Exception failure)
        {
            Log.Error($"[HardCurrencyConfirmUI] {complaint}: {failure.Message}\n{failure.StackTrace}");
        }
    }
}
