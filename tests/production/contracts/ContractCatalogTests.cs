using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class ContractCatalogTests
{
    [Fact]
    public void Every_list_has_something_that_can_be_done_and_asks_for_what_can_be_brought()
    {
        using var run = new Run(withGame: true);
        GameBalanceConfig.Instance.contractOilValuePerBarrel = 720;
        var customers = ContractCatalog.Make();
        var all = customers.SelectMany(static npc => npc.contracts).ToList();
        Assert.Distinct(all.Select(static contract => contract.contractId));
        foreach (var npc in customers)
        {
            var regular = Array.FindAll(npc.contracts, ContractManager.IsRegularOffer);
            Assert.All(
                [regular[0], regular[4]],
                plain => Assert.True(ContractManager.IsOilOnly(plain) && plain.minPlayerLevel == npc.minPlayerLevel)
            );
        }
        Assert.All(
            customers[..3],
            static npc => Assert.True(ContractManager.IsOilOnly(npc.contracts[0]) && npc.contracts[0].TotalRequiredUnits <= 8)
        );
        foreach (var contract in all)
        {
            Assert.InRange(contract.requirements.Length, 1, 3);
            Assert.Distinct(contract.requirements.Concat(contract.rewardResources).Select(static good => good.resourceType));
            Assert.DoesNotContain(
                contract.requirements,
                static good => ResourceTypeUtil.IsCityGood(good.resourceType) || RecipeCatalog.IsPart(good.resourceType)
            );
        }
        var eightBarrels = all.Single(static contract => contract.contractId == "npz_buyer_05");
        Assert.Equal(
            (4030, 5, 58, 15),
            (eightBarrels.rewardMoney, eightBarrels.rewardOrders, eightBarrels.rewardExp, (int)eightBarrels.cooldownRealMinutes)
        );
    }

    [Fact]
    public void Every_amount_is_a_number_of_whole_packs_for_a_customer_takes_no_others()
    {
        using var stage = Stage.NewGame();
        Assert.Empty(
            from contract in ContractCatalog.Make().SelectMany(static npc => npc.contracts)
            from good in contract.requirements
            let pack = MiniFactoryController.UnitsPerPack(good.resourceType)
            where good.amount % pack != 0
            select $"{contract.contractId}: {good.amount} {good.resourceType} in packs of {pack}"
        );
    }

    [Fact]
    public void Customers_have_faces_and_all_their_words_in_every_language()
    {
        using var stage = Stage.NewGame();
        var customers = ContractPlay.Contracts.npcCatalog;
        var contracts = customers.SelectMany(static npc => npc.contracts).ToList();
        string[] keys =
        [
            .. customers.SelectMany(static npc => ((string[])["name", "role", "intro"]).Select(part => $"npc_{npc.npcId}_{part}")),
            .. contracts.Select(static contract => $"contract_{contract.contractId}_title"),
            .. contracts.Where(static contract => contract.isStory).Select(static contract => $"contract_{contract.contractId}_desc"),
        ];
        foreach (var language in "ru en ar de es fr id it ja kk ko pl pt tr".Split(' '))
        {
            LocalizationManager.Instance!.SetLanguage(language);
            Assert.All(keys, static key => Assert.True(Loc.Has(key), key));
        }
        var faces = Haunts.All.Where(static haunt => haunt.Look.Body.StartsWith("customer_", StringComparison.Ordinal)).ToList();
        Assert.Equal(customers.Length, faces.Count);
        Assert.All(faces, static haunt => Assert.NotEmpty(FigureKinds.Human.ModelOf(haunt.Look).Levels));
    }
}
