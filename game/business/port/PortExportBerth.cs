namespace Quarnby;

[Pending]
public sealed class PortExportBerth : Manager<PortExportBerth>
{
    public Node MarkerTarget => Node;
}
