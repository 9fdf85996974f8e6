/*
 * Measures the renderer on built scenes, with separate entry points for frame times, pictures and
 * the culling of many instances. Each opens an offscreen window, calls Begin for a hand-stepped
 * game loop with an empty scene, fills that scene and ends the loop when done. The measurements go
 * through Draw, which steps the game once before each drawing, while PassClock.Meter decides
 * whether passes are timed and by which clock.
 */
namespace Quarnby.Bench;

internal static class DrawingBench
{
    private const int Frames = 80;

    /// <summary>The frame by pass at 1280 × 720, at three hours.</summary>
    public static void Frame()
    {
        using var window = GameWindow.OpenOffscreen(1280, 720);
        Begin(out var scene);
        BenchWorld.Build(scene);
        // Each hour is measured twice, because timing the passes would add its own cost to the
        // whole frame.
        foreach (var hour in (float[])[12.75f, 22])
        {
            Daylight.SetHour(hour);
            MeasureWhole(window, hour);
            MeasurePasses(window);
        }
        GameLoop.End();
    }

    private static void MeasureWhole(GameWindow window, float hour)
    {
        // MeasurePasses leaves its meter on, so it must be cleared here before the next hour's
        // whole frames are timed.
        PassClock.Meter = null;
        // Twenty frames go unrecorded, so that first-time work after the change of hour stays out
        // of the samples.
        Draw(Frames / 4, window.Draw);
        var times = new Samples();
        var garbage = 0L;
        Draw(
            Frames,
            () =>
            {
                // Counts only what this thread allocates while drawing; the game step in Draw lies
                // outside both the count and the timing.
                var before = GC.GetAllocatedBytesForCurrentThread();
                times.Measure("whole frame", window.Draw);
                garbage += GC.GetAllocatedBytesForCurrentThread() - before;
            }
        );
        // The renderer's counts are those of the last frame drawn, while the garbage is a
        // whole-number average over all 80.
        Console.WriteLine(
            $"{hour}: {Renderer.DrawnTriangles} triangles, {Renderer.DrawnInstances} instances, {Renderer.DrawnCommands} commands, {garbage / Frames} bytes of garbage a frame"
        );
        times.Print();
    }

    private static void MeasurePasses(GameWindow window)
    {
        PassClock.Meter = static () => PassClock.ProcessorTime;
        var times = new Samples();
        Draw(
            Frames,
            () =>
            {
                // Begin comes before each drawing, so that the passes read afterwards belong to
                // that frame alone.
                PassClock.Begin();
                window.Draw();
                foreach (var (pass, spent) in PassClock.Passes)
                    times.Add(pass, spent);
                times.Add("all passes", PassClock.Passes.Values.Sum());
            }
        );
        Console.WriteLine("by pass, all processors together:");
        times.Print();
    }

    /// <summary>The measured view at three hours, as pictures in the temporary folder.</summary>
    public static void Pictures()
    {
        using var window = GameWindow.OpenOffscreen(1280, 720);
        Begin(out var scene);
        BenchWorld.Build(scene);
        GameLoop.RunFrame(0.02);
        foreach (var hour in (float[])[12.75f, 18.6f, 22])
        {
            Daylight.SetHour(hour);
            var path = Path.Combine(Path.GetTempPath(), $"bench {hour}.png");
            // The namespace is spelled out because plain Pictures would mean this method.
            Engine.Pictures.Save(path, 1280, 720);
            Console.WriteLine(path);
        }
        GameLoop.End();
    }

    /// <summary>What 100,000 placed models cost before the first draw call.</summary>
    public static void Instances()
    {
        using var window = GameWindow.OpenOffscreen(320, 180);
        Begin(out var scene);
        scene.Add("camera").Add<Camera>().Node.Position = new(0, 30, -200);
        // A fixed seed puts the models in the same places on each run, so that results can be
        // compared.
        var random = new Random(1);
        var places = new Placement[100_000];
        // Next leaves out its upper bound: positions are whole numbers from -1000 to 999 and turns
        // from 0 to 359.
        for (var i = 0; i < places.Length; i++)
            places[i] = new(new Vector3(random.Next(-1000, 1000), 0, random.Next(-1000, 1000)), random.Next(360));
        BenchWorld.PutCopies(scene, BenchWorld.Speck, Material.Standard, places);
        GraphicsSettings.ShadowDistance = 0;
        PassClock.Meter = static () => PassClock.WallTime;
        var times = new Samples();
        Draw(
            Frames,
            () =>
            {
                PassClock.Begin();
                window.Draw();
                // Culling is split over two passes, and only their sum is the full cost.
                times.Add("culling", PassClock.Passes["chunk culling"] + PassClock.Passes["culling"]);
            }
        );
        Console.WriteLine($"{Renderer.DrawnInstances} of {places.Length} in view");
        times.Print();
        GameLoop.End();
    }

    private static void Begin(out Scene scene)
    {
        GameLoop.Start("", [typeof(KelvaneRenderer).Assembly, typeof(Land).Assembly], steppedByHand: true);
        scene = Scenes.OpenEmpty("Bench");
    }

    private static void Draw(int frames, Action draw)
    {
        for (var i = 0; i < frames; i++)
        {
            GameLoop.RunFrame(0.02);
            draw();
        }
    }
}
