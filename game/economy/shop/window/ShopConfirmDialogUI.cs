/*
 * Asks before gems are spent, and spends them. Show stores the price and two callbacks, then
 * draws; while the dialog is open, a change of the balance redraws it and swaps the confirm button
 * for the one that leads to the gems, or back. Confirm takes the gems from the wallet and then
 * runs its callback, while GoToGems passes on how many are lacking. Close drops both callbacks, so
 * either path copies its own before hiding.
 */
namespace Quarnby;

/// <summary>The shop's question before gems are spent. It takes them itself, or leads who is short to where there are more.</summary>
public sealed class ShopConfirmDialogUI : WindowPanel
{
    public Image artImage = null!;
    public Label descriptionText = null!,
        costText = null!,
        balanceText = null!,
        shortText = null!;
    public Button confirmButton = null!,
        toGemsButton = null!;
    public Color affordColor = Theme.Ink,
        shortColor = Theme.InkBad;

    private Action? _onConfirm;
    private Action<int>? _onNeedGems;
    private int _cost;
    /// <summary>
    /// Set from a press until the spending fails or the dialog closes, so that a second press can't
    /// pay twice.
    /// </summary>
    private bool _busy;

    public Label titleText => window.title;
    public Button cancelButton => closeButton;

    private static int Gems => PlayerWallet.Instance?.Gems ?? 0;
    /// <summary>
    /// The wallet is checked by itself because Gems reads 0 without one, and a cost of 0 would then
    /// pass as affordable.
    /// </summary>
    private bool IsAffordable => PlayerWallet.Instance is not null && Gems >= _cost;

    protected override void Prepare()
    {
        Listen(confirmButton.Clicked, Confirm);
        Listen(toGemsButton.Clicked, GoToGems);
    }

    protected override void ListenWhileOpen(Subscriptions events) => events.Listen(PlayerWallet.Instance?.OnGemsChanged, ShowBalance);

    /// <param name="onConfirm">Runs after the gems were taken.</param>
    /// <param name="onNeedGems">Is told how many are lacking.</param>
    public void Show(Sprite? art, string? title, string? description, int cost, Action? onConfirm, Action<int>? onNeedGems, string? source)
    {
        (_onConfirm, _onNeedGems) = (onConfirm, onNeedGems);
        (_cost, _busy) = (Math.Max(0, cost), false);
        artImage.ShowOrHide(art);
        titleText.Text = title ?? "";
        descriptionText.Text = description ?? "";
        costText.Text = $"{_cost:N0}";
        ShowWindow();
        // The signal tells of changes alone, so the first balance is drawn by hand. It also
        // decides which button is there for the keys to start at.
        ShowBalance(Gems);
        // Reported here and not in ShowBalance, which runs again at each change and would count
        // one shortfall several times.
        if (!IsAffordable && PlayerWallet.Instance is not null)
        {
            var place = string.IsNullOrEmpty(source) ? MonetizationAnalytics.UnknownSource : source;
            MonetizationAnalytics.TrackShortfall(MonetizationAnalytics.Gems, place, _cost, Gems);
        }
        StartKeysAt(IsAffordable ? confirmButton : toGemsButton);
        GameSfx.Play2D("ui_panel_open", 0.7f);
    }

    public void Hide() => Close();

    public override void Close()
    {
        (_onConfirm, _onNeedGems, _busy) = (null, null, false);
        base.Close();
    }

    public void Cancel()
    {
        if (IsOpen && !Input.IsHeld(Key.Escape))
            GameSfx.Play2D("ui_cancel", 0.8f);
        Hide();
    }

    protected override void CloseAsked() => Cancel();

    private void ShowBalance(int gems)
    {
        costText.Color = IsAffordable ? affordColor : shortColor;
        balanceText.Text = Loc.Get("econ_your_gems", $"{gems:N0}");
        // With a cost of 500 and 380 gems the text names 120, and the confirm button gives way to
        // the other.
        shortText.ShowOrHide(IsAffordable ? null : ShopTexts.Shortfall(CurrencyType.Hard, _cost - gems, isCovered: false));
        confirmButton.Node.IsActive = IsAffordable;
        toGemsButton.Node.IsActive = !IsAffordable;
    }

    private void Confirm()
    {
        if (_busy || !IsOpen)
            return;
        _busy = true;
        // Not true covers a missing wallet as well as a refusal. The dialog then stays open with
        // the balance drawn anew, and can be pressed again.
        if (PlayerWallet.Instance?.TrySpendGems(_cost) != true)
        {
            _busy = false;
            ShowBalance(Gems);
            GameSfx.Play2D("ui_error", 0.8f);
            return;
        }
        // Copied first, since Hide clears the field. The callback runs after the closing, so that
        // a question it asks through this same dialog isn't closed at once.
        var paidFor = _onConfirm;
        Hide();
        GameSfx.Play2D("ui_confirm", 0.9f);
        paidFor.Raise();
    }

    private void GoToGems()
    {
        // Taken before Hide drops the callback. Gems may have come in meanwhile, so the lack is
        // kept from falling below 0.
        var (onNeedGems, lacking) = (_onNeedGems, Math.Max(0, _cost - Gems));
        Hide();
        onNeedGems.Raise(lacking);
    }
}
