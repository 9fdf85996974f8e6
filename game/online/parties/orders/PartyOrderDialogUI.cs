namespace Quarnby;

/// <summary>The talk with a party's customer: his offers, or how far his order is and what it will pay.</summary>
public sealed partial class PartyOrderDialogUI : WindowPanel<PartyOrderDialogUI>
{
    public enum Mode
    {
        NoParty = 0,
        Offers = 1,
        Active = 2,
        ActiveElsewhere = 3,
    }

    private const float RefreshPeriod = 0.25f;
    private const int MostOffers = 4;
    private const float CancelConfirmSeconds = 3;

    public Image portrait = null!;
    public Label nameText = null!;
    public Label introText = null!;
    public Node noPartyRoot = null!;
    public Node offersRoot = null!;
    public Node activeRoot = null!;
    public Node elsewhereRoot = null!;
    public RowList<PartyOrderOfferRowUI> offerRows = null!;
    public Label requirementsLabel = null!;
    public RowList<PartyOrderRequirementRowUI> requirementRows = null!;
    public Node contribHeaderRoot = null!;
    public RowList<PartyOrderContribRowUI> contribRows = null!;
    public Label poolText = null!;
    public Label elsewhereText = null!;
    public Label stateText = null!;
    public Button laterButton = null!;
    public Button deliverButton = null!;
    public Label deliverLabel = null!;
    public Button cancelButton = null!;

    private PartyOrderNPC? _npc;
    private RefreshTimer _refresh;
    private Shown<string> _signature;
    private Shown<(Mode, bool CanDeliver)> _choices;
    private readonly SecondTap _cancel = new();

    /// <summary>Of the customer who is being talked to.</summary>
    public string? CurrentNpcId => IsOpen ? _npc.Live?.NpcId : null;

    private static PartyOrderManager? Orders => PartyOrderManager.Instance;

    protected override void Prepare()
    {
        Listen(laterButton.Clicked, Close);
        Listen(deliverButton.Clicked, OnDeliverClicked);
        Listen(cancelButton.Clicked, OnCancelClicked);
    }

    protected override void Frame()
    {
        if (IsOpen && _refresh.IsDue(RefreshPeriod))
            Refresh();
    }

    public static void Open(PartyOrderNPC? npc)
    {
        if (npc.Live is { } customer)
            Ensure()?.Show(customer);
    }

    public void Show(PartyOrderNPC npc)
    {
        (_npc, _signature, _choices) = (npc, default, default);
        _cancel.Disarm();
        ShowWindow();
        portrait.ShowOrHide(npc.Data?.portrait?.Invoke());
        nameText.Text = npc.Data?.DisplayName ?? npc.NpcId;
        introText.Text = npc.Data?.IntroText ?? "";
        Refresh();
    }

    private static Mode ResolveMode(PartyOrderNPC npc) =>
        Orders is not { } orders || PartyManager.Instance is not { IsInParty: true } ? Mode.NoParty
        : orders.Active is not { } order ? Mode.Offers
        : order.npcId == npc.NpcId ? Mode.Active
        : Mode.ActiveElsewhere;

    private void Refresh()
    {
        if (_npc.Live is not { } npc)
        {
            Close();
            return;
        }
        var (mode, deliverable) = (ResolveMode(npc), Orders?.CountDeliverable(npc) ?? 0);
        if (!_signature.Changes(SignatureOf(mode, npc, deliverable)))
            return;
        noPartyRoot.IsActive = mode == Mode.NoParty;
        offersRoot.IsActive = mode == Mode.Offers;
        elsewhereRoot.IsActive = mode == Mode.ActiveElsewhere;
        activeRoot.IsActive = deliverButton.Node.IsActive = mode == Mode.Active;
        cancelButton.Node.IsActive = mode == Mode.Active && Orders is { IsAuthority: true, Active.completed: false };
        stateText.Text = mode switch
        {
            Mode.Offers => ShowOffers(Orders!, npc),
            Mode.Active => ShowActive(Orders!.Active!, deliverable),
            Mode.ActiveElsewhere => ShowElsewhere(Orders!.Active!),
            _ => Loc.GetOr("party_order_need_party", "Нужна пати из 2+ участников"),
        };
        SelectMainButton(mode);
    }

    private static string SignatureOf(Mode mode, PartyOrderNPC npc, int deliverable)
    {
        var order = Orders?.Active;
        var party = (PartyManager.Instance?.LeaderActor, Orders?.IsAuthority, Orders?.HasPendingDelivery);
        var limits = (PartyOrderManager.OrdersToday, PartyOrderManager.IsOnCooldown(npc.NpcId), PartyOrderNPC.PlayerLevel);
        return $"{mode}|{order?.instanceId}|{order?.DeliveredTotal}|{order?.completed}|{deliverable}|{party}|{limits}";
    }

    /// <summary>Never "cancel": one press too many would destroy what everybody has delivered.</summary>
    private void SelectMainButton(Mode mode)
    {
        var main = mode switch
        {
            Mode.Offers => offerRows.Select(static row => row.takeButton).FirstOrDefault(static take => take.IsInteractable),
            Mode.Active when deliverButton.IsInteractable => deliverButton,
            _ => null,
        };
        if (_choices.Changes((mode, main == deliverButton)))
            StartKeysAt(main ?? laterButton);
    }

    /// <returns>The state line, as do the other modes.</returns>
    private string ShowOffers(PartyOrderManager orders, PartyOrderNPC npc)
    {
        var refusals = new List<string?>();
        offerRows.Show(
            npc.Data?.contracts.Take(MostOffers) ?? [],
            (row, contract) =>
            {
                row.Show(contract, orders.IsAuthority, orders.CanAccept(npc, contract, out var refusal), OnTakeClicked);
                refusals.Add(refusal);
            }
        );
        return orders.IsAuthority
            // What keeps a single offer back is told beside it.
            ? refusals.Contains(null)
                ? ""
                : refusals.FirstOrDefault() ?? ""
            : Loc.GetOr("party_order_leader_only_who", "Заказ берёт лидер пати — {0}", PartyManager.Instance!.LeaderNick);
    }

    private string ShowActive(PartyOrderManager.OrderState order, int deliverable)
    {
        requirementsLabel.Text = Loc.GetOr(
            "party_order_requirements",
            "{0} · сдано {1} из {2}",
            order.Data.LocalizedTitle,
            order.DeliveredTotal,
            order.RequiredTotal
        );
        requirementRows.Show(Enumerable.Range(0, order.RequirementCount), (row, i) => row.Show(order, i));
        contribRows.Show(
            Enumerable.Range(0, order.contribUnits.Count).Where(i => order.contribUnits[i] > 0),
            (row, i) => row.Show(order, i)
        );
        contribHeaderRoot.IsActive = contribRows.Count > 0;
        var pool = PartyOrderManager.PoolOf(order.Data);
        poolText.Text = Loc.GetOr(
            "party_order_pool_line",
            "Пул артели: ${0:N0} · {1} орд. · {2} XP · ×{3} за артель (ордера без надбавки)",
            pool.money,
            pool.orders,
            pool.exp,
            PartyOrderManager.RewardMult.ToString("0.0")
        );
        deliverLabel.Text =
            deliverable == 0
                ? Loc.GetOr("party_order_deliver_btn_empty", "Передать груз")
                : Loc.GetOr("party_order_deliver_btn", "Передать груз · {0}", deliverable);
        deliverButton.IsInteractable = deliverable > 0 && Orders is { HasPendingDelivery: false };
        return order.completed ? Loc.GetOr("party_order_completed_state", "Заказ выполнен, награда выдана")
            : deliverable > 0 ? Forecast(order)
            : $"{Forecast(order)} · {Loc.GetOr("contract_err_no_cargo", "Рядом нет машины с подходящим грузом")}";
    }

    private static string Forecast(PartyOrderManager.OrderState order) =>
        PartyOrderManager.OwnShare(order) is { IsEmpty: false } share
            ? Loc.GetOr(
                "party_order_forecast",
                "Ваш прогноз: ${0:N0} · {1} орд. · {2} XP ({3}%)",
                share.money,
                share.orders,
                share.exp,
                PartyOrderManager.PercentOfPay(order, share)
            )
            : Loc.GetOr("party_order_forecast_none", "Сдайте груз — без вклада награды нет");

    private string ShowElsewhere(PartyOrderManager.OrderState order)
    {
        var other = PartyOrderNPC.NameOf(order.npcId);
        elsewhereText.Text = Loc.GetOr("party_order_other_npc", "У артели уже есть заказ у другого заказчика: {0}", other);
        return "";
    }

    private void OnTakeClicked(PartyOrderOfferRowUI row)
    {
        string? refusal = null;
        Orders?.TryAccept(_npc.Live, row.Contract, out refusal);
        ShowOutcome(refusal);
    }

    private void OnDeliverClicked()
    {
        string? refusal = null;
        Orders?.TryDeliver(_npc.Live, out refusal);
        ShowOutcome(refusal);
    }

    /// <summary>What everybody has delivered would go with one press.</summary>
    private void OnCancelClicked()
    {
        if (Orders?.Active is { DeliveredTotal: > 0 } && !_cancel.Tap(within: CancelConfirmSeconds))
        {
            ShowOutcome(Loc.Get("party_order_cancel_again"));
            return;
        }
        Orders?.Cancel();
        ShowOutcome(refusal: null);
    }

    /// <summary>A refusal stays until something changes.</summary>
    private void ShowOutcome(string? refusal)
    {
        _signature = default;
        Refresh();
        if (refusal is not null)
            stateText.Text = refusal;
    }
}
