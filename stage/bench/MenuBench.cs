using System.Diagnostics;
using Quarnby.Staging;

namespace Quarnby.Bench;

internal static class MenuBench
{
    private const int Frames = 90;

    /// <summary>
    /// How soon the menu is seen, and what its frames cost at 1280 × 720. Run alone, with the models baked by an earlier run,
    /// it measures a warm start.
    /// </summary>
    public static void Run()
    {
        var begin = Stopwatch.GetTimestamp();
        using var stage = Stage.AtMenu(draw: true);
        stage.Draw();
        Console.WriteLine($"start to first picture: {Stopwatch.GetElapsedTime(begin).TotalMilliseconds:F0} ms");
        Measure(stage, "intro", 18);
        stage.Run(3);
        Measure(stage, "classes", Frames);
        stage.Press(Key.Space);
        stage.Run(1);
        Measure(stage, "close-up", Frames);
    }

    private static void Measure(Stage stage, string view, int frames)
    {
        ViewsBench.Draw(stage, 5, null);
        var times = new Samples();
        var garbage = ViewsBench.Draw(stage, frames, times);
        Console.WriteLine(
            $"{view, -10}{Renderer.DrawnTriangles, 8} triangles, own {times.Of("own"):0.0} ms, all {times.Of("all"):0.0} ms, "
                + $"wall {times.Of("wall"):0.0} ms, garbage {garbage}"
        );
    }
}
