namespace Quarnby;

/// <summary>The way to the contracts from the HUD and the phone: the board as a journal, or a plain list where that doesn't open.</summary>
public sealed class ContractsPanelUI : WindowPanel<ContractsPanelUI>
{
    public RowList<ContractEntryUI> entries = null!;
    public Label noContractsText = null!;
    public Label ordersText = null!;

    public static bool IsBoardOpen => ContractDialogPanelUI.Instance is { IsOpen: true };
    public override bool IsOpen => base.IsOpen || IsBoardOpen;

    protected override void ListenWhileOpen(Subscriptions events)
    {
        var contracts = ContractManager.Instance;
        // It follows every acceptance, finish and abandoning.
        events.Listen(contracts?.OnAvailableContractsRefreshed, Refresh);
        events.Listen(contracts?.OnContractProgressChanged, Changed);
        events.Listen(contracts?.OnTrackedChanged, Changed);
        events.Listen(contracts?.OnOrdersChanged, ShowOrders);

        void Changed(object whatever) => Refresh();
    }

    public void Toggle()
    {
        if (IsOpen)
            Close();
        else
            Open();
    }

    public void Open()
    {
        if (ContractDialogPanelUI.TryOpenJournal(null))
            base.Close();
        else
            OpenList();
    }

    public void OpenList()
    {
        ShowWindow();
        Refresh();
    }

    public override void Close()
    {
        ContractDialogPanelUI.Instance?.Close();
        base.Close();
    }

    public void Refresh()
    {
        var contracts = ContractManager.Instance;
        ShowOrders(contracts?.Orders ?? 0);
        entries.Show(contracts?.ActiveContracts ?? [], (row, contract) => row.Setup(contracts!, contract));
        noContractsText.ShowOrHide(
            contracts is null ? Loc.GetOr("contracts_not_ready", "Система недоступна")
            : entries.Count == 0
                ? Loc.GetOr("contracts_empty_journal", "Нет активных контрактов.\nЗаказчики отмечены на карте — загляните к ним!")
            : null
        );
    }

    private void ShowOrders(int orders) => ordersText.Text = Loc.GetOr("contracts_orders_balance", "Ордера: {0}", orders);
}
