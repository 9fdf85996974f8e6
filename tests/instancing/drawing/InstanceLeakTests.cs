/*
 * Measures what the renderer keeps while settings, scenes, cameras and prototypes change. The
 * tests go through the same changes more than once: the first pass lets buffers grow to their
 * working size, and later passes must end with the same holdings. Held sums the bytes of graphics
 * buffers and pictures, the thread's allocation counter shows garbage on the heap, and a weak
 * reference shows whether an unloaded world is really gone.
 */
using System.Runtime.CompilerServices;
using Quarnby.Staging;
using static Quarnby.Tests.InstanceYard;

namespace Quarnby.Tests;

/// <summary>What the renderer holds of the graphics device and of the heap, when things around it change.</summary>
public class InstanceLeakTests
{
    /// <summary>
    /// Counts for the whole process and is read anew each time, so tests compare it with an earlier
    /// reading and not with zero.
    /// </summary>
    private static long Held => GraphicsBuffer.BytesInUse + GraphicsPicture.BytesInUse;

    [Fact]
    public void Quality_sizes_cameras_and_prototypes_come_and_go_and_nothing_stays()
    {
        long atStart;
        // Without a grace period, an unused prototype can go within the few frames that a round of
        // changes runs.
        using (var yard = new InstanceYard(static config => config.prototypeIdleGracePeriod = 0))
        {
            yard.Add(At(yard.Register(Cube), 0, 4, 0));
            // The first time the buffers grow to what they must hold.
            HeldAfterChanges(yard);
            var once = HeldAfterChanges(yard);

            Assert.Equal(once, HeldAfterChanges(yard));
            // Only the cube is left; the wall's mesh and batch went with its prototype.
            Assert.Equal((1, 1, 1), (Copies(Cube), yard.Renderer.RendererGroup!.MeshCount, yard.Renderer.RendererGroup.BatchCount));
            atStart = Held;
        }
        // Read after the yard is disposed: this is what may remain, and the second yard must come
        // back to it.
        var afterEnd = Held;
        Assert.True(afterEnd < atStart);
        using (var yard = new InstanceYard())
        {
            yard.Add(At(yard.Register(Cube), 0, 4, 0));
            yard.Frames(2);
            yard.Renderer.Reinitialize();
            // The restart emptied the renderer, so the cube has to be registered and added again.
            yard.Add(At(yard.Register(Cube), 0, 4, 0));
            yard.Frames(2);
            Assert.Equal(1, Copies(Cube));
        }
        Assert.Equal(afterEnd, Held);
    }

    [Fact]
    public void The_world_is_given_back_for_the_menu_and_takes_no_more_the_next_time()
    {
        using var stage = Stage.NewGame(draw: true, traffic: false);
        var renderer = KelvaneRenderer.Instance!;
        renderer.Config.prototypeIdleGracePeriod = 0;
        // Taken while the world is loaded; it must not keep the terrain alive, hence the weak
        // reference.
        var world = WatchTerrain();
        ExitToMenu();
        // The menu has a few props of its own; the world has 500 chunks.
        Assert.InRange(renderer.AllocatedChunkCount, 0, 20);
        // The buffers now grow to hold the menu's prototypes beside the world's.
        PlayAgain();
        var inMenu = Holdings();

        // The second visit is the one that counts: it must end with the same bytes, chunks, pools,
        // prototypes and meshes as the first.
        PlayAgain();

        Assert.Equal(inMenu, Holdings());
        // The weak reference says something only after a collection, since unreachable objects
        // stay until then.
        GC.Collect();
        Assert.False(world.IsAlive);

        void PlayAgain()
        {
            // An open banner is closed first, so that Enter reaches the menu.
            if (Scenes.Find<ChangelogBannerUI>() is { IsOpen: true })
                stage.PressAll(Key.Escape);
            stage.PressAll(Key.Enter);
            stage.AwaitScene("Game");
            ExitToMenu();
        }

        void ExitToMenu()
        {
            stage.Draw();
            // Makes sure that the world was really there, or small numbers in the menu would prove
            // nothing.
            Assert.True(renderer.AllocatedChunkCount > 100);
            stage.PressAll(Key.Escape);
            SettingsPanelUI.Instance!.exitToMenuButton.Click();
            stage.AwaitScene("Menu");
            stage.Run(1);
        }

        (long Bytes, int Chunks, int Pools, int Prototypes, int Meshes) Holdings() =>
            (
                Held,
                renderer.AllocatedChunkCount,
                renderer.AllocatedPoolCount,
                renderer.ActivePrototypeCount,
                renderer.RendererGroup!.MeshCount + renderer.CombineCache.Count
            );
    }

    [Fact]
    public void The_pyramid_follows_the_size_of_the_world_and_goes_with_its_camera()
    {
        using var yard = new InstanceYard();
        yard.Add(At(yard.Register(Cube), 0, 4, 0));
        GraphicsSettings.RenderScale = 0.5f;
        yard.Frames();
        // The scaled view gives a first level of 30 by 17. The seven below it are 15 + 8 + 4 + 2 +
        // 1 + 1 + 1 = 32 wide and 9 high. Without an atlas the comparison is with (0, 0) and fails
        // plainly.
        Assert.Equal((32, 26), yard.Renderer.GetCameraHZBAtlas(yard.Camera) is { } atlas ? (atlas.Width, atlas.Height) : default);

        // These frames run without the yard's drawing. The pyramid must survive three of them and
        // be gone after the fourth.
        Run.Frames(3);
        Assert.NotNull(yard.Renderer.GetCameraHZBAtlas(yard.Camera));
        Run.Frames(1);
        Assert.Null(yard.Renderer.GetCameraHZBAtlas(yard.Camera));
    }

    [Fact]
    public void A_steady_frame_makes_no_more_garbage_with_instances_than_without()
    {
        using var yard = new InstanceYard();
        // Measured before anything is added, as the yardstick for the same frame with instances.
        var without = Garbage();
        var signature = Signature([Cube, Wall], 10, 100);
        (signature.asset!.fadeMode, signature.animateCrossFading) = (LodFadeMode.CrossFade, true);
        yard.Add(At(yard.Renderer.RegisterRenderSignature(signature), 0, 4, 0));

        Assert.InRange(Garbage(), 0, without);

        // Takes the least of eight frames, so that one-off allocations, such as a list that grows,
        // don't count.
        long Garbage() =>
            Enumerable
                .Range(0, 8)
                .Min(_ =>
                {
                    var before = GC.GetAllocatedBytesForCurrentThread();
                    yard.Frames(1, 0.02);
                    return GC.GetAllocatedBytesForCurrentThread() - before;
                });
    }

    [Fact]
    public void Compaction_shrinks_the_windows_without_garbage_and_everything_is_still_drawn()
    {
        // Compaction then happens only where the test asks for it, between the two readings.
        using var yard = new InstanceYard(static config => config.enableAutoCompaction = false);
        var (renderer, cube, wall) = (yard.Renderer, yard.Register(Cube), yard.Register(Wall));
        yard.Add([.. Enumerable.Repeat(At(wall, 0, 4, 40), 40)]);
        yard.Add(At(cube, 0, 4, 0));
        var garbage = 0L;
        for (var round = 0; round < 3; round++)
        {
            var crowd = renderer.AllocateChunk();
            renderer.WriteChunk(crowd, [.. Enumerable.Repeat(At(cube, 3, 4, 0), 900)], InstanceBench.Everywhere, 0);
            yard.Frames();
            Assert.Equal((901, 40), (Copies(Cube), Copies(Wall)));
            renderer.FreeChunk(crowd);

            // Set anew in each round, so the check at the end sees only the last one; the first
            // two are for warming up.
            garbage = -GC.GetAllocatedBytesForCurrentThread();
            renderer.TryCompactProtoHWM();
            renderer.SystemUpdate();
            garbage += GC.GetAllocatedBytesForCurrentThread();

            yard.Frames();
            // Both windows are back at 64 copies, enough for 1 cube and 40 walls, after the cube's
            // had held 901.
            Assert.Equal((1, 40, 2 * 64), (Copies(Cube), Copies(Wall), renderer.CameraCommands.MaxVisibleInstances));
        }
        Assert.Equal(0, garbage);
    }

    /// <summary>A method of its own, so that no variable of the test keeps it alive.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference WatchTerrain() => new(Scenes.Find<TerrainKelvaneRegisterer>()!);

    private static long HeldAfterChanges(InstanceYard yard)
    {
        // The last entry is the same in each call, so readings taken after different calls can be
        // compared. The first has no shadows and, further down, no occlusion culling, so what
        // belongs to them must be released.
        foreach (var (scale, shadowSize, shadowDistance) in ((float, int, float)[])[(0.5f, 128, 0), (0.75f, 512, 100), (1, 256, 230)])
        {
            GraphicsSettings.RenderScale = scale;
            GraphicsSettings.ShadowSize = shadowSize;
            GraphicsSettings.ShadowDistance = shadowDistance;
            Screen.Resize((int)(480 * scale), (int)(270 * scale));
            yard.Config.SetGPUOcclusionCulling(shadowDistance > 0);
            yard.Frames();
        }
        var menu = Scenes.OpenEmpty("Menu");
        menu.Add("camera").Add<Camera>();
        var (wall, chunk) = (yard.Register(Wall), yard.Renderer.AllocateChunk());
        yard.Renderer.AddInstance(chunk, At(wall, 0, 0, 40));
        yard.Frames(2);
        // The chunk is freed before its prototype is unregistered, so nothing refers to the wall
        // any more.
        yard.Renderer.FreeChunk(chunk);
        yard.Renderer.UnregisterRenderSignature(wall);
        Scenes.Unload(menu);
        // More than the four frames that a camera's pyramid outlasts its last use, so the menu
        // camera's is released before the reading.
        yard.Frames(7);
        return Held;
    }
}
