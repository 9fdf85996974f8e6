namespace Quarnby;

public static class NewsColorPalette
{
    public static Color GetCategoryColor(NewsCategory category) =>
        category switch
        {
            NewsCategory.Self => new(0.36f, 0.78f, 0.42f),
            NewsCategory.Market => new(1, 0.78f, 0.2f),
            NewsCategory.Rival => new(0.93f, 0.36f, 0.36f),
            NewsCategory.World => new(0.36f, 0.68f, 1),
            NewsCategory.Crisis => new(1, 0.3f, 0.25f),
            NewsCategory.Mission => new(0.74f, 0.5f, 1),
            _ => new(0.85f, 0.85f, 0.85f),
        };
}
