namespace Quarnby;

[Pending]
public sealed class MotelZone : Manager<MotelZone>
{
    public string MotelId => "m1";
    public string InteriorScene => "MotelRoom";

    public Node ExitPointFor(int room) => Node;
}
