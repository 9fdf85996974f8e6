namespace Quarnby;

/// <summary>A canister of fuel for vehicles and rigs.</summary>
public sealed class FuelCanister : Haulable
{
    /// <summary>Litres.</summary>
    public float fuelAmount = 20;

    public float FuelAmount => fuelAmount;

    protected override void Created()
    {
        if (Get<Body>() is null && Node.GetInChildren<Body>(evenInactive: true) is not null)
            Log.Warning(
                $"[FuelCanister] '{Node.Name}': Физическое тело стоит на ДОЧЕРНЕМ объекте — перенеси его на корень префаба, иначе модель будет отставать от рук/слотов.",
                this
            );
    }
}
