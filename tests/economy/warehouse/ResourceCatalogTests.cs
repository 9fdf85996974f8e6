namespace Quarnby.Tests;

public class ResourceCatalogTests
{
    [Fact]
    public void Every_resource_has_one_entry_with_a_name_and_sensible_prices()
    {
        using var run = new Run(withGame: true);
        run.Scene.Add("texts").Add<LocalizationManager>();
        var catalog = Resources.Load<List<ResourceData>>("ResourceCatalog")!;
        Assert.Equal(ResourceCategoryUtil.AllTypes, catalog.Select(static d => d.resourceType));
        Assert.All(
            catalog,
            static data =>
            {
                Assert.True(Loc.Has(data.displayName), data.displayName);
                Assert.True(data.minPrice <= data.basePrice && data.basePrice <= data.maxPrice);
            }
        );
    }

    [Theory]
    [InlineData(ResourceType.Log, ResourceCategory.Raw)]
    [InlineData(ResourceType.Wood, ResourceCategory.Materials)]
    [InlineData(ResourceType.Lubricants, ResourceCategory.Fuel)]
    [InlineData(ResourceType.Grain, ResourceCategory.Hidden)]
    [InlineData(ResourceType.GoldOre, ResourceCategory.Hidden)]
    [InlineData(ResourceType.Plastic, ResourceCategory.Goods)]
    [InlineData(ResourceType.TurboPump, ResourceCategory.Goods)]
    public void Goods_are_shown_in_their_category(ResourceType type, ResourceCategory expected) =>
        Assert.Equal(expected, ResourceCategoryUtil.GetCategory(type));
}
