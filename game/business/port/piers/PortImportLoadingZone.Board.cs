namespace Quarnby;

// The board with a button for each good, and the offers that do the same by a key.
public sealed partial class PortImportLoadingZone
{
    private sealed record GoodButton(TradeGoodData good, Button button, Label label);

    public Button buttonTemplate = null!,
        returnButton = null!;
    public Label returnButtonText = null!;

    private readonly List<GoodButton> _buttons = [];
    private InteractionOffer _loadOffer = null!,
        _returnOffer = null!,
        _chooseOffer = null!;
    private TradeGoodData? _offerGood;
    private bool _canReturn,
        _hasChoice;

    private static string NoCargoText => Loc.GetOr("trade_dock_no_cargo", "У этой машины нет кузова для товаров");
    private static string CargoFullText => Loc.GetOr("refinery_zone_cargo_full", "Кузов полон");
    private static string EnoughText => Loc.GetOr("trade_dock_enough_loaded", "В кузове уже хватает для заказа города");

    protected override void Refresh(PortTradeManager port)
    {
        if (_buttons.Count == 0)
            BuildButtons(port);
        RefreshStatus(port);
        RefreshGoodButtons(port);
        RefreshReturnButton(port);
        RefreshOffers(port);
    }

    protected override void ShowOffers(bool isPlayerHere)
    {
        var isOffered = isPlayerHere && Serving is not null;
        _loadOffer.Visible = isOffered && (IsLoading || _offerGood is not null);
        _chooseOffer.Visible = isOffered && _hasChoice;
        // The row has two buttons. Where all three apply, the return is found in the list.
        _returnOffer.Visible = isOffered && _canReturn && !(_loadOffer.Visible && _hasChoice);
    }

    private void BuildButtons(PortTradeManager port)
    {
        foreach (var good in port.ImportCatalog)
        {
            var node = buttonTemplate.Node.Copy(buttonTemplate.Node.Parent);
            (node.Name, node.SiblingIndex) = ("Button_" + good.goodId, returnButton.Node.SiblingIndex);
            var button = node.Get<Button>()!;
            Listen(button.Clicked, () => OnLoadClicked(good));
            _buttons.Add(new(good, button, node.GetInChildren<Label>(evenInactive: true)!));
        }
    }

    private void RefreshStatus(PortTradeManager port)
    {
        var stock = PortBerthTexts.Stock(port);
        statusText.Text =
            Cargo is null ? NoCargoText
            : CityNeed is { } need ? PortBerthTexts.CityWaitsFor(need, CityLine!.Remaining)
            : stock.Length == 0 ? Loc.GetOr("port_import_pier_empty", "Причал пуст — закажите товар в порту")
            : Loc.GetOr("port_import_on_pier", "На причале: {0}", stock);
    }

    private void RefreshGoodButtons(PortTradeManager port)
    {
        foreach (var (good, button, label) in _buttons)
        {
            var (isRunning, canLoad) = (IsLoading && good == _cascadeGood, Loadable(port, good) > 0);
            button.Show(Cargo is not null && port.GetImportStock(good.goodId) > 0, isRunning || (canLoad && !IsTransferring));
            if (button.Node.IsActive)
                label.Text =
                    isRunning ? PortBerthTexts.Stop
                    : canLoad ? LoadLabel(port, good)
                    : port.GetImportLoadLimit(good, Cargo) < 1 ? EnoughText
                    : CargoFullText;
        }
    }

    private void RefreshReturnButton(PortTradeManager port)
    {
        var aboard = port.CountImportUnitsInCargo(Cargo);
        _canReturn = IsReturning || (aboard > 0 && !IsLoading);
        returnButton.Show(IsReturning || aboard > 0, _canReturn);
        returnButtonText.Text = _returnOffer.Text = IsReturning
            ? PortBerthTexts.Stop
            : Loc.GetOr("trade_dock_return_btn", "Вернуть на причал ({0})", aboard);
    }

    /// <summary>While the city waits for a good, no other is offered; the others can be chosen.</summary>
    private void RefreshOffers(PortTradeManager port)
    {
        var offered = CityNeed ?? FirstGoodOnPier(port);
        _offerGood = !IsTransferring && Loadable(port, offered) > 0 ? offered : null;
        _hasChoice = !IsTransferring && port.ImportCatalog.Any(good => good != _offerGood && Loadable(port, good) > 0);
        _loadOffer.Text = _offerGood is null ? PortBerthTexts.Stop : LoadLabel(port, _offerGood);
        _chooseOffer.Text = ChoiceListUI.OfferText;
    }

    private TradeGoodData? FirstGoodOnPier(PortTradeManager port) => port.ImportCatalog.FirstOrDefault(good => Loadable(port, good) > 0);

    private int Loadable(PortTradeManager port, TradeGoodData? good) =>
        Cargo is { } cargo ? Math.Min(port.GetImportLoadLimit(good, cargo), cargo.FreeSlots) : 0;

    private string LoadLabel(PortTradeManager port, TradeGoodData good) =>
        good == CityNeed
            ? Loc.GetOr("port_import_zone_load_city_btn", "Загрузить: {0} ×{1} → мэрии", good.LocalizedName, Loadable(port, good))
            : Loc.GetOr("port_import_zone_load_btn", "Загрузить: {0} ×{1}", good.LocalizedName, Loadable(port, good));

    private void OpenChoices() =>
        ChoiceListUI.Instance?.Open(
            Loc.GetOr("refinery_sign_loading", "Погрузка"),
            _buttons
                .Select(static entry => entry.button)
                .Append(returnButton)
                .Where(static button => button.Node.IsActive)
                .Select(Choice.Of)
        );
}
