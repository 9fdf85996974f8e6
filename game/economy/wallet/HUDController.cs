using System.Globalization;

namespace Quarnby;

/// <summary>A plain sum of money, and a mark beside it while crude sells for more.</summary>
public sealed class HUDController : Component
{
    public Label? moneyText,
        demandText;

    private bool? _shownDemand;

    protected override void Activated()
    {
        _shownDemand = null;
        WhileActive.Listen(LocalizationManager.OnLanguageChanged, ForgetDemand);
    }

    protected override void Started()
    {
        if (PlayerWallet.Instance is not { } wallet)
            return;
        Listen(wallet.OnMoneyChanged, UpdateMoneyUI);
        UpdateMoneyUI(wallet.Money);
    }

    protected override void Frame()
    {
        if (demandText.Live is not { } text || OilPriceManager.Instance is not { } price || price.IsHighDemand == _shownDemand)
            return;
        _shownDemand = price.IsHighDemand;
        text.Text = price.IsHighDemand ? Loc.Get("hud_high_demand") : "";
    }

    public void UpdateMoneyUI(int money) => moneyText.Live?.Text = string.Create(CultureInfo.InvariantCulture, $"${money}");

    private void ForgetDemand() => _shownDemand = null;
}
