using System.Collections;
using System.Reflection;
using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>
/// A game that was played while the device's clock ran a month ahead, and goes on after a server has put the time right. It finds
/// all saved moments by the names of their fields, so that a new one is checked without being listed.
/// </summary>
public sealed class KeptMomentTests
{
    private const int MonthOfSeconds = 30 * 86_400;
    private static readonly TimeSpan OneDay = TimeSpan.FromDays(1);

    /// <summary>Nothing waits for these, or every save renews them.</summary>
    private static readonly HashSet<string> OnlyTold =
    [
        "completedAtUnix",
        "earnedAtUnix",
        "sinceUnix",
        "lastSleepUnix",
        "lastHomeSpawnUnix",
        "deliveryEndUnix",
        "lastSaveUnixTime",
        "companyRegistrationDate",
        "lastFreeRerollDay",
        "lastSeenDateUtc",
        "mailSentDateUtc",
    ];

    private readonly record struct Moment(object Record, FieldInfo Field)
    {
        public string Name => $"{Field.DeclaringType!.Name}.{Field.Name}";
    }

    [Fact]
    public void A_clock_that_once_ran_ahead_holds_up_nothing_for_good()
    {
        using var stage = Stage.NewGame();
        Assert.True(SaveManager.Instance!.Save());
        var save = SaveManager.Instance.PeekSlotData("main")!;
        BeginAllWaits(save);
        var moments = MomentsIn(save).ToList();
        var missing = MomentsOf(typeof(SaveData), []).Except(moments.Select(static moment => moment.Name));
        Assert.True(!missing.Any(), "Begin these waits too: " + string.Join(", ", missing));
        var ahead = stage.Now.AddSeconds(MonthOfSeconds);
        foreach (var (record, field) in moments)
            field.SetValue(
                record,
                field.FieldType == typeof(long) ? (long)(ahead - DateTime.UnixEpoch).TotalSeconds : $"{ahead:yyyy-MM-dd}"
            );
        File.WriteAllText(Path.Combine(stage.Folder, "slot_main.json"), SaveEnvelope.Wrap(RecordJson.Write(save)));

        stage.Kill();
        stage.ConfirmClock();
        stage.Run(2);
        Assert.All(Waits(), static wait => Assert.True(wait.Left > 0 && wait.Left <= wait.Whole && wait.Left > wait.Whole - 5, $"{wait}"));
        Assert.True(SaveManager.Instance.Save());

        var (now, longest) = (GameClock.UtcNowUnix, 2 * 86_400);
        var late = MomentsIn(SaveManager.Instance.PeekSlotData("main")!)
            .Where(moment =>
                moment.Field.GetValue(moment.Record) switch
                {
                    long unix => unix > now + longest,
                    var day => GameClock.IsIsoDateAfter(day as string, GameClock.TodayUtc),
                }
            )
            .Select(static moment => moment.Name);
        Assert.True(!late.Any(), "Too far ahead (KeptMoment keeps them in bounds): " + string.Join(", ", late));
    }

    [Fact]
    public void A_day_that_a_clock_set_ahead_has_brought_comes_once_however_often_it_is_put_right()
    {
        using var stage = Stage.NewGame();
        stage.ConfirmClock();
        Assert.Equal(["reward", "gift", "video"], TakeWhatTheDayGives());
        string[][] onTheNext =
        [
            ["reward", "gift", "video"],
            [],
        ];
        foreach (var given in onTheNext)
        {
            stage.Restart(away: OneDay);
            Assert.Equal(given, TakeWhatTheDayGives());
            stage.Restart(away: -OneDay);
            stage.ConfirmClock();
            Assert.Equal([], TakeWhatTheDayGives());
        }
        stage.Restart(away: 2 * OneDay);
        stage.ConfirmClock();
        Assert.Equal(3, DailyRewardManager.Instance!.CurrentDay);
        Assert.Equal(["reward", "gift", "video"], TakeWhatTheDayGives());

        string[] TakeWhatTheDayGives()
        {
            stage.Run(0.2);
            var hasVideo = RewardedPointsManager.HasQuota(RewardedPointId.OfflineDouble);
            if (hasVideo)
                RewardedPointsManager.CountUse(RewardedPointId.OfflineDouble);
            return
            [
                .. DailyRewardManager.Instance!.TryClaim() ? ["reward"] : Array.Empty<string>(),
                .. ShopFreeRewards.TryClaimDailyGift(out _) ? ["gift"] : Array.Empty<string>(),
                .. hasVideo ? ["video"] : Array.Empty<string>(),
            ];
        }
    }

    /// <summary>They begin anew, in seconds.</summary>
    private static (string Name, long Left, double Whole)[] Waits()
    {
        var (lab, market, port) = (ResearchLabManager.Instance!, MarketDealManager.Instance!, PortTradeManager.Instance!);
        var (ship, customer) = (port.GetImportSlot(0)!, ContractManager.Instance!.Npcs[0]);
        return
        [
            ("research", lab.RemainingSeconds, lab.GetEntryDurationSeconds(lab.ActiveEntryIndex)),
            ("deal", market.GetDeal(0)!.RemainingSeconds, MarketDealManager.GetDealDurationSeconds(isGood: false)),
            ("product", market.GetProductCooldownRemaining(ResourceType.Wood), market.ProductCooldownFullSeconds),
            ("voyage", port.TankerRemainingSeconds, port.TripDurationSeconds),
            ("import", ship.RemainingSeconds, port.FindImport(ship.GoodId)!.DeliverySeconds),
            ("customer", customer.CooldownRemainingSeconds, customer.Data.LongestRestSeconds),
            ("crate", LootManager.Instance!.GetCrateRemainingSeconds(0), GameBalanceConfig.Instance.lootCrateUnlockMinutes * 60),
        ];
    }

    /// <summary>One of each kind that lies in a list.</summary>
    private static void BeginAllWaits(SaveData save)
    {
        save.pet.ownedPetIds.Add(save.pet.activePetId = PetManager.Instance!.defaultPet!.petId);
        save.research.activeTargetInt = (int)ResourceType.Diesel;
        save.marketDeals.deals.Add(new() { volume = 5, priceSnapshot = 10 });
        save.marketDeals.productCooldowns.Add(new() { resourceTypeInt = (int)ResourceType.Wood });
        save.loot.crates = [new() { state = LootManager.CrateUnlocking, containerId = LootManager.Instance!.CrateContainer!.containerId }];
        save.port.deliveries.Add(new() { remainingToClaim = 5, totalAmount = 5 });
        save.portTrade.tankerBusy = true;
        save.portTrade.importSlots.Add(new() { goodId = PortTradeManager.Instance!.importCatalog[0].goodId });
        save.region.currentCycle = new() { cycleId = 1, phase = RegionPhase.Payout };
        save.region.cycleHistory.Add(new());
        save.region.rewardInbox.Add(new());
        save.talents.secondSetOwned = true;
        save.gasStation.owned = true;
        save.staff.allStaff.Add(
            new()
            {
                staffId = "driver",
                staffType = StaffType.Driver,
                isOnDelivery = true,
            }
        );
    }

    private static bool IsMoment(FieldInfo field) =>
        (field.FieldType == typeof(long) && field.Name.Contains("unix", StringComparison.OrdinalIgnoreCase))
        || (
            field.FieldType == typeof(string)
            && (field.Name.EndsWith("Day") || field.Name.EndsWith("Date") || field.Name.EndsWith("DateUtc"))
        );

    private static IEnumerable<Moment> MomentsIn(object? record)
    {
        if (record is IEnumerable and not string)
            return ((IEnumerable)record).Cast<object?>().SelectMany(MomentsIn);
        if (record?.GetType() is not { } type || type.Assembly != typeof(SaveData).Assembly || type.IsEnum)
            return [];
        return type.GetFields()
            .Where(static field => !field.IsStatic && !OnlyTold.Contains(field.Name))
            .SelectMany(field => IsMoment(field) ? [new Moment(record, field)] : MomentsIn(field.GetValue(record)));
    }

    /// <summary>Also those of records of which the save may have none.</summary>
    private static IEnumerable<string> MomentsOf(Type type, HashSet<Type> seen)
    {
        if (type.IsGenericType)
            return type.GetGenericArguments().SelectMany(part => MomentsOf(part, seen));
        if (type.Assembly != typeof(SaveData).Assembly || type.IsEnum || !seen.Add(type))
            return [];
        return type.GetFields()
            .Where(static field => !field.IsStatic && !OnlyTold.Contains(field.Name))
            .SelectMany(field => IsMoment(field) ? [new Moment(type, field).Name] : MomentsOf(field.FieldType, seen));
    }
}
