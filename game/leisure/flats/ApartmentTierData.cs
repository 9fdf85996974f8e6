namespace Quarnby;

[Pending]
public sealed class ApartmentTierData
{
    public string tierId = "";
    public string interiorScene = "";
}
