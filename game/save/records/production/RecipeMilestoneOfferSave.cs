namespace Quarnby;

/// <summary>A choice of recipes that an old save had earned and not yet made.</summary>
public sealed class RecipeMilestoneOfferSave
{
    public ProfessionType profession;
    public int level;
    public List<string> offerIds = [];
}
