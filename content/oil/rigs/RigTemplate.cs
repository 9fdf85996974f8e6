namespace Quarnby.Content;

/// <summary>A whole oil rig: the pump jack, its control post, the places for barrels, and what later tiers add.</summary>
public static class RigTemplate
{
    public const string Name = "Oil/Rig";

    /// <summary>Middle of the slab on which the barrels stand, beside the well.</summary>
    public static readonly Vector3 BarrelSlab = new(6.2f, 0, 7);

    /// <summary>Litres. A press on "buy" fills the smallest.</summary>
    public const float FirstFuelTank = 40;

    private const int Rows = 4;
    private const float BarrelStep = 1;

    [Resource(Name)]
    private static Node Make()
    {
        var rig = new Node("OilRig");
        var jack = PumpJackModel.MakeTemplate();
        jack.SetParent(rig, keepPlace: false);
        AddSolids(jack);
        var controller = rig.Add<OilRigController>(r =>
        {
            r.barrelPrefab = Resources.Load<Node>("Cargo/Barrel");
            r.barrelSpawnPoints = MakeBarrelPlaces(rig);
            r.storageMaxBarrels = [8, 10, 12, 14, Rows * Rows];
            r.fuelMaxValues = [FirstFuelTank, 60, 80, 100, 120];
            r.startFuel = FirstFuelTank;
        });
        rig.Add<OilRigIdentity>();
        rig.OnMap(MapPOIType.OilRig);
        AddTiers(rig, controller);
        RigBoards.AddTo(rig, controller);
        rig.Add<RigLook>(look =>
        {
            look.Rig = controller;
            look.Jack = jack.Get<PumpJack>();
            look.Beacon = AddPost(rig);
            look.Fumes = AddFumes(rig);
        });
        return rig;
    }

    private static void AddSolids(Node jack)
    {
        Solid(jack, new(0, 0.28f, -1.3f), new(2.7f, 0.56f, 6.3f));
        Solid(jack, new(0, 2.4f, 0.15f), new(1.3f, 3.8f, 2));
        Solid(jack, new(0, 1.5f, -2.9f), new(2.6f, 2.2f, 2.9f));
        Solid(jack, new(0, 0.1f, PumpJackModel.HeadRadius), new(1.8f, 0.2f, 1.7f));
        Solid(jack, new(0, 1, PumpJackModel.HeadRadius), new(0.6f, 1.8f, 0.6f));
    }

    /// <summary>The nearest row to the yard first, so that the way to the truck is short. The slab is too flat to be felt.</summary>
    private static List<Node> MakeBarrelPlaces(Node rig)
    {
        var slab = Part(rig, "BarrelSlab", RigModels.BarrelSlab, BarrelSlab);
        var places = new List<Node>();
        for (var i = 0; i < Rows * Rows; i++)
        {
            var (column, row) = (i % Rows, i / Rows);
            places.Add(new("BarrelPlace", slab) { LocalPosition = new((column - 1.5f) * BarrelStep, 0, (1.5f - row) * BarrelStep) });
        }
        return places;
    }

    private static void AddTiers(Node rig, OilRigController controller)
    {
        var power = Part(rig, "Power", RigStageModels.Power, new(3.6f, 0, -3.2f), -90);
        Solid(power, new(-0.3f, 1, 0), new(1.5f, 2, 0.9f));
        new Node("Floodlight", power) { LocalPosition = new(0.8f, 5.1f, 0.6f) }.Add<LampSource>(static lamp =>
            lamp.Light = LampLight.Street with { Height = 5.1f, Radius = 13 }
        );
        var separator = Part(rig, "Separator", RigStageModels.Separator, new(-4.4f, 0, 2.6f), 90);
        Solid(separator, new(0, 1.1f, 0), new(4.2f, 2.2f, 1.5f));
        var torch = Part(rig, "Torch", RigStageModels.Torch, new(-6, 0, -7.5f));
        Solid(torch, new(0, 4.5f, 0), new(0.4f, 9, 0.4f));
        new Node("Flame", torch) { LocalPosition = RigStageModels.Flame }.Add<ParticleEmitter>(static fire =>
        {
            fire.Rate = 30;
            fire.Life = 0.6f;
            fire.Size = 1;
            fire.Growth = 0.5f;
            fire.Speed = 2.6f;
            fire.IsBright = true;
            fire.Color = Color.Hex("#FF9A3C").WithAlpha(0.5f);
        });
        var tank = Part(rig, "Tank", RigStageModels.Tank, new(-5, 0, -2.8f));
        Solid(tank, new(0, 2, 0), new(3.2f, 4, 3.2f));
        controller.tierVisualStages = [power, separator, torch];
        controller.tankVisualRoot = tank;
    }

    private static ModelRenderer AddPost(Node rig)
    {
        var post = Part(rig, "ControlPost", RigModels.ControlPost, new(2.2f, 0, 4.4f), 25);
        Solid(post, new(0, 0.8f, 0), new(0.7f, 1.6f, 0.4f));
        var beacon = Part(post, "Beacon", RigModels.Beacon, RigModels.BeaconAt);
        beacon.Add<LampSource>(static lamp =>
            lamp.Light = new()
            {
                Light = new(0.5f, 0.5f, 0.5f),
                Radius = 4,
                Height = RigModels.BeaconAt.Y,
                Halo = 0.22f,
            }
        );
        return beacon.Get<ModelRenderer>()!;
    }

    private static ParticleEmitter AddFumes(Node rig) =>
        new Node("Fumes", rig) { LocalPosition = new(0.1f, 1.35f, -3.86f) }.Add<ParticleEmitter>(static fumes =>
        {
            fumes.Rate = 5;
            fumes.Life = 2.2f;
            fumes.Size = 0.22f;
            fumes.Growth = 5;
            fumes.Speed = 0.9f;
            fumes.Gravity = -0.04f;
            (fumes.Color, fumes.IsEmitting) = (new(0.35f, 0.35f, 0.37f, 0.28f), false);
        });

    internal static Node Part(Node parent, string name, Model model, Vector3 at, float yaw = 0)
    {
        var part = new Node(name, parent);
        part.SetLocalPlace(at, Maths.Yaw(yaw));
        part.Add<ModelRenderer>(r => r.Model = model);
        return part;
    }

    internal static void Solid(Node node, Vector3 centre, Vector3 size) =>
        node.Add<BoxCollider>(box => (box.Centre, box.Size) = (centre, size));
}
