namespace Quarnby.Bench;

/// <summary>
/// What the main thread pays while grass comes and goes beside the Oil Road at 25 m/s. Each frame counts with the least of several
/// drives: a busy machine makes some frame slow in every one, but not the same.
/// </summary>
internal static class StreamingBench
{
    private const float MetresPerFrame = 25 * 0.02f;
    private const int Frames = 700,
        Drives = 4;

    public static void Drive()
    {
        using var stage = BenchGame.Begin(out var camera, draw: true);
        var renderer = KelvaneRenderer.Instance!;
        var (streaming, cycle) = (Unmeasured(), Unmeasured());
        var (begin, garbage, frame) = (0.0, 0L, 0);
        Renderer.BeforeRender.Leave(renderer.BeforeRender);
        Renderer.BeforeRender.Join(Cycle);
        renderer.OnStreamingPositionsReady.Join(() => Note(streaming));
        for (var drive = 1; drive <= Drives; drive++)
        {
            garbage = 0;
            for (frame = 0; frame < 2 * Frames; frame++)
            {
                ViewsBench.Look(camera, new(1400 - (Math.Min(frame, (2 * Frames) - frame) * MetresPerFrame), 333), 90);
                stage.RunFrames(1);
            }
            // In the first every list grows to its size.
            Console.WriteLine($"drive {drive}, there and back: {garbage} bytes of garbage");
        }
        Print("streaming", streaming);
        Print("with the renderer's whole cycle and its upload kernels", cycle);

        void Cycle()
        {
            var bytes = GC.GetAllocatedBytesForCurrentThread();
            begin = ThreadClock.Milliseconds;
            renderer.BeforeRender();
            Note(cycle);
            garbage += GC.GetAllocatedBytesForCurrentThread() - bytes;
        }

        void Note(double[] spent) => spent[frame] = Math.Min(spent[frame], ThreadClock.Milliseconds - begin);
    }

    private static double[] Unmeasured() => [.. Enumerable.Repeat(double.MaxValue, 2 * Frames)];

    private static void Print(string name, double[] spent)
    {
        Array.Sort(spent);
        Console.WriteLine(
            $"{name}: median {spent[spent.Length / 2]:0.00} ms, 99 of 100 {spent[spent.Length * 99 / 100]:0.00}, most {spent[^1]:0.00}"
        );
    }
}
