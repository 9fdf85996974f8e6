namespace Quarnby;

[Pending]
public sealed class ResearchLabPanelUI : Manager<ResearchLabPanelUI>
{
    public bool IsOpen => false;

    public void OpenAtBranch(ProfessionType profession) { }

    public void OpenAtResource(ResourceType product) { }

    public void Open() { }
}
