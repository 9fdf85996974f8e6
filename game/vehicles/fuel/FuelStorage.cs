namespace Quarnby;

/// <summary>A reserve of fuel. It is not saved.</summary>
public sealed class FuelStorage : Manager<FuelStorage>
{
    public float startFuel = 50;

    public float Fuel { get; private set; }

    public Signal<float> OnFuelChanged { get; } = new();

    protected override void Created() => Set(startFuel);

    public void AddFuel(float amount)
    {
        if (amount > 0)
            Set(Fuel + amount);
    }

    /// <summary>All or nothing.</summary>
    public bool TrySpendFuel(float amount)
    {
        if (amount > Fuel)
            return false;
        if (amount > 0)
            Set(Fuel - amount);
        return true;
    }

    private void Set(float fuel)
    {
        Fuel = fuel;
        OnFuelChanged.Raise(Fuel);
    }
}
