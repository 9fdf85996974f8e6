/*
 * Accepts requests to open the lab; the calls do nothing, and IsOpen is always false.
 */
namespace Quarnby;

[Pending]
public sealed class ResearchLabPanelUI : Manager<ResearchLabPanelUI>
{
    public void OpenAtRecipe(string recipeId) { }

    public void OpenAt(string unlockId) { }

    public bool IsOpen => false;

    public void OpenAtBranch(ProfessionType profession) { }

    public void OpenAtResource(ResourceType product) { }

    public void Open() { }
}
