namespace Quarnby.Bench;

/// <summary>What the instanced renderer's cycle costs the main thread while grass comes and goes beside the Oil Road.</summary>
internal static class StreamingBench
{
    private const float MetresPerFrame = 25 * 0.02f;
    private const int Frames = 700;

    public static void Drive()
    {
        using var stage = BenchGame.Begin(out var camera, draw: true);
        var renderer = KelvaneRenderer.Instance!;
        var (spent, garbage) = (new List<double>(2 * Frames), 0L);
        Renderer.BeforeRender -= renderer.BeforeRender;
        Renderer.BeforeRender += Cycle;
        // The way there lets every list grow to its size; the way back is measured.
        foreach (var (from, way) in ((float, float)[])[(1400, -1), (1400 - (Frames * MetresPerFrame), 1)])
        {
            (garbage, spent) = (0, new(Frames));
            for (var i = 0; i < Frames; i++)
            {
                ViewsBench.Look(camera, new(from + (way * i * MetresPerFrame), 333), 90 * way);
                stage.RunFrames(1);
                stage.Draw();
            }
        }
        spent.Sort();
        Console.WriteLine(
            $"own ms a frame: median {spent[Frames / 2]:0.00}, 99 of 100 {spent[Frames * 99 / 100]:0.00}, most {spent[^1]:0.00}; "
                + $"{garbage} bytes of garbage in {Frames} frames"
        );

        void Cycle()
        {
            var (own, bytes) = (ThreadClock.Milliseconds, GC.GetAllocatedBytesForCurrentThread());
            renderer.BeforeRender();
            garbage += GC.GetAllocatedBytesForCurrentThread() - bytes;
            spent.Add(ThreadClock.Milliseconds - own);
        }
    }
}
