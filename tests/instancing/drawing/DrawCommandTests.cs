/*
 * Checks how registered prototypes become draw commands: the packed records, the allocator for
 * runs, the buckets kept per level and cascade, and what culling hands out for a camera or a
 * light. Packing, allocator, caster planes and atlas size are called directly. The other tests
 * register a signature, write instances and run a frame, since commands exist only after that.
 * Then they either draw through yard.Frames and count the copies of a mesh, or pass a
 * CullingContext to Cull and inspect its output.
 */
using static Quarnby.Tests.InstanceYard;

namespace Quarnby.Tests;

/// <summary>Records, buckets and commands, without a window and with views made by hand.</summary>
public class DrawCommandTests
{
    [Fact]
    public void A_record_packs_its_numbers_as_the_kernels_read_them()
    {
        Assert.Equal(0x9800032Au, GPUSignatureData.PackFlags0(3, true, false, 1, 0b011, 0, 0, 4, 4));
        Assert.Equal(0x00490091u, GPUSignatureData.PackFlags1(1, 3, 10, false));
        // 2049 lies halfway between two halves.
        Assert.Equal(
            [0x6801u, 0xE801u, 0x7C00u, 0x7E00u],
            new[] { 2049, -2049, 1e6f, MathF.Abs(float.NaN) }.Select(GPUSignatureData.PackHalf)
        );
        // PackHalf above rounds to the nearest half, ties away from zero, and lets 1e6 become
        // infinity. PackHalfUp goes to the next half above, so 1.0001 gives 0x3C01, and stops at
        // the largest finite one, 0x7BFF. The Abs above is needed because float.NaN has its sign
        // bit set in .NET.
        Assert.Equal([0x3C00u, 0x3C01u, 0x7BFFu], new[] { 1, 1.0001f, 1e6f }.Select(GPUSignatureData.PackHalfUp));
        // NaN and numbers outside 0 to 1 must end at one end of the range, 0 or 0xFFFF, and not
        // spill into the other half.
        Assert.Equal(0x0000FFFFu, GPUSignatureData.PackUNORM16(float.NaN, -1));
    }

    [Fact]
    public void Freed_runs_join_and_are_taken_first()
    {
        var runs = new RangeAllocator();
        Assert.Equal([0, 4, 8, 12], [runs.Allocate(4), runs.Allocate(4), runs.Allocate(4), runs.Allocate(4)]);
        runs.Free(0, 4);
        runs.Free(8, 4);
        // Growing the run at 4 to length 9 needs 8 to 13, but only 8 to 12 is free.
        Assert.False(runs.TryExtend(4, 4, 9));
        // Joins its free neighbours on both sides, so 0 to 12 is now one run.
        runs.Free(4, 4);

        // The 10 fit at 0 and leave 2 free, too few for the 3, which go to the end at 16.
        Assert.Equal([0, 16], [runs.Allocate(10), runs.Allocate(3)]);
        // The first run takes exactly the 2 left over, and the last one grows past the end to 21,
        // so the next allocation has to start there.
        Assert.True(runs.TryExtend(0, 10, 12) && runs.TryExtend(16, 3, 5));
        Assert.Equal(21, runs.Allocate(1));
    }

    /// <summary>
    /// Three levels give 3 camera buckets. Shadows start at level 1 and have two cascades, so 2 * 2
    /// = 4. Cross-fading adds one bucket per level for the camera, 6 in all, and one per shadow
    /// level in the single cascade that fades, 4 + 2 = 6.
    /// </summary>
    [Theory]
    [InlineData(LodFadeMode.None, 0u, false, 3, 4)]
    [InlineData(LodFadeMode.CrossFade, 0u, false, 6, 6)]
    [InlineData(LodFadeMode.WindTree, 0b011u, false, 5, 6)]
    [InlineData(LodFadeMode.WindTree, 0b111u, true, 6, 12)]
    public void A_prototype_has_a_bucket_for_each_level_band_cascade_and_winding(
        LodFadeMode fade,
        uint mask,
        bool mirrored,
        int camera,
        int shadow
    )
    {
        using var yard = new InstanceYard(draws: false);
        var signature = Signature([Cube, Cube, Cube]);
        (signature.asset!.fadeMode, signature.asset.percentageFadeMask) = (fade, mask);
        (signature.maxShadowCascade, signature.maxShadowCrossfadeCascade, signature.minShadowLOD) = (2, 1, 1);
        // A negative scale on one axis turns the winding of the triangles round, so mirrored
        // copies need draws of their own.
        yard.Add(At(yard.Renderer.RegisterRenderSignature(signature), 0, 0, 0) with { scale = new(mirrored ? -1 : 1, 1, 1) });

        Run.Frames(1);

        Assert.Equal((camera, shadow), (yard.Renderer.ActiveCameraCommandCount, yard.Renderer.ActiveShadowCommandCount));
    }

    [Fact]
    public void Prototypes_come_grow_and_go_and_each_draws_just_its_own()
    {
        // The copies stand in the same spot, so occlusion culling could hide some and spoil the
        // counts.
        using var yard = new InstanceYard(static config => config.SetGPUOcclusionCulling(false));
        // A fixed seed makes a failing round repeatable.
        var random = new Random(5);
        var kinds = new List<(Mesh Mesh, int Proto, List<int> Chunks)>();
        for (var round = 0; round < 12; round++)
        {
            for (var i = 0; i < 7; i++)
            {
                // A new mesh object for each kind is the key by which its draws are found again.
                // Its 1 to 3 triangles make a draw with another kind's index range show up in the
                // triangle count.
                var mesh = new Mesh("sliver", Cube.Vertices, Cube.Indices[..(3 * (1 + (i % 3)))]);
                // The copies stand about 30 metres away, well within the first 1,000, so the cube
                // of the second level must not be drawn.
                var signature = Signature([mesh, Cube], 1000, 2000);
                signature.layer = i % 3;
                kinds.Add((mesh, yard.Renderer.RegisterRenderSignature(signature), []));
            }
            foreach (var (_, proto, chunks) in kinds.Where(_ => random.Next(4) == 0))
            {
                // Adds to the list inside the tuple and not to kinds itself, so the running
                // enumeration stays valid.
                chunks.Add(yard.Renderer.AllocateChunk());
                var some = Enumerable.Repeat(
                    At(proto, 0, 4, 30) with
                    {
                        scale = new(random.Next(4) == 0 ? -1 : 1, 1, 1),
                    },
                    random.Next(1, 300)
                );
                yard.Renderer.WriteChunk(chunks[^1], [.. some], Bounds.Around(new(0, 4, 30), new(2)), 0, float.MaxValue);
            }
            var gone = kinds[random.Next(kinds.Count)];
            // The chunks go first, so that no instance still refers to the prototype when it is
            // removed.
            gone.Chunks.ForEach(yard.Renderer.FreeChunk);
            yard.Renderer.RemovePrototype(gone.Proto);
            kinds.Remove(gone);

            yard.Frames();

            var drawn = Renderer.DrawnMeshes.ToLookup(static m => m.Mesh, static m => m.Copies);
            // The count is asked of the renderer because a chunk may hold fewer than were written.
            // A kind without chunks has no entry in the lookup, which then yields nothing and sums
            // to 0.
            Assert.All(kinds, kind => Assert.Equal(kind.Chunks.Sum(yard.Renderer.GetChunkInstanceCount), drawn[kind.Mesh].Sum()));
            // Catches what the check per kind can't see: draws of some other mesh, or of a wrong
            // part of the right one.
            Assert.Equal(kinds.Sum(kind => kind.Mesh.TriangleCount * drawn[kind.Mesh].Sum()), Renderer.DrawnTriangles);
        }
    }

    [Fact]
    public void Every_copy_that_the_kernels_find_at_any_level_has_its_command()
    {
        using var yard = new InstanceYard(static config => config.SetGPUOcclusionCulling(false));
        var random = new Random(3);
        Vector3 Somewhere() => new(random.Next(-90, 90), random.Next(9), random.Next(-90, 90));
        // Sizes run from about 0.35 to 2.8, as 8 is raised to a power between -0.5 and 0.5.
        Vector3 SomeSize() => new(MathF.Pow(8, random.NextSingle() - 0.5f));
        var (found, left) = (0, 0);
        for (var round = 0; round < 20; round++)
        {
            int Register(LodFadeMode fade)
            {
                // Equal ones would be the same prototype.
                var signature = Signature([Cube, Cube, Cube], 15 + round, 50, 140);
                signature.asset!.fadeMode = fade;
                return yard.Renderer.RegisterRenderSignature(signature);
            }
            int[] kinds = [Register(LodFadeMode.None), Register(LodFadeMode.CrossFade)];
            var slots = yard.Add([
                .. Enumerable
                    .Range(0, random.Next(1, 4))
                    .Select(i => At(kinds[i % 2], 0, 0, 0) with { position = Somewhere(), scale = SomeSize() }),
            ]);
            // Moved after it was written, so the levels that get commands must follow the new
            // place and size, not those of the write.
            yard.Renderer.MoveInstance(slots[0], Somewhere(), Quaternion.Identity, SomeSize());
            yard.Frames();
            var view = new CullingContext { Eye = Somewhere(), FieldOfView = 50 };
            // Brings X and Y within 50 metres of the origin to -1 to 1, and Z within 25 metres to
            // 0 to 1.
            var map = Matrix4x4.CreateScale(0.02f) * Matrix4x4.CreateTranslation(0, 0, 0.5f);
            var light = new CullingContext
            {
                Kind = CullingViewKind.Light,
                Eye = view.Eye,
                FieldOfView = 50,
                Splits = { new(0, 0, map) },
            };
            foreach (var output in (CullingOutput[])[Cull(yard, view), Cull(yard, light)])
            {
                // The commands of one output share an argument buffer, so reading it through the
                // first one gets them all.
                var words = new int[output.Commands[0].Arguments!.Count];
                output.Commands[0].Arguments!.Read<int>(0, words);
                // Each record starts with the index count and then the number of copies; records
                // with no indices are unused.
                var draws = words.Chunk(DrawCommandStore.ArgumentWords).Where(static draw => draw[0] > 0).ToList();
                var all = draws.Sum(static draw => draw[1]);
                // The left side counts the copies in all records, the right side only those that a
                // command reaches. A difference would be copies found by the kernels but never
                // drawn.
                Assert.Equal(all, output.Commands.Sum(command => words[(command.ArgumentsByteOffset / sizeof(int)) + 1]));
                found += all;
                left += draws.Count - output.Commands.Count;
            }
        }
        // Keeps the test from passing on nothing: enough copies must have been found and enough
        // commands left out.
        Assert.True(found > 40 && left > 40, $"{found} copies, {left} commands left out");
    }

    [Fact]
    public void A_kind_stays_in_sight_with_a_copy_lost_the_eye_in_another_and_the_world_shifted()
    {
        using var yard = new InstanceYard(static config => config.SetGPUOcclusionCulling(false));
        var proto = yard.Renderer.RegisterRenderSignature(Signature([Cube], 100));
        var slots = yard.Add(At(proto, 0, 4, 0), At(proto, 0, 4, 0));
        yard.Frames();
        Assert.Equal(2, Copies(Cube));

        // A copy at NaN disappears, but must not spoil the bounds by which its chunk and the other
        // copy are judged.
        yard.Renderer.SetInstancePosition(slots[0], new(float.NaN));
        yard.Frames();
        Assert.Equal(1, Copies(Cube));

        yard.Renderer.SetInstancePosition(slots[0], new(0, 4, 0));
        // Puts the eye inside the copies, where the distance to them is zero.
        yard.Look(from: new(0, 4, 0), at: new(0, 4, 9));
        yard.Frames();
        Assert.Equal(2, Copies(Cube));

        yard.Renderer.ShiftInstances(new(500, 0, 0));
        yard.Look(from: new(500, 4, -20), at: new(500, 4, 0));
        yard.Frames();
        Assert.Equal(2, Copies(Cube));
    }

    /// <summary>
    /// The chunk reaches from 10 to 12 metres, and its nearest point counts: 10.5 still sees it
    /// although the instance stands at 11, while 9.5 does not. A distance of 0 means no limit. A
    /// plane at 12 just touches the box. Layer mask 2 lacks bit 0, the instance's layer.
    /// </summary>
    [Theory]
    [InlineData(0, 0, -1, 1)]
    [InlineData(10.5f, 0, -1, 1)]
    [InlineData(9.5f, 0, -1, 0)]
    [InlineData(0, 12, -1, 1)]
    [InlineData(0, 12.5f, -1, 0)]
    [InlineData(0, 0, 2, 0)]
    public void A_camera_gets_the_commands_of_chunks_that_it_may_see(float cullDistance, float nearPlane, int layers, int commands)
    {
        using var yard = new InstanceYard(draws: false);
        Write(yard, Signature([Cube]), cullDistance);
        // A point is inside a plane when normal * point + W is not negative, here when Z >=
        // nearPlane.
        var view = new CullingContext { Layers = layers, Planes = { new(0, 0, 1, -nearPlane) } };

        var output = Cull(yard, view);

        Assert.Equal(commands, output.Commands.Count);
        // The range is there even when it holds no commands.
        Assert.Equal(commands, Assert.Single(output.Ranges).Count);
    }

    /// <summary>
    /// A sun gets the 2 cascades that the prototype allows. A lamp has them too at first, and all
    /// six of its splits one frame after it was first seen. With a range of 9 it can't reach the
    /// chunk at 10.
    /// </summary>
    [Theory]
    [InlineData(true, 30, 0b11, 0b11)]
    [InlineData(false, 30, 0b11, 0b111111)]
    [InlineData(false, 9, 0, 0)]
    public void A_light_gets_the_splits_that_a_prototype_casts_into(bool isSun, float range, int atFirst, int later)
    {
        using var yard = new InstanceYard(draws: false);
        var signature = Signature([Cube]);
        signature.maxShadowCascade = 2;
        Write(yard, signature, 0);
        var light = new CullingContext { Kind = CullingViewKind.Light };
        // Only the projection tells the two apart: a lamp has perspective, a sun has none.
        var map = isSun ? Matrix4x4.Identity : Matrix4x4.CreatePerspectiveFieldOfViewLeftHanded(1.5f, 1, 0.1f, range);
        light.Splits.AddRange(Enumerable.Repeat(new CullingSplit(0, 0, map), 6));

        Assert.Equal(atFirst, SplitsDrawn(yard, light));
        Run.Frames(1);
        Assert.Equal(later, SplitsDrawn(yard, light));
    }

    /// <summary>
    /// The chunk ends at 12, so these planes miss it by 9 and by 11 metres; the padding lies
    /// between. Beyond it only the second split, which outlives the view, keeps the chunk.
    /// </summary>
    [Theory]
    [InlineData(21, 0b11)]
    [InlineData(23, 0b10)]
    public void Beyond_the_padded_frustum_a_chunk_casts_only_into_a_map_that_outlives_the_view(float nearPlane, int splits)
    {
        using var yard = new InstanceYard(draws: false);
        var signature = Signature([Cube]);
        signature.prototypeGroup = new() { useImproperShadowFrustumCulling = true };
        Write(yard, signature, 0);
        var split = new CullingSplit(0, 0, Matrix4x4.Identity);
        var light = new CullingContext { Kind = CullingViewKind.Light, Splits = { split, split with { OutlivesView = true } } };

        Assert.Equal(splits, SplitsDrawn(yard, light, new() { Planes = { new(0, 0, 1, -nearPlane) } }));
    }

    /// <summary>
    /// The light is at or towards (5, 5, 0), and the receivers fill a box from -1 to 1. Towards a
    /// sun, (10, 10) casts; behind the receivers or off the line nothing does. For a lamp (3, 3)
    /// stands between, but (10, 10) is beyond it.
    /// </summary>
    [Theory]
    [InlineData(10, 10, 0, 0, true)]
    [InlineData(10, 10, 1, 0, false)]
    [InlineData(-3, -3, 0, 0, false)]
    [InlineData(10, 5, 0, 0, false)]
    [InlineData(3, 3, 0, 1, true)]
    [InlineData(10, 10, 0, 1, false)]
    public void Only_what_stands_between_the_light_and_the_receivers_casts(float x, float y, float aside, float isLamp, bool casts)
    {
        // Normals point inwards: the first plane holds where X >= -1.
        Vector4[] cube = [new(1, 0, 0, 1), new(-1, 0, 0, 1), new(0, 1, 0, 1), new(0, -1, 0, 1), new(0, 0, 1, 1), new(0, 0, -1, 1)];
        var planes = new Vector4[18];

        var count = CullingPlanes.AroundCasters(cube, new(5, 5, 0, isLamp), planes);

        // Only the first count planes were filled in; the rest of the array is not part of the
        // result.
        Assert.Equal(casts, CullingPlanes.AabbInsidePlanes(planes.AsSpan(0, count), Bounds.Around(new(x, y, aside * 2), new(0.1f))));
    }

    /// <summary>
    /// The first level is an eighth of the view, rounded up, and seven halvings lie in a row below
    /// it. For 1920 by 1080 that is 240 by 135 plus a row 68 high, so 203. For 4 by 4 all levels
    /// are 1 by 1, and the row of seven sets the width.
    /// </summary>
    [Theory]
    [InlineData(1920, 1080, 240, 203)]
    [InlineData(4, 4, 7, 2)]
    public void The_levels_of_a_pyramid_share_one_atlas(int width, int height, int atlasWidth, int atlasHeight)
    {
        using var state = new KelvaneRenderer.CameraHZBState();

        KelvaneRenderer.EnsureHZBTexture(state, width, height);

        Assert.Equal((atlasWidth, atlasHeight), (state.hzbAtlas!.Width, state.hzbAtlas.Height));
    }

    [Fact]
    public void A_retest_that_never_comes_is_given_up_with_one_warning()
    {
        using var yard = new InstanceYard(static config => config.useHZBRetestPass = true);
        Write(yard, Signature([Cube]), 0);
        for (var frame = 0; frame < 3; frame++)
        {
            // Each round queues a retest and culls, but nothing runs the retest pass itself. The
            // renderer must notice, switch it off and not warn again in later rounds.
            yard.Renderer.EnqueueDeferredCulling(0, useHZB: true);
            Cull(yard, new());
            yard.Renderer.ExecuteDeferredCulling(0);
            Run.Frames(1);
        }

        Assert.False(yard.Renderer.HZBRetestActive);
        Assert.Single(yard.Run.Lines, static line => line.Contains("the retest pass never ran"));
    }

    /// <summary>A chunk from 10 to 12 metres ahead of the origin.</summary>
    private static void Write(InstanceYard yard, RenderSignature signature, float cullDistance)
    {
        var instance = At(yard.Renderer.RegisterRenderSignature(signature), 0, 0, 11);
        yard.Renderer.WriteChunk(
            yard.Renderer.AllocateChunk(),
            [instance],
            Bounds.Around(instance.position, new(2)),
            cullDistance,
            float.MaxValue
        );
        // Commands for a new prototype are built in a frame; culling before it would find none.
        Run.Frames(1);
    }

    private static CullingOutput Cull(InstanceYard yard, CullingContext view)
    {
        var output = new CullingOutput();
        // Culling runs as a job that fills the output, so it has to be completed before the output
        // is read.
        yard.Renderer.OnPerformCulling(yard.Renderer.RendererGroup!, view, output).Complete();
        return output;
    }

    /// <summary>
    /// Adds up the split masks. This equals their union only while each split has one command: 0b01
    /// + 0b10 is 0b11, but 0b01 twice would be 0b10, so a split drawn double fails too.
    /// </summary>
    private static int SplitsDrawn(InstanceYard yard, CullingContext light, CullingContext? camera = null)
    {
        // The camera goes first, because the light's casters are tested against the view culled
        // before it.
        Cull(yard, camera ?? new());
        return Cull(yard, light).Commands.Sum(static command => command.Splits);
    }
}
