/*
 * Lets the follower do something that the card didn't ask for, so that the card is tried from
 * situations it hasn't led to. DoSomethingElse draws one entry of OtherIdeas and runs it. An act
 * that can't be done throws a StageException, which is printed here and doesn't end the play. The
 * acts make their own choices with the same _dice, so a new entry or one more draw shifts the
 * choices that follow.
 */
using Quarnby.Staging;

namespace Quarnby.Bench;

// What players do beside the card, so that it has to go on from anywhere.
internal sealed partial class Follower
{
    /// <summary>
    /// Each entry has the same chance, and its name must complete "he ...". The table is built at
    /// each read because Missions.UntrackMission binds to the manager of that moment; a kept table
    /// would call the old one after a restart.
    /// </summary>
    private (string Name, Action Do)[] OtherIdeas =>
        [
            ("takes a contract", TakeContract),
            ("takes a city order", TakeCityOrder),
            ("loads two barrels", () => LoadAt(Rigs[_dice.Next(Rigs.Count)], 2)),
            ("loads something from the warehouse", LoadAnything),
            ("unloads", UnloadAtWarehouse),
            ("changes vehicle", ChangeVehicle),
            ("goes on foot", GoOnFoot),
            ("quits for a while", () => StayAway(_dice.Next(60, 6000))),
            ("chooses another mission", ChooseOtherWork),
            ("lets the mission go", Missions.UntrackMission),
            ("starts a research", StartAnyResearch),
            ("sends a driver", static () => Staff.TryStartDelivery(Rigs.MaxBy(static rig => rig.BarrelsAround), out _)),
            ("orders a ship", OrderAnyShip),
            ("spends his money", SpendMoney),
            ("fills the warehouse", static () => Warehouse.AddResource(ResourceType.Stone, Warehouse.FreeSpace)),
            ("fills the garage", FillGarage),
        ];

    private void DoSomethingElse()
    {
        var (name, act) = OtherIdeas[_dice.Next(OtherIdeas.Length)];
        Console.WriteLine($"     he {name}");
        try
        {
            act();
        }
        catch (StageException obstacle)
        {
            Console.WriteLine($"     but {obstacle.Message}");
        }
        // Also after a refusal, since an act may have got halfway: he can have driven somewhere
        // before he was turned down.
        HaveActed();
    }

    /// <summary>In the journal; also when the card has led him in vain.</summary>
    private void ChooseOtherWork()
    {
        _sameAgain = 0;
        // While the card shows a running contract, giving that up is the whole choice, and no
        // mission is tracked.
        if (HudTaskFocus.Now is { Kind: HudTaskKind.Contract, Contract.contract: { } running })
        {
            ContractBoardUtil.Abandon(Contracts, running);
            return;
        }
        // The next mission is left out, and so are passive ones, so that he really turns to other
        // work.
        var open = Missions
            .AllMissions.Where(static one => one is { Status: MissionStatus.Active, IsPassive: false } && one != Missions.NextMission)
            .ToList();
        if (open.Count < 1)
            return;
        HudTaskFocus.PinMission();
        Missions.TrackMission(open[_dice.Next(open.Count)]);
    }

    private void ChangeVehicle()
    {
        var others = OwnVehicles.Where(static one => one != Truck).ToList();
        Must(others.Count > 0, "find another vehicle");
        GetIn(others[_dice.Next(others.Count)]);
        // GetIn has changed the vehicle by now, so CanTow judges the new one. A trailer is looked
        // for only on one of two throws, and finding none is no failure.
        if (
            _dice.Next(2) == 0
            && TrailerManager.Instance!.SpawnedTrailers.FirstOrDefault(one => !one.IsAttached && CanTow(Truck, one)) is { } trailer
        )
            Hitch(trailer);
    }

    private void LoadAnything()
    {
        var goods = ResourceCategoryUtil.AllTypes.Where(static type => Warehouse.GetAmount(type) > 0).ToList();
        Must(goods.Count > 0, "find anything in the warehouse");
        var good = goods[_dice.Next(goods.Count)];
        // Called for its checks alone: without a bed that has room he gives up before he goes to
        // the warehouse.
        BedWithRoom(good);
        AtWarehouse(window => window.OnLoadPack(good));
    }

    private void StartAnyResearch()
    {
        // The attempt stands in the condition, so the loop ends at the first research that starts.
        // If none does, it runs to the end of the entries without complaint.
        for (var entry = 0; entry < Lab.Entries.Count && !Lab.TryStartEntry(entry, out _); )
            entry++;
    }

    private void OrderAnyShip()
    {
        List<TradeGoodData> goods = [];
        Port.GetUnlockedImports(goods);
        // The count comes first, because drawing from an empty list would throw something other
        // than the StageException that DoSomethingElse catches.
        Must(goods.Count > 0 && Port.TryOrderImport(goods[_dice.Next(goods.Count)], out _), "order a ship");
    }

    /// <summary>
    /// The upper bound is exclusive, so he spends 50 to 99 percent: of 1000, a throw of 75 takes
    /// 750. Multiplying comes first, since the whole number thrown, divided by 100, would be 0.
    /// </summary>
    private void SpendMoney() => Wallet.TrySpendMoney(Wallet.Money * _dice.Next(50, 100) / 100);

    private static void FillGarage()
    {
        // Only a taken spot ends this loop, so each vehicle has to go into the garage.
        while (Garage.HasFreeSpot)
            Garage.SpawnIAPVehicleToGarage(Garage.FindVehicleData("jeep"));
    }
}
