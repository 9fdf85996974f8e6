/*
 * Builds the notary's plot: the house with its counter, the street furniture, the clerk, and the
 * spot where a company is registered. The methods marked with attributes take the plot in hand:
 * Build makes the live objects, Dress sets out the still props, and People stands a worker behind
 * the counter. The shapes come from the kit methods, which House, Folder and Ring hand over as
 * delegates when the class is initialised. CounterAt and RingAt tie the parts together, so moving
 * the counter moves its collider, light, folder, sparks and clerk, while the ring and the trigger
 * follow RingAt.
 */
using static Quarnby.Content.BuildingParts;

namespace Quarnby.Content;

/// <summary>The notary beside the city hall, who registers companies at a counter before his door.</summary>
internal static class NotaryPlot
{
    private const string Id = "company_office";
    /// <summary>
    /// The house is 7 deep and centred on z = Front - 3.5 = -3, so its walls run from -6.5 to 0.5
    /// and the street face lies exactly at Front. Doors, windows and sign are placed from Front for
    /// that reason.
    /// </summary>
    private const float Front = 0.5f,
        Height = 6.6f;

    /// <summary>
    /// These must stay above House. Static fields are initialised in the order they are written,
    /// and House reads CounterAt; if it came first it would see a zero vector and put the counter's
    /// collider and light at the plot's origin.
    /// </summary>
    private static readonly Vector3 CounterAt = new(4.6f, 0, 2.2f),
        RingAt = new(4.6f, 0.08f, 4.2f);
    private static readonly Finish Stone = Finish.Of("#E3D3B4"),
        Oak = Finish.Of("#6B4630", 0.3f),
        Cloth = Finish.Of("#7E2F35");

    /// <summary>
    /// The two Standing shapes repeat by hand the sizes used in BuildHouse and BuildCounter: 16 by
    /// 7 for the walls, about 3 by 0.7 for the counter. Change them together.
    /// </summary>
    public static readonly Prop House = Part(
            "notary",
            BuildHouse,
            Prop.Standing(0, Front - 3.5f, 16, Height, 7),
            Prop.Standing(CounterAt.X, CounterAt.Z, 3, 1.1f, 0.7f)
        )
        .LitAt(CounterAt with { Y = 2.8f }) with
    {
        Signs = [new("char_company_registration", new(0, 3.65f, Front + 0.2f), 8.6f, 0.75f)],
    };

    private static readonly Model Folder = ModelRecipe.Make("company papers", BuildFolder, Baking.Floating),
        Ring = ModelRecipe.Make("notary ring", BuildRing, Baking.Floating with { Levels = 1 });

    [BuildsPlace(Id)]
    private static void Build(Node site, Place place)
    {
        // The trigger's box is relative to this node, which stands at RingAt. Centred 0.3 forward
        // and 5 deep, it covers z from 2.0 to 7.0 and x from 1.6 to 7.6, so it reacts well outside
        // the ring of radius 1.3.
        var zone = new Node("Registration", site) { LocalPosition = RingAt, Layer = Layers.IgnoreRaycast };
        zone.AddBoxTrigger(new(6, 3, 5), new(0, 1.4f, 0.3f));
        // The height of 1.1 is the counter's top: a block of 1.02 with a board of 0.08 on it.
        // BuildFolder starts at zero height, so the folder lies flush.
        var folder = RigTemplate.Part(site, "Folder", Folder, CounterAt with { Y = 1.1f }, 12);
        var marker = RigTemplate.Part(site, "Marker", Ring, RingAt);
        marker.Get<ModelRenderer>()!.But(static ring => (ring.Glow, ring.CastsShadow) = (1, false));
        var sparks = Company.Sparkle(site, CounterAt with { Y = 1.2f }, width: 0.4f);
        // The folder, marker and sparks are made first because the trigger receives them here.
        zone.Add<CompanyRegistrationTrigger>(trigger =>
            (trigger.documentsFolderObject, trigger.highlightMarker, trigger.appearParticles) = (folder, marker, sparks)
        );
        zone.OnMap("char_company_registration", "company", MapPoints.Town);
    }

    [DressesPlace(Id)]
    private static void Dress(Plot plot)
    {
        plot.Add(House, 0, 0);
        plot.Add(StreetProps.Bench, -5, 1.6f);
        plot.Add(StreetProps.Bin, -7, 1.4f);
        plot.Add(PlantProps.StreetTrees[0], -11, 1);
        plot.Add(PlantProps.StreetTrees[1], 11, 0);
    }

    /// <summary>
    /// The clerk stands at z = 2.2 - 0.9 = 1.3, between the house wall at 0.5 and the back edge of
    /// the counter top at 1.8.
    /// </summary>
    [PeoplesPlace(Id)]
    private static Haunt[] People(Place place) => [Haunts.Worker(place, Townsfolk.Clerk, CounterAt.X, CounterAt.Z - 0.9f, 0)];

    private static void BuildHouse(ModelKit kit)
    {
        kit.Block(new(0, -0.3f, 3), new(17, 0.34f, 5.2f), Palette.Concrete, 0.02f);
        using (kit.At(0, 0, Front - 3.5f))
        {
            HouseParts.Walls(kit, default, new(16, Height, 7), Stone);
            kit.Box(new(0, Height, 0), new(16.6f, 0.35f, 7.6f), HouseParts.Frame, 0.04f);
            kit.Tapered(new(0, Height + 1.15f, 0), new(16.4f, 2, 7.4f), new(0.6f, 0.05f), HouseParts.Slate, 0.04f);
            // The side wall is at x = 8, half the width of 16. Turned by 90 degrees, the windows
            // are written as if on a front wall, at heights 1.9 and 1.9 + 3.4 = 5.3.
            foreach (var side in kit.BothSides())
                using (kit.At(8, 0, 0, yaw: 90))
                    foreach (var floor in kit.Row(2, new(0, 3.4f, 0)))
                        HouseParts.Window(kit, new(0, 1.9f, 0), floor + side + 2, 1.6f, 1.5f);
        }
        // Five bays, 3 apart from x = -6, give -6, -3, 0, 3 and 6. Bay 2 is at x = 0, where the
        // door goes, so it gets no ground-floor window.
        foreach (var i in kit.Row(5, new(3, 0, 0)))
        {
            HouseParts.Window(kit, new(-6, 5.25f, Front), i, 1.3f, 1.5f);
            if (i != 2)
                HouseParts.Window(kit, new(-6, 1.9f, Front), 0, 1.5f, 1.8f);
        }
        foreach (var side in kit.BothSides())
        {
            // The inner pilasters beside the door stop at 3.2, just inside the sign board, whose
            // lower edge is at 3.65 - 0.475 = 3.175. The outer ones at the corners rise to the
            // full Height.
            foreach (var x in (float[])[1.4f, 7.7f])
                kit.Block(new(x, 0, Front), new(0.5f, x < 2 ? 3.2f : Height, 0.3f), HouseParts.Frame, 0.03f);
            Planter(kit, new(2.1f, 0, Front + 0.8f), side + 6);
        }
        HouseParts.Door(kit, new(0, 0.1f, Front), Oak);
        kit.Box(new(0, 3.65f, Front + 0.05f), new(9.2f, 0.95f, 0.24f), Navy, 0);
        using (kit.At(CounterAt))
            BuildCounter(kit);
    }

    private static void BuildCounter(ModelKit kit)
    {
        kit.Block(default, new(2.8f, 1.02f, 0.6f), Oak, 0.03f);
        kit.Box(new(0, 1.06f, 0), new(3, 0.08f, 0.8f), Palette.Wood, 0.02f);
        kit.Cylinder(new(0.7f, 1.1f, 0), new(0.7f, 1.26f, 0), 0.06f, Palette.Red, 8, 0.01f, 0.025f);
        // Seven stripes of 0.56 run from x = -1.68 to 1.68, cloth on even numbers, so both ends
        // are cloth. The awning starts at z = -1.7 from the counter, which is 2.2 - 1.7 = 0.5, the
        // house front.
        foreach (var stripe in kit.Row(7, new(0.56f, 0, 0)))
            kit.Beam(new(-1.68f, 3.1f, -1.7f), new(-1.68f, 2.6f, 0.8f), 0.56f, 0.05f, stripe % 2 == 0 ? Cloth : HouseParts.Frame, 0);
    }

    private static void BuildFolder(ModelKit kit)
    {
        kit.Block(default, new(0.62f, 0.03f, 0.42f), Palette.Blue, 0.005f);
        foreach (var _ in kit.BothSides())
            kit.Block(new(0.15f, 0.03f, 0), new(0.27f, 0.02f, 0.37f), Palette.White, 0);
        kit.Strut(new(0.1f, 0.06f, 0.1f), new(0.22f, 0.06f, -0.06f), 0.015f, Palette.DarkSteel);
    }

    /// <summary>
    /// The profile is pairs of radius and height: a flat band from 1.1 to 1.3, 0.02 thick.
    /// </summary>
    private static void BuildRing(ModelKit kit) =>
        kit.Lathe(Palette.Yellow.Flat with { Glow = 0.6f }, 32, (1.3f, 0), (1.3f, 0.02f), (1.1f, 0.02f), (1.1f, 0));
}
