/*
 * Polls the wallet every frame and rewrites the money and gem labels only when an amount differs
 * from the last one handled.
 */
using System.Globalization;

namespace Quarnby;

/// <summary>Shows what the player owns.</summary>
[Pending]
public sealed class TopBarUI : Component
{
    public Label? moneyText, gemsText, ordersText, warehouseOilText;

    /// <summary>
    /// The starting value makes the first amount count as a change, even 0.
    /// </summary>
    private int _shownMoney = int.MinValue, _shownGems = int.MinValue;

    protected override void Frame()
    {
        if (PlayerWallet.Instance is not { } wallet) return;
        Show(moneyText, wallet.Money, ref _shownMoney);
        Show(gemsText, wallet.Gems, ref _shownGems);
    }

    private static void Show(Label? text, int value, ref int shown)
    {
        if (value == shown) return;
        shown = value;
        text.Live?.Text = value.ToString(CultureInfo.InvariantCulture);
    }
}
