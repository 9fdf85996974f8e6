/*
 * Puts together the working nodes of the refinery: triggers, gauges, lines, hub and flare. Build
 * makes the plant node with its controller at the desk, then hangs a lot below it for the gate,
 * the intake, the loading yard and the hub, and the Add methods fill these. The constants are
 * places within a lot or a line, and the model classes use some of them too, so moving one moves
 * mesh and trigger together. Components get their product and the nodes they drive as they are
 * added. The recipes decide which lines and sections there are, and in which order.
 */
using static Quarnby.Content.RigTemplate;

namespace Quarnby.Content;

/// <summary>
/// All that works in the refinery's yard. It stands on four places, but below one controller, whose own node is the desk at the
/// gate. What is solid belongs to the props (<see cref="RefineryYard"/>): a collider below the controller would open its panel.
/// </summary>
internal static class RefinerySite
{
    /// <summary>Of the lane before the equipment, counted from the middle of a place. A bay also takes in the lay-by beyond it.</summary>
    public const float LaneAhead = 13;

    /// <summary>
    /// Desk and Poster are counted from the site and Counter from the lot at the gate. The crude
    /// places and Manifold belong to the intake's lot, the remaining ones to the hub's.
    /// </summary>
    public static readonly Vector3 Desk = new(10, 0, 8),
        Counter = new(2.5f, 0, 8),
        Poster = new(-6, 0, 9),
        CrudeTank = new(3, 0, -2),
        CrudeFunnel = new(-8, 0, 5),
        Manifold = new(1, 0, 8.6f),
        HubTank = new(0, 0, -2),
        HubFunnel = new(15, 0, 7),
        Selector = new(8, 0, 7),
        Reel = new(1, 0, 8);

    /// <summary>Within a line.</summary>
    public static readonly Vector3 LineTank = new(0, 0, -3),
        Valve = new(-2.3f, 0, 1.6f),
        Tap = new(2.3f, 0, 1.6f),
        Pad = new(0, 0, 7.4f);

    /// <summary>Gasoline, the first, stands next to the hub.</summary>
    public static Vector3 LineAt(int index) => new(-20 + (index * 10), 0, 0);

    [BuildsPlace("refinery_gate")]
    public static void Build(Node site, Place place)
    {
        var plant = Point(site, "Refinery", Desk);
        plant.Add<RefineryIdentity>();
        // Both are needed before the controller is added: it takes this array as its catalog and
        // the loading lot as the place of its sound. The loop below stands the lines from the same
        // array, so catalog and yard have one order.
        var (recipes, loading) = (RefineryRecipes.Make(), Lot(plant, "refinery_loading"));
        plant.Add<RefineryController>(r =>
        {
            (r.recipeCatalog, r.workSoundPlace) = (recipes, loading);
            r.speedSecondsPerCycle = RefineryRecipes.SecondsPerCycle();
            r.sellerPortrait = static () => Pictures.Of(FigureKinds.Human, Townsfolk.Engineer, Photo.Portrait);
        });
        plant.OnMap("refinery_panel_title", "fuel", MapPoints.Work);
        RefineryBoards.AddPoster(site, Poster, recipes[0]);
        Point(Lot(plant, place.Id), "Seller", Counter).Add<RefineryAccessSeller>();
        AddIntake(Lot(plant, "refinery_intake"));
        // The index gives the place: five recipes stand at -20, -10, 0, 10 and 20.
        for (var i = 0; i < recipes.Length; i++)
            AddLine(new("Line_" + recipes[i].outputResource, loading) { LocalPosition = LineAt(i) }, recipes[i].outputResource);
        // Five lines at steps of 10 take 50, from -25 to 25, so the length has to grow with the
        // number of recipes.
        RefineryBoards.AddLoadingBay(Bay(loading, 50));
        AddHub(Lot(plant, "refinery_hub"));
        AddFlare(new("Flare", plant) { Position = Refinery.FlareTop });
    }

    private static Node Lot(Node plant, string placeId)
    {
        var (lot, place) = (new Node(placeId, plant), WorldMap.Plan.PlaceOf(placeId));
        // This is the place from the world's plan, not one below the plant, so the offset of the
        // desk does not shift the lots.
        lot.SetPlace(place.Position, place.Rotation);
        return lot;
    }

    /// <summary>Something to walk up to.</summary>
    private static Node Point(Node parent, string name, Vector3 at, float size = 0.6f)
    {
        // The point is a trigger on the layer that raycasts ignore, so it does not block what is
        // aimed at behind it.
        var point = new Node(name, parent) { LocalPosition = at, Layer = Layers.IgnoreRaycast };
        point.AddBoxTrigger(new(size));
        return point;
    }

    private static Node Bay(Node lot, float length)
    {
        var bay = new Node("Bay", lot) { LocalPosition = new(0, 0, LaneAhead), Layer = Layers.IgnoreRaycast };
        // The box is 10.6 deep about a middle 1.7 beyond the lane. In the lot it therefore covers
        // 13 + 1.7 - 5.3 = 9.4 to 20, and it reaches from the ground to a height of 4.
        bay.AddBoxTrigger(new(length, 4, 10.6f), new(0, 2, 1.7f));
        return bay;
    }

    private static void AddIntake(Node lot)
    {
        // The front of the tank: its middle moved forward by its radius, as AddLine does for the
        // product tanks.
        var gauge = CrudeTank + new Vector3(0, 0, RefineryYardModels.CrudeRadius);
        AddGauge(lot, gauge, RefineryWorldStatusUI.SignMode.Crude, ResourceType.Oil, Palette.Rubber.Color);
        RefineryBoards.AddStatus(lot, CrudeFunnel + new Vector3(0, 3.6f, 0), RefineryWorldStatusUI.SignMode.Crude, ResourceType.Oil);
        Point(lot, "Funnel", CrudeFunnel).Add<RefineryIntakePoint>();
        var bay = Bay(lot, 22);
        // Counted from the bay, which already stands 13 ahead, so -1.5 is 11.5 in the lot. The
        // emitter starts switched off and goes to the intake bay, which gets it to set off.
        var splash = new Node("Splash", bay) { LocalPosition = new(Manifold.X, 0.1f, -1.5f) }.Add<ParticleEmitter>(static fx =>
        {
            (fx.IsEmitting, fx.Duration, fx.Rate) = (false, 0.3f, 70);
            (fx.Life, fx.Size, fx.Growth) = (0.6f, 0.16f, 1);
            (fx.Speed, fx.Spread, fx.Gravity) = (3, 30, 1);
            (fx.Color, fx.Width) = (new(0.07f, 0.06f, 0.05f, 0.9f), 0.5f);
        });
        RefineryBoards.AddIntakeBay(bay, splash);
    }

    private static void AddLine(Node line, ResourceType product)
    {
        var color = Economy.ColorOf(product);
        // Wheel, lamp and gauge hang below this node and so appear and vanish with the equipment.
        // The triggers, the pad and the status sign hang below the line itself and do not depend
        // on it.
        var built = Part(line, "Built", RefineryLineModels.Line, default);
        built.Get<ModelRenderer>()!.Paint = color;
        AddGauge(
            built,
            LineTank + new Vector3(0, 0, RefineryLineModels.TankRadius),
            RefineryWorldStatusUI.SignMode.Product,
            product,
            color
        );
        // The stem carries the tilt that points the wheel's axis forward. The wheel below it keeps
        // a plain rotation of its own and can turn about its upright axis without losing the tilt.
        var stem = new Node("Stem", built);
        stem.SetLocalPlace(Valve + RefineryLineModels.WheelHub, Maths.FromAngles(90, 0, 0));
        var wheel = Part(stem, "Wheel", RefineryLineModels.Wheel, default);
        var lamp = Part(built, "Lamp", RefineryLineModels.OpenLamp, Valve);
        lamp.Get<ModelRenderer>()!.Glow = 1;
        // Built and foundation both exist from the start, and RefineryLineVisual holds the two
        // roots to choose between them.
        var foundation = Part(line, "Foundation", RefineryLineModels.Foundation, LineTank);
        line.Add<RefineryLineVisual>(v => (v.product, v.builtRoot, v.foundationRoot) = (product, built, foundation));
        Point(line, "Valve", Valve)
            .Add<RefineryValveInteractable>(valve =>
            {
                (valve.product, valve.promptIcon) = (product, InteractionIcon.OpenRefinery);
                (valve.wheel, valve.openIndicator) = (wheel, lamp);
            });
        Point(line, "Tap", Tap).Add<RefineryTapPoint>(tap => tap.product = product);
        new Node("Pad", line) { LocalPosition = Pad }.Add<RefineryOutputPad>(pad => pad.product = product);
        RefineryBoards.AddStatus(line, new(-2.9f, 3.3f, 2), RefineryWorldStatusUI.SignMode.Product, product);
    }

    private static void AddGauge(Node parent, Vector3 wall, RefineryWorldStatusUI.SignMode mode, ResourceType product, Color color)
    {
        // The liquid hangs below the glass, so LiquidFoot is counted from the wall. Its colour is
        // set on this renderer, not in the model, which all gauges share.
        var gauge = Part(parent, "SightGlass", RefineryLineModels.SightGlass, wall);
        var liquid = Part(gauge, "Liquid", RefineryLineModels.Liquid, RefineryLineModels.LiquidFoot);
        liquid.Get<ModelRenderer>()!.Paint = color;
        gauge.Add<RefineryTankLevelVisual>(level => (level.mode, level.product, level.liquid) = (mode, product, liquid));
    }

    private static void AddHub(Node lot)
    {
        lot.Add<RefineryProductHub>();
        // The first recipe lies at x = 8.4 and the fifth at -8.4, against the direction of the
        // lines. The 2 is the middle index of five, so another number of recipes would leave the
        // row off centre on its cradle.
        foreach (var (index, recipe) in RefineryRecipes.Make().Index())
            Part(lot, "Section", RefineryHubModels.Section, HubTank + new Vector3((2 - index) * RefineryHubModels.SectionLength, 0, 0))
                .Get<ModelRenderer>()!
                .Paint = Economy.ColorOf(recipe.outputResource);
        Point(lot, "Funnel", HubFunnel).Add<RefineryHubPourPoint>();
        Point(lot, "Selector", Selector).Add<RefineryHubSelector>();
        RefineryBoards.AddHubStatus(lot, Selector + new Vector3(0, 3.4f, 0));
        // Anchor and dock stay at the reel. The nozzle starts at the dock's place but is its
        // sibling, not its child, so it can be carried off while both remain as fixed ends for
        // RefineryHose.
        var anchor = new Node("Anchor", lot) { LocalPosition = Reel + RefineryHubModels.HoseExit };
        var dock = new Node("Dock", lot) { LocalPosition = Reel + RefineryHubModels.Dock };
        // Large enough to be reached from the ground while it sits on top of a tanker.
        var nozzle = Point(lot, "Hose", dock.LocalPosition, size: 2.4f);
        nozzle.Add<ModelRenderer>(static r => r.Model = RefineryHubModels.Nozzle);
        nozzle.Add<LineRenderer>(static line => (line.Width, line.Color) = (0.09f, Palette.Rubber.Color));
        nozzle.Add<RefineryHose>(hose => (hose.hoseAnchor, hose.dockPoint, hose.holdForward) = (anchor, dock, 0.2f));
    }

    private static void AddFlare(Node top)
    {
        // The emitter sits on the top node itself, not below the core, so the two can be switched
        // independently.
        var flame = top.Add<ParticleEmitter>(static flame =>
        {
            flame.Rate = 16;
            flame.Life = 1.1f;
            flame.Most = 30;
            flame.IsBright = true;
            (flame.Size, flame.Growth, flame.Width) = (2.6f, 0.45f, 0.4f);
            flame.Speed = 4.2f;
            flame.Spread = 9;
            flame.Drag = 0.1f;
            flame.Drift = 1.3f;
            flame.Color = new(1, 0.55f, 0.16f, 0.8f);
        });
        var light = top.Add<LampSource>(static lamp =>
            lamp.Light = new()
            {
                Light = new(2, 1, 0.35f),
                Radius = 60,
                Height = RefineryModels.FlareHeight,
                Halo = 5,
            }
        );
        // The sparks alone vanish against a bright sky. The tongues turn, which makes them flicker.
        var core = new Node("Core", top) { LocalRotation = Maths.FromAngles(-90, 0, 0) };
        // The core is tilted so that its Z axis points up. RotateByZ therefore spins the tongues
        // about the upright axis.
        var tongues = Part(core, "Tongues", RefineryYardModels.Flame, default);
        tongues.Add<RotateByZ>(static turning => turning.rotationSpeed = 840);
        var drawn = tongues.Get<ModelRenderer>()!;
        (drawn.Glow, drawn.CastsShadow) = (1, false);
        // The root holds the tongues alone. Sparks and light are handed over separately, because
        // switching the root off does not reach them.
        top.Add<RefineryFlare>(flare => (flare.flareRoot, flare.flareParticles, flare.flareLight) = (core, flame, light));
    }
}
