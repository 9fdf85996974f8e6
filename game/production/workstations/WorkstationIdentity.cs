namespace Quarnby;

[Pending]
public sealed class WorkstationIdentity : Component
{
    public string workstationId = "";
}
