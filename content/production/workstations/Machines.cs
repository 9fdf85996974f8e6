/*
 * Puts a belt machine together from the entry that KindOf picks for its building type. Build makes
 * an inactive node at the process point, lets Configure set up the controller, and adds the label,
 * belt and motion. Then it calls the kind's Furnish, which adds the house and moving parts through
 * a MachineYard, and switches the node on. RecipeOf gives the recipe without building anything.
 */
namespace Quarnby.Content;

/// <summary>The sawmill, the crusher and the smelter. Each has its belt along the front of its lot, with a lane for the truck before it.</summary>
public static class Machines
{
    /// <summary>
    /// The first is measured from the middle of the lot, the second from the process point: the
    /// label's x of 3.4 lies at 0.7 on the lot.
    /// </summary>
    private static readonly Vector3 ProcessPointOnLot = new(-2.7f, 0, 7),
        LabelAt = new(3.4f, 3.1f, 0.4f);

    /// <summary>Of the sawmill, the stone crusher or the smelter: the whole building, as one node below the middle of its lot.</summary>
    public static Node Build(Node site, BuildingType type)
    {
        var kind = KindOf(type);
        // Inactive until everything is attached, so that nothing below it goes live on a
        // half-built machine.
        var node = new Node(type.ToString(), site) { IsActive = false, LocalPosition = ProcessPointOnLot };
        node.Add<WorkstationIdentity>(identity => identity.workstationId = kind.Id);
        var machine = node.Add<WorkstationController>(controller => Configure(controller, node, kind));
        AddPoint<ConveyorInputPoint>(node);
        AddPoint<ConveyorOutputPoint>(node);
        MachineLabel.AddTo(node, LabelAt);

        // The slats come first because MachineMotion is handed them as it is added. Its Created
        // listens to the machine, so that field too must be set there and not later.
        var slats = MachineYard.Small(node, ConveyorModel.Slats, default);
        MachineYard yard = new(machine, node.Add<MachineMotion>(motion => (motion.machine, motion.slats) = (machine, slats)));
        yard.Add(ConveyorModel.Apron);
        // The copy takes this recipe's signs and leaves the shared Belt as it was.
        yard.Add(ConveyorModel.Belt with { Signs = ConveyorModel.SignsFor(kind.Recipe) });
        yard.Glowing(ConveyorModel.WorkLamp, ConveyorModel.WorkLampAt);
        yard.Add(StreetProps.YardLamp, -9.5f, 0.5f);
        yard.Add(StreetProps.YardLamp, 14.5f, 0.5f);
        kind.Furnish(yard);
        node.IsActive = true;
        return node;
    }

    /// <summary>
    /// Makes a new recipe on each call, so the result is not the instance a built machine holds;
    /// tell recipes apart by recipeId.
    /// </summary>
    public static WorkstationRecipe RecipeOf(BuildingType type) => KindOf(type).Recipe;

    /// <summary>
    /// Throws for a type that is no belt machine; in Build this happens before any node is made.
    /// </summary>
    private static MachineKind KindOf(BuildingType type) =>
        type switch
        {
            BuildingType.Sawmill => new(
                "workstation_sawmill_main",
                "ws_sawmill_title",
                Recipe("sawmill_wood", "ws_recipe_sawing", ResourceType.Log, ResourceType.Wood, 9, ProfessionType.Wood),
                SawmillModel.Furnish
            ),
            BuildingType.StoneCrusher => new(
                "workstation_crusher_main",
                "ws_crusher_title",
                Recipe("crusher_stone", "ws_recipe_crushing", ResourceType.Boulder, ResourceType.Stone, 12, ProfessionType.Mine),
                CrusherModel.Furnish
            ),
            BuildingType.Smelter => new(
                "workstation_smelter_main",
                "ws_smelter_title",
                Recipe("smelter_metal", "ws_recipe_smelting", ResourceType.Ore, ResourceType.Metal, 15, ProfessionType.Mine),
                SmelterModel.Furnish
            ),
            _ => throw new ArgumentOutOfRangeException(nameof(type), type, "It is no belt machine."),
        };

    private static WorkstationRecipe Recipe(
        string id,
        string key,
        ResourceType input,
        ResourceType output,
        float seconds,
        ProfessionType teaches
    ) =>
        new()
        {
            recipeId = id,
            displayName = key,
            inputResource = input,
            outputResource = output,
            craftSeconds = seconds,
            useXpProfession = true,
            xpProfession = teaches,
        };

    private static void Configure(WorkstationController machine, Node node, MachineKind kind)
    {
        machine.recipeCatalog = [kind.Recipe];
        machine.titleKey = kind.TitleKey;
        machine.beltStart = OnBelt("BeltStart", ConveyorModel.Start);
        machine.processPoint = OnBelt("ProcessPoint", 0);
        machine.beltEnd = OnBelt("BeltEnd", ConveyorModel.End);
        machine.packHeightOffset = 0.02f;
        machine.packEulerOnBelt = new(0, 90, 0);
        // MachineYard.Glowing hangs its models below this node, so Configure has to run before the
        // yard is used.
        machine.workingFx = new("Working", node) { IsActive = false };

        Node OnBelt(string name, float x) => new(name, node) { LocalPosition = new(x, ConveyorModel.Height, 0) };
    }

    private static void AddPoint<T>(Node machine)
        where T : ConveyorPoint, new()
    {
        var point = new Node(typeof(T).Name, machine) { Layer = Layers.IgnoreRaycast };
        point.AddBoxTrigger(new(0.8f));
        point.Add<T>();
    }
}
