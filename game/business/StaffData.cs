namespace Quarnby;

[Pending]
public sealed class StaffData
{
    public string staffName = "";
}
