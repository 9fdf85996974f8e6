namespace Quarnby;

// The balances, and what the next voyages open.
public sealed partial class PortDispatcherPanelUI
{
    public Label moneyText = null!;
    public Label ordersText = null!;
    public Label tripsText = null!;
    public Label unlockText = null!;
    public Image unlockFill = null!;
    public Label exportNoteText = null!;

    private int _lastMoney;
    private int _shownTrips = -1;

    private void RefreshHeader(PortTradeManager port)
    {
        moneyText.Text = Dollars.Of(PlayerWallet.Instance?.Money ?? 0);
        ordersText.Text = $"{ContractManager.Instance?.Orders ?? 0:N0}";
        if (port.ExportTrips == _shownTrips)
            return;
        _shownTrips = port.ExportTrips;
        tripsText.Text = Loc.GetOr("port3_trips_badge", "Рейсов: {0}", port.ExportTrips);
        var premium = (int)MathF.Round((PortTradeManager.Cfg.portExportPriceMult - 1) * 100);
        exportNoteText.Text = Loc.GetOr("port3_export_sub", "Продажа за деньги · +{0}% к обычной цене", premium);
        RefreshNextUnlock(port);
    }

    private void RefreshNextUnlock(PortTradeManager port)
    {
        var next = port.GetNextUnlockTrips(out var previous);
        unlockFill.FillAmount = next < 1 ? 1 : PortUI.Share(port.ExportTrips - previous, next - previous);
        unlockText.Text =
            next < 1
                ? Loc.GetOr("port3_unlock_done", "Все товары порта открыты")
                : Loc.GetOr(
                    "port3_unlock_next",
                    "Откроется: {1} · осталось рейсов: {0}",
                    next - port.ExportTrips,
                    BuildUnlockNames(port, next)
                );
    }

    private static string BuildUnlockNames(PortTradeManager port, int trips)
    {
        var exports = port.ExportCatalog.Where(good => good.requiredExportTrips == trips).Select(PortUI.Route);
        var imports = port.ImportCatalog.Where(good => good.requiredExportTrips == trips).Select(static good => good.LocalizedName);
        return Loc.List(exports.Concat(imports));
    }

    private void OnMoneyChanged(int money)
    {
        MarkDirty();
        if (money > _lastMoney)
            moneyText.Rect.Punch(0.2f, 0.3f);
        _lastMoney = money;
    }
}
