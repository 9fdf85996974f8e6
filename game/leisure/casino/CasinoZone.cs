namespace Quarnby;

[Pending]
public sealed class CasinoZone : Component
{
    public string CasinoId => "c1";
    public string InteriorScene => "";
    public Node ExitSpawn => Node;
}
