using System.Collections.Concurrent;

namespace Quarnby.Content;

/// <summary>
/// What a crash can do to a vehicle. Its shell only gets the dents of <see cref="VehicleDamageManager"/>; bumpers also bend and
/// come off, lamps break, and a bonnet springs open.
/// </summary>
internal static class VehicleDamage
{
    /// <summary>Kilograms for which the numbers here hold. The same speed hits a heavier one harder, and it takes more.</summary>
    private const float UsualMass = 1850;

    /// <summary>The heaviest still have to break before hits are cut off at <see cref="Veltra_Damage.HardestHit"/>.</summary>
    private const float Sturdiest = 3.5f;

    /// <summary>Metres between a bumper's corners, for it to bend.</summary>
    private const float BumperEdge = 0.3f;

    /// <summary>For each level of a body: its bumpers, and last what is left of it. All games of a process share them.</summary>
    private static readonly ConcurrentDictionary<Model, Lazy<Mesh[][]>> Pieces = new();

    [JoinsGame]
    private static void AddManager(Scene scene) => scene.Add("VehicleDamageManager").Add<VehicleDamageManager>();

    public static void AddTo(Node vehicle, VehicleModel model, VehicleSetup setup)
    {
        var (shell, sturdy) = (vehicle.Find("Shell")!, MathF.Min(setup.Mass / UsualMass, Sturdiest));
        var bumpers = SplitOffBumpers(shell, model, sturdy);
        var lamps = vehicle.GetAllInChildren<Veltra_Light>();
        foreach (var lamp in lamps)
            Mount(lamp, shell, model, bumpers);
        new Node("Damage", vehicle).Add<Veltra_Damage>(d =>
        {
            (d.automaticInstallation, d.saveName) = (false, model.Name);
            (d.meshFilters, d.lights) = (bumpers, [.. lamps]);
            d.wheels = [.. vehicle.GetAllInChildren<Veltra_WheelCollider>()];
            d.parts = model.Bonnet is { } bonnet ? [AddBonnet(vehicle, shell, bonnet)] : [];
            (d.minimumCollisionImpulse, d.maximumDamage) = (0.8f * sturdy, 0.1f);
            d.deformationMultiplier = 0.4f / sturdy;
            (d.wheelDamageMultiplier, d.wheelDetachment) = (0.2f / sturdy, false);
            (d.lightDamageMultiplier, d.lightDamageRadius) = (1.8f / sturdy, 1.1f);
            (d.partDamageMultiplier, d.partDamageRadius) = (4 / sturdy, 1.2f);
        });
    }

    private static ModelRenderer[] SplitOffBumpers(Node shell, VehicleModel model, float sturdy)
    {
        if (model.Bumpers.Length == 0)
            return [];
        var body = model.Body;
        var pieces = Pieces.GetOrAdd(
            body,
            _ => new(() => Array.ConvertAll(body.Levels, level => MeshEdits.TakeApart(level, model.Bumpers)))
        );
        shell.Get<ModelRenderer>()!.Model = new(body.Name, () => Array.ConvertAll(pieces.Value, static level => level[^1]), body.SwitchAt);
        return [.. model.Bumpers.Select(AddBumper)];

        ModelRenderer AddBumper(Bounds box, int number)
        {
            var node = new Node(box.Centre.Z > 0 ? "Bumper_F" : "Bumper_R", shell) { LocalPosition = box.Centre };
            node.Add<VehicleDetachablePart>(p => p.detachImpulseThreshold *= sturdy);
            var bumper = new Model(body.Name + "-bumper", () => LevelsOf(pieces.Value.Select(level => level[number])), body.SwitchAt);
            return node.Add<ModelRenderer>(r => (r.Model, r.Material) = (bumper, Material.Body));
        }
    }

    /// <summary>The far levels of a body have dropped its bumper.</summary>
    private static Mesh[] LevelsOf(IEnumerable<Mesh> bumper)
    {
        Mesh[] levels = [.. bumper.TakeWhile(static mesh => mesh.TriangleCount > 0)];
        levels[0] = MeshEdits.Refine(levels[0], static (a, b) => Vector3.Distance(a, b) > BumperEdge);
        return levels;
    }

    /// <summary>On the shell, to lean with it, or on the bumper in which it sits.</summary>
    private static void Mount(Veltra_Light lamp, Node shell, VehicleModel model, ModelRenderer[] bumpers)
    {
        var bumper = Array.FindIndex(model.Bumpers, box => box.Contains(lamp.Node.LocalPosition));
        lamp.Node.SetParent(bumper < 0 ? shell : bumpers[bumper].Node);
        if (lamp.emissiveRenderer?.Node == shell)
            lamp.additionalEmissiveRenderers = bumpers;
    }

    private static Veltra_DetachablePart AddBonnet(Node vehicle, Node shell, BonnetModel bonnet)
    {
        new Node("EngineBay", shell).Add<ModelRenderer>(r => (r.Model, r.Material, r.CastsShadow) = (bonnet.Bay, Material.Body, false));
        var node = new Node("Bonnet", vehicle);
        var lid = new Node("Lid", node);
        lid.Add<ModelRenderer>(r => (r.Model, r.Material) = (bonnet.Lid, Material.Body));
        lid.Add<BoxCollider>(box => box.Fit(bonnet.Bounds));
        node.Add<Body>(static body =>
        {
            (body.Mass, body.AngularDamping) = (10, 2);
            (body.IsInterpolated, body.IsEnabled) = (true, false);
        });
        node.Add<Joint>(j =>
        {
            (j.ConnectedBody, j.Anchor) = (vehicle.Get<Body>(), bonnet.Hinge);
            // Sprung from its catch, it doesn't close any more.
            j.MakeHinge(Vector3.UnitX, -29, -21);
        });
        return node.Add<Veltra_DetachablePart>(p =>
        {
            p.COM = new("COM", node) { LocalPosition = bonnet.Bounds.Centre };
            p.addTorqueAfterLoose = new(-4, 0, 0);
        });
    }
}
