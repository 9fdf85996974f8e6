namespace Quarnby;

/// <summary>Knows the exhaust pipes of a vehicle.</summary>
public sealed class Veltra_Exhausts : Veltra_Component
{
    public Veltra_Exhaust[] Exhaust { get; private set; } = [];

    protected override void Created()
    {
        base.Created();
        Exhaust = [.. CarController?.Node.GetAllInChildren<Veltra_Exhaust>(evenInactive: true) ?? []];
    }
}
