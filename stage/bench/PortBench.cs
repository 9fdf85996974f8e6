/*
 * Measures drawing at the harbour from six fixed views. Busy begins a stage, fills the port's
 * stocks, puts the import ship at its berth, and then prints one row for each view. The place and
 * heading of a view are handed to the camera before its frames are run and drawn.
 */
namespace Quarnby.Bench;

/// <summary>The port at its fullest: both ships in, both pads full. The start is the yardstick for a machine that is busy.</summary>
internal static class PortBench
{
    private const int Frames = 48;
    private const string Row = "{0,-14}{1,11}{2,10}{3,9}{4,9}{5,9}{6,9}";

    private static readonly (string Name, Vector2 Place, float Heading)[] Views =
    [
        ("start", new(1379, 315), 285),
        ("whole quay", new(556, 668), 62),
        ("customs", new(659, 650), 180),
        ("export pier", new(662, 664), 340),
        ("both ships", new(640, 668), 60),
        ("import pier", new(796, 665), 310),
    ];

    public static void Busy()
    {
        using var stage = BenchGame.Begin(out var camera, draw: true);
        Fill(PortTradeManager.Instance!);
        PortImportBerth.Instance!.Ship!.SnapAtBerth();
        Console.WriteLine(Row, "view", "triangles", "commands", "own ms", "all ms", "wall ms", "garbage");
        foreach (var (name, place, heading) in Views)
        {
            ViewsBench.Look(camera, place, heading);
            stage.RunFrames(60);
            // These frames are drawn without samples and their result is dropped, so the cost of a
            // newly seen view stays out of the row.
            ViewsBench.Draw(stage, Frames, null);
            // New for each view, since Ms takes the lower quartile of all it holds: of 48 times,
            // the one at index 12 after sorting.
            var times = new Samples();
            var garbage = ViewsBench.Draw(stage, Frames, times);
            Console.WriteLine(Row, name, Renderer.DrawnTriangles, Renderer.DrawnCommands, Ms("own"), Ms("all"), Ms("wall"), garbage);

            string Ms(string clock) => $"{times.Of(clock):0.0}";
        }
    }

    /// <summary>
    /// Goes through the loader of saved games, so the state is set in one step instead of being
    /// traded up to. Every good in the import catalogue gets five units.
    /// </summary>
    private static void Fill(PortTradeManager port) =>
        port.LoadFromSave(
            new()
            {
                exportTrips = 100,
                activeExportTypeInt = (int)ResourceType.Diesel,
                exportLoaded = 24,
                importStock = [.. port.ImportCatalog.Select(static good => new ImportStockSaveData { goodId = good.goodId, units = 5 })],
            }
        );
}
