/*
 * Checks that a save of an older version is read with today's meaning. A test builds a signed file
 * with OldFile, writes it over the slot of a SavedGame and lets the game read it through LoadSlot
 * or PeekSlotData. In the table of cases the result goes back to JSON and through AssertHolds,
 * which compares the named fields and passes over the rest. OldFile also serves OldSaveTests, so a
 * change to its fields reaches the tests of the whole game.
 */
using System.Text.Json.Nodes;

namespace Quarnby.Tests;

/// <summary>
/// The version of a case matters as much as its fields, because a step runs for files up to that
/// version and not for later ones. Money of 12345 at version 26 comes out as 177768, which is 12345
/// times 14.4, while 10 at version 27 stays 10. The first case also names the resulting version,
/// 57, and has to follow when the current version grows.
/// </summary>
public sealed class MigrationTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for every case, so each one starts with a SavedGame
    /// of its own and ends it through Dispose.
    /// </summary>
    private readonly SavedGame _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>A signed file with these fields, which are written with single quotes.</summary>
    public static string OldFile(int version, string fields) =>
        SaveEnvelope.Wrap($"{{'version':{version},'wipeGeneration':2,{fields}}}".Replace('\'', '"'));

    /// <summary>Each case: the last version before a step, what the file holds, and what the document must hold afterwards.</summary>
    [Theory]
    [InlineData(
        0,
        "'staff':null,'houseLevel':0,'lifetimeEarnedMoney':-4,'money':-5",
        "'version':57,'staff':{'allStaff':[]},'houseLevel':1,'lifetimeEarnedMoney':0,'money':-5"
    )]
    [InlineData(8, "'gems':3", "'selectedCharacterId':'main','selectedSkinId':'main','gems':3")]
    [InlineData(
        19,
        "'region':{'playerStats':{'lifetimeBarrels':125}}",
        "'contracts':{'totalOilSold':125},'playerStats':{'oilExtracted':12}"
    )]
    [InlineData(
        25,
        "'market':{'playerLots':[{'resourceType':1,'amount':4},{'resourceType':2,'amount':0},{'resourceType':3,'amount':2}]},'resourceWarehouse':{'resources':[{'type':1,'amount':1}]}",
        "'market':{'playerLots':[]},'resourceWarehouse':{'resources':[{'type':1,'amount':5},{'type':3,'amount':2}]}"
    )]
    [InlineData(
        26,
        "'money':12345,'staff':{'allStaff':[{'staffId':'a','baseSalaryPerDay':100,'hireCost':1,'passiveIncomePerDay':5,'salesPremiumEarned':-1000}]},'gasStation':{'totalEarned':10}",
        "'money':177768,'staff':{'allStaff':[{'staffId':'a','baseSalaryPerDay':1440,'hireCost':14,'passiveIncomePerDay':72,'salesPremiumEarned':-14400}]},'gasStation':{'totalEarned':144}"
    )]
    [InlineData(
        26,
        "'region':{'rewardInbox':[{'rewardMoney':10,'rewardGems':2}]},'marketDeals':{'deals':[{'priceSnapshot':5,'reservedMoney':2000000000}]},'missions':{'missionProgress':[{'missionId':'story_earn_25k','progress':10},{'missionId':'other','progress':10}]}",
        "'region':{'rewardInbox':[{'rewardMoney':144,'rewardGems':2}]},'marketDeals':{'deals':[{'priceSnapshot':72,'reservedMoney':2147483647}]},'missions':{'missionProgress':[{'progress':144},{'progress':10}]}"
    )]
    [InlineData(
        27,
        "'money':10,'ownedVehicleIds':['a','b','a','c','c#1'],'activeVehicleId':'a','vehicleFuels':[{'vehicleId':'c'},{'vehicleId':'x'}],'staff':{'allStaff':[{'assignedVehicleId':'b'}]}",
        "'money':10,'ownedVehicleIds':['a#1','b#1','a#2','c#2','c#1'],'activeVehicleId':'a#1','vehicleFuels':[{'vehicleId':'c#2'},{'vehicleId':'x'}],'staff':{'allStaff':[{'assignedVehicleId':'b#1'}]},'purchasedGarageSlots':2"
    )]
    [InlineData(
        28,
        "'oilRigs':[{'speedLevel':2,'storageLevel':5,'tankLevel':1},{'rigTier':3}]",
        "'oilRigs':[{'rigTier':4,'tankLevel':0},{'rigTier':1}]"
    )]
    [InlineData(
        42,
        "'ownedVehicleIds':['a#1'],'adVehicleProgress':[{'vehicleId':'a','claimed':true},{'vehicleId':'b','watched':3},{'vehicleId':'c','watched':2}]",
        "'ownedVehicleIds':['a#1','b#1'],'adVehicleProgress':[{'claimed':true},{'claimed':true},{'claimed':false}]"
    )]
    [InlineData(
        46,
        "'resourceWarehouse':{'resources':[{'type':9,'amount':7},{'type':1,'amount':7}]},'trailers':[{'packs':[{'resourceTypeInt':4,'packCount':3},{'resourceTypeInt':0,'packCount':3},{'resourceTypeInt':11,'packCount':3}]}],'gasStation':{'stationFuel':2,'deliveryLiters':3}",
        "'resourceWarehouse':{'resources':[{'amount':2},{'amount':7}]},'trailers':[{'packs':[{'packCount':15},{'packCount':3},{'packCount':3}]}],'gasStation':{'stationFuel':10,'deliveryLiters':15}"
    )]
    [InlineData(
        47,
        "'money':1,'refineries':[{'queueLevel':2},{'queueLevel':9}]",
        "'money':2080001,'refineries':[{'queueLevel':0},{'queueLevel':0}]"
    )]
    [InlineData(47, "'money':2147483000,'refineries':[{'queueLevel':1}]", "'money':2147483647")]
    [InlineData(
        48,
        "'portTrade':{'totalTrips':6},'city':{'activeOrder':{'orderId':3},'offeredOrders':[{}]}",
        "'portTrade':{'totalTrips':0,'exportTrips':6},'city':{'activeOrder':{'orderId':0},'offeredOrders':[]}"
    )]
    [InlineData(
        50,
        "'missions':{'completedStoryIds':['story_regional_league'],'missionProgress':[{'missionId':'story_quarnby','statusInt':1}]}",
        "'rigLimitPeakLeague':1"
    )]
    [InlineData(50, "'missions':{'missionProgress':[{'missionId':'story_quarnby','statusInt':2}]}", "'rigLimitPeakLeague':2")]
    [InlineData(
        54,
        "'chips':9,'casino':{'stakeOnTable':-5,'pendingPayout':70,'totalPaid':8,'visits':2}",
        "'money':70,'chips':0,'casino':{'pendingPayout':0,'totalPaid':0,'visits':2}"
    )]
    [InlineData(
        55,
        "'workstations':[{'inputQueued':2,'active':{'recipeId':'gold_ingot'}},{'active':{'recipeId':'sawmill_wood'}},{'active':{'recipeId':'smelter_metal','isWaitingForSpace':true,'pendingOutputAmount':2}}]",
        "'gems':1,'resourceWarehouse':{'resources':[{'type':1,'amount':5},{'type':3,'amount':2}]},'workstations':[{'inputQueued':0,'active':{'recipeId':''}},{},{}]"
    )]
    [InlineData(
        55,
        "'resourceWarehouse':{'resources':[{'type':18,'amount':1}]},'vehicleCargos':[{'packs':[{'resourceTypeInt':18,'packCount':2}]}],'harvestZones':[{'zoneId':'gold_mine_01','spawnedPacksCount':4},{'zoneId':'forest','minedToday':1}],'systemUnlock':{'unlockedIds':['gold_mine_permit']}",
        "'gems':7,'money':150000,'resourceWarehouse':{'resources':[]},'vehicleCargos':[{'packs':[]}],'harvestZones':[{'minedToday':1}],'systemUnlock':{'unlockedIds':[]}"
    )]
    [InlineData(
        56,
        "'refineries':[{'crudeUnits':50,'queue':[{'recipeId':'a','elapsedSeconds':4},{'recipeId':'a','isWaitingForSpace':true,'pendingOutputAmount':3}]}],'buildingLevels':[{'buildingTypeInt':4,'level':2}],'resourceWarehouse':{'resources':[{'type':0,'amount':260}]}",
        "'refineries':[{'crudeUnits':300,'queue':[],'lines':[{'valveOpen':true,'cycleActive':true,'elapsedSeconds':4,'stored':3}]}],'resourceWarehouse':{'resources':[{'amount':10}]}"
    )]
    [InlineData(56, "'refineries':[{}],'resourceWarehouse':{'resources':[{'type':0,'amount':9}]}", "'refineries':[{'crudeUnits':0}]")]
    [InlineData(
        58,
        "'chips':-1,'refineries':[{'queueLevel':2}],'port':{'secondSlotUnlocked':true}",
        "'version':58,'chips':0,'money':0,'gems':0,'port':{'secondSlotUnlocked':false},'portTrade':{'secondImportSlotUnlocked':true}"
    )]
    [InlineData(57, "'timestamp':1750000000", "'worldLeftUnix':1750000000")]
    [InlineData(57, "'timestamp':1750000000,'worldLeftUnix':1740000000", "'worldLeftUnix':1740000000")]
    [InlineData(
        57,
        "'ownedVehicleIds':['truck_mack#1'],'bundledTrailersRepaired':true",
        "'trailers':[],'purchasedIapBundles':['p07_bundled_trailers_repaired']"
    )]
    [InlineData(
        57,
        "'ownedVehicleIds':['truck_mack#1'],'purchasedIapBundles':['p07_bundled_trailers_repaired']",
        "'trailers':[],'bundledTrailersRepaired':true"
    )]
    [InlineData(57, "'money':5,'ownedVehicleIds':['truck_man#1','truck_man#4','pickup#2']", "'money':600005,'tractorPriceRefunded':true")]
    [InlineData(57, "'money':5,'ownedVehicleIds':['truck_man#1'],'tractorPriceRefunded':true", "'money':5")]
    public void An_old_file_is_read_with_the_meaning_of_today(int version, string held, string expected)
    {
        // OldFile signs the finished text, so a case is about its fields and not about a broken
        // envelope. It turns every apostrophe into a double quote, so no held value may contain
        // one.
        File.WriteAllText(_game.SlotFile, OldFile(version, held));
        // This one call runs the steps that the held version still lacks. Vehicles a, b, a, c, c#1
        // become a#1, b#1, a#2, c#2, c#1, as c has to pass over a number already taken. A hire
        // cost of 1 becomes 14, since 14.4 loses its fraction, and a reserved sum of 2000000000
        // stops at 2147483647 instead of overflowing. A file of version 58 keeps its number, yet
        // its chips of -1 still become 0, so that repair does not depend on an older version.
        Assert.True(SavedGame.Save.LoadSlot("main"));
        // The loaded document is written to JSON again, so records, lists and plain values are
        // compared under their stored names. The triple braces leave one literal pair around the
        // expected fields.
        AssertHolds(JsonNode.Parse($"{{{expected}}}".Replace('\'', '"'))!, JsonNode.Parse(RecordJson.Write(SavedGame.Save.CurrentData))!);
    }

    [Fact]
    public void A_boosted_batch_of_the_old_queue_gets_a_whole_boost()
    {
        File.WriteAllText(_game.SlotFile, OldFile(56, "'refineries':[{'queue':[{'recipeId':'a','adBoosted':true}]}]"));
        // PeekSlotData brings the file up to date too, so no slot is loaded here. It is evaluated
        // before the clock is read, so time spent on reading can only make the difference smaller.
        var left = SavedGame.Save.PeekSlotData("main")!.refineries[0].boostUntilUnix - GameClock.UtcNowUnix;
        // A whole boost is 600 seconds counted from the reading, and the ten below it allow for a
        // slow run. The old batch says only that it was boosted, not for how long.
        Assert.InRange(left, 590, 600);
    }

    /// <summary>A record may have more fields than are named; a list has just the entries that are.</summary>
    private static void AssertHolds(JsonNode expected, JsonNode? found)
    {
        // A missing field and a JSON null both arrive as a C# null and fail alike. The message is
        // built even when the check passes, so expected text must not hold a null: GetPath would
        // throw on it.
        Assert.True(found is not null, $"{expected.GetPath()} is missing");
        // Records are walked by the expected names, lists by position. A list of another length
        // falls through to DeepEquals, which finds it unequal and shows both lists whole. An
        // expected entry of {} asks only that an entry stands there: [{'minedToday':1}] checks one
        // field of one zone, while [{},{}] would check just the count.
        if (expected is JsonObject record)
            foreach (var (name, value) in record)
                AssertHolds(value!, found[name]);
        else if (expected is JsonArray list && list.Count == found.AsArray().Count)
            foreach (var (entry, foundEntry) in list.Zip(found.AsArray()))
                AssertHolds(entry!, foundEntry);
        else
            Assert.True(
                JsonNode.DeepEquals(expected, found),
                $"{expected.GetPath()} is {found.ToJsonString()}, not {expected.ToJsonString()}"
            );
    }
}
