using static Quarnby.Content.CraneModels;

namespace Quarnby.Content;

/// <summary>A crane with its desk and a running conveyor, on a spare lot of the base.</summary>
internal static class CraneYard
{
    private const string Lot = "base_spare_2";
    private const float AboveGround = 0.07f;

    /// <summary>At one end; the rest of the lot is a stock yard.</summary>
    private const float Middle = 88;

    private static readonly Vector3 FootAt = new(Middle, 0, -3),
        DeskAt = new(Middle + 3, 0, 5),
        ConveyorAt = new(Middle - 3, 0, -10);

    [DressesPlace(Lot)]
    private static void Furnish(Plot plot)
    {
        plot.Add(Foot, FootAt.X, FootAt.Z);
        plot.Add(Desk, DeskAt.X, DeskAt.Z);
        plot.Add(Conveyor, ConveyorAt.X, ConveyorAt.Z);
        plot.Add(WorkModels.Crates, Middle + 8, -7, 15);
        plot.Add(WorkModels.Tyres, Middle - 8, 1, 40);
        plot.Add(StreetProps.YardLamp, Middle + 9, 4, -110);
    }

    [BuildsPlace(Lot)]
    public static void Build(Node site, Place place)
    {
        var desk = new Node("CraneDesk", site) { Layer = Layers.IgnoreRaycast, LocalPosition = DeskAt + new Vector3(0, AboveGround, 1.3f) };
        desk.AddBoxTrigger(new(2, 3, 2));
        Mark(desk, Sheet(1.8f, 1.8f, Color.White.WithAlpha(0.45f)), Material.Unlit).Add<WarehouseZoneFX>();
        AddCrane(site, desk);

        var arrows = new Node("Arrows", desk) { LocalPosition = new(0, 0, 3), LocalRotation = Maths.Yaw(90) };
        Mark(arrows, Sheet(4, 0.9f, Palette.White.Color.WithAlpha(0.6f)), Stripes.Standing(1, Color.Clear, areArrows: true))
            .Add<PlaceAnim>();
        var belt = new Node("Belt", site) { LocalPosition = ConveyorAt + new Vector3(0, BeltHeight, 0) };
        Mark(
                belt,
                Sheet(BeltLength - 0.2f, 0.88f, Palette.DarkSteel.Color),
                Stripes.Scrolling(0.4f, new(0.6f, 0.6f, 0.6f), areArrows: true)
            )
            .Add<TextureScrollX>(static scroll => scroll.scrollSpeed = 1.5f);
    }

    private static void AddCrane(Node site, Node desk)
    {
        const float raised = 40;
        var column = Show(site, Pillar, FootAt + new Vector3(0, TableHeight, 0));
        var boom = Show(column, Boom, BoomPivot, raised);
        var jib = Show(boom, Jib, new(BoomLength, 0, 0), -raised);
        var tip = Show(jib, Tip, new(JibLength + 0.3f, 0, 0));
        Show(tip, Rope, default);
        var (middle, last) = (Show(tip, Rope, default), Show(tip, Rope, default));
        var hinge = new Vector3(0, -RopeLength, 0);
        var (jaw, wheel) = (Show(last, Jaw, hinge), Show(last, Wheel, hinge));
        var otherJaw = new Node("OtherJaw", last) { LocalPosition = hinge };
        Show(otherJaw, Jaw, default).LocalRotation = Maths.Yaw(180);

        var view = new Node("CraneView", site) { IsActive = false, LocalPosition = DeskAt + new Vector3(-1, 5, 11) };
        view.LookAt(column.Position + new Vector3(0, 2.6f, 0));
        var (ram, rod) = (Show(column, Ram, new(0.6f, 0.5f, 0)), Show(boom, Rod, new(1.9f, -0.25f, 0)));
        ram.LookAt(rod.Position);
        rod.LookAt(ram.Position);
        view.Add<KinematicP>(k => (k.Stan_1, k.Stan_2) = (ram, rod));
        desk.Add<YardCrane>(crane =>
        {
            crane.view = view.Add<VirtualCamera>(static camera => camera.FieldOfView = 58);
            crane.slew = view.Add<RotatePosA>(m =>
            {
                (m.target, m.myRotAxis, m.speed) = (column, RotatePosA.RotAxis.YAxis, 28);
                (m.minValue, m.maxValue) = (-20, 200);
            });
            crane.boom = view.Add<RotatePosC>(m =>
            {
                (m.arm, m.plate, m.armSpeed) = (boom, jib, 14);
                (m.minArmAngle, m.maxArmAngle) = (12, 62);
            });
            crane.jib = view.Add<MovePos>(m =>
            {
                (m.target, m.speed) = (tip, 0.9f);
                (m.rearPos, m.forwardPos) = (tip.LocalPosition, tip.LocalPosition + new Vector3(1.9f, 0, 0));
            });
            // Three lengths of rope slide along each other, so that it seems to be paid out.
            crane.hoist = view.Add<MovePos2>(m =>
            {
                (m.target, m.targetB, m.speed) = (last, middle, 1.3f);
                (m.forwardPos, m.forwardPosB) = (hinge * 2, hinge);
            });
            crane.grab = view.Add<RotatePosB>(m =>
            {
                (m.arm, m.plate, m.Det) = (jaw, otherJaw, wheel);
                (m.armSpeed, m.maxArmAngle) = (60, 50);
            });
        });
    }

    private static Node Show(Node parent, Model model, Vector3 at, float lift = 0)
    {
        var part = new Node(model.Name, parent) { Layer = Layers.Named("PropsMedium") };
        part.SetLocalPlace(at, Maths.FromAngles(0, 0, lift));
        part.Add<ModelRenderer>(r => r.Model = model);
        return part;
    }

    private static ModelRenderer Mark(Node node, Model sheet, Material material) =>
        node.Add<ModelRenderer>(r => (r.Model, r.Material, r.CastsShadow) = (sheet, material, false));
}
