namespace Quarnby.Content;

/// <summary>The rig that every player begins with, beside the Oil Road.</summary>
internal static class FirstRig
{
    /// <summary>Key of its record in the save.</summary>
    private const string RigId = "rig_first";

    private const float FencePiece = 3;

    private static readonly Prop Derrick = new(DerrickModel.Model, Prop.Upright(7.8f, 3.8f, 7.8f), Prop.Upright(4, 23, 4))
    {
        Layer = "Buildings",
    };

    [BuildsPlace("rig_first")]
    public static void Build(Node site, Place place)
    {
        var rig = Resources.Load<Node>(RigTemplate.Name)!.Copy(site);
        rig.Name = "Rig_First";
        rig.SetLocalPlace(new(1, 0, -7), Maths.Yaw(6));
        rig.Get<OilRigIdentity>()!.SetRigId(RigId);

        RigTemplate.Solid(RigTemplate.Part(site, "Hut", SiteModels.Hut, new(-11, 0, 4), 96), new(0, 1.5f, 0), new(6.3f, 3, 2.6f));
        RigTemplate.Solid(
            RigTemplate.Part(site, "Pipes", SiteModels.PipeStack, new(-10, 0, -12), 12),
            new(0, 0.55f, 0),
            new(6.2f, 1.1f, 2.3f)
        );
        RigTemplate.Solid(
            RigTemplate.Part(site, "Hydrant", SiteModels.Hydrant, new(-11, 0, 0.3f)),
            new(0, 0.45f, 0),
            new(0.4f, 0.9f, 0.4f)
        );
        AddFence(site, place);
    }

    /// <summary>Behind and to the left: trucks come from the front, and the view from the right is the first that players see.</summary>
    private static void AddFence(Node site, Place place)
    {
        var (side, rear, front) = ((place.Width / 2) - 1, 1 - (place.Depth / 2), 3);
        var pieces = new List<Placement>();
        Run(new(-side, 0, rear), 0, 2 * side);
        Run(new(-side, 0, front), 90, front - rear);
        PropGroup.Show(new Node("Fence", site), pieces.Select(static piece => (Prop.Plain(SiteModels.Fence), piece)));

        void Run(Vector3 from, float yaw, float length)
        {
            var along = Vector3.Transform(Vector3.UnitX, Maths.Yaw(yaw));
            for (var at = 0f; at < length - 1; at += FencePiece)
                pieces.Add(new(site.ToWorld(from + (along * at)), site.Angles.Y + yaw));
            var wall = new Node("FenceSolid", site);
            wall.SetLocalPlace(from + (along * length / 2), Maths.Yaw(yaw));
            RigTemplate.Solid(wall, new(0, 0.55f, 0), new(length, 1.1f, 0.12f));
        }
    }

    /// <summary>The one that found the oil; it serves as a landmark now.</summary>
    [DressesPlace("rig_first")]
    private static void AddDerrick(Plot plot)
    {
        var spot = Array.Find(WorldMap.Plan.Landmarks, static l => l.Id == "old_derrick")!.Position;
        plot.AddOnLand(Derrick, spot.X, spot.Y, plot.Place.Heading);
    }
}
