using static Quarnby.ContractManager;

namespace Quarnby;

// The column of customers, the header of the chosen one, and his card while he has nothing to offer.
public sealed partial class ContractDialogPanelUI
{
    /// <summary>No video is offered for a shorter wait.</summary>
    private const long AdSkipMinSeconds = 45;

    public RowList<ContractCustomerRowUI> customerRows = null!;
    public Label phoneNoteText = null!;

    public Image portraitImage = null!;
    public Label nameText = null!;
    public Label roleText = null!;
    public Label trustTitleText = null!;
    public Image trustFill = null!;
    public Label trustNextText = null!;
    public Label activeCountText = null!;
    public Label ordersText = null!;

    public Node infoRoot = null!;
    public Image infoIcon = null!;
    public Label infoTitleText = null!;
    public Label infoBodyText = null!;
    public Button refreshOffersButton = null!;
    public Label refreshPriceText = null!;
    public RewardedButtonUI adSkipButton = null!;

    private static string NoOffersTitle => Loc.GetOr("contract3_empty_title", "Заданий пока нет");

    private void RefreshHeader(ContractManager contracts, NpcRuntime npc)
    {
        var level = npc.TrustLevel;
        var (from, next) = (TrustCountForLevel(level), TrustCountForLevel(level + 1));
        portraitImage.ShowOrHide(npc.Data.portrait?.Invoke());
        nameText.Text = npc.Data.DisplayName;
        roleText.Text = npc.Data.Role is { Length: > 0 } role ? role : Loc.GetOr("contract3_role_default", "Заказчик");
        trustTitleText.Text = Loc.GetOr("contract3_trust_header", "Доверие · {0}", TrustTitle(level));
        trustFill.FillAmount = next < 0 ? 1 : Maths.Clamp01((float)(npc.CompletedCount - from) / Math.Max(1, next - from));
        var ahead = BuildTrustAhead(level + 1, next - npc.CompletedCount);
        trustNextText.Text = TrustMoneyBonusPct(level) is > 0 and var bonus
            ? $"{Loc.GetOr("contract3_trust_bonus", "+{0}% к оплате", bonus)} · {ahead}"
            : ahead;
        activeCountText.Text = $"{contracts.ActiveContracts.Count} / {contracts.MaxActiveContracts}";
        ordersText.Text = $"{contracts.Orders}";
    }

    private static string BuildTrustAhead(int nextLevel, int contractsLeft)
    {
        if (nextLevel > MaxTrustLevel)
            return Loc.GetOr("contract3_trust_max", "Максимальное доверие — лучшая оплата заказов");
        var (title, left, bonus) = (TrustTitle(nextLevel), Math.Max(1, contractsLeft), TrustMoneyBonusPct(nextLevel));
        return nextLevel == PhoneAcceptTrustLevel
            ? Loc.GetOr("contract3_trust_next_phone", "До «{0}»: ещё {1} · +{2}% и задания по телефону", title, left, bonus)
            : Loc.GetOr("contract3_trust_next", "До «{0}»: ещё {1} · +{2}% к оплате", title, left, bonus);
    }

    private void OnTrustLevelUp(string npcId, int level)
    {
        MarkDirty();
        if (npcId == _selectedNpcId)
            trustTitleText.Rect.Punch(0.25f, 0.45f);
    }

    private void RefreshCustomers(ContractManager contracts) =>
        customerRows.Show(
            contracts.Npcs,
            (row, npc) =>
            {
                row.Node.Name = $"Customer_{npc.Data.npcId}";
                row.Bind(OnCustomerClicked);
                row.Show(ViewOf(contracts, npc));
            }
        );

    private ContractCustomerRowUI.View ViewOf(ContractManager contracts, NpcRuntime npc)
    {
        var (status, color) = StatusOf(contracts, npc);
        return new(npc.Data, status, color)
        {
            Selected = npc.Data.npcId == _selectedNpcId,
            Locked = !npc.Unlocked,
            Progress01 = npc.HasActiveContract ? npc.Active!.Progress01 : -1,
            BadgeCount = npc.HasOffer ? npc.Offers.Count : 0,
        };
    }

    private static (string Text, Color Color) StatusOf(ContractManager contracts, NpcRuntime npc) =>
        ResolveState(npc) switch
        {
            BoardState.Locked => (BuildLockShort(contracts, npc.Data), Theme.Ink2),
            BoardState.Active when contracts.CountDeliverableUnits(npc.Data.npcId) > 0 => (
                Loc.GetOr("contract3_row_can_deliver", "Можно сдать груз!"),
                Theme.InkGood
            ),
            BoardState.Active => (
                Loc.GetOr("contract3_row_active", "В работе: {0} / {1}", npc.Active!.DeliveredTotal, npc.Active.RequiredTotal),
                Theme.Ink
            ),
            BoardState.Offers => (Loc.GetOr("contract3_row_offers", "Заданий: {0}", npc.Offers.Count), Theme.Ink),
            BoardState.Cooldown => (Loc.GetOr("contract3_row_cooldown", "Новые через {0}", RestOf(npc)), Theme.Ink2),
            _ => (Loc.GetOr("contract3_row_empty", "Заданий пока нет"), Theme.Ink2),
        };

    private static string RestOf(NpcRuntime npc) => ContractBoardUtil.FormatTimer(npc.CooldownRemainingSeconds);

    private static string BuildLockShort(ContractManager contracts, ContractNPCData data)
    {
        var isOpen = IsFeatureOpenFor(data);
        if (!isOpen && data.requiredUnlockId == SystemUnlockManager.Contracts)
            return Loc.GetOr("contract3_lock_office_short", "Нужен офис компании");
        if (isOpen && PlayerLevel < data.minPlayerLevel)
            return Loc.GetOr("contract3_lock_level_short", "С уровня {0}", data.minPlayerLevel);
        if (isOpen && contracts.TotalOilSold < data.minOilSoldBarrels)
            return Loc.GetOr("contract3_lock_oil_short", "Продать нефти: {0} / {1}", contracts.TotalOilSold, data.minOilSoldBarrels);
        return Loc.GetOr("contract3_lock_other_short", "Откроется позже");
    }

    private static string BuildLockConditions(ContractManager contracts, ContractNPCData data)
    {
        List<string> lines = [];
        if (!IsFeatureOpenFor(data))
        {
            lines.Add(
                data.requiredUnlockId == SystemUnlockManager.Contracts
                    ? Loc.GetOr("contract3_cond_office", "Постройте офис компании")
                    : Loc.GetOr("contract3_cond_other", "Откроется по ходу игры")
            );
        }
        if (PlayerLevel < data.minPlayerLevel)
            lines.Add(Loc.GetOr("contract3_cond_level", "Уровень игрока: {0} из {1}", PlayerLevel, data.minPlayerLevel));
        if (contracts.TotalOilSold < data.minOilSoldBarrels)
            lines.Add(Loc.GetOr("contract3_cond_oil", "Продано нефти: {0} из {1} бочек", contracts.TotalOilSold, data.minOilSoldBarrels));
        return lines.Count > 0
            ? string.Join('\n', lines)
            : Loc.GetOr("contract3_cond_soon", "Все условия выполнены — заказчик откроется через мгновение");
    }

    private void OnCustomerClicked(string npcId)
    {
        if (npcId == _selectedNpcId)
            return;
        Select(npcId);
        message.Hide();
        RefreshAll();
    }

    private void RefreshPhoneNote(ContractManager contracts) =>
        phoneNoteText.Text = contracts.CanAcceptRemotely(_selectedNpcId)
            ? Loc.GetOr("contract3_note_phone_ok", "Этот заказчик даёт задания по телефону — приезжать нужно только с грузом.")
            : Loc.GetOr("contract3_note_phone_locked", "Задания по телефону доступны с доверия «{0}».", TrustTitle(PhoneAcceptTrustLevel));

    private void RefreshInfo(ContractManager contracts, NpcRuntime npc)
    {
        rows.Show(Array.Empty<ContractData>(), static (_, _) => { });
        listHintText.ShowOrHide(null);
        if (_state == BoardState.Locked)
            ShowInfo(
                Icons.Get("lock"),
                Loc.GetOr("contract3_locked_title", "Заказчик пока не работает с вами"),
                BuildLockConditions(contracts, npc.Data)
            );
        else if (_state == BoardState.Cooldown)
            ShowRest(npc);
        else
            ShowNoOffers(contracts);
        var (rests, price) = (_state == BoardState.Cooldown, GameBalanceConfig.Instance.npcOffersRefreshGemsCost);
        refreshOffersButton.Show(rests && price > 0 && npc.Data.contracts.Length > 0);
        refreshPriceText.Text = $"{price}";
        adSkipButton.SetHostVisible(rests && npc.CooldownRemainingSeconds > AdSkipMinSeconds);
    }

    private void ShowRest(NpcRuntime npc) =>
        ShowInfo(
            Icons.Get("clock"),
            Loc.GetOr("contract3_cooldown_title", "Новые задания через {0}", RestOf(npc)),
            Loc.GetOr(
                "contract3_cooldown_body",
                "Заказчик готовит новые задания. Не хотите ждать — обновите их сейчас или загляните к другим заказчикам."
            )
        );

    private void ShowNoOffers(ContractManager contracts) =>
        ShowInfo(
            Icons.Get("contract"),
            NoOffersTitle,
            contracts.CountLevelLockedOffers(_selectedNpcId, out var nextLevel) > 0
                ? Loc.GetOr("contract3_empty_level", "Новые задания этого заказчика откроются с уровня {0}.", nextLevel)
                : Loc.GetOr("contract_state_no_offer", "Пока заданий нет — загляните позже")
        );

    private void ShowInfo(Sprite? icon, string title, string body)
    {
        infoIcon.Sprite = icon;
        infoTitleText.Text = title;
        infoBodyText.Text = body;
    }

    private void OnRefreshOffersClicked() => ContractManager.Instance?.RequestRefreshOffersWithGems(_selectedNpcId);

    private void OnAdSkipReward()
    {
        if (ContractManager.Instance?.ApplyCooldownAdSkip(_selectedNpcId) == true)
            ShowMessage(Loc.GetOr("contract3_msg_ad_skip", "Ожидание короче на {0:0} мин", GameBalanceConfig.Instance.adTimerSkipMinutes));
        else
            RewardedPointsManager.RefundUse(adSkipButton.PointId);
        MarkDirty();
    }
}
