namespace Quarnby.Content;

/// <summary>A scene that <see cref="ApartmentInteriorLoader"/> leads into: the rooms of a plan, and all that every interior has.</summary>
internal abstract class InteriorScene : SceneRecipe
{
    private const float SpawnFromExit = 1.8f;

    protected abstract FloorPlan Plan { get; }

    /// <summary>What is heard all the time, and how loud.</summary>
    protected virtual (string Sound, float Volume) Ambience => ("amb_town", 0.5f);

    /// <summary>Metres from the floor down to the street in the windows, 11 at most.</summary>
    protected virtual float AboveStreet => 0.3f;

    [JoinsGame]
    private static void AddLoader(Scene scene) => scene.Add("ApartmentInteriorLoader").Add<ApartmentInteriorLoader>();

    public sealed override void Build(Scene scene)
    {
        var root = scene.Add(Name).Add<ApartmentInteriorRoot>();
        root.Node.Position = WorldMap.Plan.Interiors[Name];
        root.upperPart = Plan.PutOn(root.Node);
        root.Add<IndoorCamera>();
        AddExit(root);
        AddAmbience(root.Node);
        if (Plan.Placed(WallOpeningKind.Window).Any())
            ViewOutside.AddTo(root.Node, Plan, AboveStreet);
        Furnish(root);
    }

    /// <summary>The root's node is the plan's origin.</summary>
    protected abstract void Furnish(ApartmentInteriorRoot root);

    private void AddExit(ApartmentInteriorRoot root)
    {
        var (_, spot) = Plan.Placed(WallOpeningKind.Exit).Single();
        var door = new Node("Exit", root.Node);
        door.SetLocalPlace(spot.Position, spot.Rotation);
        door.AddBoxTrigger(new(0.2f));
        var spawn = new Node("Spawn", door) { LocalPosition = new(0, 0.02f, SpawnFromExit) };
        root.Bind(spawn, door.Add<ApartmentDoorExit>(), box: null, disable: null);
    }

    private void AddAmbience(Node root)
    {
        var zone = new Node("Ambience", root) { Layer = Layers.IgnoreRaycast };
        zone.Add<BoxCollider>(box =>
        {
            box.Fit(Plan.Space);
            box.IsTrigger = true;
        });
        zone.Add<AmbienceZone>(ambience => (ambience.clipName, ambience.volume) = Ambience);
    }
}
