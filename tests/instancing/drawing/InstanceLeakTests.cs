using static Quarnby.Tests.InstanceYard;

namespace Quarnby.Tests;

/// <summary>What the renderer holds of the graphics device and of the heap, when things around it change.</summary>
public class InstanceLeakTests
{
    private static long Held => GraphicsBuffer.BytesInUse + GraphicsPicture.BytesInUse;

    [Fact]
    public void Quality_sizes_cameras_and_prototypes_come_and_go_and_nothing_stays()
    {
        long atStart;
        using (var yard = new InstanceYard(static config => config.prototypeIdleGracePeriod = 0))
        {
            yard.Add(At(yard.Register(Cube), 0, 4, 0));
            // The first time the buffers grow to what they must hold.
            HeldAfterChanges(yard);
            var once = HeldAfterChanges(yard);

            Assert.Equal(once, HeldAfterChanges(yard));
            Assert.Equal((1, 1, 1), (Copies(Cube), yard.Renderer.RendererGroup!.MeshCount, yard.Renderer.RendererGroup.BatchCount));
            atStart = Held;
        }
        var afterEnd = Held;
        Assert.True(afterEnd < atStart);
        using (var yard = new InstanceYard())
        {
            yard.Add(At(yard.Register(Cube), 0, 4, 0));
            yard.Frames(2);
            yard.Renderer.Reinitialize();
            yard.Add(At(yard.Register(Cube), 0, 4, 0));
            yard.Frames(2);
            Assert.Equal(1, Copies(Cube));
        }
        Assert.Equal(afterEnd, Held);
    }

    [Fact]
    public void The_pyramid_follows_the_size_of_the_world_and_goes_with_its_camera()
    {
        using var yard = new InstanceYard();
        yard.Add(At(yard.Register(Cube), 0, 4, 0));
        GraphicsSettings.RenderScale = 0.5f;
        yard.Frames();
        Assert.Equal((32, 26), yard.Renderer.GetCameraHZBAtlas(yard.Camera) is { } atlas ? (atlas.Width, atlas.Height) : default);

        Run.Frames(3);
        Assert.NotNull(yard.Renderer.GetCameraHZBAtlas(yard.Camera));
        Run.Frames(1);
        Assert.Null(yard.Renderer.GetCameraHZBAtlas(yard.Camera));
    }

    [Fact]
    public void A_steady_frame_makes_no_more_garbage_with_instances_than_without()
    {
        using var yard = new InstanceYard();
        var without = Garbage();
        var signature = Signature([Cube, Wall], 10, 100);
        (signature.asset!.fadeMode, signature.animateCrossFading) = (LodFadeMode.CrossFade, true);
        yard.Add(At(yard.Renderer.RegisterRenderSignature(signature), 0, 4, 0));

        Assert.InRange(Garbage(), 0, without);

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

    private static long HeldAfterChanges(InstanceYard yard)
    {
        foreach (var (scale, shadowSize, shadowDistance) in ((float, int, float)[])[(0.5f, 128, 0), (0.75f, 512, 100), (1, 256, 230)])
        {
            (GraphicsSettings.RenderScale, GraphicsSettings.ShadowSize, GraphicsSettings.ShadowDistance) = (
                scale,
                shadowSize,
                shadowDistance
            );
            Screen.Resize((int)(480 * scale), (int)(270 * scale));
            yard.Config.SetGPUOcclusionCulling(shadowDistance > 0);
            yard.Frames();
        }
        var menu = Scenes.OpenEmpty("Menu");
        menu.Add("camera").Add<Camera>();
        var (wall, chunk) = (yard.Register(Wall), yard.Renderer.AllocateChunk());
        yard.Renderer.AddInstance(chunk, At(wall, 0, 0, 40));
        yard.Frames(2);
        yard.Renderer.FreeChunk(chunk);
        yard.Renderer.UnregisterRenderSignature(wall);
        Scenes.Unload(menu);
        yard.Frames(7);
        return Held;
    }
}
