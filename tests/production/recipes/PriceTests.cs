using Quarnby.Content;

namespace Quarnby.Tests;

/// <summary>No chain of buying, making and selling yields money from nothing. Whoever changes a price or a recipe meets these.</summary>
public sealed class PriceTests : IDisposable
{
    /// <summary>Buying on the market takes an order for so much money, and at least one for two units.</summary>
    private const float MoneyPerOrder = 350;
    private const float ExportMarkup = 1.15f;
    private const float StationPrice = 2000;

    private static readonly BuildingType[] Belts = [BuildingType.Sawmill, BuildingType.StoneCrusher, BuildingType.Smelter];

    private readonly Run _run = new(withGame: true);
    private readonly Dictionary<ResourceType, ResourceData> _prices = ResourceCatalog.Load().ToDictionary(static data => data.resourceType);

    private static WorkstationRecipe[] Factory => Resources.Load<WorkstationRecipe[]>(WorkstationRecipe.FactoryRecipes)!;
    private static IEnumerable<WorkstationRecipe> All => [.. Factory, .. Belts.Select(Machines.RecipeOf)];
    private static IEnumerable<WorkstationRecipe> Making => All.Where(static recipe => !recipe.IsItemOutput);

    public void Dispose() => _run.Dispose();

    [Fact]
    public void No_recipe_leads_back_to_its_own_input()
    {
        foreach (var recipe in Making)
            Walk(recipe.outputResource, []);

        static void Walk(ResourceType type, ResourceType[] above)
        {
            Assert.DoesNotContain(type, above);
            foreach (var (input, _) in Making.Where(recipe => recipe.outputResource == type).SelectMany(static recipe => recipe.InputLines))
                Walk(input, [.. above, type]);
        }
    }

    [Fact]
    public void Every_step_pays()
    {
        foreach (var recipe in Making)
        {
            var paid = recipe.InputLines.Sum(input => _prices[input.Resource].basePrice * input.Amount);
            Assert.True(_prices[recipe.outputResource].basePrice * recipe.outputAmount >= 1.12f * paid, recipe.recipeId);
        }
    }

    [Fact]
    public void What_is_bought_at_its_lowest_and_sold_at_a_fixed_price_earns_less_than_its_orders_are_worth()
    {
        foreach (var data in _prices.Values.Where(static data => data.canBeSold && data.resourceType != ResourceType.Oil))
        {
            if (Buying(data.resourceType) is not var (money, orders))
                continue;
            var sold = data.resourceType == ResourceType.Gasoline ? StationPrice : data.basePrice * ExportMarkup;
            Assert.True((sold - money) / orders <= GameBalanceConfig.Instance.contractOrderRate, data.displayName);
        }
    }

    [Fact]
    public void No_contract_gives_back_the_orders_that_buying_its_goods_takes()
    {
        foreach (var contract in ContractCatalog.Make().SelectMany(static customer => customer.contracts))
        {
            // What has to be harvested can't be bought for any number of orders.
            var orders = contract.requirements.Sum(good => good.amount * (Buying(good.resourceType)?.Orders ?? float.PositiveInfinity));
            Assert.True(contract.rewardOrders < orders, contract.contractId);
        }
    }

    [Fact]
    public void Everything_has_a_source_and_a_use()
    {
        foreach (
            var (type, data) in _prices.Where(static price =>
                !ResourceTypeUtil.IsCityGood(price.Key) && !ResourceTypeUtil.IsRemoved(price.Key)
            )
        )
        {
            var isHarvested = type is ResourceType.Log or ResourceType.Boulder or ResourceType.Ore;
            Assert.True(
                data.canBeBought || isHarvested || Making.Any(recipe => recipe.outputResource == type),
                $"{type} has no source: no recipe makes it"
            );
            Assert.True(data.canBeSold || All.Any(recipe => recipe.AcceptsInput(type)), $"{type} has no use");
            Assert.False(RecipeCatalog.IsPart(type) && data.canBeSold, $"{type} never leaves the factory");
            Assert.Equal(1, CargoPackCatalog.Instance.UnitsPerPack(type));
        }
    }

    /// <summary>What one unit takes at the least; none if something in it has to be harvested.</summary>
    private (float Money, float Orders)? Buying(ResourceType type)
    {
        if (_prices[type] is { canBeBought: true } data)
            return (data.minPrice, MathF.Max(0.5f, data.minPrice / MoneyPerOrder));
        if (Making.FirstOrDefault(recipe => recipe.outputResource == type) is not { } recipe)
            return null;
        var (money, orders) = (0f, 0f);
        foreach (var (input, amount) in recipe.InputLines)
        {
            if (Buying(input) is not { } one)
                return null;
            (money, orders) = (money + (one.Money * amount), orders + (one.Orders * amount));
        }
        return (money / recipe.outputAmount, orders / recipe.outputAmount);
    }
}
