namespace Quarnby;

[Pending]
public sealed class CompanyData
{
    public string companyName = "";
    public int logoIndex;
    public bool isRegistered;
}
