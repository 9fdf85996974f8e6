namespace Quarnby.Tests;

public class ResourceCatalogTests
{
    [Fact]
    public void Every_resource_has_one_entry_with_a_name_and_sensible_prices()
    {
        using var run = new Run(withGame: true);
        run.Scene.Add("texts").Add<LocalizationManager>();
        var catalog = Resources.Load<List<ResourceData>>("ResourceCatalog")!.ToLookup(static data => data.resourceType);
        Findings.None(
            ResourceCategoryUtil.AllTypes.SelectMany(type => FaultsOf(type, [.. catalog[type]])),
            "content/README.md tells what a good needs."
        );
    }

    private static IEnumerable<string> FaultsOf(ResourceType type, ResourceData[] lines)
    {
        if (lines.Length != 1)
            yield return $"{type} has {lines.Length} lines in economy/warehouse/resources.json";
        foreach (var line in lines)
        {
            if (!Loc.Has(line.displayName))
                yield return $"{type} has no text \"{line.displayName}\"";
            if (line.minPrice > line.basePrice || line.basePrice > line.maxPrice)
                yield return $"{type} has a basePrice outside of minPrice and maxPrice";
            if (type == ResourceType.Oil && line.basePrice != GameBalanceConfig.Instance.oilBasePricePerUnit)
                yield return "crude has another basePrice than oilBasePricePerUnit, so the market calls its usual price unusual";
        }
    }

    [Theory]
    [InlineData(ResourceType.Log, ResourceCategory.Raw)]
    [InlineData(ResourceType.Wood, ResourceCategory.Materials)]
    [InlineData(ResourceType.Lubricants, ResourceCategory.Fuel)]
    [InlineData(ResourceType.Grain, ResourceCategory.Hidden)]
    [InlineData(ResourceType.GoldOre, ResourceCategory.Hidden)]
    [InlineData(ResourceType.Plastic, ResourceCategory.Goods)]
    [InlineData(ResourceType.TurboPump, ResourceCategory.Goods)]
    public void Goods_are_shown_in_their_category(ResourceType type, ResourceCategory expected)
    {
        using var run = new Run(withGame: true);
        Assert.Equal(expected, ResourceCategoryUtil.GetCategory(type));
    }
}
