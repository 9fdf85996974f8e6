using System.Globalization;

namespace Quarnby;

/// <summary>A plain sum of money, and a mark beside it while crude sells for more.</summary>
public sealed class HUDController : Component
{
    public Label? moneyText,
        demandText;

    private PlayerWallet? _wallet;
    private bool? _shownDemand;

    protected override void Activated()
    {
        _shownDemand = null;
        LocalizationManager.OnLanguageChanged += ForgetDemand;
    }

    protected override void Started()
    {
        _wallet = PlayerWallet.Instance;
        if (_wallet is null)
            return;
        _wallet.OnMoneyChanged += UpdateMoneyUI;
        UpdateMoneyUI(_wallet.Money);
    }

    protected override void Frame()
    {
        if (demandText.Live is not { } text || OilPriceManager.Instance is not { } price || price.IsHighDemand == _shownDemand)
            return;
        _shownDemand = price.IsHighDemand;
        text.Text = price.IsHighDemand ? Loc.Get("hud_high_demand") : "";
    }

    protected override void Deactivated() => LocalizationManager.OnLanguageChanged -= ForgetDemand;

    protected override void Destroyed()
    {
        if (_wallet is not null)
            _wallet.OnMoneyChanged -= UpdateMoneyUI;
    }

    public void UpdateMoneyUI(int money) => moneyText.Live?.Text = string.Create(CultureInfo.InvariantCulture, $"${money}");

    private void ForgetDemand() => _shownDemand = null;
}
