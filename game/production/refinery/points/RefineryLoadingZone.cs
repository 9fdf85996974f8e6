/*
 * Loads refinery products into a parked vehicle one pack at a time, chosen by a board button, a
 * quick offer for the first product, or a choice list. Changes of plant, cargo or loading state
 * set _dirty, and the next Frame rebuilds _loadable, the captions and the panel in Refresh. The
 * ways to choose meet in OnLoadClicked, which starts the LoadSteps routine. Its end, natural or
 * forced by StopLoading, passes through FinishLoading, which saves the game.
 */
namespace Quarnby;

/// <summary>Loads a product into the cargo of a vehicle, pack by pack.</summary>
public sealed class RefineryLoadingZone : VehicleBay
{
    public RefineryController? refinery;

    /// <summary>A board in the world with a button for each product that waits.</summary>
    public Node? panelRoot;
    public Button? buttonTemplate;
    public float packDelay = 0.1f;

    private sealed record ProductButton(RefineryLine Line, Button Button);

    private readonly List<ProductButton> _buttons = [];

    /// <summary>The lines whose product can be loaded now.</summary>
    private readonly List<RefineryLine> _loadable = [];
    /// <summary>
    /// Kept apart from the other listeners because it follows the current cargo and is emptied at
    /// each change of vehicle.
    /// </summary>
    private readonly Subscriptions _cargoEvents = new();
    private VehicleCargo? _currentCargo;
    private InteractionOffer _loadOffer = null!,
        _chooseOffer = null!;
    private Routine? _loadRoutine;
    private bool _loading,
        _dirty = true;

    protected override void Created()
    {
        base.Created();
        refinery ??= this.FindOwner<RefineryController>("погрузка не работает");
        PutUp(panelRoot);
    }

    protected override void Activated()
    {
        base.Activated();
        _loadOffer = OfferWork(InteractionIcon.TakePack, OnLoadOfferClicked);
        // The board can't be clicked with a locked cursor.
        _chooseOffer = OfferWork(InteractionIcon.TakePack, OfferChoice, priority: -1);
        WhileActive.Listen(refinery.Live?.OnStateChanged, MarkDirty);
        MarkDirty();
    }

    /// <summary>
    /// The lines are read once here, so a line added to the refinery later gets no button.
    /// </summary>
    protected override void Started() => BuildButtons();

    protected override void Frame()
    {
        base.Frame();
        if (_dirty)
            Refresh();
        // Read after Refresh, so the offers follow the list of this same frame.
        _loadOffer.Visible = _loadable.Count > 0 && IsPlayerAtVehicle;
        _chooseOffer.Visible = _loadOffer.Visible && _loadable.Count > 1;
    }

    protected override void Deactivated() => StopLoading();

    protected override void Destroyed() => _cargoEvents.LeaveAll();

    public override void MarkDirty() => _dirty = true;

    public void OnLoadClicked(RefineryLine line)
    {
        // A click during a running load is ignored, so two routines never fill the same cargo from
        // this zone.
        if (!_loading && refinery.Live is { } plant && _currentCargo.Live is { } cargo)
            _loadRoutine = Run(LoadSteps(plant, line, cargo));
    }

    public void StopLoading()
    {
        _loadRoutine?.Stop();
        FinishLoading();
    }

    protected override void TriggerEntered(Collider other)
    {
        base.TriggerEntered(other);
        if (ZoneAccessHint.IsLocalPlayersTanker(other))
            ZoneAccessHint.Show("zone_hint_no_tanker", "Здесь грузят в кузов. Нефтевоз заправляют рядом, шлангом у знака «Цистерна»");
    }

    protected override bool Serves(Node vehicle) => vehicle.GetInChildren<VehicleCargo>() is not null;

    protected override void VehicleChanged()
    {
        StopLoading();
        _currentCargo = Vehicle.Live?.GetInChildren<VehicleCargo>();
        // The old cargo is left before the new one is listened to, or its changes would still mark
        // this zone dirty.
        _cargoEvents.LeaveAll();
        _cargoEvents.Listen(_currentCargo?.OnCargoChanged, CargoChanged);
    }

    private void CargoChanged(int packs, int places) => MarkDirty();

    private void BuildButtons()
    {
        if (buttonTemplate?.Node is not { } template)
            return;
        foreach (var line in refinery.Live?.Lines ?? [])
        {
            var button = template.Copy(template.Parent).Get<Button>()!;
            button.Node.Name = "Button_" + line.Product;
            Listen(button.Clicked, () => OnLoadClicked(line));
            _buttons.Add(new(line, button));
        }
    }

    private void Refresh()
    {
        // Cleared before the work, so that a change reported during the refresh is handled in the
        // next frame.
        _dirty = false;
        _loadable.Clear();
        var waiting = _currentCargo.Live is null ? [] : refinery.Live?.Lines.Where(HasProduct).ToArray() ?? [];
        panelRoot.Live?.IsActive = waiting.Length > 0;
        if (waiting.Length == 0)
            return;
        // A full cargo or a running load leaves _loadable empty while the panel stays up. With two
        // products waiting and no free slot, the board shows two buttons that can't be pressed,
        // and both offers are hidden.
        if (!_loading && _currentCargo!.HasFreeSlot)
            _loadable.AddRange(waiting);
        (_loadOffer.Text, _chooseOffer.Text) = (Caption(waiting[0]), ChoiceListUI.OfferText);
        // The first waiting line gave the offer its caption above. It is also _loadable[0], the
        // one OnLoadOfferClicked loads, because AddRange keeps the order.
        foreach (var (line, button) in _buttons)
        {
            button.Show(waiting.Contains(line), canPress: _loadable.Count > 0);
            button.Node.GetInChildren<Label>(evenInactive: true).Show(Caption(line));
        }
    }

    private bool HasProduct(RefineryLine line) => refinery!.HasProductToTake(line);

    /// <summary>With what lies on the pad, for that is loaded first.</summary>
    private string Caption(RefineryLine line) =>
        Loc.GetOr(
            "refinery_zone_load_btn",
            "Загрузить: {0} ×{1}",
            ResourceWarehouse.NameOf(line.Product),
            refinery!.GetLineReadyUnits(line)
        );

    private void OnLoadOfferClicked()
    {
        if (_loadable.Count > 0)
            OnLoadClicked(_loadable[0]);
    }

    /// <summary>
    /// ConvertAll makes a separate list, so a later Refresh can clear _loadable while the choices
    /// are open.
    /// </summary>
    private void OfferChoice() =>
        ChoiceListUI.Instance?.Open(
            Loc.GetOr("refinery_sign_loading", "Погрузка"),
            _loadable.ConvertAll(line => new Choice(Caption(line), () => OnLoadClicked(line)))
        );

    private IEnumerator<Wait> LoadSteps(RefineryController plant, RefineryLine line, VehicleCargo cargo)
    {
        (_loading, _dirty) = (true, true);
        // The cargo is tested again after each wait, since the vehicle may be destroyed meanwhile.
        // A result of 0 ends the loop, whether the product or the room ran out.
        while (!cargo.IsDestroyed && plant.LoadVehicle(line, cargo, 1) > 0)
            yield return Wait.Seconds(packDelay);
        // Tells a full cargo from an exhausted product: the hint needs both no free slot and
        // something left to take.
        if (cargo.Live is { HasFreeSlot: false } && plant.HasProductToTake(line))
            HudHintToastUI.Instance?.Show(Loc.GetOr("refinery_zone_cargo_full", "Кузов полон"));
        FinishLoading();
    }

    private void FinishLoading()
    {
        // StopLoading also runs on vehicle changes and deactivation with no load in progress.
        // Without this test each of those would save the game.
        if (!_loading)
            return;
        (_loading, _dirty, _loadRoutine) = (false, true, null);
        SaveManager.Instance?.QuickSave();
    }
}
