/*
 * Holds the company's record as plain fields, which CompanyManager fills and writes out as JSON.
 */
namespace Quarnby;

public sealed class CompanyData
{
    public const string DefaultName = "Zid Evoveze Voz";

    public string companyName = DefaultName;
    public int logoIndex;
    public bool isRegistered;
    public string registrationNumber = "";
    public string registrationDate = "";
    public long totalAssetValue;
    public int ownedRigsCount = 1;
    public int ownedVehiclesCount = 1;

    /// <summary>The four digits of a registration number.</summary>
    public static int DrawNumber() => Chance.Range(1000, 9999);

    /// <summary>
    /// The sum is taken in long, so large assets don't overflow.
    /// </summary>
    public long CalculateNetWorth(int currentCash) => totalAssetValue + currentCash;

    /// <summary>
    /// Replaces a number that is already there; callers check for an empty one first.
    /// </summary>
    public void GenerateRegistrationNumber() => registrationNumber = $"Q1-{DrawNumber()}";
}
