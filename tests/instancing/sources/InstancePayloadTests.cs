using Quarnby.Content;
using Quarnby.Staging;
using static Quarnby.KelvaneExtractedTerrainData;
using static Quarnby.Tests.InstanceMeadow;

namespace Quarnby.Tests;

public class InstancePayloadTests
{
    [Fact]
    public void A_baked_terrain_is_the_same_elsewhere_and_is_never_sown()
    {
        using var meadow = new InstanceMeadow();
        var first = meadow.Add(meadow.Data(hasHole: true));
        var (baked, shift) = (TerrainBaker.Bake(first), new Vector3(512, 0, 0));
        Assert.All(Enum.GetValues<Section>(), id => Assert.True(baked.TryGetSection(id, out _, out _)));

        var data = meadow.Data(hasHole: true);
        Array.Clear(data.Trees!);
        Array.Clear(data.Heights.Heights);
        Array.Clear(data.IsSolid);
        var second = meadow.Add(data, terrain => terrain.ExtractedTerrainData = baked, shift);

        Assert.Equal(1, meadow.Sowings);
        Assert.Equal(Grow(first).Select(tuft => tuft.position + shift), Grow(second).Select(static tuft => tuft.position));
        Assert.Equal(TreesOf(first), TreesOf(second));
        Assert.Equal(9, second.GetTreeInstanceLinks()!.Length);
        var (one, other) = (BoxOf(first), BoxOf(second));
        Assert.True(Vector3.Distance(one.Centre + shift, other.Centre) < 0.001f);

        Bounds BoxOf(TerrainKelvaneRegisterer terrain) => meadow.Bench.Renderer.GetChunkBounds(terrain.TreeChunkIds.First());
    }

    [Theory]
    [InlineData(0, int.MaxValue)] // the count of records
    [InlineData(4, 0x2000_0001)] // of cells, whose size wraps round in 32 bits
    [InlineData(12, 3)] // of prototypes
    [InlineData(40 + 40, 7)] // a record's prototype
    [InlineData(40 + (48 * 9), 10)] // its tree
    [InlineData(40 + (52 * 9) + 4, 500)] // a cell's length
    public void Spoilt_trees_are_read_from_the_terrain(int offset, int value)
    {
        using var meadow = new InstanceMeadow();
        var first = meadow.Add(meadow.Data());
        var baked = TerrainBaker.Bake(first);
        baked.TryGetSection(Section.TreeChunks, out var section, out _);
        BitConverter.TryWriteBytes(baked.Payload.AsSpan(section + offset), value);

        var second = meadow.Add(meadow.Data(), terrain => terrain.ExtractedTerrainData = baked);

        Assert.Equal(TreesOf(first), TreesOf(second));
        Assert.Equal(18, meadow.Bench.Renderer.GetPrototypeInstanceCount(0));
    }

    [Fact]
    public void No_damage_to_a_header_and_no_cut_makes_a_reader_throw()
    {
        using var meadow = new InstanceMeadow();
        var terrain = meadow.Add(meadow.Data(hasHole: true));
        var whole = TerrainBaker.Bake(terrain);
        var starts = Enum.GetValues<Section>().Select(id => whole.TryGetSection(id, out var offset, out _) ? offset : 0);
        var places = Enumerable.Range(0, 112).Concat(starts.SelectMany(static start => Enumerable.Range(start, 20)));

        foreach (var place in places)
        {
            var flipped = whole.Payload!.ToArray();
            flipped[place] ^= 0xFF;
            foreach (var payload in (byte[][])[flipped, whole.Payload![..place]])
            {
                terrain.ExtractedTerrainData = new("spoilt", payload);
                Grow(terrain);
                Assert.Equal(9, TreesOf(terrain).Length);
            }
        }
    }

    [Fact]
    public void A_spoilt_file_is_made_anew_with_one_line_in_the_log()
    {
        using var stage = Stage.NewGame(draw: true);
        var (sound, tufts) = (File.ReadAllBytes(WildGrowth.FilePath), Scenes.Find<TerrainKelvaneRegisterer>()!.LoadedDetailInstanceCount);
        Assert.True(tufts > 1000);
        WildGrowth.OtherFile = Path.Combine(stage.Folder, Path.GetFileName(WildGrowth.FilePath));
        try
        {
            File.WriteAllBytes(WildGrowth.FilePath, sound[..^100]);
            Assert.Null(TerrainBaker.Read(WildGrowth.FilePath));
            File.WriteAllBytes(WildGrowth.FilePath, [.. sound[..3_000_000], 77, .. sound[3_000_001..]]);
            var lines = Complaints();

            stage.Restart();

            Assert.Equal(lines + 1, Complaints());
            Assert.Equal(sound, File.ReadAllBytes(WildGrowth.FilePath));
            Assert.Equal(tufts, Scenes.Find<TerrainKelvaneRegisterer>()!.LoadedDetailInstanceCount);
        }
        finally
        {
            WildGrowth.OtherFile = null;
        }

        int Complaints() => stage.Lines.Count(static line => line.Contains("Terrain"));
    }

    private static int[] TreesOf(TerrainKelvaneRegisterer terrain) =>
        [.. terrain.TreeChunkIds.SelectMany(id => terrain.GetChunkOwnedTrees(id).ToArray())];
}
