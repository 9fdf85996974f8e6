/*
 * Sets up the mini factory on its lot: nodes with triggers and behaviours, the models around them,
 * and the people. Build, Dress and People are tied to the place by the Id in their attributes and
 * do not call each other; the positions below keep triggers and models together. Build hangs its
 * nodes under one root, and the helpers make the child nodes and widgets that a behaviour is then
 * given. The lanes come from FactoryModels, so the moving bands lie on the modelled frames.
 */
using static Quarnby.Content.Elements;
using static Quarnby.Content.FactoryModels;

namespace Quarnby.Content;

/// <summary>The mini factory's lot. Along its front, in driving order: unloading, intake, belt in, terminal, belt out, pick-up, loading.</summary>
internal static class FactorySite
{
    private const string Id = "mini_factory";
    /// <summary>
    /// Boards are laid out in interface units and shrunk by this into the world: text of size 24
    /// comes to about 0.26.
    /// </summary>
    private const float MetresPerUnit = 0.011f;

    /// <summary>
    /// Build and Dress both read these, so a trigger moves with its model. BuildGround writes the
    /// bays' 38 and 7.5 out again, so the painted frames have to be moved there as well.
    /// </summary>
    private static readonly Vector3 IntakeBayAt = new(-38, 0, 7.5f),
        IntakeAt = new(-25, 0, 3),
        TerminalAt = new(0, 0, 4),
        PickUpAt = new(23, 0, 3),
        OutletAt = new(27, 0, 3.4f),
        LoadingBayAt = new(38, 0, 7.5f);

    [BuildsPlace(Id)]
    private static void Build(Node site, Place place)
    {
        var root = new Node("MiniFactory", site);
        root.OnMap("mf_title", "workshop", MapPoints.Work);
        root.Add<MiniFactoryController>(factory =>
        {
            factory.recipeCatalog = Resources.Load<WorkstationRecipe[]>(WorkstationRecipe.FactoryRecipes)!;
            // The outlet hangs over the plate of the canister stand, which Dress sets 0.7 to the
            // side: the plate spans x 26.5 to 28.9, and the outlet is at 27.
            factory.outputSpawnPoint = new("Outlet", root) { LocalPosition = OutletAt with { Y = 0.15f } };
            factory.canisterPrefab = Resources.Load<Node>("Cargo/Canister");
            factory.workingFx = FactoryMachines.AddTo(root);
        });
        HandPoint(root, "Intake", IntakeAt).Add<MiniFactoryIntakePoint>();
        HandPoint(root, "Terminal", TerminalAt).Add<MiniFactoryTerminal>();
        HandPoint(root, "PickUp", PickUpAt).Add<MiniFactoryOutputPoint>();
        AddConveyor(root);
        AddIntakeZone(root);
        AddLoadingZone(root);
    }

    [DressesPlace(Id)]
    private static void Dress(Plot plot)
    {
        // Raised by 0.03, the yard has its paint ending at 0.047. The oil stains further down go
        // at 0.06 to stay on top.
        plot.Add(Ground, 0, 0, above: 0.03f);
        plot.Add(Hall, 0, 0);
        plot.Add(Belts, 0, 0);
        // A machine's index is its bay, so FactoryMachines.Props has to keep the order of the
        // lines.
        foreach (var (line, machine) in FactoryMachines.Props.Index())
            plot.Add(machine, BayMiddle(line), MachinesZ);
        plot.Add(Hopper, IntakeAt.X, IntakeAt.Z);
        plot.Add(Terminal, TerminalAt.X, TerminalAt.Z);
        plot.Add(Counter, PickUpAt.X, PickUpAt.Z);
        plot.Add(CanisterStand, OutletAt.X + 0.7f, OutletAt.Z);
        plot.Add(BoardNamed("mf_sign_intake"), IntakeBayAt.X, 3.2f);
        plot.Add(BoardNamed("mf_sign_loading"), LoadingBayAt.X, 3.2f);
        // Lays the same things out on both sides of the middle. Multiplying the turn by side
        // mirrors that too; the crates at 84 face alike on both sides.
        foreach (var side in (float[])[-1, 1])
        {
            plot.Add(StreetProps.YardLamp, side * 44.5f, 2.8f);
            plot.Add(WorkModels.Crates, side * 32, -1, side * 8);
            plot.Add(WorkModels.Pallets, side * 35.5f, -0.4f, side * 5);
            plot.Add(WorkModels.Crates, side * 42, -2, 84);
            plot.Add(WorkModels.OilOnPaving, side * 36, 7, side * 40, above: 0.06f);
        }
        plot.Add(TankModels.Small, 37, -7, paint: Palette.Teal.Color);
        plot.Add(WorkModels.SandHeap, 25.2f, -7.6f);
        plot.Add(WorkModels.Wheelbarrow, 24.6f, -2.4f, 50);
        plot.Add(WorkModels.Workbench, -3.2f, -7.6f);
        plot.Add(WorkModels.Gas, 2, -8.4f);
        plot.Add(WorkModels.CableDrum, -33, -6, 30);
        plot.Add(WarehouseModels.Forklift, -39, -5, 30);
        plot.Add(StreetProps.Bench, 4.6f, 1.6f);
        plot.Add(StreetProps.Bin, 6.4f, 1.6f);
    }

    /// <summary>
    /// The three workers stand at z -1.4 to -1.9, in front of the machines at -4 and near the
    /// middles of bays 0, 1 and 2. Their places are plain numbers and do not follow BayMiddle.
    /// </summary>
    [PeoplesPlace(Id)]
    private static Haunt[] People(Place place) =>
        [
            Haunts.Worker(place, Townsfolk.Roughneck, -19.4f, -1.6f, -130),
            Haunts.Worker(place, Townsfolk.Man, -5, -1.9f, -160),
            Haunts.Worker(place, Townsfolk.Engineer, 6.6f, -1.4f, 170),
            Haunts.Porter(place, Townsfolk.Driller, 15, -0.8f, 24, -0.8f),
            .. Haunts.Pair(place, Townsfolk.Woman, Townsfolk.OldMan, -5.5f, 2.6f, 80),
        ];

    /// <summary>
    /// The height in "at" is replaced, so a caller can pass a floor position or a lane point at
    /// belt height alike.
    /// </summary>
    private static Node HandPoint(Node parent, string name, Vector3 at)
    {
        var point = new Node(name, parent) { LocalPosition = at with { Y = MiniFactoryConveyor.InteractionAnchorHeight } };
        point.AddBoxTrigger(new(1.6f, 2, 1.6f));
        return point;
    }

    private static void AddConveyor(Node root)
    {
        var belt = new Node("Conveyor", root);
        belt.Add<MiniFactoryConveyor>(conveyor =>
        {
            conveyor.inLane = Lane(belt, InLane);
            conveyor.outLane = Lane(belt, OutLane);
            conveyor.packHeightOffset = 0.01f;
        });
        // Hands reach the belts at the open ends, the first point of one lane and the last of the
        // other; the remaining ends are in the tunnels.
        HandPoint(belt, "BeltInput", InLane[0]).Add<MiniFactoryBeltInputPoint>();
        HandPoint(belt, "BeltOutput", OutLane[^1]).Add<MiniFactoryBeltOutputPoint>();
    }

    /// <summary>
    /// Returns a node that holds the lane's points, in order, and nothing else. The bands hang on
    /// the belt instead, so they do not mix with the points.
    /// </summary>
    private static Node Lane(Node belt, Vector3[] points)
    {
        var lane = new Node("Lane", belt);
        foreach (var point in points)
            _ = new Node("Point", lane) { LocalPosition = point };
        foreach (var (middle, turn, length) in Stretches(points))
        {
            // Stretches turns each band's x axis along the lane, so one scroll along x serves
            // every piece, whichever way it heads.
            var band = new Node("Band", belt) { LocalPosition = middle, LocalRotation = Maths.Yaw(turn) };
            var stripes = Stripes.Scrolling(0.5f, new(0.55f, 0.55f, 0.55f), areArrows: true);
            var sheet = CraneModels.Sheet(length, BeltWidth - 0.1f, Palette.DarkSteel.Color);
            band.Add<ModelRenderer>(r => (r.Model, r.Material, r.CastsShadow) = (sheet, stripes, false));
            band.Add<TextureScrollX>(static scroll => scroll.scrollSpeed = 3);
        }
        return lane;
    }

    private static void AddIntakeZone(Node root)
    {
        var bay = Bay(root, "IntakeZone", IntakeBayAt);
        var (label, status) = (Text("", 24, weight: FontWeight.SemiBold), Text("", 22).Centred());
        var drain = Button(ButtonStyle.Accent, 64, Icon("put", 30), label).Named("Drain");
        var board = Board(bay, Column(8, status, drain).Padded(12).OnGlass(Theme.Corners.Card, Theme.HudButton));
        // The dust starts switched off and is handed to the zone as drainFx.
        var dust = new Node("Dust", bay) { LocalPosition = new(0, 1.4f, 0) }.Add<ParticleEmitter>(static puff =>
        {
            (puff.IsEmitting, puff.IsMisty, puff.Duration) = (false, true, 0.15f);
            (puff.Rate, puff.Life, puff.Width) = (30, 0.8f, 0.8f);
        });
        bay.Add<MiniFactoryIntakeZone>(zone =>
        {
            (zone.buttonRoot, zone.drainButton, zone.drainFx) = (board, drain, dust);
            (zone.drainButtonText, zone.statusText) = (label, status);
        });
    }

    private static void AddLoadingZone(Node root)
    {
        var bay = Bay(root, "LoadingZone", LoadingBayAt);
        // This one button is both laid into the panel and handed over as the template.
        var button = Button(ButtonStyle.Glass, 48, Text("", 22, weight: FontWeight.SemiBold));
        var board = Board(bay, Column(4, button));
        bay.Add<MiniFactoryLoadingZone>(zone => (zone.panelRoot, zone.buttonTemplate) = (board, button));
    }

    private static Node Bay(Node root, string name, Vector3 at)
    {
        var bay = new Node(name, root) { LocalPosition = at, Layer = Layers.IgnoreRaycast };
        // The box is 15 by 7 round a frame of 14 by 6, half a metre more on each side. Its middle
        // is raised by half its height so that it stands on the ground.
        bay.AddBoxTrigger(new(BayLength + 1, 5, BayWidth + 1), new(0, 2.5f, 0));
        return bay;
    }

    /// <summary>It grows upward.</summary>
    private static Node Board(Node bay, Column content)
    {
        var board = new Node("Board", bay) { LocalPosition = new(0, 3.8f, -2), LocalScale = new(MetresPerUnit) };
        board.Add<Canvas>(static canvas => canvas.IsInWorld = true);
        board.Rect.Holding(content.At(Anchor.Centre));
        // With the pivot at the bottom middle, the lower edge stays at 3.8 and taller content
        // moves only the top. That keeps it above the bay's sign, which ends at 3.61.
        content.Node.Rect.Pivot = new(0.5f, 0);
        board.Add<ClearOfHud>();
        return board;
    }
}
