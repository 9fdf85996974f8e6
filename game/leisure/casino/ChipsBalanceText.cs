namespace Quarnby;

/// <summary>Writes the wallet's chips into a label, and keeps them true.</summary>
public sealed class ChipsBalanceText : Component
{
    private const float RetrySeconds = 0.5f;

    /// <summary>None: the label on the same node.</summary>
    public Label? target;
    public bool withLabel;
    public Node? hideWhenCasinoDisabled;

    private Routine? _waitWallet;

    protected override void Created() => target ??= Get<Label>();

    protected override void Activated()
    {
        if (!CasinoManager.Config.casinoEnabled)
            hideWhenCasinoDisabled.Live?.IsActive = false;
        if (!IsActiveAndEnabled)
            return;
        WhileActive.Listen(LocalizationManager.OnLanguageChanged, Refresh);
        _waitWallet = Run(JoinWallet());
    }

    protected override void Deactivated() => _waitWallet?.Stop();

    private IEnumerator<Wait> JoinWallet()
    {
        Refresh();
        while (PlayerWallet.Instance is null)
            yield return Wait.RealSeconds(RetrySeconds);
        WhileActive.Listen(PlayerWallet.Instance.OnChipsChanged, Show);
        Refresh();
    }

    private void Refresh() => Show(PlayerWallet.Instance?.Chips ?? 0);

    private void Show(int chips)
    {
        var amount = CasinoManager.FormatChips(chips);
        target?.Text = withLabel ? Loc.GetOr("casino_balance_chips_fmt", "Фишки: {0}", amount) : amount;
    }
}
