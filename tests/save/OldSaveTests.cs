/*
 * Plays saves of older versions in the whole staged game, where MigrationTests looks at the
 * document alone. A test puts its files into the folder of the running stage and calls Kill, after
 * which the game goes on from them. Then the managers, the document saved anew, or both are
 * compared. Two of the tests repeat the comparison after Restart, where goods or refunds handed
 * out a second time would show.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>Old files in the whole game.</summary>
public sealed class OldSaveTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static PlayerWallet Wallet => PlayerWallet.Instance!;

    public void Dispose() => _stage.Dispose();

    private void ContinueFrom(int version, string fields)
    {
        // The file has to be in place before Kill, because the game that follows reads it.
        // Managers are looked up through Instance afterwards, as those of the killed game no
        // longer count.
        File.WriteAllText(Path.Combine(_stage.Folder, "slot_main.json"), MigrationTests.OldFile(version, fields));
        _stage.Kill();
    }

    [Fact]
    public void A_file_of_every_version_is_played_and_saved_as_one_of_today()
    {
        const string fields = "'selectedCharacterId':'worker','money':1000,'oilRigs':[{'rigId':'rig_first','speedLevel':2,'rigTier':3}]";
        // The bound follows CurrentVersion, so a new version brings its predecessor into the loop
        // by itself. Each round overwrites what the round before has saved.
        for (var version = 1; version < SaveData.CurrentVersion; version++)
        {
            ContinueFrom(version, fields);
            Assert.True(SaveManager.Instance!.Save());
            var saved = SaveManager.Instance.PeekSlotData("main")!;
            // The step after version 26 multiplies money by 14.4, so 1000 becomes 14400.
            var money = version < 27 ? 14_400 : 1000;
            Assert.Equal((SaveData.CurrentVersion, money, money), (saved.version, saved.money, Wallet.Money));
            // Before version 29 the held tier of 3 is not taken over and this rig, with its speed
            // level of 2, comes out at tier 2. From 29 on the tier is read as it stands.
            Assert.Equal(version < 29 ? 2 : 3, saved.oilRigs[0].rigTier);
            // The fields name no vehicle, so loading itself must provide one.
            Assert.NotEmpty(saved.ownedVehicleIds);
        }
    }

    /// <summary>Its data folder as that version wrote it, after one barrel was sold. The files are never to be brought up to date.</summary>
    [Fact]
    public void A_game_of_the_first_playable_version_goes_on_where_it_was_left()
    {
        // The stage has begun a game of its own. Its slot files go first, so that none of them can
        // be read in place of the copied ones.
        foreach (var file in Directory.GetFiles(_stage.Folder, "slot*"))
            File.Delete(file);
        foreach (var file in Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "save", "first-version")))
            File.Copy(file, Path.Combine(_stage.Folder, Path.GetFileName(file)), overwrite: true);
        _stage.Kill();
        AssertAsLeft();
        _stage.Restart();
        AssertAsLeft();

        void AssertAsLeft()
        {
            _stage.Run(1);
            var (truck, rig) = (Assert.Single(GarageManager.Instance!.GetAllVehicles()), Assert.Single(OilRigController.All));
            Assert.Equal((150_923, 50, 13), (Wallet.Money, Wallet.Gems, GameTimeManager.Instance!.CurrentHour));
            Assert.Equal(56, ResourceWarehouse.Instance!.GetAmount(ResourceType.Wood));
            Assert.Equal((true, 4), (rig.IsRunning, rig.BarrelsAround));
            Assert.InRange(Vector3.Distance(truck.Position, new(763.8f, 6.8f, 486.1f)), 0, 1);
            Assert.InRange(Vector3.Distance(PlayerInteraction.Local!.Node.Position, new(765.2f, 6.8f, 485.3f)), 0, 2);
        }
    }

    [Fact]
    public void The_old_queue_and_batches_arrive_in_the_plant_and_the_warehouse_once()
    {
        ContinueFrom(
            55,
            """
            'selectedCharacterId':'worker','resourceWarehouse':{'resources':[{'type':0,'amount':30}]},
            'refineries':[{'refineryId':'refinery_main','queue':[{'recipeId':'gasoline','isWaitingForSpace':true,'pendingOutputAmount':3}]}],
            'workstations':[{'workstationId':'workstation_sawmill_main','active':{'recipeId':'sawmill_wood'}}],
            'harvestZones':[{'zoneId':'gold_mine_01','spawnedPacksCount':4}]
            """
        );
        AssertArrived();
        _stage.Restart();
        AssertArrived();

        static void AssertArrived()
        {
            Assert.True(SaveManager.Instance!.Save());
            var saved = SaveManager.Instance.PeekSlotData("main")!;
            var plant = Assert.Single(saved.refineries);
            var line = Assert.Single(plant.lines, static line => line.valveOpen);
            // The running plant may already have moved packs from the line to its pad, so only the
            // sum of both is fixed.
            Assert.Equal(("gasoline", 3), (line.recipeId, line.stored + line.padPacks));
            // The 30 of crude have left the warehouse for the plant, which may have used some of
            // them by now.
            Assert.InRange(plant.crudeUnits, 1, 30);
            var stock = Assert.Single(saved.resourceWarehouse.resources, static stored => stored.amount > 0);
            // The sawmill batch gives 5 wood and the four spawned packs of the gold mine give 4
            // gems. A second payout after the restart would double them.
            Assert.Equal((ResourceType.Wood, 5, 4), (stock.type, stock.amount, Wallet.Gems));
        }
    }

    [Fact]
    public void Refunds_are_paid_and_told_once_whenever_the_game_is_killed()
    {
        // One of the expected news texts is spelled out in Russian, so the language must be set
        // before the news is made.
        LocalizationManager.Instance!.SetLanguage("ru");
        ContinueFrom(
            47,
            """
            'selectedCharacterId':'worker','money':5,'refineries':[{'refineryId':'refinery_main','queueLevel':2,'speedLevel':3}],
            'port':{'secondSlotUnlocked':true},'portTrade':{'secondImportSlotUnlocked':true},
            'ownedVehicleIds':['truck_mack#1','truck_mack#2'],'trailers':[{'instanceId':'trailer_plane#1','trailerId':'trailer_plane'}]
            """
        );
        AssertPaidOnce();
        _stage.Run(0.5);
        Assert.True(_stage.Sees(Loc.Get("trust_port_refund_title")));

        // No save is asked for before this kill. Whether the refund had reached the disk or is
        // made again from the old file, the totals must agree.
        _stage.Kill();
        AssertPaidOnce();
        Assert.True(SaveManager.Instance!.Save());
        _stage.Kill();
        AssertPaidOnce();
        _stage.Run(0.5);
        // The same stretch of play showed the refund's title before. After a save the news is
        // still in the feed but must not pop up again.
        Assert.False(_stage.Sees("NewsToast"));
        _stage.Restart();
        AssertPaidOnce();

        static void AssertPaidOnce()
        {
            // The wallet holds the 5 from the file and 265000 returned. The 99 gems come from the
            // slot being marked in both port and portTrade, and one trailer joins the one held.
            Assert.Equal((265_005, 99, 2), (Wallet.Money, Wallet.Gems, TrailerManager.Instance!.TotalOwned));
            Assert.Equal(
                [
                    "Второй слот доставки в порту был оплачен дважды. Возвращаем 99 слитков — слот остаётся открытым.",
                    Loc.Get("trust_trailer_body", 1),
                ],
                NewsFeedManager.Instance!.Items.Where(static item => item.iconKey == "money").Select(static item => item.body)
            );
        }
    }
}
