using static Quarnby.ResourceType;

namespace Quarnby.Tests;

/// <summary>The manager alone, with customers of the test's own.</summary>
public sealed class ContractRuleTests : IDisposable
{
    private readonly Run _run = new(withGame: true);

    public void Dispose() => _run.Dispose();

    [Theory]
    [InlineData(1, 100, 100)]
    [InlineData(2, 15, 16)]
    [InlineData(2, 10, 10)]
    [InlineData(5, 100, 110)]
    [InlineData(25, 100, 120)]
    public void Trust_is_counted_from_the_finished_contracts_and_raises_the_pay(int finished, int money, int paid)
    {
        var offer = Offer("a", money);
        var contracts = Manager(Customer("x", offer));
        contracts.LoadFromSave(new() { completedContractIds = [.. Enumerable.Repeat("a", finished), "gone"] });
        Assert.Equal(paid, contracts.GetRewardMoney(offer));
    }

    [Fact]
    public void Regular_offers_come_in_turn_and_a_customer_rests_after_a_contract()
    {
        var contracts = Manager(Customer("x", [.. Enumerable.Range(0, 10).Select(static i => Offer($"{i}", 100 + i))]));
        Assert.Equal("012345", Listed(contracts));
        var record = contracts.GetSaveData();
        (record.npcStates[0].activeContractId, record.npcStates[0].deliveredUnits) = ("3", [99]);
        contracts.LoadFromSave(record);
        Run.Frames(40);
        Assert.Equal("", Listed(contracts));
        Assert.InRange(contracts.Npcs[0].CooldownRemainingSeconds, 7190, 7200);
        for (var video = 0; video < 4; video++)
            Assert.True(contracts.ApplyCooldownAdSkip("x"));
        Assert.Equal("016789", Listed(contracts));
    }

    [Fact]
    public void A_story_pushes_out_the_dearest_offer_but_never_the_plain_crude()
    {
        ContractData[] wood = [.. "abcde".Select(static id => Offer($"{id}", 100, Wood))];
        var story = Offer("S", 900);
        story.isStory = true;
        var contracts = Manager(Customer("x", [.. wood, Offer("o", 500), story]));
        contracts.LoadFromSave(
            new()
            {
                npcStates =
                [
                    new()
                    {
                        npcId = "x",
                        unlocked = true,
                        currentOfferIds = ["o", "a", "b", "c", "d", "e", "gone"],
                    },
                ],
            }
        );
        Assert.Equal("Sabcdo", Listed(contracts));
    }

    [Fact]
    public void Accepting_needs_an_offer_a_slot_and_by_phone_trust()
    {
        var contracts = Manager([.. "wxyz".Select(static id => Customer($"{id}", Offer($"{id}1", 10)))]);
        Assert.False(contracts.TryAcceptOffer("w", "x1", out _));
        Assert.False(contracts.TryAcceptOffer("w", "w1", remote: true, out _));
        Assert.All("wxy", id => Assert.True(contracts.TryAcceptOffer($"{id}", out _)));
        Assert.False(contracts.TryAcceptOffer("z", out var error));
        Assert.Equal(contracts.NoSlotText(), error);

        Assert.True(contracts.AbandonContract(contracts.GetTrackedContract()));
        Assert.Equal(("", true), (contracts.TrackedContractId, contracts.GetNpc("y")!.HasOffer));
        Assert.True(contracts.TryAcceptOffer("z", out _));
    }

    [Fact]
    public void Orders_go_neither_below_nothing_nor_over_the_top()
    {
        var contracts = Manager();
        contracts.LoadFromSave(new() { orders = -5 });
        List<int> heard = [];
        contracts.OnOrdersChanged.Join(heard.Add);
        contracts.AddOrders(-5);
        contracts.AddOrders(9);
        Assert.Equal((true, false, true), (contracts.TrySpendOrders(0), contracts.TrySpendOrders(10), contracts.TrySpendOrders(8)));
        contracts.AddOrders(int.MaxValue);
        Assert.Equal([9, 1, int.MaxValue], heard);
    }

    [Fact]
    public void Deliveries_fill_the_requirements_in_order_and_no_further()
    {
        var contract = new ContractRuntime(new() { requirements = [new(Oil, 3), new(Wood, 1), new(Oil, 4)] }, ContractStatus.Active);
        Assert.Equal((5, 2), (contract.AddDelivered(Oil, 5), contract.AddDelivered(Oil, 5)));
        Assert.Equal([3, 0, 4], contract.BuildDeliveredSave());
        Assert.False(contract.Claim());
        contract.RestoreDelivered([-1, 9, 2, 7]);
        Assert.Equal([0, 1, 2], contract.BuildDeliveredSave());
    }

    private static ContractData Offer(string id, int money, ResourceType good = Oil) =>
        new()
        {
            contractId = id,
            rewardMoney = money,
            requirements = [new(good, 4)],
        };

    private static ContractNPCData Customer(string id, params ContractData[] pool)
    {
        Array.ForEach(pool, contract => contract.npcId = id);
        return new() { npcId = id, contracts = pool };
    }

    private static ContractManager Manager(params ContractNPCData[] customers)
    {
        var contracts = Scenes.Kept.Add("Contracts").Add<ContractManager>(manager => manager.npcCatalog = customers);
        Run.Frames(1);
        return contracts;
    }

    private static string Listed(ContractManager contracts) =>
        string.Concat(contracts.Npcs[0].Offers.Select(static offer => offer.contractId));
}
