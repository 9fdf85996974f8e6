namespace Quarnby;

[Pending]
public sealed class RefineryIdentity : Component
{
    public string refineryId = "";
}
