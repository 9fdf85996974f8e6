using Quarnby.Staging;
using static Quarnby.ResourceType;

namespace Quarnby.Tests;

public class RecipeTests
{
    [Fact]
    public void The_catalog_knows_parts_and_producers_and_takes_no_item_for_crude()
    {
        Assert.Equal([Plastic, Nails], new[] { Plastic, Nails, Steel, TurboPump, Wood, (ResourceType)(-1) }.Where(RecipeCatalog.IsPart));
        Assert.Null(RecipeCatalog.FindProducer(Oil));
        Assert.Equal("plastic", RecipeCatalog.FindProducer(Plastic)!.id);
        Assert.False(RecipeCatalog.IsBookRecipe("plastic"));
    }

    [Fact]
    public void A_list_of_inputs_replaces_the_single_one_and_its_lines_add_up()
    {
        WorkstationRecipe recipe = new() { inputs = [] };
        Assert.Equal((1, 1), (recipe.RequiredAmount(ResourceType.Log), recipe.TotalInputPacks));

        recipe.inputs = [null, new(Stone, 2), new(Stone, -3)];

        Assert.Equal((0, 3, 3), (recipe.RequiredAmount(ResourceType.Log), recipe.RequiredAmount(Stone), recipe.TotalInputPacks));
        Assert.Equal([(ResourceType.Log, 1), (Stone, 2), (Stone, 1)], recipe.InputLines);
    }

    [Fact]
    public void Every_recipe_of_the_factory_has_a_picture_and_a_formula()
    {
        using var stage = Stage.NewGame();
        var recipes = Resources.Load<WorkstationRecipe[]>(WorkstationRecipe.FactoryRecipes)!;

        Assert.Distinct(recipes.Select(static recipe => recipe.recipeId));
        Assert.All(RecipeCatalog.Recipes, def => Assert.Contains(recipes, recipe => recipe.bookRecipeId == def.id));
        Assert.All(recipes, static recipe => Assert.NotNull(RecipeIcons.For(recipe)));
        Assert.All(RecipeCatalog.Recipes, static def => Assert.NotNull(RecipeIcons.For(def)));
        Assert.All(
            RecipeCatalog.Recipes.Concat(RecipeCatalog.BaseMaterials),
            static def => Assert.True(Loc.Has(def.TitleKey) && Loc.Has(def.DescKey), $"no text {def.TitleKey} or {def.DescKey}")
        );
        Assert.Equal("2 Wood + 5 Nails → 1 Crate", RecipeCatalog.FormatFormula(RecipeCatalog.Get("crate")));
        Assert.Equal("2 Metal + 1 Wood → Tools", RecipeCatalog.FormatFormula(RecipeCatalog.Get("tools")));
    }

    [Fact]
    public void Every_resource_has_a_pack_of_its_own_that_is_as_large_as_it_looks()
    {
        using var stage = Stage.NewGame();
        var packs = CargoPackCatalog.Instance.Entries.ToDictionary(static entry => entry.resourceType, static entry => entry.packPrefab!);

        Assert.Equal(Enum.GetValues<ResourceType>().Except([GoldOre]), packs.Keys.Order());
        Assert.Distinct(
            packs
                .Values.Select(static pack => pack.GetInChildren<ModelRenderer>(evenInactive: true)!)
                .Select(static look => (look.Model, look.Paint))
        );
        foreach (var (type, pack) in packs.Where(static pack => pack.Key >= Beer))
        {
            CargoPack.TryComputeLocalBounds(pack, out var bounds);
            Assert.True(
                Vector3.Distance(bounds.Size, pack.Get<BoxCollider>()!.Size) < 0.03f,
                $"{type} is {bounds.Size}, and its [PackOf] says otherwise"
            );
        }
    }

    [Fact]
    public void A_good_can_be_made_once_its_whole_chain_is_learned_and_the_profession_is_high_enough()
    {
        using var stage = Stage.NewGame();
        var book = RecipeBookManager.Instance!;
        Array.ForEach(ResearchCatalog.Unlocks, Lab.Manager.GrantUnlock);

        Assert.True(book.Grant("table", "test"));
        Assert.False(book.Grant("table", "test") || book.Grant("plastic", "test") || RecipeBookManager.CanProduceStatic(Table));
        book.Grant("nails", "test");
        Assert.True(RecipeBookManager.CanProduceStatic(Table));

        book.Grant("repair_kit", "test");
        Assert.False(RecipeBookManager.CanProduceStatic(RepairKit));
        GameBalanceConfig.Instance.recipeMasterLevel = ProfessionManager.Instance!.GetLevel(ProfessionType.Oil);
        Assert.True(RecipeBookManager.CanProduceStatic(RepairKit));
    }

    [Fact]
    public void Copies_scraps_and_offers_of_an_old_book_are_refunded_once()
    {
        using var stage = Stage.NewGame();
        var money = PlayerWallet.Instance!.Money;
        RecipeBookManager.Instance!.LoadFromSave(
            new()
            {
                learnedIds = ["nails", "nails", "plastic", "gone"],
                copyIds = ["turbo_pump", "nails"],
                copyCounts = [2, 0],
                scraps = [1, -4],
                milestoneOffers = [new() { level = 30 }],
            }
        );
        Assert.Equal(["turbo_pump"], RecipeBookManager.Instance.GetSaveData().copyIds);

        stage.Run(0.1f);
        stage.Restart();
        stage.Run(0.1f);

        Assert.Equal(money + 1_110_000, PlayerWallet.Instance!.Money);
        Assert.Equal(["nails"], RecipeBookManager.Instance!.GetSaveData().learnedIds);
    }
}
