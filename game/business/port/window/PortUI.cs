namespace Quarnby;

/// <summary>The way into the port's windows, and what their cards share.</summary>
public static class PortUI
{
    /// <summary>A video is offered only for a longer wait.</summary>
    public const long AdSkipMinSeconds = 45;

    public static bool HasPortPanel => PortDispatcherPanelUI.Instance is not null || PortPanelUI.Instance is not null;

    /// <summary>The dispatcher's window, or in a scene without it that of the earlier port.</summary>
    public static bool OpenPort(PortPanelUI? legacyFallback = null)
    {
        if (PortDispatcherPanelUI.Instance is { } dispatcher)
            dispatcher.Open();
        else if ((PortPanelUI.Instance ?? legacyFallback.Live) is { } legacy)
            legacy.Open();
        else
        {
            Log.Warning("[PortUI] Панели порта не найдены в сцене!");
            return false;
        }
        return true;
    }

    public static void ClosePort() => PortDispatcherPanelUI.Instance?.Close();

    /// <summary>The minutes go on beyond 59.</summary>
    public static string FormatTimer(long seconds) => TimeText.Countdown(seconds);

    public static void SetActive(Node? node, bool isActive) => node.Live?.IsActive = isActive;

    public static void SetIcon(Image? image, Sprite? sprite) => image?.ShowOrHide(sprite);

    public static void SetFlag(Image? image, Sprite? sprite)
    {
        SetIcon(image, sprite);
        SetActive(image?.Node, sprite is not null);
    }

    public static Sprite? GoodIcon(TradeGoodData? good) => good is null ? null : good.icon ?? ResourcePictures.Of(good.resourceType);

    /// <summary>How much of a whole is done; nothing of nothing.</summary>
    internal static float Share(float part, float whole) => whole > 0 ? Maths.Clamp01(part / whole) : 0;

    internal static string Route(ExportGoodData good) =>
        Loc.GetOr("port3_route", "{0} → {1}", ResourceWarehouse.NameOf(good.resourceType), good.CountryName);

    internal static string UnitPrice(PortTradeManager port, ExportGoodData good) =>
        Loc.GetOr("trade_dock_price", "${0:N0} за ед.", port.GetExportUnitPrice(good.resourceType));

    internal static string OrdersLine() => Loc.GetOr("contracts_orders_balance", "Ордера: {0}", ContractManager.Instance?.Orders ?? 0);

    internal static string ClosedHint(bool isFeeDue) =>
        (
            isFeeDue
                ? Loc.GetOr("port_fee_hint", "Разрешение на импорт получено!\nОсталось оплатить портовую пошлину.")
                : Loc.GetOr("port_locked_hint", "Порт закрыт.\nВыполняйте контракты заказчиков — мэрия выдаст разрешение на импорт.")
        )
        + "\n\n"
        + OrdersLine();

    internal static string FeeLabel() => Loc.GetOr("port_fee_button", "Оплатить ${0:N0}", PortManager.Instance?.OpenFeeMoney ?? 0);

    /// <summary>A video that finds nothing left to shorten doesn't count against the day's limit.</summary>
    internal static void BindAdSkip(RewardedButtonUI button, Func<PortTradeManager, bool> trySkip)
    {
        button.Configure(RewardedPointId.PortInstant, "ad_btn_port_instant", "Мгновенно (реклама)");
        button.Bind(OnAdSkipReward, null);

        void OnAdSkipReward()
        {
            if (PortTradeManager.Instance is { } port && trySkip(port))
                SaveManager.Instance?.QuickSave();
            else
                RewardedPointsManager.RefundUse(button.PointId);
        }
    }

    /// <summary>Without a target the window says so, and stays open.</summary>
    internal static void MarkAndClose<T>(T window, Node? target)
        where T : WindowPanel, ICityOrderCardHost
    {
        if (target.Live is null || MinimapUI.Instance is not { } minimap)
        {
            window.ShowMessage(Loc.GetOr("trade_goto_port_no_zone", "Зона погрузки не найдена в мире"), isError: true);
            return;
        }
        minimap.SetDynamicMarker(target);
        window.Close();
        HudHintToastUI.Instance?.Show(Loc.GetOr("port_disp_marked", "Отмечено на карте"));
    }
}
