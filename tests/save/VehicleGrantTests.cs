namespace Quarnby.Tests;

public sealed class VehicleGrantTests : IDisposable
{
    private readonly SavedGame _game = new();

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData("truck#1 truck#3 truck_big#9", "truck#4")]
    [InlineData("truck", "truck#2")]
    [InlineData("truck#x", "truck#1")]
    [InlineData("", "truck#1")]
    public void A_new_vehicle_takes_the_next_number_of_its_model(string owned, string expected)
    {
        SavedGame.Save.CreateNewSlot("worker", "");
        SavedGame.Save.CurrentData!.ownedVehicleIds.AddRange(owned.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        Assert.True(SavedGame.Save.GrantVehicleFromMenu("truck", "tx"));
        Assert.Equal(expected, SavedGame.Save.PeekSlotData("main")!.ownedVehicleIds[^1]);
        Assert.Equal(["tx"], SavedGame.Save.PeekSlotData("main")!.processedIapTransactions);
    }

    [Fact]
    public void Enough_videos_bring_one_vehicle()
    {
        SavedGame.Save.CreateNewSlot("worker", "");
        var grants = new List<(int, bool)>();
        for (var i = 0; i < 4; i++)
        {
            Assert.True(SavedGame.Save.TryRegisterAdVehicleWatch("truck", 3, out var watched, out var granted));
            grants.Add((watched, granted));
        }
        Assert.Equal([(1, false), (2, false), (3, true), (4, false)], grants);
        Assert.True(SavedGame.Save.PeekVehicleOwned("truck"));
        Assert.Equal(4, SavedGame.Save.PeekAdVehicleProgress("truck")!.watched);
    }

    [Fact]
    public void A_grant_that_can_not_be_written_leaves_nothing_behind()
    {
        Assert.False(SavedGame.Save.GrantVehicleFromMenu("truck", "tx"));
        SavedGame.Save.CreateNewSlot("worker", "");
        var before = RecordJson.Write(SavedGame.Save.CurrentData);
        Directory.CreateDirectory(_game.SlotFile + ".tmp");
        Assert.False(SavedGame.Save.GrantVehicleFromMenu("truck", "tx"));
        Assert.False(SavedGame.Save.TryRegisterAdVehicleWatch("truck", 1, out _, out _));
        Assert.Equal(before, RecordJson.Write(SavedGame.Save.CurrentData));
        Assert.Equal(2, _game.Log.Errors.Count);
    }
}
