/*
 * Turns the plain fuel station at city_fuel into one that can be owned. Build makes the working
 * parts: the manager, the delivery bay with its trigger and buttons, and the owner's sign. Dress
 * adds the models for the same spots, and Operator the man who appears once hired. Bay and BoardAt
 * are shared by both sides, so that the trigger stays on its painted lines and the lettering on
 * its board.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>What the city's station has beyond the others: a bay for deliveries, a board at the road, and an operator once he is hired.</summary>
internal static class CityGasStation
{
    /// <summary>
    /// Used for the trigger as well as the paint, so the marked area is the one that reacts.
    /// </summary>
    private const float BayWidth = 5,
        BayLength = 12,
        BayHeight = 5;

    /// <summary>Along the side of the lot, clear of the pumps' own zone.</summary>
    private static readonly Vector3 Bay = new(-21, 0, -2);
    private static readonly Vector3 BoardAt = new(-26, 0, 17);

    /// <summary>
    /// Has no solids, as trucks drive over the paint.
    /// </summary>
    private static readonly Prop Markings = new(
        ModelRecipe.Make("fuel delivery bay", BuildBay, Baking.Floating with { Levels = 1, LongestEdge = 8 })
    )
    {
        CastsShadow = false,
    };
    private static readonly Prop Board = new(ModelRecipe.Make("gas station board", BuildBoard), Prop.Upright(4.4f, 3.6f, 0.2f));

    /// <summary>
    /// The common station comes first, and the rest is added to the same site.
    /// </summary>
    [BuildsPlace("city_fuel")]
    private static void Build(Node site, Place place)
    {
        FuelStation.Build(site, place);
        site.Add<GasStationBusinessManager>();
        AddBay(site);
        var board = new Node("OwnerBoard", site) { LocalPosition = BoardAt };
        var (logo, words) = (Picture(110, 110), CompanyDecals.Name(48, TextAlign.Centre));
        (words.Wraps, words.MaxLines) = (true, 2);
        // At 0.01 per unit the sign is 3.9 by 1.2, inside the red field of 4.16 by 1.36. Its z of
        // 0.1 is 0.03 in front of that field's face.
        Row(10, logo, words.Size(100, 120).Grow()).Size(390, 120).AsBoard(board, new(0, 2.8f, 0.1f), 0.01f);
        board.Add<GasStationOwnerSign>(sign => (sign.logo, sign.words) = (logo, words));
    }

    [DressesPlace("city_fuel")]
    private static void Dress(Plot plot)
    {
        // Lifted by 0.04 to keep the paint from sinking into the ground.
        plot.Add(Markings, Bay.X, Bay.Z, above: 0.04f);
        plot.Add(Board, BoardAt.X, BoardAt.Z);
    }

    /// <summary>
    /// The test reads the manager whenever it is asked, so hiring needs no rebuild. With no manager
    /// yet it is false.
    /// </summary>
    [PeoplesPlace("city_fuel")]
    private static Haunt[] Operator(Place place) =>
        [
            Haunts.Worker(place, Townsfolk.Roughneck, -17, -9, -30) with
            {
                IsThere = static () => GasStationBusinessManager.Instance is { OperatorHired: true },
            },
        ];

    private static void AddBay(Node site)
    {
        var bay = new Node("FuelDelivery", site) { LocalPosition = Bay, Layer = Layers.IgnoreRaycast };
        // The box is centred at half its height, 2.5, so that it stands on the ground.
        bay.AddBoxTrigger(new(BayWidth, BayHeight, BayLength), new(0, BayHeight / 2, 0));
        var open = Button(ButtonStyle.Accent, "gas_panel_title", "company", 64).Named("OpenBusiness");
        var unload = Button(ButtonStyle.Accent, 64, Icon("fuel", 30), Text("", 24, weight: FontWeight.SemiBold).Out(out var liters));
        // The two boards hang at 4.2 and 5.2, one above the other, so both can show at once.
        bay.Add<GasStationFuelDropZone>(zone =>
        {
            (zone.panelButtonRoot, zone.panelButton) = (LoadingBay.Board(bay, open, 4.2f), open);
            zone.unloadButtonRoot = LoadingBay.Board(bay, unload, 5.2f);
            zone.unloadButton = unload;
            zone.unloadButtonText = liters;
        });
    }

    private static void BuildBay(ModelKit kit)
    {
        const float side = BayWidth / 2;
        var paint = (Palette.Yellow with { Gloss = 0.05f }).Flat;
        // Each pass paints one long and one short edge, and the half turn gives the opposite pair.
        // The extra 0.25 of length closes the corners.
        foreach (var _ in kit.Round(2))
        {
            kit.Box(new(side, 0, 0), new(0.25f, 0.02f, BayLength + 0.25f), paint, 0);
            kit.Box(new(0, 0, BayLength / 2), new(BayWidth, 0.02f, 0.25f), paint, 0);
        }
        // The island with the filler caps covers x from -4.1 to -2.9, outside the painted edge at
        // -2.5.
        kit.Block(new(-side - 1, -0.1f, 0), new(1.2f, 0.2f, 4.6f), Palette.Concrete, 0.04f);
        foreach (var z in (ReadOnlySpan<float>)[-1.4f, 0, 1.4f])
        {
            kit.Cylinder(new(-side - 1, 0.1f, z), new(-side - 1, 0.45f, z), 0.16f, Palette.Steel, 10, 0.02f);
            kit.Cylinder(new(-side - 1, 0.45f, z), new(-side - 1, 0.57f, z), 0.25f, Palette.Red, 12, 0.03f);
        }
    }

    private static void BuildBoard(ModelKit kit)
    {
        // The posts start 0.2 below ground and end at 3.4, behind the panel, whose top is at 3.6.
        foreach (var _ in kit.BothSides())
            kit.Block(new(1.8f, -0.2f, -0.1f), new(0.14f, 3.6f, 0.14f), Palette.DarkSteel, 0.02f);
        kit.Box(new(0, 2.8f, 0), new(4.4f, 1.6f, 0.1f), Palette.White, 0.03f);
        // Smaller than the white panel by 0.12 on each side, which leaves a frame, and 0.02 in
        // front of it.
        kit.Box(new(0, 2.8f, 0.05f), new(4.16f, 1.36f, 0.04f), Palette.Red.Darker(0.8f).Flat, 0);
    }
}
