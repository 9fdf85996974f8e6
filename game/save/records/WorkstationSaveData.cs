namespace Quarnby;

[Pending]
public sealed class WorkstationSaveData : KeptRecord
{
    public string? workstationId;
}
