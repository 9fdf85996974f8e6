namespace Quarnby.Bench;

/// <summary>What the main thread pays while grass comes and goes beside the Oil Road at 25 m/s.</summary>
internal static class StreamingBench
{
    private const float MetresPerFrame = 25 * 0.02f;
    private const int Frames = 700;

    public static void Drive()
    {
        using var stage = BenchGame.Begin(out var camera, draw: true);
        var renderer = KelvaneRenderer.Instance!;
        var (streaming, cycle) = (new List<double>(Frames), new List<double>(Frames));
        var (begin, garbage) = (0.0, 0L);
        Renderer.BeforeRender -= renderer.BeforeRender;
        Renderer.BeforeRender += Cycle;
        renderer.OnStreamingPositionsReady += () => streaming.Add(ThreadClock.Milliseconds - begin);
        // On the way there every list grows to its size.
        Leg("there", 1400, -1);
        Leg("back", 1400 - (Frames * MetresPerFrame), 1);

        void Leg(string name, float from, float way)
        {
            garbage = 0;
            for (var i = 0; i < Frames; i++)
            {
                ViewsBench.Look(camera, new(from + (way * i * MetresPerFrame), 333), 90 * way);
                stage.RunFrames(1);
                stage.Draw();
            }
            Console.WriteLine($"{name}: {garbage} bytes of garbage in {Frames} frames");
            Print("streaming", streaming);
            Print("with the renderer's whole cycle and its upload kernels", cycle);
        }

        void Cycle()
        {
            var bytes = GC.GetAllocatedBytesForCurrentThread();
            begin = ThreadClock.Milliseconds;
            renderer.BeforeRender();
            cycle.Add(ThreadClock.Milliseconds - begin);
            garbage += GC.GetAllocatedBytesForCurrentThread() - bytes;
        }
    }

    private static void Print(string name, List<double> spent)
    {
        spent.Sort();
        Console.WriteLine(
            $"  {name}: median {spent[Frames / 2]:0.00} ms, 99 of 100 {spent[Frames * 99 / 100]:0.00}, most {spent[^1]:0.00}"
        );
        spent.Clear();
    }
}
