using System.Diagnostics;
using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Bench;

internal static class WorldBench
{
    private const int Frames = 60;

    /// <summary>How long the scene "Game" takes to begin, without and with pictures.</summary>
    public static void Start()
    {
        // The first game of a process also makes the land.
        for (var i = 0; i < 3; i++) Time($"headless game {i + 1}", static () => Stage.NewGame(scene: "Game").Dispose());
        Time("drawn game, all models baked anew", static () => Stage.NewGame(draw: true, scene: "Game").Dispose());
        Time("drawn game again", static () => Stage.NewGame(draw: true, scene: "Game").Dispose());
    }

    /// <summary>Frames of the real game at 1280 × 720 from where players often are.</summary>
    public static void Views()
    {
        using var stage = Stage.NewGame(draw: true, scene: "Game");
        var camera = Scenes.FindTagged("MainCamera")!;
        camera.Get<CameraBrain>()!.IsEnabled = false;
        Measure("first rig", new(1012, 336), 302);
        Measure("Oil Road", new(1388, 333), 275);
        Measure("Main Street", new(500, 337), 90);
        Measure("port", new(700, 610), 45);

        void Measure(string name, Vector2 place, float heading)
        {
            camera.SetPlace(Land.On(place.X, place.Y) + new Vector3(0, 2.2f, 0), Maths.Yaw(heading));
            using var window = GameWindow.OpenOffscreen(1280, 720);
            var (frames, updates) = (new Samples(), new Samples());
            for (var i = 0; i < Frames; i++)
            {
                updates.Measure("rules", static () => GameLoop.RunFrame(1 / 60.0));
                if (i < Frames / 4) window.Draw(); else frames.Measure("drawing", window.Draw);
            }
            Console.WriteLine($"{name}: {Renderer.DrawnTriangles} triangles, {Renderer.DrawnInstances} instances, {Renderer.DrawnCommands} commands");
            frames.Print();
            updates.Print();
        }
    }

    private static void Time(string name, Action run)
    {
        var begin = Stopwatch.GetTimestamp();
        run();
        Console.WriteLine($"{name}: {Stopwatch.GetElapsedTime(begin).TotalMilliseconds:F0} ms");
    }
}
