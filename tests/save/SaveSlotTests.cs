/*
 * Checks the life of a save slot on the real disk: saving, loading, damage, deletion, deferred
 * saves and copies from the cloud. SavedGame starts, kills and continues a small world, and its
 * SlotFile lets a test spoil or block the file from outside. Many tests begin with
 * SaveTwoSessions, which leaves 2 of money in the slot and 1 in the copy before it, so the amount
 * read back tells which file was used. Kill drops what was not saved, and Continue has to be
 * called before the wallet is looked at again.
 */
namespace Quarnby.Tests;

public sealed class SaveSlotTests : IDisposable
{
    private readonly SavedGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void What_was_saved_is_there_after_a_restart()
    {
        _game.NewGame();
        Assert.Equal(
            (150_000, 50, 56),
            (SavedGame.Wallet.Money, SavedGame.Wallet.Gems, ResourceWarehouse.Instance!.GetAmount(ResourceType.Wood))
        );
        SavedGame.Wallet.AddMoney(720);
        ResourceWarehouse.Instance.AddResource(ResourceType.Oil, 3);
        GameTimeManager.Instance!.SkipHours(20, notifyDays: true);
        Assert.True(SavedGame.Save.QuickSave());

        _game.Kill();
        Assert.True(_game.Continue());
        // Only the 720 count as earned; the 150000 a new game starts with do not.
        Assert.Equal((150_720, 720), (SavedGame.Wallet.Money, SavedGame.Wallet.LifetimeEarned));
        Assert.Equal(3, ResourceWarehouse.Instance!.GetAmount(ResourceType.Oil));
        // Twenty hours from 8 o'clock on day 1 lead past midnight to 4 o'clock on day 2, which
        // makes one day played in the summary.
        Assert.Equal((2, 4), (GameTimeManager.Instance!.CurrentDay, GameTimeManager.Instance.CurrentHour));
        var slot = Assert.Single(SavedGame.Save.GetSlotsMeta().slots);
        Assert.Equal((true, "Ann", 150_720, 1), (slot.exists, slot.playerName, slot.money, slot.gameDaysPlayed));
        Assert.Empty(_game.Log.Errors);
    }

    /// <summary>
    /// Damage turns these names into file contents. A name it does not know falls into the same
    /// branch as "noise", so a misspelt one would still pass.
    /// </summary>
    public static TheoryData<string> Damages =>
        ["gone", "empty", "cut after 3", "cut in half", "one letter short", "noise", "zeros", "another's answer"];

    [Theory]
    [MemberData(nameof(Damages))]
    public void A_damaged_slot_is_read_from_the_copy_before_it(string damage)
    {
        SaveTwoSessions();
        Damage(_game.SlotFile, damage);
        Assert.True(_game.Continue());
        // The slot held 2, so 1 shows that the copy was read.
        Assert.Equal(1, SavedGame.Wallet.Money);
        Assert.Contains(_game.Log.Warnings, w => w.Contains("восстановлен из slot_main.json.backup"));

        // The damaged file must not have taken the place of the sound copy.
        Damage(_game.SlotFile, damage);
        _game.Kill();
        Assert.True(_game.Continue());
        Assert.Equal(1, SavedGame.Wallet.Money);
    }

    [Theory]
    [InlineData("half a copy", true, 2)]
    [InlineData("a whole copy", true, 3)]
    [InlineData("a whole copy", false, 3)]
    [InlineData("an older copy", true, 2)]
    public void A_save_cut_off_at_any_moment_loses_at_most_itself(string temporary, bool isFileThere, int expected)
    {
        SaveTwoSessions();
        SaveEnvelope.TryUnwrap(File.ReadAllText(_game.SlotFile), out var json);
        // The changed JSON is wrapped again so that its signature fits. The temporary copy then
        // differs from a finished save only in its name.
        var next = SaveEnvelope.Wrap(json.Replace("\"money\":2,", "\"money\":3,"));
        // The first 900 characters stand for a write that was cut off, so the document has to be
        // longer than that.
        File.WriteAllText(_game.SlotFile + ".tmp", temporary == "half a copy" ? next[..900] : next);
        if (temporary == "an older copy")
            File.SetLastWriteTimeUtc(_game.SlotFile + ".tmp", File.GetLastWriteTimeUtc(_game.SlotFile).AddMinutes(-1));
        if (!isFileThere)
            File.Delete(_game.SlotFile);
        // The summary must pick the same file as the load, and it is asked first, before Continue
        // can tidy anything up. A whole and newer temporary copy wins with 3; a torn or older one
        // leaves 2.
        Assert.Equal(expected, SavedGame.Save.GetSlotsMeta().slots[0].money);
        Assert.True(_game.Continue());
        Assert.Equal(expected, SavedGame.Wallet.Money);
    }

    [Fact]
    public void A_file_that_another_program_holds_for_a_moment_takes_the_save_all_the_same()
    {
        SaveTwoSessions();
        _game.Continue();
        SavedGame.Wallet.SetMoney(9);
        // Nothing can be moved there either while a folder lies in its place.
        File.Delete(_game.SlotFile);
        // The file had to go first, as a folder cannot be made under the name of an existing file.
        Directory.CreateDirectory(_game.SlotFile);
        var release = new Thread(() =>
        {
            Thread.Sleep(100);
            Directory.Delete(_game.SlotFile);
        });
        release.Start();
        // The folder disappears after about 100 milliseconds, so the save succeeds only if it
        // tries again for longer than that.
        Assert.True(SavedGame.Save.QuickSave());
        release.Join();
        Assert.Equal(9, SavedGame.Save.PeekSlotData("main")!.money);
    }

    [Fact]
    public void A_file_that_another_program_holds_for_a_moment_is_read_all_the_same()
    {
        SaveTwoSessions();
        var held = new FileStream(_game.SlotFile, FileMode.Open, FileAccess.Read, FileShare.None);
        var release = new Thread(() =>
        {
            Thread.Sleep(100);
            held.Dispose();
        });
        release.Start();
        Assert.True(_game.Continue());
        release.Join();
        // Giving up on the held file and taking the copy before it would yield 1, so 2 proves that
        // the load has waited.
        Assert.Equal(2, SavedGame.Wallet.Money);
    }

    [Fact]
    public void A_full_disk_costs_the_new_save_and_not_the_old_one()
    {
        SaveTwoSessions();
        _game.Continue();
        // A folder in its place keeps the temporary copy from being written.
        Directory.CreateDirectory(_game.SlotFile + ".tmp");
        SavedGame.Wallet.SetMoney(9);
        Assert.False(SavedGame.Save.QuickSave());
        Assert.Contains("Save failed", Assert.Single(_game.Log.Errors));
        // The obstacle is removed before the next start, so that the load meets only the files an
        // ordinary failure leaves behind.
        Directory.Delete(_game.SlotFile + ".tmp");
        _game.Kill();
        Assert.True(_game.Continue());
        Assert.Equal(2, SavedGame.Wallet.Money);
    }

    [Fact]
    public void A_save_counts_when_only_its_summary_fails()
    {
        _game.NewGame();
        // A folder under this name stops the summary from being written, while the slot itself can
        // still be saved.
        Directory.CreateDirectory(DataFolder.PathOf("slots_meta.json.new"));
        SavedGame.Wallet.SetMoney(9);
        Assert.True(SavedGame.Save.QuickSave());
        Assert.Contains("\"money\":9,", File.ReadAllText(_game.SlotFile));
        Assert.Contains("slots_meta", Assert.Single(_game.Log.Errors));
    }

    [Fact]
    public void In_real_time_a_quick_save_is_on_the_disk_and_no_deferred_one_overtakes_it()
    {
        _game.NewGame();
        GameLoop.End();
        // The loop was stepped by hand until now. It is started again in real time, where a
        // deferred write and a quick save can meet.
        _game.Start(steppedByHand: false);
        SavedGame.Save.LoadSlot("main");
        _game.Enter("Game");
        var announced = 0;
        SavedGame.Save.OnAfterSave.Join(() => announced++);
        for (var money = 1; money <= 20; money++)
        {
            // The deferred save comes due in the next frame with the money of the round before. If
            // its write ended after the quick save, the file would fall back to that amount.
            SavedGame.Save.RequestDeferredSave(0);
            GameLoop.RunFrame(0.6);
            SavedGame.Wallet.SetMoney(money);
            Assert.True(SavedGame.Save.QuickSave());
            Assert.Contains($"\"money\":{money},", File.ReadAllText(_game.SlotFile));
            Run.Frames(1);
            // Checked a frame later, so that a late write would be noticed. The count grows by one
            // in each round, so the deferred save and the quick one are announced together once.
            Assert.Equal((money, money), (SavedGame.Save.PeekSlotData("main")!.money, announced));
        }
        Assert.Empty(_game.Log.Errors);
    }

    [Fact]
    public void An_unreadable_slot_is_kept_when_a_new_game_begins()
    {
        _game.NewGame();
        _game.Kill();
        File.WriteAllText(_game.SlotFile, "noise");
        // Only one session was played, so there is no sound copy to fall back on and loading must
        // report failure.
        Assert.False(_game.Continue());
        Assert.Contains(_game.Log.Errors, e => e.Contains("не читается"));
        _game.NewGame();
        // The new game needs the slot's name, so the noise has to be moved aside under another one
        // and not overwritten.
        var kept = Assert.Single(Directory.GetFiles(DataFolder.Path, "*.unreadable-*"));
        Assert.Equal("noise", File.ReadAllText(kept));
    }

    [Fact]
    public void A_newer_document_loads_and_keeps_what_only_it_knows()
    {
        SaveTwoSessions();
        var text = File.ReadAllText(_game.SlotFile);
        // The signature no longer fits after this edit, and the file must load nevertheless. The
        // edit adds a section this version does not know and raises the version by one.
        File.WriteAllText(_game.SlotFile, text.Replace("\"version\":57", "\"spaceport\":{\"pads\":2},\"version\":58"));
        Assert.True(_game.Continue());
        Assert.True(SavedGame.Save.Save());
        Assert.Contains("\"spaceport\":{\"pads\":2}", File.ReadAllText(_game.SlotFile));
        Assert.Contains("\"version\":58", File.ReadAllText(_game.SlotFile));
    }

    [Fact]
    public void Only_a_living_world_is_saved()
    {
        _game.NewGame();
        SavedGame.Wallet.SetMoney(5);
        _game.Enter("Loading");
        Assert.False(SavedGame.Save.Save());
        GameLoop.Pause(true);
        _game.Enter("Menu");
        Assert.False(SavedGame.Save.QuickSave());
        // The 5 in the wallet must not have reached the disk through either call, nor through the
        // pause in between.
        Assert.Equal(150_000, SavedGame.Save.PeekSlotData("main")!.money);
    }

    [Fact]
    public void Requests_for_a_save_soon_make_one_at_the_earliest_time()
    {
        _game.NewGame();
        var saves = new List<double>();
        var started = Time.RealNow;
        SavedGame.Save.OnAfterSave.Join(() => saves.Add(Math.Round(Time.RealNow - started, 1)));
        SavedGame.Save.RequestDeferredSave(5);
        Run.Frames(50);
        SavedGame.Save.RequestDeferredSave(1);
        SavedGame.Save.RequestDeferredSave(10);
        Run.Frames(600);
        // Fifty frames last one second. The first request is due at 5, the second at 1 + 1 = 2 and
        // the third at 11, so the earliest wins. The 600 frames cover 12 more seconds, in which
        // the other two must not make saves of their own.
        Assert.Equal([2], saves);
        SavedGame.Save.RequestDeferredSave(0.1f);
        SavedGame.Save.QuickSave();
        Run.Frames(50);
        // The quick save is the second one. It also settles the pending request, which would
        // otherwise have made a third within these frames.
        Assert.Equal(2, saves.Count);
    }

    [Fact]
    public void A_crash_costs_minutes_also_when_nothing_asked_for_a_save()
    {
        _game.NewGame();
        SavedGame.Save.Save();
        SavedGame.Wallet.AddMoney(720);
        Run.Frames(1000, 0.29);
        // 1000 frames of 0.29 are 290 seconds, still too early for the save that the game makes by
        // itself. The next 100 frames reach 319 seconds, and by then it must have happened.
        Assert.Equal(150_000, SavedGame.Save.PeekSlotData("main")!.money);
        Run.Frames(100, 0.29);
        _game.Kill();
        Assert.True(_game.Continue());
        Assert.Equal(150_720, SavedGame.Wallet.Money);
    }

    [Fact]
    public void A_manager_that_could_not_be_loaded_does_not_overwrite_its_section()
    {
        _game.NewGame();
        SavedGame.Wallet.SetMoney(5);
        ResourceWarehouse.Instance!.AddResource(ResourceType.Oil, 7);
        SavedGame.Save.Save();
        _game.Kill();
        SavedGame.Save.LoadSlot("main");
        // The null entry makes the warehouse fail while the world takes over the loaded data. The
        // file on the disk stays sound.
        SavedGame.Save.CurrentData!.resourceWarehouse.resources.Add(null!);
        _game.Enter("Game");
        Assert.True(SavedGame.Save.LoadHadErrors);
        // The null is taken out again so that the document can be written and searched. The
        // warehouse itself remains unloaded.
        SavedGame.Save.CurrentData.resourceWarehouse.resources.RemoveAll(static r => r is null);
        SavedGame.Wallet.AddMoney(1);
        Assert.True(SavedGame.Save.Save());
        var saved = SavedGame.Save.PeekSlotData("main")!;
        // The wallet was loaded and saves 5 + 1 = 6. The 7 of oil come from the kept record, as
        // the failed warehouse would have written its own stock.
        Assert.Equal((6, 7), (saved.money, saved.resourceWarehouse.resources.Find(static r => r.type == ResourceType.Oil)?.amount));
    }

    [Fact]
    public void Vehicles_stand_where_they_were_left_and_absent_ones_lose_nothing()
    {
        _game.NewGame();
        // No vehicle with this id is ever placed in the world, so its entry can survive only if
        // saving leaves unknown ids alone.
        SavedGame.Save.CurrentData!.vehiclePlaces.Add(new() { vehicleId = "waiting#1", position = new(7, 0, 0) });
        ParkTruck().Node.SetPlace(new(1, 2, 3), Maths.Yaw(90));
        SavedGame.Save.Save();
        _game.Kill();
        _game.Continue();
        var truck = ParkTruck();
        SavedGame.Save.RestoreVehicle(truck);
        Assert.Equal((new Vector3(1, 2, 3), 90f), (truck.Node.Position, MathF.Round(truck.Node.Angles.Y)));
        SavedGame.Save.Save();
        Assert.Equal(["waiting#1", "truck#1"], SavedGame.Save.PeekSlotData("main")!.vehiclePlaces.Select(static p => p.vehicleId));

        static VehicleIdentity ParkTruck() => Scenes.Active.Add("truck").Add<VehicleIdentity>(static v => v.SetInstanceId("truck#1"));
    }

    [Fact]
    public void A_new_game_keeps_what_was_bought()
    {
        _game.NewGame();
        var data = SavedGame.Save.CurrentData!;
        data.ownedSkins.Add("gold");
        data.processedIapTransactions.Add("tx1");
        data.pet.ownedPetIds.Add("dog");
        SavedGame.Save.Save();
        _game.Enter("Menu");
        _game.NewGame();
        data = SavedGame.Save.CurrentData!;
        Assert.Equal(["worker", "gold"], data.ownedSkins);
        Assert.Equal(["tx1"], data.processedIapTransactions);
        // The test only added the dog to the owned pets, so the new game has to make it the active
        // one. Money starts afresh.
        Assert.Equal(("dog", 150_000), (data.pet.activePetId, SavedGame.Wallet.Money));
    }

    [Fact]
    public void A_deleted_slot_is_gone_and_its_cloud_copy_stays_out()
    {
        _game.NewGame();
        var json = SavedGame.Save.GetLocalSlotJson("main")!;
        SavedGame.Save.DeleteSlot("main");
        Assert.False(SavedGame.Save.HasSlotSave("main"));
        // The world is still running, but its save must not bring the deleted slot back.
        Assert.False(SavedGame.Save.Save());
        Assert.False(SavedGame.Save.WriteCloudSlotLocally("main", json));
        Assert.False(Assert.Single(SavedGame.Save.GetSlotsMeta().slots).exists);
    }

    [Fact]
    public void A_copy_from_the_cloud_replaces_the_slot_until_the_next_load()
    {
        _game.NewGame();
        // This text has a space after the colon, unlike the slot file. If the pattern stopped
        // matching, money would stay at 150000 and the last check would fail.
        var json = SavedGame.Save.GetLocalSlotJson("main")!.Replace("\"money\": 150000", "\"money\": 77");
        Assert.False(SavedGame.Save.RestoreFromCloudJson("main", "{\"error\":\"not found\"}"));
        Assert.True(SavedGame.Save.RestoreFromCloudJson("main", json));
        // The running world still has 150000. Its saves are refused until the next load, or they
        // would overwrite the restored 77.
        Assert.False(SavedGame.Save.Save());
        _game.Kill();
        Assert.True(_game.Continue());
        Assert.Equal(77, SavedGame.Wallet.Money);
    }

    /// <summary>Two sessions that ended with 1 and then 2 of money.</summary>
    private void SaveTwoSessions()
    {
        // Continue runs only between the sessions, so the second ends killed and callers have to
        // start the game themselves.
        _game.NewGame();
        for (var money = 1; money <= 2; money++)
        {
            SavedGame.Wallet.SetMoney(money);
            SavedGame.Save.Save();
            _game.Kill();
            if (money == 1)
                _game.Continue();
        }
    }

    private static void Damage(string file, string damage)
    {
        // A test may damage the same file twice, and it may be gone by then, so a missing file
        // counts as empty text.
        var text = File.Exists(file) ? File.ReadAllText(file) : "";
        if (damage == "gone")
        {
            File.Delete(file);
            return;
        }
        // The noise is the same in every run: the codes go 32, 63, 94, 35 and so on, and stay
        // between 32 and 121, so it is printable text that is not a save. Zeros keep the old
        // length, so size alone does not give the damage away. The answer of another service is
        // sound JSON and must still not pass for a save.
        File.WriteAllText(
            file,
            damage switch
            {
                "empty" => "",
                "cut after 3" => text[..3],
                "cut in half" => text[..(text.Length / 2)],
                "one letter short" => text[..^1],
                "zeros" => new string('\0', text.Length),
                "another's answer" => """{"error":"not found"}""",
                _ => string.Concat(Enumerable.Range(0, text.Length).Select(static i => (char)(32 + (i * 31 % 90)))),
            }
        );
    }
}
