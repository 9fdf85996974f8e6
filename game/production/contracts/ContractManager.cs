namespace Quarnby;

[Pending]
public sealed class ContractManager : Manager<ContractManager>, ISaved<ContractsSaveData>
{
    public int CompletedContractsCount => 0;

    public IReadOnlyList<ContractRuntime> ActiveContracts => [];

    public int Orders => 0;
    public event Action<int>? OnOrdersChanged
    {
        add { }
        remove { }
    }

    public event Action<ContractRuntime>? OnContractClaimed
    {
        add { }
        remove { }
    }

    public bool HasOrders(int amount) => Orders >= amount;

    public void AddOrders(int amount) { }

    public bool TrySpendOrders(int amount) => HasOrders(amount);

    public void LoadFromSave(ContractsSaveData? record) { }

    public ContractsSaveData GetSaveData() => new();
}
