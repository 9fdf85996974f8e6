using Quarnby.Staging;

namespace Quarnby.Bench;

internal static class SaveBench
{
    /// <summary>What a save of a rich company costs its frame: the text alone, as for a deferred save, and with the wait for the disk.</summary>
    public static void MainThread()
    {
        const int Vehicles = 40,
            Saves = 200;
        using var stage = Stage.NewGame();
        var data = SaveManager.Instance!.CurrentData!;
        for (var i = 0; i < Vehicles; i++)
        {
            var id = $"truck#{i}";
            data.vehicleFuels.Add(new() { vehicleId = id, fuelLiters = i * 1.37f });
            data.vehicleCargos.Add(
                new()
                {
                    vehicleId = id,
                    packs = [.. Enumerable.Range(0, 10).Select(static n => new CargoPackSaveData { resourceTypeInt = n, packCount = n })],
                }
            );
            data.vehicleDents.Add(
                new()
                {
                    vehicleId = id,
                    posRadius = [.. Enumerable.Repeat(new Vector4(0.3f), 30)],
                    dirDepth = [.. Enumerable.Repeat(new Vector4(0.7f), 30)],
                }
            );
        }
        var samples = new Samples();
        for (var i = 0; i < Saves; i++)
            samples.Measure("save", () => SaveEnvelope.Wrap(RecordJson.Write(data)));
        for (var i = 0; i < Saves; i++)
        {
            var before = ThreadClock.Milliseconds;
            samples.Measure("quick save", () => SaveManager.Instance.QuickSave());
            samples.Add("its own time", ThreadClock.Milliseconds - before);
        }
        samples.Print();
    }
}
