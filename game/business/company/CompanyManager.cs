namespace Quarnby;

[Pending]
public sealed class CompanyManager : Manager<CompanyManager>
{
    public CompanyData? Data => null;

    public event Action<CompanyData>? OnCompanyRegistered
    {
        add { }
        remove { }
    }

    public void AddAssetValue(long value) { }

    /// <summary>One more that the company owns.</summary>
    public void AddRig() { }

    public void LoadFromSave(string? name, int logoIndex) { }
}
