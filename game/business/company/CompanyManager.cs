namespace Quarnby;

[Pending]
public sealed class CompanyManager : Manager<CompanyManager>
{
    public void AddAssetValue(long value) { }

    /// <summary>One more that the company owns.</summary>
    public void AddRig() { }
}
