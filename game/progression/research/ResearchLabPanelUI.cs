namespace Quarnby;

[Pending]
public sealed class ResearchLabPanelUI : Manager<ResearchLabPanelUI>
{
    public void OpenAtResource(ResourceType product) { }

    public void Open() { }
}
