/*
 * Dresses the place called "garage". Build sets a row of bays along the rear and Furnish lays
 * props and yard markings by fixed coordinates, both into the plot they are given, while People
 * returns the one worker. The three share no state.
 */
namespace Quarnby.Content;

/// <summary>The row of bays, and what lies about before it.</summary>
internal static class GaragePlot
{
    private const int Bays = 16;

    [DressesPlace("garage")]
    private static void Build(Plot plot)
    {
        var rear = -(plot.Place.Depth / 2) + StorageModels.BayDepth + 1;
        // Taking off (Bays - 1) / 2f centres the row on x = 0: 16 bays run from -7.5 to 7.5 bay
        // widths. With a whole-number 2 the half would be lost and the row would sit off centre.
        for (var i = 0; i < Bays; i++)
            plot.Add(StorageModels.GarageBay, (i - ((Bays - 1) / 2f)) * StorageModels.BayWidth, rear);
    }

    [DressesPlace("garage")]
    private static void Furnish(Plot plot)
    {
        plot.Add(WorkModels.Tyres, 35.6f, 4.5f, 10);
        plot.Add(WorkModels.Crates, -35.4f, 5, 90);
        plot.Put(YardMarkings.Arrow, -14, 10.4f, 90);
        plot.Put(YardMarkings.Arrow, 14, 10.4f, 90);
        plot.Put(YardMarkings.KeepClear, -33.6f, 9.6f, 90);
        plot.Put(YardMarkings.SkidMarks, 24, 7.4f, 100);
        plot.Add(WorkModels.Gas, -35.8f, 2, 90);
        foreach (var x in (float[])[-21, -4, 16])
            plot.Add(WorkModels.OilOnPaving, x, 5, x * 9, above: 0.035f);
    }

    [PeoplesPlace("garage")]
    private static Haunt[] People(Place place) => [Haunts.Worker(place, Townsfolk.Driller, 33.2f, 6, 100)];
}
