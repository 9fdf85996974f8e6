namespace Quarnby;

[Pending]
public sealed class ResearchUnlock
{
    public string unlockId = "";
}
