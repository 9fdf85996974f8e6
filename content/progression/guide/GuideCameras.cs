/*
 * Makes the virtual cameras for the intro and for the guide's steps under one root. Lens creates a
 * camera, and Shot also places and aims it. The director gets six of them as named slots; the
 * intro's camera isn't among these and is found in the scene by its name.
 */
namespace Quarnby.Content;

/// <summary>The shots of the intro and of the guide. Heights are above the ground.</summary>
internal static class GuideCameras
{
    public const string Intro = "IntroView";

    [JoinsGame]
    private static void AddTo(Scene scene)
    {
        var root = scene.Add("GuideCameras");
        Shot(root, Intro, from: new(1392, 6, 312.5f), at: new(1340, 1.5f, 330), lens: 45);
        var focus = Lens(root, "Focus", 50);
        focus.Body = new FollowBody
        {
            Shoulder = Vector3.Zero,
            Arm = 7,
            Distance = 14,
        };
        VirtualCamera[] cameras =
        [
            Lens(root, "CarIntro", 40),
            Shot(root, "FuelStationWide", from: new(1188, 5, 349), at: new(1162, 3.2f, 374), lens: 34),
            Shot(root, "RigCloseUp", from: new(1003, 3, 358), at: new(984, 3.1f, 342.5f), lens: 37),
            Shot(root, "RefineryWide", from: new(785, 9, 470), at: new(735, 6, 500), lens: 50),
            Shot(root, "DealershipIntro", from: new(742, 5, 458), at: new(716, 4.5f, 426), lens: 44),
            focus,
        ];
        // A slot is named after its camera's node, so changing an id above renames the slot too.
        root.Add<FtueStepCamDirector>(director =>
            director.stepCams = [.. cameras.Select(static c => new FtueStepCamDirector.CamSlot(c.Node.Name, c))]
        );
    }

    private static VirtualCamera Lens(Node root, string id, float lens) =>
        new Node(id, root).Add<VirtualCamera>(camera => (camera.Priority, camera.FieldOfView) = (-1, lens));

    private static VirtualCamera Shot(Node root, string id, Vector3 from, Vector3 at, float lens)
    {
        var camera = Lens(root, id, lens);
        camera.Node.Position = AboveGround(from);
        // Aimed after it is placed, as the direction depends on where it stands.
        camera.Node.LookAt(AboveGround(at));
        return camera;
    }

    /// <summary>
    /// Over ground at height 12, a point with Y 6 ends up at 18.
    /// </summary>
    private static Vector3 AboveGround(Vector3 point) => Land.On(point.X, point.Z) + new Vector3(0, point.Y, 0);
}
