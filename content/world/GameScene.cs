namespace Quarnby.Content;

/// <summary>The scene that is played: the land of the plan, and on it what every folder of content brings.</summary>
public sealed class GameScene : SceneRecipe
{
    public override string Name => "Game";

    public override void Prepare(IProgress<float> progress)
    {
        _ = RoadNetwork.Lanes;
        if (GraphicsSettings.CanDraw)
            Parallel.Invoke(
                new ParallelOptions { TaskScheduler = TaskScheduler.Current },
                () => ModelRecipe.PrepareAll(typeof(GameScene).Assembly, progress),
                Scenery.Prepare,
                WorldProps.Prepare
            );
        else
            WorldProps.Prepare();
        progress.Report(1);
    }

    public override void Build(Scene scene)
    {
        LoadingScene.AddLocalization(scene);
        AddLand(scene);
        AddCamera(scene);
        var places = scene.Add("Places");
        foreach (var place in WorldMap.Plan.Places)
            BuildPlace(places, place);
        LinkedNodes.DrawAllBelow(places);
        foreach (var part in GameParts.Everywhere)
            part(scene);
    }

    private static void AddLand(Scene scene)
    {
        var land = scene.Add("Land");
        land.Add<TerrainCollider>(static t => (t.Grid, t.Kinds) = (Land.Heights, Land.KindsForTyres));
        AddEnds(land);
        Scenery.AddTo(scene, land);
        WorldProps.Field.AddTo(scene);
    }

    /// <summary>Nobody drives off the edge of the world.</summary>
    private static void AddEnds(Node land)
    {
        const float height = 600,
            thickness = 10;
        var (corner, edge) = (WorldMap.Plan.Corner, WorldMap.Plan.Edge);
        var middle = new Vector3(corner.X + (edge / 2), 0, corner.Y + (edge / 2));
        for (var side = 0; side < 4; side++)
        {
            var end = new Node("End", land) { Layer = Layers.IgnoreRaycast };
            end.SetPlace(middle + Vector3.Transform(new(0, 0, edge / 2), Maths.Yaw(90 * side)), Maths.Yaw(90 * side));
            end.Add<BoxCollider>(box => box.Size = new(edge, height, thickness));
        }
    }

    /// <summary>Until someone is there to follow, the picture is the one that new players first see.</summary>
    private static void AddCamera(Scene scene)
    {
        var first = WorldMap.Plan.SpotOf("intro_camera");
        var camera = scene.Add("MainCamera");
        camera.Tag = "MainCamera";
        camera.SetPlace(first.Position, first.Rotation);
        camera.Add<Camera>();
        camera.Add<PropsCullingDistance>();
        camera.Add<SoundListener>();
        camera.Add<CameraBrain>();
        var view = scene.Add("FirstView");
        view.SetPlace(Land.On(first.Position.X, first.Position.Z) + new Vector3(0, 2.2f, 0), first.Rotation);
        view.Add<VirtualCamera>(static v => v.Priority = 0);
    }

    private static void BuildPlace(Node places, Place place)
    {
        if (GameParts.BuilderOf(place) is not { } build)
            return;
        var site = new Node(place.Id, places);
        site.SetPlace(place.Position, place.Rotation);
        build(site, place);
    }
}
