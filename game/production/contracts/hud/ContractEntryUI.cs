namespace Quarnby;

/// <summary>A running contract in the plain list.</summary>
public sealed class ContractEntryUI : Widget
{
    public Label titleText = null!;
    public Label descriptionText = null!;
    public Label rewardText = null!;
    public Label progressText = null!;
    public Image progressBar = null!;
    public Button trackButton = null!;
    public Label trackLabel = null!;
    public Button abandonButton = null!;
    public Label abandonLabel = null!;

    private readonly SecondTap _abandon = new();
    private ContractManager _contracts = null!;
    private ContractRuntime _contract = null!;

    protected override void Prepare()
    {
        Listen(trackButton.Clicked, () => ContractBoardUtil.ToggleTracking(_contracts, _contract));
        Listen(abandonButton.Clicked, OnAbandonClicked);
    }

    protected override void Frame()
    {
        if (_abandon.Lapses())
            ShowAbandonLabel();
    }

    public void Setup(ContractManager contracts, ContractRuntime contract)
    {
        (_contracts, _contract) = (contracts, contract);
        _abandon.Disarm();
        titleText.Text = contract.Data.LocalizedTitle;
        descriptionText.Text = ContractLines.TurnInAt(contract);
        rewardText.Text = ContractLines.Pay(contract.Data) + ContractLines.Gifts(contract.Data);
        trackLabel.Text =
            contracts.TrackedContractId == contract.ContractId
                ? Loc.GetOr("contract_untrack", "Не показывать")
                : Loc.GetOr("contract_track", "Показать");
        ShowAbandonLabel();
        RefreshProgress();
    }

    private void RefreshProgress()
    {
        (progressBar.FillAmount, progressBar.Color) = (_contract.Progress01, ContractLines.ColorOf(_contract));
        var mark = _contract.Status == ContractStatus.Completed ? "  " + Loc.GetOr("contract_ready_mark", "✓ Готово") : "";
        progressText.Text = ContractLines.Progress(_contract) + mark;
    }

    private void OnAbandonClicked()
    {
        if (_abandon.Tap())
            ContractBoardUtil.Abandon(_contracts, _contract);
        ShowAbandonLabel();
    }

    private void ShowAbandonLabel() =>
        abandonLabel.Text = _abandon.IsArmed
            ? Loc.GetOr("contract_abandon_confirm", "Точно?")
            : Loc.GetOr("contract_abandon", "Отказаться");
}
