using System.Globalization;

namespace Quarnby;

/// <summary>A plain sum of money, and a mark beside it while crude sells for more.</summary>
public sealed class HUDController : Component
{
    public Label? moneyText,
        demandText;

    private Shown<bool> _shownDemand;

    protected override void Started()
    {
        if (PlayerWallet.Instance is not { } wallet)
            return;
        Listen(wallet.OnMoneyChanged, UpdateMoneyUI);
        UpdateMoneyUI(wallet.Money);
    }

    protected override void Frame()
    {
        if (demandText.Live is { } text && OilPriceManager.Instance is { } price && _shownDemand.Changes(price.IsHighDemand))
            text.Text = price.IsHighDemand ? Loc.Get("hud_high_demand") : "";
    }

    public void UpdateMoneyUI(int money) => moneyText.Live?.Text = string.Create(CultureInfo.InvariantCulture, $"${money}");
}
