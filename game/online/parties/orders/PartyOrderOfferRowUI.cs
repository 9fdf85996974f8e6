namespace Quarnby;

/// <summary>One of a party customer's offers.</summary>
public sealed class PartyOrderOfferRowUI : Widget
{
    public Label titleText = null!;
    public Label requirementsText = null!;
    public Label rewardText = null!;
    public Button takeButton = null!;
    public Label takeLabel = null!;
    public Image? picture;

    /// <summary>Says which level the leader lacks.</summary>
    public Label? levelText;

    private Action<PartyOrderOfferRowUI>? _take;

    public ContractData? Contract { get; private set; }

    protected override void Prepare() => Listen(takeButton.Clicked, () => _take?.Invoke(this));

    public void Show(ContractData contract, bool isLeader, bool canTake, Action<PartyOrderOfferRowUI> take)
    {
        (Contract, _take) = (contract, take);
        titleText.Text = contract.LocalizedTitle;
        picture?.ShowOrHide(contract.picture?.Invoke());
        requirementsText.Text = Loc.Join(
            " · ",
            contract.requirements.Select(static good => Loc.Line($"{ResourceWarehouse.NameOf(good.resourceType)}\u00A0×{good.amount}"))
        );
        var pool = PartyOrderManager.PoolOf(contract);
        rewardText.Text = Loc.GetOr(
            "party_order_reward_line",
            "Пул: ${0:N0} · {1} орд. · {2} XP · ×{3} за артель",
            pool.money,
            pool.orders,
            pool.exp,
            PartyOrderManager.RewardMult.ToString("0.0")
        );
        var lacksLevel = isLeader && PartyOrderNPC.PlayerLevel < contract.minPlayerLevel;
        levelText?.ShowOrHide(lacksLevel ? Loc.GetOr("party_order_level", "Нужен уровень {0}", contract.minPlayerLevel) : null);
        takeLabel.Text = isLeader ? Loc.GetOr("party_order_take", "Взять артелью") : Loc.GetOr("party_order_wait_leader", "ждём лидера");
        takeButton.IsInteractable = canTake;
    }
}
