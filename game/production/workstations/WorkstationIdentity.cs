namespace Quarnby;

/// <summary>The key of a machine's record in the save. Every machine needs its own.</summary>
public sealed class WorkstationIdentity : Component
{
    public const string DefaultId = "workstation_sawmill_main";

    public string workstationId = DefaultId;

    public string WorkstationId => workstationId;

    public void SetWorkstationId(string newId) => workstationId = newId;
}
