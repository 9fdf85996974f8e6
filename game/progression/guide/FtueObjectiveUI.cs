namespace Quarnby;

[Pending]
public sealed class FtueObjectiveUI : Manager<FtueObjectiveUI>
{
    public void Hide() { }
}
