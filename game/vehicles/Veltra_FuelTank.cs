/*
 * A tank component that reports zero litres whatever amount is set.
 */
namespace Quarnby;

[Pending]
public sealed class Veltra_FuelTank : Component
{
    public float CurrentFuelLiters => 0;
    public void SetFuelLiters(float liters) { }
}
