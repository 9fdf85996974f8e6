namespace Quarnby.Tests;

public sealed class FurnitureGridTests : IDisposable
{
    private readonly Run _run = new();
    private readonly FurnitureGrid _grid = Scenes.Active.Add("Grid").Add<FurnitureGrid>();

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Free_spots_come_ring_by_ring_from_the_middle()
    {
        var found = new List<(int, int)>();
        while (_grid.FindFreeSpot(1, 1, out var x, out var z))
        {
            _grid.Occupy(x, z, 1, 1, found.Count);
            found.Add((x - 9, z - 9));
        }
        Assert.Equal([(0, 0), (-1, -1), (0, -1), (1, -1), (-1, 0), (1, 0), (-1, 1), (0, 1), (1, 1)], found.Take(9));
        Assert.Equal(400, found.Count);
        Assert.Equal((true, false), (_grid.CanPlace(9, 9, 1, 1, ignoreSlot: 0), _grid.CanPlace(9, 9, 1, 1, ignoreSlot: -1)));
    }

    [Theory]
    [InlineData(0.47f, false)]
    [InlineData(0.48f, true)]
    public void A_wall_refuses_a_footprint_only_when_it_runs_through_it(float clearance, bool fits)
    {
        _grid.SetClearance(4, 4, FurnitureGrid.DirPlusX, clearance);
        Assert.Equal((fits, true), (_grid.CanPlace(4, 4, 2, 1, -1), _grid.CanPlace(3, 4, 2, 1, -1)));
    }

    [Fact]
    public void A_model_is_pushed_to_one_wall_and_centred_between_two()
    {
        _grid.SetClearance(4, 4, FurnitureGrid.DirMinusX, 0.19f);
        Assert.Equal(-0.08f, _grid.WallSnap(4, 4, 1, 1, 0.1f, 0.1f).X, 0.001f);
        _grid.SetClearance(4, 4, FurnitureGrid.DirPlusX, 0.29f);
        Assert.Equal(0.05f, _grid.WallSnap(4, 4, 1, 1, 0.4f, 0.1f).X, 0.001f);
    }
}
