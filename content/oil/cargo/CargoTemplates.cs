/*
 * Assembles the nodes that are loaded as cargo resources, and the catalog that pairs each resource
 * type still in use with the node it is carried as. Make lays the common ground: a body, the
 * haulable component and a child that draws the model. The callers then add a collider, by AddDrum
 * or AddBox, and the component for interaction. Models have their origin at the foot, and the
 * colliders are placed to match.
 */
namespace Quarnby.Content;

/// <summary>What is hauled: barrels, canisters and packs, ready to lie in the world.</summary>
public static class CargoTemplates
{
    private const float BarrelMass = 60,
        CanisterMass = 18,
        PackMass = 25;

    /// <summary>What lies around comes to rest instead of rolling away.</summary>
    private const float RollingLoss = 3;

    private static readonly PhysicsSurface Steel = new("Barrel", friction: 0.7f);

    /// <summary>Bottom-heavy, so that a barrel that is dropped stays on its foot, also on a slope.</summary>
    private static readonly Vector3 BarrelBalance = new(0, 0.22f, 0);

    /// <summary>
    /// BarrelSize only serves the hand offset in MakePack, since drums collide by the mesh of
    /// BarrelShape; a new barrel height must be set in both. Of BoxSize only the height counts, as
    /// the one from which flat packs are raised.
    /// </summary>
    private static readonly Vector3 BarrelSize = new(0.58f, 0.88f, 0.58f),
        CanisterSize = new(0.17f, 0.45f, 0.36f),
        BoxSize = new(0.62f, 0.5f, 0.5f);

    [Resource("Cargo/Barrel")]
    private static Node MakeBarrel()
    {
        var barrel = Make<OilBarrel>("Barrel", BarrelModel.Model, BarrelMass);
        barrel.Add<FtueBarrelSpawnNotifier>();
        AddDrum(barrel);
        barrel.Add<BarrelInteractable>(static i => i.promptText = "barrel_pick_up");
        return barrel;
    }

    [Resource("Cargo/Canister")]
    private static Node MakeCanister()
    {
        var canister = Make<FuelCanister>("Canister", CanisterModel.Model, CanisterMass);
        AddBox(canister, CanisterSize);
        canister.Add<FuelCanisterInteractable>();
        return canister;
    }

    [Resource(CargoPackCatalog.ResourcesName)]
    private static CargoPackCatalog MakeCatalog() =>
        new() { entries = [.. ResourceCategoryUtil.AllTypes.Where(static type => !ResourceTypeUtil.IsRemoved(type)).Select(MakeEntry)] };

    /// <summary>
    /// Oil shares the node of the plain barrel, so it never reaches MakePack. Any other type must
    /// be a refinery product or known to PackModels.Of, which throws otherwise and so stops the
    /// whole catalog.
    /// </summary>
    private static CargoPackCatalog.Entry MakeEntry(ResourceType type) =>
        new(type, 1, type == ResourceType.Oil ? Resources.Load<Node>("Cargo/Barrel") : MakePack(type));

    /// <summary>
    /// A refinery product gets the barrel's model in its own colour, and anything else its own
    /// model with a box. For a log 0.38 high the hand offset is (0.5 - 0.38) / 2 = 0.06; for a
    /// barrel the sum is negative and is held at 0.
    /// </summary>
    private static Node MakePack(ResourceType type)
    {
        var isBarrel = ResourceTypeUtil.IsRefineryProduct(type);
        var (model, size) = isBarrel ? (BarrelModel.Model, BarrelSize) : PackModels.Of(type);
        var pack = Make<CargoPack>("Pack_" + type, model, PackMass);
        var cargo = pack.Get<CargoPack>()!;
        // Flat ones are held higher, where the hands are.
        (cargo.resourceType, cargo.HandPositionOffset) = (type, new(0, MathF.Max(0, (BoxSize.Y - size.Y) / 2), 0));
        if (isBarrel)
            pack.GetInChildren<ModelRenderer>()!.Paint = Economy.ColorOf(type);
        if (isBarrel)
            AddDrum(pack);
        else
            AddBox(pack, size);
        pack.Add<HarvestPackInteractable>();
        return pack;
    }

    /// <summary>
    /// The model hangs on a child, apart from the body and the collider on the root; that is why
    /// MakePack looks for the renderer in the children.
    /// </summary>
    private static Node Make<T>(string name, Model model, float mass)
        where T : Haulable, new()
    {
        var thing = new Node(name);
        thing.Add<Body>(body => (body.Mass, body.AngularDamping) = (mass, RollingLoss));
        thing.Add<T>();
        var drawn = new Node("Model", thing);
        drawn.Add<ModelRenderer>(r => r.Model = model);
        drawn.Add<ModelGlide>();
        return thing;
    }

    /// <summary>Solid also while it stands fast: in a hollow one a bumper gets caught.</summary>
    private static void AddDrum(Node barrel)
    {
        // Needs the body that Make adds, so it must run after Make. The balance point is at a
        // quarter of the drum's height of 0.88, where the middle would be at 0.44.
        barrel.Get<Body>()!.CentreOfMass = BarrelBalance;
        barrel.Add<MeshCollider>(static c => (c.Mesh, c.IsConvex, c.Surface) = (BarrelShape.Mesh, true, Steel));
    }

    /// <summary>
    /// The centre is raised by half the height so that the box stands on the origin: the canister's
    /// reaches from 0 to 0.45.
    /// </summary>
    private static void AddBox(Node thing, Vector3 size) =>
        thing.Add<BoxCollider>(box => (box.Centre, box.Size) = (new(0, size.Y / 2, 0), size));
}
