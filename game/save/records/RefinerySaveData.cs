namespace Quarnby;

[Pending]
public sealed class RefinerySaveData : KeptRecord
{
    public string? refineryId;
}
