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

    /// <summary>What the vehicle has for the order, and what this run has handed over.</summary>
    private Load _deliverable,
        _delivered;

    /// <param name="Units">Of the order's good.</param>
    private readonly record struct Load(int Units, int Crates)
    {
        public int Total => Units + Crates;

        public static Load operator +(Load one, Load other) => new(one.Units + other.Units, one.Crates + other.Crates);

        /// <summary>A text about one good tells of both: the crates and their number go before the good's name.</summary>
        public string Tell(string key, string fallback, TradeGoodData good)
        {
            var crate = ResourceWarehouse.NameOf(ResourceType.Crate);
            return Units < 1 ? Loc.GetOr(key, fallback, crate, Crates)
                : Crates < 1 ? Loc.GetOr(key, fallback, good.LocalizedName, Units)
                : Loc.GetOr(key, fallback, Loc.List([Loc.Line($"{crate}\u00A0×{Crates}"), good.LocalizedName]), Units);
        }
    }

    public static CityHallDropZone? Instance => Sole<CityHallDropZone>.Instance;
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
    public static int CountDeliverable(VehicleCargo? cargo, out TradeGoodData? orderGood) => FindDeliverable(cargo, out orderGood).Total;

    /// <summary>Begins a run, or stops the one that is going.</summary>
    public void OnDeliverClicked()
    {
        if (IsTransferring)
            StopDelivering();
        else if (CountDeliverable(Cargo.Live, out _deliverGood) > 0 && _deliverGood is { } good)
        {
            (_servedOrder, _delivered) = (City?.ActiveOrder, default);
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
        _deliverable = FindDeliverable(Cargo.Live, out var good);
        _deliverOffer.Text =
            IsTransferring ? Loc.GetOr("pump_btn_stop", "Стоп")
            : good is null ? ""
            : _deliverable.Tell("city_deliver_btn", "Сдать: {0} ({1})", good);
        _panelOffer.Text = Loc.GetOr("city_prompt", "Город");
        deliverButtonText.Show(_deliverOffer.Text);
        panelButtonText.Show(_panelOffer.Text);
    }

    protected override void ShowOffers(bool isPlayerHere)
    {
        var isWaiting = Vehicle is not null && !CityUI.IsOpen;
        var canDeliver = isWaiting && (IsTransferring || _deliverable.Total > 0);
        panelButtonRoot.Live?.IsActive = isWaiting;
        deliverButtonRoot.Live?.IsActive = canDeliver;
        // A tanker has nothing to hand over, but its driver may want the window too.
        (_panelOffer.Visible, _deliverOffer.Visible) = (isWaiting && IsPlayerAtVehicle, canDeliver && isPlayerHere);
    }

    protected override void TransferEnded()
    {
        if (_delivered.Total < 1 || _deliverGood is not { } good)
            return;
        Log.Info($"[CityHallDropZone] Сдано в мэрию: {good.goodId} ×{_delivered.Total}");
        var done = _delivered.Tell("city_deliver_done", "Городу сдано: {0} ×{1}", good);
        // A new line replaces the old one, so the order's own news would be gone before it is read.
        if (_servedOrder is { IsComplete: true, EarnsCrateBonus: true })
            done += $"\n{City?.CrateBonusText}";
        if (_servedOrder is { IsComplete: true, PointsReward: var points })
            done += $"\n{Loc.GetOr("news_city_order_body_v2", "Очки развития города: +{0}", points)}";
        HudHintToastUI.Instance?.Show(done);
        PortDeliveryTask.NotifyPortAction();
        SaveManager.Instance?.QuickSave();
    }

    private static Load FindDeliverable(VehicleCargo? cargo, out TradeGoodData? orderGood)
    {
        orderGood = CityPortLink.OfferGood(City?.ActiveOrder);
        return City is { } city && cargo is not null && orderGood is { resourceType: var type }
            ? new(Aboard(type), Aboard(ResourceType.Crate))
            : default;

        int Aboard(ResourceType wanted) => Math.Min(city.GetRemaining(wanted), cargo.CountUnits(wanted));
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
        _delivered += type == ResourceType.Crate ? new(0, taken) : new(taken, 0);
        return taken > 0;
    }
}
