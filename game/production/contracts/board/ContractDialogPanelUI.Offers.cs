using static Quarnby.ContractBoardUtil;

namespace Quarnby;

// The list of a customer's offers, and the card of the chosen one.
public sealed partial class ContractDialogPanelUI
{
    private const float CapacityCacheSeconds = 2;
    private const int Tiers = 3;

    private static readonly Color ExpTint = new(0.27f, 0.46f, 0.66f, 1);

    private enum StatusLevel
    {
        Ok,
        Warn,
        Bad,
    }

    /// <summary>The list beside the card; without offers the explanation takes its room too.</summary>
    public Node offersRoot = null!;
    public RowList<ContractOfferRowUI> rows = null!;
    public Label listHintText = null!;

    public Node detailRoot = null!;
    public ContractPictureUI detailPicture = null!;
    public Image detailTagChip = null!;
    public Label detailTagText = null!;
    public Label detailTitleText = null!;
    public Label detailDescText = null!;
    public ContractRequirementRowUI[] requirementTiles = null!;
    public ContractChipUI[] rewardChips = null!;
    public Image statusBg = null!;
    public Image statusBadge = null!;
    public Image statusIcon = null!;
    public Label statusText = null!;

    private int _capacity;
    private double _capacityCountedAt;

    public ContractOfferRowUI? FindOfferRow(string? contractId) => IsOpen ? rows.FirstOrDefault(row => row.ContractId == contractId) : null;

    private static bool IsBarredByGuide(string contractId) => FtueGates.RestrictedContractId is { Length: > 0 } only && only != contractId;

    private void RefreshOffers(ContractManager contracts, ContractManager.NpcRuntime npc, bool isAt)
    {
        if (Time.RealNow - _capacityCountedAt >= CapacityCacheSeconds)
            (_capacity, _capacityCountedAt) = (MaxVehicleCapacity(), Time.RealNow);
        var selected = npc.FindOffer(FtueGates.RestrictedContractId) ?? npc.FindOffer(_selectedContractId) ?? npc.Offers[0];
        _selectedContractId = selected.contractId;
        var ordinary = npc.Offers.FindAll(static offer => !offer.isStory);
        rows.Show(
            npc.Offers,
            (row, offer) =>
            {
                var tier = offer.isStory ? 0 : ordinary.IndexOf(offer) * Tiers / ordinary.Count;
                ShowRow(row, offer, new(_selectedNpcId, Selected: offer == selected, EstimateTrips(offer, _capacity), tier));
                row.SetFtueLocked(IsBarredByGuide(offer.contractId));
            }
        );
        listHintText.ShowOrHide(
            contracts.CountLevelLockedOffers(_selectedNpcId, out var nextLevel) is > 0 and var waiting
                ? Loc.GetOr("contract3_next_card", "Новые задания с уровня {0}: ещё {1}", nextLevel, waiting)
                : null
        );
        ShowDetailCommon(contracts, selected, rows[npc.Offers.IndexOf(selected)], npc.Data);
        ShowOfferDetail(contracts, selected, isAt);
    }

    private void ShowRow(ContractOfferRowUI row, ContractData data, ContractOfferRowUI.View view)
    {
        row.Node.Name = $"Offer_{rows.Count - 1}";
        row.Bind(OnRowSelected);
        row.Show(data, view);
    }

    private void OnRowSelected(string contractId)
    {
        if (_state != BoardState.Offers || contractId == _selectedContractId)
            return;
        _selectedContractId = contractId;
        message.Hide();
        RefreshAll();
    }

    private void ShowDetailCommon(ContractManager contracts, ContractData data, ContractOfferRowUI row, ContractNPCData customer)
    {
        detailPicture.Show(data);
        (detailTagChip.Color, detailTagText.Text) = (row.TagColor, row.TagText);
        detailTitleText.Text = data.LocalizedTitle;
        detailDescText.Text = data.LocalizedDescription is { Length: > 0 } description ? description : customer.IntroText;
        trackButton.Node.IsActive = abandonButton.Node.IsActive = _state == BoardState.Active;
        ShowRewards(data, contracts.GetRewardMoney(data));
    }

    private void ShowOfferDetail(ContractManager contracts, ContractData data, bool isAt)
    {
        var wanted = Array.FindAll(data.requirements, static r => r.amount > 0);
        foreach (var (tile, (type, amount)) in requirementTiles.Zip(wanted))
            tile.ShowOffer(type, amount, Available(_selectedNpcId, type), IsLockedResource(type));
        HideTilesFrom(wanted.Length);
        ShowOfferStatus(contracts, data, isAt);
        if (!contracts.HasFreeSlot)
        {
            var (running, slots) = (contracts.ActiveContracts.Count, contracts.MaxActiveContracts);
            SetAction(ActionMode.NoSlot, Loc.GetOr("contract3_btn_no_slot", "Нет места {0}/{1}", running, slots));
        }
        else if (isAt)
            SetAction(ActionMode.Accept, Loc.GetOr("contracts_accept", "Принять"));
        else if (contracts.CanAcceptRemotely(_selectedNpcId))
            SetAction(ActionMode.AcceptPhone, Loc.GetOr("contract3_btn_accept_phone", "Принять по телефону"));
        else
            SetAction(ActionMode.GoToNpc, LabelOf(GoTarget.Npc));
    }

    private void HideTilesFrom(int index)
    {
        foreach (var tile in requirementTiles.Skip(index))
            tile.Hide();
    }

    private void ShowRewards(ContractData data, int money)
    {
        var used = 0;
        Next(money)?.Show(Icons.Get("money"), $"{money:N0}", Loc.GetOr("mission_reward_cap_money", "Деньги"));
        Next(data.rewardOrders)?.Show(Icons.Get("order"), $"{data.rewardOrders}", Loc.GetOr("mission_reward_cap_orders", "Ордера"));
        Next(data.rewardGems)?.Show(Icons.Get("ingot"), $"{data.rewardGems}", Loc.GetOr("mission_reward_cap_gems", "Слитки"));
        foreach (var (type, amount) in data.rewardResources)
            Next(amount)?.Show(type, amount, ResourceName(type), Theme.Ink2);
        Next(data.rewardExp)?.Show(Icons.Get("star"), $"{data.rewardExp}", Loc.GetOr("mission_reward_cap_exp", "Опыт"), ExpTint);
        foreach (var chip in rewardChips.Skip(used))
            chip.Hide();

        ContractChipUI? Next(int amount) => amount > 0 ? rewardChips.ElementAtOrDefault(used++) : null;
    }

    private void ShowOfferStatus(ContractManager contracts, ContractData data, bool isAt)
    {
        var missing = BuildMissing(data, _selectedNpcId, null, out var kinds, out var first, out var isLocked);
        if (kinds == 0 && isAt && AllInNearbyCargo(contracts, data))
            SetStatus(Loc.GetOr("contract3_status_in_cargo", "Груз уже в машине — примите и сразу сдайте"), StatusLevel.Ok);
        else if (kinds == 0)
            SetStatus(Loc.GetOr("contract3_status_ready", "Всё есть — загрузите и везите"), StatusLevel.Ok);
        else if (isLocked)
            ShowNotProduced(data);
        else if (ResourceTypeUtil.IsCraftedGood(first) && FactoryReady(first) > 0)
            SetStatus(FactoryReadyText(FactoryReady(first)));
        else if (kinds == 1)
            SetStatus(Loc.GetOr("contract3_status_missing_one", "Не хватает: {0} — {1}", missing, SourceHint(first)));
        else
            SetStatus(Loc.GetOr("contract3_status_missing", "Не хватает: {0}", missing));
    }

    /// <summary>Names the good that is locked, which needn't be the first that is missing.</summary>
    private void ShowNotProduced(ContractData data)
    {
        var type = Array.Find(data.requirements, static r => IsLockedResource(r.resourceType)).resourceType;
        SetStatus(
            Loc.GetOr("contract3_status_locked", "{0} пока не производится: {1}", ResourceName(type), SourceHint(type)),
            StatusLevel.Bad
        );
    }

    private bool AllInNearbyCargo(ContractManager contracts, ContractData data) =>
        data.requirements.Length > 0 && data.requirements.All(r => contracts.CountNearbyUnits(_selectedNpcId, r.resourceType) >= r.amount);

    private void SetStatus(string text, StatusLevel level = StatusLevel.Warn)
    {
        var (color, ground, icon) = level switch
        {
            StatusLevel.Ok => (Theme.InkGood, new Color(0.42f, 0.6f, 0.31f, 0.16f), Icons.Get("check")),
            StatusLevel.Warn => (Theme.InkWarning, new Color(0.95f, 0.65f, 0.2f, 0.18f), Icons.Get("info")),
            _ => (Theme.InkBad, Theme.InkBad.WithAlpha(0.14f), Icons.Get("lock")),
        };
        statusText.Show(text, color);
        statusBadge.Color = color;
        statusBg.Color = ground;
        statusIcon.Sprite = icon;
    }
}
