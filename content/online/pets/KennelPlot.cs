/*
 * Sets up the place "kennel" in three parts: Build makes the nodes that act, People the keeper,
 * and Dress the scenery. All three work from the same few positions, so the terminal, the keeper
 * and the counter share one spot and each dog stands in a run.
 */
namespace Quarnby.Content;

/// <summary>The kennel: the keeper's counter before the house, and two runs to each side of it.</summary>
internal static class KennelPlot
{
    private const float RunsAhead = 7;

    /// <summary>
    /// The counter's awning reaches back 2.9 from here, to 3.5, which is just the front wall of the
    /// house: 0.5 + 3. Move one and the other must follow.
    /// </summary>
    private static readonly Vector3 Stand = new(0, 0, 6.4f);
    /// <summary>
    /// Paired by position with the dogs for sale and with HutPaints. Zip stops at the shorter list:
    /// with three dogs the fourth run stands empty, and a fifth dog would not appear.
    /// </summary>
    private static readonly float[] RunsRight = [12.2f, 6.8f, -6.8f, -12.2f];
    private static readonly Finish[] HutPaints = [Palette.Yellow, Palette.Red, Palette.Blue, Palette.Teal];

    [BuildsPlace("kennel")]
    private static void Build(Node plot, Place place)
    {
        var counter = new Node("Kennel", plot) { LocalPosition = Stand };
        // Before the counter, which would hide it from the player's search.
        counter.AddSphereTrigger(0.6f, new(0, 1, 1.2f));
        counter.Add<KennelTerminal>();
        counter.OnMap("pet_kennel_title", "pet", MapPoints.Town);
        // The trigger, the terminal and the map point above are made even where nothing is drawn;
        // only the dogs, which are mere show, are left out.
        if (!GraphicsSettings.CanDraw)
            return;
        // The added 20 keeps every offset positive, from 7.8 to 32.2 seconds. With moods of 7
        // seconds, at time zero the dogs are in moods 4, 3, 1 and 1, and only the second sits.
        foreach (var (pet, right) in PetLayout.ForSale.Zip(RunsRight))
            new Node("Dog", plot)
            {
                LocalPosition = new(right + 0.3f, 0.03f, RunsAhead + 1.1f),
                LocalAngles = new(0, -right * 2.5f, 0),
            }.Add<KennelDog>(dog => (dog.petId, dog.offsetSeconds) = (pet.petId, right + 20));
    }

    [PeoplesPlace("kennel")]
    private static Haunt[] People(Place place) =>
        [
            Haunts.Worker(place, Townsfolk.Woman, Stand.X, Stand.Z, 0) with
            {
                Serves = static () => KennelPanelUI.Instance is { IsOpen: true },
            },
        ];

    [DressesPlace("kennel")]
    private static void Dress(Plot plot)
    {
        plot.Add(KennelModels.House, 0, 0.5f);
        plot.Add(KennelModels.Counter, Stand.X, Stand.Z);
        foreach (var (right, paint) in RunsRight.Zip(HutPaints))
            plot.Add(KennelModels.Run, right, RunsAhead, paint: paint.Color);
        plot.Add(WorkModels.Crates, 7.5f, -1.5f, 10);
        plot.Add(WorkModels.Wheelbarrow, -7.5f, 0.5f, 70);
        plot.Add(WorkModels.SandHeap, -11, -4);
        plot.Add(StreetProps.Bin, 3.4f, 10.6f);
        plot.Add(StreetProps.YardLamp, -3.7f, 10.8f, 90);
        foreach (var (right, ahead) in ((float, float)[])[(-14, -9), (-5, -8), (4, -9.5f), (12, -6), (14, 0.5f)])
            plot.Add(PlantProps.StreetTrees[0], right, ahead, right * 30);
    }
}
