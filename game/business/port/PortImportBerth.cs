namespace Quarnby;

[Pending]
public sealed class PortImportBerth : Manager<PortImportBerth>
{
    public Node MarkerTarget => Node;
}
