namespace Quarnby;

/// <summary>The bay of the city hall's yard: a vehicle hands over crates first, then the order's good, pack by pack.</summary>
public sealed class CityHallDropZone : PackTransferBay
{
    /// <summary>Boards in the world that do the same as the two offers.</summary>
    public Node? deliverButtonRoot,
        panelButtonRoot;
    public Button? deliverButton,
        panelButton;
    public Label? deliverButtonText,
        panelButtonText;
    public bool autoBillboard = true;
    public CityHallStack? stack;
    public float unitDelay = 0.1f;

    private InteractionOffer _panelOffer = null!,
        _deliverOffer = null!;
    private CityDevelopmentManager.CityOrder? _servedOrder;
    private TradeGoodData? _deliverGood;
    private int _deliveredThisRun,
        _cratesThisRun,
        _deliverable;

    public static CityHallDropZone? Instance => Sole<CityHallDropZone>.Instance;
    public bool IsPlayerServed => Vehicle is not null && IsPlayerAtVehicle;
    public CityHallStack? Stack => stack.Live ?? CityHallStack.Instance;

    private static CityDevelopmentManager? City => CityDevelopmentManager.Instance;

    protected override bool Admit() => Sole<CityHallDropZone>.Admit(this);

    protected override void Dismiss() => Sole<CityHallDropZone>.Dismiss(this);

    protected override void Created()
    {
        base.Created();
        Listen(deliverButton?.Clicked, OnDeliverClicked);
        Listen(panelButton?.Clicked, OnPanelClicked);
        if (!autoBillboard)
            return;
        PutUp(deliverButtonRoot);
        PutUp(panelButtonRoot);
    }

    protected override void Activated()
    {
        base.Activated();
        _panelOffer = OfferWindow(InteractionIcon.OpenCity, OnPanelClicked);
        _deliverOffer = OfferWork(InteractionIcon.Give, OnDeliverClicked);
    }

    protected override void Started() => Listen(City?.OnStateChanged, InvalidateTexts);

    /// <summary>The units and crates aboard that the active order still lacks.</summary>
    public static int CountDeliverable(VehicleCargo? cargo, out TradeGoodData? orderGood)
    {
        orderGood = CityPortLink.OfferGood(City?.ActiveOrder);
        return orderGood is { resourceType: var type } ? CountDeliverable(cargo, type) + CountDeliverable(cargo, ResourceType.Crate) : 0;
    }

    /// <summary>Begins a run, or stops the one that is going.</summary>
    public void OnDeliverClicked()
    {
        if (IsTransferring)
            StopDelivering();
        else if (CountDeliverable(Cargo.Live, out _deliverGood) > 0 && _deliverGood is { } good)
        {
            (_servedOrder, _deliveredThisRun, _cratesThisRun) = (City?.ActiveOrder, 0, 0);
            StartTransfer(() => HandOver(ResourceType.Crate) || HandOver(good.resourceType), unitDelay);
        }
    }

    public void OnPanelClicked() => CityUI.Open();

    public void StopDelivering() => StopTransfer();

    public void InvalidateTexts() => MarkDirty();

    public void HideOffers() => (_panelOffer.Visible, _deliverOffer.Visible) = (false, false);

    /// <summary>A run goes on for its vehicle, wherever the player turns meanwhile.</summary>
    protected override Node? Choose(VehiclesInZone waiting) => IsTransferring ? waiting.NextAfter(Vehicle) : waiting.OfThePlayer();

    protected override void Refresh()
    {
        _deliverable = CountDeliverable(Cargo.Live, out var good);
        var (name, units) = Named(good, _deliverable, CountDeliverable(Cargo.Live, ResourceType.Crate));
        _deliverOffer.Text = IsTransferring
            ? Loc.GetOr("pump_btn_stop", "Стоп")
            : Loc.GetOr("city_deliver_btn", "Сдать: {0} ({1})", name, units);
        _panelOffer.Text = Loc.GetOr("city_prompt", "Город");
        deliverButtonText.Show(_deliverOffer.Text);
        panelButtonText.Show(_panelOffer.Text);
    }

    protected override void ShowOffers(bool isPlayerHere)
    {
        var isWaiting = Vehicle is not null && !CityUI.IsOpen;
        var canDeliver = isWaiting && (IsTransferring || _deliverable > 0);
        panelButtonRoot.Live?.IsActive = isWaiting;
        deliverButtonRoot.Live?.IsActive = canDeliver;
        // A tanker has nothing to hand over, but its driver may want the window too.
        (_panelOffer.Visible, _deliverOffer.Visible) = (isWaiting && IsPlayerAtVehicle, canDeliver && isPlayerHere);
    }

    protected override void TransferEnded()
    {
        if (_deliveredThisRun < 1 || _deliverGood is not { } good)
            return;
        Log.Info($"[CityHallDropZone] Сдано в мэрию: {good.goodId} ×{_deliveredThisRun}");
        var (name, units) = Named(good, _deliveredThisRun, _cratesThisRun);
        var done = Loc.GetOr("city_deliver_done", "Городу сдано: {0} ×{1}", name, units);
        // A new line replaces the old one, so the order's own news would be gone before it is read.
        if (_servedOrder is { IsComplete: true, EarnsCrateBonus: true })
            done += $"\n{City?.CrateBonusText}";
        if (_servedOrder is { IsComplete: true, PointsReward: var points })
            done += $"\n{Loc.GetOr("news_city_order_body_v2", "Очки развития города: +{0}", points)}";
        HudHintToastUI.Instance?.Show(done);
        PortDeliveryTask.NotifyPortAction();
        SaveManager.Instance?.QuickSave();
    }

    private bool HandOver(ResourceType type)
    {
        if (City is not { } city || Cargo is not { } cargo || city.GetRemaining(type) < 1)
            return false;
        if (!cargo.TryGetFirstPackPosition(type, out var from))
            return false;
        // Crates go into the hall at once: the stack would take their start for that of a later pack.
        if (type != ResourceType.Crate)
            Stack?.QueueIncoming(from);
        var units = cargo.RemoveOnePack(type);
        var taken = city.Deliver(type, units);
        for (var i = taken; i < units && cargo.HasFreeSlot; i++)
            cargo.TrySpawnPack(type);
        _deliveredThisRun += taken;
        _cratesThisRun += type == ResourceType.Crate ? taken : 0;
        return taken > 0;
    }

    private static int CountDeliverable(VehicleCargo? cargo, ResourceType type) =>
        Math.Min(City?.GetRemaining(type) ?? 0, cargo?.CountUnits(type) ?? 0);

    /// <summary>The order's good without its crates; these only when there is nothing else.</summary>
    private static (string Name, int Units) Named(TradeGoodData? good, int all, int crates) =>
        crates > 0 && all == crates ? (ResourceWarehouse.NameOf(ResourceType.Crate), crates) : (good?.LocalizedName ?? "", all - crates);
}
