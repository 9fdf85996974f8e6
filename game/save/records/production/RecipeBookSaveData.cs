namespace Quarnby;

public sealed class RecipeBookSaveData
{
    public List<string> learnedIds = [];

    // Of old saves, until they are refunded.
    public List<string> copyIds = [];
    public List<int> copyCounts = [];
    public int[] scraps = new int[RecipeCatalog.TierCount];
    public List<RecipeMilestoneOfferSave> milestoneOffers = [];
}
