namespace Quarnby.Tests;

public sealed class FurnitureStringTests
{
    [Theory]
    [InlineData(
        "12:0:3:4:1;;x;5:0:0:0:4;0:1:1:1:1;3:8:0:0:0;4:0:256:0:0;2:0:0:0;6:0:0:0:0:1;9:0:0:-1:0; 8:0:0:0:0;070000:0:0:0:0;00012:0:0:0:0",
        "12:0:3:4:1;12:0:0:0:0;",
        10
    )]
    [InlineData("1:0:0:0:;1::0:0:0;65536:0:0:0:0;99999999999:0:0:0:0;65535:7:255:255:3", "65535:7:255:255:3;", 4)]
    [InlineData(";;", "", 0)]
    [InlineData(null, "", 0)]
    public void A_layout_keeps_what_can_be_read_and_counts_the_rest(string? text, string kept, int broken)
    {
        var placed = new List<PlacedItem>();
        FurnitureDecor.Parse(text, placed, out var skipped);
        Assert.Equal((kept, broken), (FurnitureDecor.Serialize(placed), skipped));
        Assert.Equal(placed.Count + broken, FurnitureDecor.CountItems(text));
    }

    [Theory]
    [InlineData("12:2;7:1;12:3;", "12:5;7:1;")]
    [InlineData("5:0;3:655351;4:655350;0:1;65536:1;8:-1;9;1:2:3;:4;x:1;10:1", "4:655350;10:1;")]
    public void A_storage_sums_what_comes_twice_and_drops_what_is_broken(string text, string kept)
    {
        var storage = new FurnitureInventory();
        storage.Load(text);
        Assert.Equal((0, 0, false), (storage.Add(99, -1), storage.Add(0, 5), storage.TryTake(99)));
        Assert.Equal(kept, storage.Serialize());
    }
}
