using static Quarnby.CityPortLink;

namespace Quarnby;

/// <summary>The city's order on its way to the hall in four steps, with the one thing to do next.</summary>
public sealed partial class PortCityCardUI : Widget
{
    public enum CardAction
    {
        None = 0,
        Order = 1,
        SpeedUp = 2,
        ToPier = 3,
        ToCity = 4,
        ToFactory = 5,
        ToWarehouse = 6,
        ChooseOrder = 7,

        /// <summary>To what comes first, when that isn't in the warehouse.</summary>
        ToMaterials = 8,
    }

    public Node orderRoot = null!;
    public Image goodIcon = null!;
    public Label titleText = null!;
    public Label rewardText = null!;
    public Image progressFill = null!;
    public Label progressText = null!;
    public Image[] stepBackgrounds = [];
    public Label[] stepTitles = [];
    public Label[] stepValues = [];
    public Color stepDoneColor = Theme.InkGood;
    public Color stepCurrentColor = Theme.InkWarning;
    public Color stepPendingColor = Theme.Page;
    public Color stepLightTextColor = Theme.Text;
    public Color stepDarkTextColor = Theme.Ink2;
    public Node idleRoot = null!;
    public Label idleTitleText = null!;
    public Label hintText = null!;
    public Button actionButton = null!;
    public Label actionLabel = null!;
    public Node ordersCostRoot = null!;
    public Label ordersCostText = null!;
    public Node gemsCostRoot = null!;
    public Label gemsCostText = null!;
    public Color actionPrimaryColor = Theme.Go;
    public Color actionGoColor = Theme.Go;
    public Color actionPremiumColor = Theme.GoldButton;
    public Color actionBlockedColor = Theme.Idle;

    private ICityOrderCardHost? _host;
    private TradeGoodData? _good;
    private int _slot = -1;
    private Node? _target;

    /// <param name="IsBlocked">The order would fail now.</param>
    /// <param name="Target">None for the usual place of the action.</param>
    private readonly record struct NextStep(CardAction Action, string Hint, int Cost = 0, bool IsBlocked = false, Node? Target = null);

    /// <summary>A ship is under way: the host refreshes the card every second.</summary>
    public bool HasTimer { get; private set; }
    public CardAction Action { get; private set; }

    protected override void Prepare() => Listen(actionButton.Clicked, OnActionClicked);

    public void Init(ICityOrderCardHost host) => _host = host;

    public void Refresh(PortTradeManager? port)
    {
        if (port is null)
            return;
        var hasChain = TryGetActiveChain(out var chain);
        (orderRoot.IsActive, idleRoot.IsActive) = (hasChain, !hasChain);
        (_good, _slot, HasTimer) = (chain.good, chain.etaSlot, hasChain && !chain.isLocal && chain.etaSeconds >= 0);
        if (hasChain)
            ShowOrder(chain);
        var next =
            !hasChain ? ShowIdle(port, CityDevelopmentManager.Instance)
            : chain.isLocal ? ResolveLocal(chain)
            : ResolveImport(port, chain);
        hintText.ShowOrHide(next.Hint);
        ApplyAction(next);
    }

    public static Node? FindWarehouseZone() => ContractBoardUtil.FindWarehouseZone();

    private void ShowOrder(in Chain chain)
    {
        PortUI.SetIcon(goodIcon, PortUI.GoodIcon(chain.good));
        titleText.Text = Loc.GetOr("port3_city_order", "Заказ мэрии: {0}", chain.good.LocalizedName);
        rewardText.Text = Loc.GetOr("city_order_points", "+{0} очков развития", chain.pointsReward);
        progressFill.FillAmount = PortUI.Share(chain.delivered, chain.required);
        progressText.Text = $"{chain.delivered} / {chain.required}";
        SetStep(Step.Held, Loc.GetOr("city_step_held", "3. У вас"), $"{chain.held}", chain.current);
        SetStep(Step.CityHall, Loc.GetOr("city_step_city", "4. Мэрия"), $"{chain.delivered}/{chain.required}", chain.current);
    }

    private void SetStep(Step step, string title, string value, Step current)
    {
        var ink = step > current ? stepDarkTextColor : stepLightTextColor;
        stepBackgrounds[(int)step].Color =
            step < current ? stepDoneColor
            : step == current ? stepCurrentColor
            : stepPendingColor;
        stepTitles[(int)step].Show(title, ink);
        stepValues[(int)step].Show(value, ink);
    }

    private void ApplyAction(NextStep next)
    {
        (Action, _target) = (next.Action, next.Target);
        actionButton.Node.IsActive = Action != CardAction.None;
        if (Action == CardAction.None)
            return;
        (ordersCostRoot.IsActive, gemsCostRoot.IsActive) = (Action == CardAction.Order, Action == CardAction.SpeedUp);
        ordersCostText.Text = gemsCostText.Text = next.Cost.ToString();
        (actionLabel.Text, actionButton.BaseColor) = Action switch
        {
            CardAction.Order => (
                Loc.GetOr("port3_btn_order_ship", "Заказать судно"),
                next.IsBlocked ? actionBlockedColor : actionPrimaryColor
            ),
            CardAction.SpeedUp => (Loc.GetOr("port3_btn_speed_ship", "Ускорить судно"), actionPremiumColor),
            CardAction.ToPier => (Loc.GetOr("port_disp_to_pier_btn", "К причалу импорта"), actionGoColor),
            CardAction.ToCity => (Loc.GetOr("port_disp_to_city_btn", "Отвезти в мэрию"), actionGoColor),
            CardAction.ToFactory => (Loc.GetOr("port_disp_to_factory_btn", "К минизаводу"), actionGoColor),
            CardAction.ToWarehouse => (Loc.GetOr("city3_btn_to_warehouse", "К складу"), actionGoColor),
            CardAction.ToMaterials => (Loc.Get("mgmt_show_on_map"), actionGoColor),
            _ => (Loc.GetOr("port_disp_choose_order_btn", "Выбрать заказ"), actionPrimaryColor),
        };
    }

    private void OnActionClicked()
    {
        if (_host is null || Action == CardAction.None)
            return;
        if (Action == CardAction.Order)
            PortDispatcherPanelUI.OrderImport(_good!, _host);
        else if (Action == CardAction.SpeedUp)
            PortTradeManager.Instance?.RequestImportSpeedUp(_slot);
        else if (Action == CardAction.ChooseOrder)
            _host.OpenCityHall();
        else
            _host.MarkAndClose(FindTarget());
    }

    private Node? FindTarget() =>
        _target.Live
        ?? Action switch
        {
            CardAction.ToPier => PortImportBerth.Instance?.MarkerTarget,
            CardAction.ToCity => CityHallDropZone.Instance?.Node,
            CardAction.ToFactory => MiniFactoryController.Instance?.Terminal,
            _ => FindWarehouseZone(),
        };
}
