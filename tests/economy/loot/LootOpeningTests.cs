using Quarnby.Staging;
using static Quarnby.LootRarity;
using static Quarnby.Tests.LootScenes;

namespace Quarnby.Tests;

public sealed class LootOpeningTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_thousand_openings_meet_the_shares_of_the_table_and_pay_what_they_show()
    {
        const int openings = 1000;
        Loot.catalog = new() { containers = [new() { items = Port.items, legendaryPityAt = 0 }] };
        Loot.LoadFromSave(Stock(openings, openings));
        var (money, gems, earned) = (Wallet.Money, Wallet.Gems, Wallet.LifetimeEarned);
        // Five at once are too few for the guarantee of a batch.
        var drops = Enumerable.Range(0, openings / 5).SelectMany(static _ => Loot.TryOpen(Port, 5, false)!.drops).ToList();

        foreach (var rarity in LootRarityUtil.All)
            AssertShare(Loot.GetOddsPercent(Port, rarity) / 100, drops.Count(drop => drop.rarity == rarity));
        foreach (var item in Port.items)
        {
            var within = item.weight / Port.items.Where(other => other.rarity == item.rarity).Sum(static other => other.weight);
            AssertShare(Loot.GetOddsPercent(Port, item.rarity) / 100 * within, drops.Count(drop => drop.item == item));
        }
        Assert.Equal(
            (money + Sum(LootItemKind.Money), gems + Sum(LootItemKind.Gems), earned),
            (Wallet.Money, Wallet.Gems, Wallet.LifetimeEarned)
        );
        Assert.Equal((0, 0, drops.Sum(static drop => drop.scrapGained)), (Loot.Keys, Loot.GetContainerCount(Port), Loot.Scrap));
        foreach (var same in drops.Where(static drop => !drop.item!.IsStackable).GroupBy(static drop => drop.item))
            Assert.Equal(
                (true, same.Count() - 1),
                (same.First().granted, same.Count(static drop => drop is { isDuplicate: true, granted: false }))
            );

        int Sum(LootItemKind kind) => drops.Where(drop => drop.item!.kind == kind).Sum(static drop => drop.item!.amount);

        static void AssertShare(double share, int seen)
        {
            var spread = 1 + (3.5 * Math.Sqrt(openings * share * (1 - share)));
            Assert.InRange(seen, (openings * share) - spread, (openings * share) + spread);
        }
    }

    [Fact]
    public void Every_collectible_is_crafted_once_survives_a_kill_and_can_be_used()
    {
        Loot.AddScrap(Port.Collectibles.Sum(static item => Loot.GetCraftPrice(Port, item)), "test");
        var (halfSaves, scrap) = (0, Loot.Scrap);
        SaveManager.Instance!.OnBeforeSave.Join(CountIfUnpaid);
        foreach (var item in Port.Collectibles)
        {
            scrap -= Loot.GetCraftPrice(Port, item);
            Assert.True(Loot.TryCraft(Port, item), item.itemId);
            Assert.Equal((false, LootRefusal.Owned), (Loot.CanCraft(Port, item, out var reason), reason));
        }
        SaveManager.Instance.OnBeforeSave.Leave(CountIfUnpaid);
        _stage.Kill();
        _stage.Run(1);

        Assert.Equal((0, 0, 13, 13), (halfSaves, Loot.Scrap, Loot.GetCollectionProgress(Port, out var total), total));
        Assert.All(Port.Collectibles, static item => Assert.True(LootGrantService.IsOwned(item), item.itemId));
        Assert.Equal(1, TrailerManager.Instance!.OwnedCountOf("trailer_plane"));
        foreach (var id in Ids(LootItemKind.Emote))
            Assert.True(EmoteController.Instance!.TryPlay(EmoteCatalog.Instance!.GetById(id), out var why), why);
        foreach (var id in Ids(LootItemKind.Pet))
        {
            PetManager.Instance!.SetActivePet(id);
            Assert.Equal(id, PetManager.Instance.ActivePetData?.petId);
        }
        foreach (var id in Ids(LootItemKind.Skin))
            Assert.True(SkinManager.IsClassUnlocked(SkinManager.ResolveClassId(id)) && SkinManager.Equip(id), id);
        Assert.All(Ids(LootItemKind.Vehicle), static id => Assert.Equal(1, GarageManager.Instance!.CountVehiclesOfModel(id)));

        void CountIfUnpaid() => halfSaves += Loot.Scrap == scrap ? 0 : 1;

        static IEnumerable<string> Ids(LootItemKind kind) => Port.items.Where(item => item.kind == kind).Select(static item => item.refId);
    }

    [Fact]
    public void The_pickup_that_was_won_is_driven_out_of_the_garage_and_brings_no_money()
    {
        Win("vehicle_sport_pickup");
        _stage.Run(1);
        var pickup = GarageManager.Instance!.GetVehicleById("sport_pickup#1")!;

        _stage.GetIn(pickup);
        _stage.DriveTo(pickup.Position.X, 244);
        _stage.DriveTo(1388, 333);
        _stage.GetOut();

        Assert.Equal(0, GarageManager.Instance.GetSellPrice(pickup));
    }

    [Fact]
    public void The_tables_are_honest()
    {
        foreach (var container in Loot.Catalog!.containers)
        {
            Assert.Distinct(container.items.Select(static item => item.itemId));
            Assert.All(LootRarityUtil.All, r => Assert.Equal(container.GetWeightPerMille(r) > 0, container.GetItemsOfRarity(r, []) > 0));
            // Vehicles have a picture only where something draws.
            Assert.All(
                container.items,
                static item => Assert.True(item.kind == LootItemKind.Vehicle || LootGrantService.ResolveIcon(item) is not null)
            );
            Assert.All(container.items, static item => Assert.NotEqual(item.itemId, LootGrantService.ResolveName(item)));
            Assert.All(container.Collectibles, static item => Assert.False(Loot.IsItemOwned(item)));
            var gems = container
                .items.GroupBy(static item => item.rarity)
                .Sum(tier => Loot.GetOddsPercent(container, tier.Key) / 100 * tier.Sum(GemsOf) / tier.Sum(static item => item.weight));
            Assert.InRange(gems, 1, container.isFreeCrate ? 3 : container.EffectiveKeyPrice / 4);
        }

        static float GemsOf(LootItemDef item) => item.kind == LootItemKind.Gems ? item.amount * item.weight : 0;
    }

    [Theory]
    [InlineData(0, 9, "money_500000", Common, 9)]
    [InlineData(0, 10, "money_500000", Rare, 10)]
    [InlineData(58, 1, "money_500000", Common, 59)]
    [InlineData(50, 10, "money_500000", Legendary, 0)]
    [InlineData(59, 1, "money_120000", Epic, 60)]
    public void The_guarantees_raise_the_last_of_common_rolls(int since, int count, string topItem, LootRarity last, int sinceAfter)
    {
        Only("money_5000", "money_40000", topItem);
        Port.rarityWeightsPerMille = [1];
        Loot.LoadFromSave(Stock(count, count, since));
        var result = Loot.TryOpen(Port, count, false)!;
        Assert.Equal([.. Enumerable.Repeat(Common, count - 1), last], result.drops.Select(static drop => drop.rarity));
        Assert.Equal(
            (sinceAfter, last > Rare, last == Rare),
            (Loot.GetPityProgress(Port), result.pityTriggered, result.multiGuaranteeTriggered)
        );
    }

    [Fact]
    public void A_legendary_in_the_middle_of_a_batch_begins_the_count_anew()
    {
        Only("money_5000", "money_500000");
        Port.rarityWeightsPerMille = [1];
        Loot.LoadFromSave(Stock(10, 10, sinceLegendary: 55));
        Assert.Single(Loot.TryOpen(Port, 10, false)!.drops, static drop => drop.rarity == Legendary);
        Assert.Equal(5, Loot.GetPityProgress(Port));
    }

    [Fact]
    public void A_skin_that_the_store_has_sold_becomes_scrap()
    {
        var skin = Port.items.First(static item => item.kind == LootItemKind.Skin);
        IapSkinLedger.MarkOwned(skin.refId);
        Only(skin.itemId);
        Loot.LoadFromSave(Stock(1, 1));
        Assert.True(Loot.TryOpen(Port, 1, false)!.Best is { isDuplicate: true, scrapGained: > 0 });
    }

    [Theory]
    [InlineData(11, true, 420, LootRefusal.BadCount)]
    [InlineData(10, false, 420, LootRefusal.NotEnoughKeys)]
    [InlineData(10, true, 419, LootRefusal.NotEnoughGems)]
    [InlineData(10, true, 420, null)]
    public void Missing_keys_are_paid_in_gems_or_nothing_is_taken(int count, bool withGems, int gems, string? refusal)
    {
        Only("money_5000");
        Loot.LoadFromSave(Stock(containers: 12, keys: 3));
        Wallet.SetGems(gems);
        Loot.CanOpen(Port, count, withGems, out _, out _, out var reason);
        Loot.TryOpen(Port, count, withGems);
        Assert.Equal(refusal, reason);
        Assert.Equal(
            refusal is null ? (0, 0, 2, 7) : (gems, 3, 12, 0),
            (Wallet.Gems, Loot.Keys, Loot.GetContainerCount(Port), Loot.GetSaveData().keysBought)
        );
    }

    [Theory]
    [InlineData(LootItemKind.Pet)]
    [InlineData(LootItemKind.Emote)]
    [InlineData(LootItemKind.Skin)]
    [InlineData(LootItemKind.Vehicle)]
    [InlineData(LootItemKind.Money)]
    public void What_cannot_be_given_becomes_scrap(LootItemKind kind)
    {
        Only();
        Port.items =
        [
            new()
            {
                itemId = "odd",
                refId = "unknown",
                kind = kind,
                rarity = Epic,
            },
        ];
        Loot.LoadFromSave(Stock(1, 1));
        Assert.Equal(new(Port.items[0], Epic, scrapGained: 40), Loot.TryOpen(Port, 1, false)!.Best);
        Assert.Equal((40, false), (Loot.Scrap, Loot.IsItemOwned("odd")));
    }

    [Fact]
    public void No_save_holds_ten_paid_containers_of_which_only_the_first_is_handed_over()
    {
        Only("vehicle_truck_mack");
        Loot.LoadFromSave(Stock(10, 10));
        List<int> openedAtSave = [];
        SaveManager.Instance!.OnBeforeSave.Join(() => openedAtSave.Add(Loot.TotalOpened));
        Loot.TryOpen(Port, 10, false);
        Assert.Equal([10], openedAtSave.Distinct());
    }
}
