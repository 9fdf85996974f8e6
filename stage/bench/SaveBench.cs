/*
 * Saves the whole company a hundred times and prints what that takes. MainThread wears the
 * vehicles first, so that cargo and dents are in the save, then times each save by the wall and by
 * the thread. A second round of saves splits the time by section.
 */
namespace Quarnby.Bench;

internal static class SaveBench
{
    private const int Saves = 100,
        Dents = 30;
    private const double Budget = 5;

    /// <summary>What a save of the whole company costs the main thread, with every vehicle loaded and dented; on the wall it waits for the disk too.</summary>
    public static void MainThread()
    {
        using var stage = WholeCompany.Begin();
        WearVehicles();
        stage.Run(60);
        DaysWork.Do(stage);
        var (saves, samples) = (SaveManager.Instance!, new Samples());
        for (var i = 0; i < Saves; i++)
        {
            stage.RunFrames(5);
            // Read around the same save that is timed on the wall, so the gap between both figures
            // is time this thread spent waiting.
            var before = ThreadClock.Milliseconds;
            samples.Measure("on the wall", () => saves.QuickSave());
            samples.Add("own time", ThreadClock.Milliseconds - before);
            // Writes the data again without the rest of the save, to show the share of making the
            // text.
            samples.Measure("text alone", () => SaveEnvelope.Wrap(RecordJson.Write(saves.CurrentData)));
        }
        Console.WriteLine(WholeCompany.Describe());
        Console.WriteLine($"{RecordJson.Write(saves.CurrentData).Length / 1000} kB; the budget is {Budget} ms of its own time");
        samples.Print();
        PrintSlowestSections(saves);
    }

    private static void PrintSlowestSections(SaveManager saves)
    {
        var sections = new Samples();
        PassClock.Meter = static () => PassClock.WallTime;
        for (var i = 0; i < Saves; i++)
        {
            // Begun for each save, so every section adds one value a save and Of can take a
            // quartile of the hundred.
            PassClock.Begin();
            saves.QuickSave();
            foreach (var (name, spent) in PassClock.Passes)
                sections.Add(name, spent);
        }
        PassClock.Meter = null;
        // The names come from the last save, whose sections were all added above, so Of finds each
        // of them.
        var slowest = PassClock.Passes.Keys.OrderByDescending(sections.Of).Take(5);
        Console.WriteLine("slowest sections: " + string.Join(", ", slowest.Select(name => $"{name} {sections.Of(name):0.00} ms")));
    }

    private static void WearVehicles()
    {
        var vehicles = GarageManager.Instance!.GetAllVehicles();
        // Loads packs until one is refused. A vehicle without cargo gives null, which is not true,
        // so its loop ends at once.
        foreach (var vehicle in vehicles)
            while (vehicle.GetInChildren<VehicleCargo>()?.TrySpawnPack(ResourceType.Wood) == true) { }
        VehicleDamageManager.Instance!.LoadFromSave([
            .. vehicles.Select(static vehicle => new VehicleDentsSaveData
            {
                vehicleId = VehicleIdentity.IdOf(vehicle),
                posRadius = [.. Enumerable.Repeat(new Vector4(0.3f), Dents)],
                dirDepth = [.. Enumerable.Repeat(new Vector4(0.7f), Dents)],
            }),
        ]);
    }
}
