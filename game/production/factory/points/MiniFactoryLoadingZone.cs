namespace Quarnby;

/// <summary>Loads a vehicle with products, or gives it raw materials back. Its offer names the first product; a second one lists all.</summary>
public sealed class MiniFactoryLoadingZone : MiniFactoryZone
{
    private sealed record ProductButton(ResourceType type, bool isRaw, Button button, Label label);

    public Node panelRoot = null!;
    public Button buttonTemplate = null!;

    private readonly List<ProductButton> _buttons = [];
    private InteractionOffer _loadOffer = null!,
        _chooseOffer = null!;
    private ResourceType? _offerType;
    private bool _hasChoice;

    public MiniFactoryLoadingZone() => packDelay = 0.1f;

    protected override void Created()
    {
        base.Created();
        Wiring.Check(this);
        PutUp(panelRoot);
        buttonTemplate.Node.IsActive = false;
        if (factory is null)
            Log.Warning("[MiniFactoryLoadingZone] Не найден MiniFactoryController — погрузка не работает.", this);
    }

    protected override void Activated()
    {
        base.Activated();
        _loadOffer = OfferWork(InteractionIcon.TakePack, OnLoadOfferClicked);
        _chooseOffer = OfferWork(InteractionIcon.OpenWarehouse, OpenChoices, priority: -1);
    }

    public void OnLoadClicked(ResourceType type, bool isRaw)
    {
        if (!IsTransferring && factory is not null && Cargo is not null)
            StartTransfer(() => LoadOnePack(type, isRaw));
    }

    protected override void Refresh(MiniFactoryController stocks)
    {
        panelRoot.IsActive = Cargo is not null;
        if (Cargo is null)
            return;
        if (_buttons.Count == 0)
            BuildButtons(stocks);
        var canLoad = Cargo.HasFreeSlot && !IsTransferring;
        foreach (var (type, isRaw, button, label) in _buttons)
        {
            button.Show(PacksOf(type, isRaw) > 0, canLoad);
            if (button.Node.IsActive)
                label.Text = LabelOf(type, isRaw);
        }
        _offerType = canLoad && stocks.TryGetFirstOutput(out var first) ? first : null;
        _hasChoice = canLoad && ShownButtons().Count() > (_offerType is null ? 0 : 1);
        _loadOffer.Text = _offerType is { } offered ? LabelOf(offered, isRaw: false) : "";
        _chooseOffer.Text = ChoiceListUI.OfferText;
    }

    protected override void ShowOffers(bool isPlayerHere)
    {
        _loadOffer.Visible = isPlayerHere && _offerType is not null;
        _chooseOffer.Visible = isPlayerHere && _hasChoice;
    }

    protected override void TransferEnded() => SaveManager.Instance?.QuickSave();

    private void BuildButtons(MiniFactoryController stocks)
    {
        foreach (var type in stocks.Products)
            AddButton(type, isRaw: false);
        foreach (var type in stocks.AcceptedInputs.Where(stocks.CanReturnInput))
            AddButton(type, isRaw: true);
    }

    private void AddButton(ResourceType type, bool isRaw)
    {
        var node = buttonTemplate.Node.Copy(buttonTemplate.Node.Parent);
        node.Name = isRaw ? $"Button_Raw_{type}" : $"Button_{type}";
        var button = node.Get<Button>()!;
        Listen(button.Clicked, () => OnLoadClicked(type, isRaw));
        _buttons.Add(new(type, isRaw, button, node.GetInChildren<Label>(evenInactive: true)!));
    }

    private IEnumerable<Button> ShownButtons() =>
        _buttons.Select(static entry => entry.button).Where(static button => button.Node.IsActive);

    private int PacksOf(ResourceType type, bool isRaw) => isRaw ? factory!.ReturnablePacks(type) : factory!.PacksAvailable(type);

    private string LabelOf(ResourceType type, bool isRaw) =>
        isRaw
            ? Loc.GetOr("mf3_zone_return_btn", "Забрать сырьё: {0} ×{1}", ResourceWarehouse.NameOf(type), PacksOf(type, isRaw))
            : Loc.GetOr("mf_zone_load_btn", "Загрузить: {0} ×{1}", ResourceWarehouse.NameOf(type), PacksOf(type, isRaw));

    private void OnLoadOfferClicked()
    {
        if (_offerType is { } type)
            OnLoadClicked(type, isRaw: false);
    }

    private void OpenChoices() => ChoiceListUI.Instance?.Open(Loc.Get("mf_sign_loading"), ShownButtons().Select(Choice.Of));

    private bool LoadOnePack(ResourceType type, bool isRaw)
    {
        if ((isRaw ? factory!.ReturnToVehicle(type, Cargo, 1) : factory!.LoadVehicle(type, Cargo, 1)) > 0)
            return true;
        if (!Cargo!.HasFreeSlot && PacksOf(type, isRaw) > 0)
            HudHintToastUI.Instance?.Show(Loc.GetOr("mf_zone_cargo_full", "Кузов полон"));
        return false;
    }
}
