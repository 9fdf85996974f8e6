using System.Text;

namespace Quarnby.Tests;

public sealed class DamagedSaveTests : IDisposable
{
    private const int Earned = 910_777;

    private readonly SavedGame _game = new();
    private readonly string _backup;
    private readonly string _latest;

    /// <summary>A sound backup, and a slot file with a dollar more.</summary>
    public DamagedSaveTests()
    {
        _game.NewGame();
        _backup = SaveWith(Earned);
        _game.Kill();
        _game.Continue();
        _latest = SaveWith(Earned + 1);
    }

    public void Dispose() => _game.Dispose();

    private static SaveManager Save => SavedGame.Save;

    private string SaveWith(int money)
    {
        SavedGame.Wallet.SetMoney(money);
        Assert.True(Save.Save());
        return File.ReadAllText(_game.SlotFile);
    }

    private void Change(string from, string to)
    {
        var text = File.ReadAllText(_game.SlotFile);
        Assert.Contains(from, text);
        File.WriteAllText(_game.SlotFile, text.Replace(from, to));
    }

    private string[] SlotFiles => Directory.GetFiles(DataFolder.Path, "slot_main*");

    private bool IsKept(string text) => SlotFiles.Any(file => File.ReadAllText(file) == text);

    /// <summary>As from the menu, which looks into the slot first. Returns the money that the session began with.</summary>
    private static int PlaySession()
    {
        Assert.True(Save.GetSlotsMeta().slots[0].exists);
        Assert.True(Save.LoadSlot("main"));
        var money = Save.CurrentData!.money;
        Save.ApplyLoadedData();
        Assert.True(Save.Save(updateMeta: false));
        return money;
    }

    [Theory]
    [InlineData("\"wipeGeneration\":2", "\"wipeGeneration\":0")]
    [InlineData("\"wipeGeneration\"", "\"wipeGeneratiom\"")]
    [InlineData("\"version\":57", "\"version\":17")]
    public void A_file_that_damage_makes_look_wiped_or_old_is_set_aside_for_its_backup(string from, string to)
    {
        Change(from, to);
        Assert.Equal(Earned, PlaySession());
        Assert.True(IsKept(_latest.Replace(from, to)));
    }

    [Theory]
    [InlineData("signed", false)]
    [InlineData("plain", false)]
    [InlineData("damaged", true)]
    public void A_lone_file_of_a_wiped_generation_is_deleted_unless_its_signature_is_wrong(string kind, bool stays)
    {
        File.Delete(_game.SlotFile + ".backup");
        Change("\"wipeGeneration\":2", "\"wipeGeneration\":1");
        SaveEnvelope.TryUnwrap(File.ReadAllText(_game.SlotFile), out var json);
        if (kind != "damaged")
            File.WriteAllText(_game.SlotFile, kind == "signed" ? SaveEnvelope.Wrap(json) : json);
        Assert.False(Save.LoadSlot("main"));
        Assert.Equal(stays, Save.HasSlotSave("main"));
    }

    [Fact]
    public void The_last_signed_file_outlives_every_rotation_and_later_damage_but_not_its_slot()
    {
        Change("\"money\"", "\"mnney\"");
        Assert.Equal([0, 0, 0], [PlaySession(), PlaySession(), PlaySession()]);
        Change("\"gems\"", "\"gemz\"");
        Assert.Equal([0, 0, 0], [PlaySession(), PlaySession(), PlaySession()]);
        Assert.True(IsKept(_backup));
        Save.DeleteSlot("main");
        Assert.Empty(SlotFiles);
    }

    [Fact]
    public void Of_a_thousand_damaged_files_none_costs_the_sound_backup()
    {
        var dice = new Random(8);
        var recovered = 0;
        for (var i = 0; i < 1000; i++)
        {
            Array.ForEach(SlotFiles, File.Delete);
            File.WriteAllText(_game.SlotFile + ".backup", _backup);
            File.WriteAllBytes(_game.SlotFile, Damaged(Encoding.UTF8.GetBytes(_latest), i, dice));
            if (PlaySession() == Earned)
            {
                recovered++;
                continue;
            }
            // Enough to rotate everything out that can be.
            Assert.True(Save.LoadSlot("main") && Save.LoadSlot("main"));
            Assert.True(IsKept(_backup), $"Damage {i} cost the backup.");
        }
        Assert.InRange(recovered, 100, 900);
    }

    /// <summary>Every other one strikes the head, where signature, version and generation stand.</summary>
    private static byte[] Damaged(byte[] file, int number, Random dice)
    {
        var at = dice.Next(number % 2 == 0 ? 120 : file.Length);
        switch (number % 7)
        {
            case 0:
                return file[..at];
            case 1:
                return [.. file[..at], .. file[(at + 1)..]];
            case 2:
                Array.Clear(file, at, Math.Min(512, file.Length - at));
                return file;
            default:
                file[at] ^= (byte)(1 << dice.Next(8));
                return file;
        }
    }

    [Fact]
    public void A_null_in_a_list_costs_only_itself()
    {
        Change("\"resources\":[", "\"resources\":[null,");
        _game.Kill();
        Assert.True(_game.Continue());
        Assert.Equal(
            (false, Earned + 1, 56),
            (Save.LoadHadErrors, SavedGame.Wallet.Money, ResourceWarehouse.Instance!.GetAmount(ResourceType.Wood))
        );
    }

    [Fact]
    public void A_null_among_vectors_is_skipped_too()
    {
        var dents = RecordJson.Read<VehicleDentsSaveData>("""{"posRadius":[null,{"x":1}],"dirDepth":[{"y":2},null]}""")!;
        Assert.Equal((new Vector4(1, 0, 0, 0), new Vector4(0, 2, 0, 0)), (dents.posRadius.Single(), dents.dirDepth.Single()));
    }

    [Theory]
    [InlineData("1e30", 0)]
    [InlineData("0", 0)]
    [InlineData("3", 1)]
    public void A_saved_rotation_is_always_a_rotation(string y, float expected)
    {
        var place = RecordJson.Read<VehiclePlaceSaveData>("""{"rotation":{"x":0,"y":Y,"z":0,"w":0}}""".Replace("Y", y))!;
        Assert.Equal(new Quaternion(0, expected, 0, 1 - expected), place.rotation);
    }
}
