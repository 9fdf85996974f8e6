namespace Quarnby;

// The currency for work that others do. Like the wallet it never saves by itself.
public sealed partial class ContractManager
{
    public int Orders { get; private set; }

    /// <summary>Also once after every load.</summary>
    public Signal<int> OnOrdersChanged { get; } = new();

    public bool HasOrders(int amount) => Orders >= amount;

    public void AddOrders(int amount)
    {
        if (amount < 1)
            return;
        Orders = (int)Math.Min((long)Orders + amount, int.MaxValue);
        OnOrdersChanged.Raise(Orders);
    }

    /// <summary>False, and nothing changes, when they are short. Nothing to pay is always paid.</summary>
    public bool TrySpendOrders(int amount)
    {
        if (amount < 1)
            return true;
        if (Orders < amount)
            return false;
        Orders -= amount;
        DoublePress.Paid();
        OnOrdersChanged.Raise(Orders);
        return true;
    }
}
