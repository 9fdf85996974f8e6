/*
 * Checks how terrain details become instances and how their chunks come and go around the camera.
 * The tests build an InstanceMeadow and either call Grow, which extracts one patch directly, or
 * play frames and read the chunks the registerer has loaded. A patch is 32 m wide and holds 16 *
 * 16 cells, so one tuft a cell makes 256.
 */
using static Quarnby.Tests.InstanceMeadow;

namespace Quarnby.Tests;

public class InstanceDetailTests
{
    /// <summary>
    /// Fixed numbers pin the random sequence, the cell seeds and the noise, because any change to
    /// them would move the details of every terrain.
    /// </summary>
    [Fact]
    public void The_dice_and_the_noise_never_change()
    {
        Assert.Equal(0.58413965f, new DetailRandom(0).NextFloat());
        Assert.Equal(99470u, DetailExtractionHelpers.ComputeCellSeed(100, 70, 1024, 32, 0));
        Assert.Equal(0.29669589f, PerlinPort.PerlinNoise(-0.5f, 0.5f), 1e-7f);
    }

    /// <summary>
    /// The expected count is value * density * 256. Three tufts a cell would make 768, and the hole
    /// over half of the patch leaves 384.
    /// </summary>
    [Theory]
    [InlineData(1, 1, false, false, 256, 256)]
    [InlineData(1, 0.5f, false, false, 128, 128)]
    [InlineData(3, 1, true, false, 384, 384)]
    [InlineData(3, 1, true, true, 384, 384)]
    [InlineData(0, 1, false, false, 0, 0)]
    public void Details_stand_on_the_ground_of_their_patch_and_lean_with_it(
        byte value,
        float density,
        bool hasHole,
        bool byEngine,
        int least,
        int most
    )
    {
        using var meadow = new InstanceMeadow();
        var terrain = meadow.Add(
            meadow.Data(Tuft with { AlignToGround = 1 }, value, hasHole),
            t => t.useEngineTransforms = byEngine,
            new(0, 5, 0),
            density
        );

        var tufts = Grow(terrain);

        Assert.InRange(tufts.Count, least - 2, most);
        // Growing the same patch again has to give the same tufts in the same order.
        Assert.Equal(tufts, Grow(terrain));
        // With the hole, the patch begins at x = 80 instead of 64, so no tuft may stand in the
        // west half.
        var patch = new Bounds(new(hasHole ? 80 : 64, 0, 32), new(96, 40, 64));
        foreach (var tuft in tufts)
        {
            Assert.True(patch.Contains(tuft.position), $"{tuft.position}");
            Assert.Equal(5 + (tuft.position.X / 10), tuft.position.Y, 0.005f);
            // Ground that rises by 0.1 a metre toward +x has the normal (-0.1, 1, 0), and the
            // tuft's up axis has to follow it.
            Assert.True(Vector3.Distance(Vector3.Transform(Vector3.UnitY, tuft.rotation), Vector3.Normalize(new(-0.1f, 1, 0))) < 0.002f);
        }
    }

    /// <summary>
    /// A full byte gives 1024 quads, four a cell. For 128 it is 1024 * (128 / 255)², about 258. The
    /// last case meets the ceiling of 16384 quads, whose four corners each make 65536 vertices.
    /// </summary>
    [Theory]
    [InlineData(255, 1, 1024)]
    [InlineData(128, 1, 258)]
    [InlineData(255, 6, 16384)]
    public void Texture_grass_covers_by_the_square_of_its_byte_as_far_as_its_vertices_go(byte value, float density, int expected)
    {
        using var meadow = new InstanceMeadow(AllowTextureGrass);
        var terrain = meadow.Add(meadow.Data(Blades with { Density = density }, value, mode: DetailScatterMode.Coverage));

        var quads = Grow(terrain);

        Assert.InRange(quads.Count, 0.8 * expected, Math.Min(1.2 * expected, 16384));
        Assert.All(quads, static quad => Assert.Equal(Quaternion.Identity, quad.rotation));
    }

    [Fact]
    public void Terrains_share_their_grass_until_the_wind_of_one_changes()
    {
        using var meadow = new InstanceMeadow(AllowTextureGrass);
        // Blades makes a new prototype at each read, so it is read once and both terrains get the
        // same object.
        var (blades, renderer) = (Blades, meadow.Bench.Renderer);
        var (calm, windy) = (meadow.Add(meadow.Data(blades)), meadow.Add(meadow.Data(blades)));
        Assert.Same(MaterialOf(calm), MaterialOf(windy));

        windy.Get<Landscape>()!.Data!.WavingAmount = 1;
        Run.Frames(1);
        Assert.Equal((3, 6), (MaterialOf(calm).Values.Float("_WindStrength"), MaterialOf(windy).Values.Float("_WindStrength")));

        var before = renderer.ActivePrototypeCount;
        windy.IsEnabled = false;
        // Once its wind differs, the windy terrain has a prototype of its own, and switching it
        // off has to release exactly that one.
        Assert.Equal(before - 1, renderer.ActivePrototypeCount);

        // Grows the patch anew at each call, so it finds the material in use now. It needs at
        // least one quad.
        Material MaterialOf(TerrainKelvaneRegisterer terrain) => renderer.GetPrototype(Grow(terrain)[0].signatureIndex)!.materials![0]!;
    }

    [Fact]
    public void Chunks_come_nearest_first_within_the_budget_and_go_only_beyond_the_margin()
    {
        using var meadow = new InstanceMeadow(static config => config.terrainMaxUploadsPerFrame = 1);
        var terrain = meadow.Add(meadow.Data());
        // The middle of chunk (3, 3), which spans 96 to 128 m on both axes. Its neighbours begin
        // 16 m away, within the detail distance of 40 m, and the next ring 48 m away, so nine
        // chunks are wanted.
        meadow.Camera.Position = new(112, 0, 112);

        Run.Frames(2);
        Assert.Equal([(3, 3)], terrain.LoadedDetailChunks);
        Run.Frames(10);
        Assert.Equal((9, 9 * 256), (terrain.LoadedDetailChunks.Count, terrain.LoadedDetailInstanceCount));

        // The chunk to the west ends at 96.
        Assert.True(IsLoadedFrom(145));
        // The order matters: at 49 m the chunk is kept and at 51 m it goes, but at 41 m it does
        // not come back, only at 40 m.
        Assert.False(IsLoadedFrom(147));
        Assert.False(IsLoadedFrom(137));
        Assert.True(IsLoadedFrom(136));

        IsLoadedFrom(1000);
        // Far from the land no detail chunk is left, and only those of the trees stay allocated.
        Assert.Equal(terrain.TreeChunkIds.Count, meadow.Bench.Renderer.AllocatedChunkCount);

        bool IsLoadedFrom(float x)
        {
            meadow.Camera.Position = new(x, 0, 112);
            Run.Frames(10);
            return terrain.LoadedDetailChunks.Contains((2, 3));
        }
    }

    /// <summary>
    /// Without streaming all 8 * 8 chunks of the land are wanted. With it nine are, and they come
    /// in one frame although the budget is one upload a frame.
    /// </summary>
    [Theory]
    [InlineData(true, false, 9)]
    [InlineData(true, true, 9)]
    [InlineData(false, false, 64)]
    public void The_first_frame_has_all_that_is_wanted_and_a_shutdown_leaves_nothing(bool streams, bool byEngine, int chunks)
    {
        using var meadow = new InstanceMeadow(static config =>
            (config.terrainSkipThrottleOnStart, config.terrainMaxUploadsPerFrame) = (true, 1)
        );
        var terrain = meadow.Add(meadow.Data(), t => (t.useStreaming, t.useEngineTransforms) = (streams, byEngine));
        meadow.Camera.Position = new(112, 0, 112);

        Run.Frames(1);
        Assert.Equal(chunks, terrain.LoadedDetailChunks.Count);

        meadow.Camera.Position = new(200, 0, 200);
        // A single frame after the move leaves the streaming under way when the terrain is
        // switched off.
        Run.Frames(1);
        terrain.IsEnabled = false;
        Run.Frames(1);
        Assert.Equal(0, meadow.Bench.Renderer.AllocatedChunkCount);
    }

    private static DetailPrototype Blades => new() { Picture = new(1, 1, [0], "blades"), RenderMode = DetailRenderMode.GrassBillboard };

    private static void AllowTextureGrass(KelvaneInstancedRendererConfig config) => config.allowTextureGrass = true;
}
