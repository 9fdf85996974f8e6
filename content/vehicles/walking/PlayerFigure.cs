namespace Quarnby.Content;

/// <summary>The player on foot, and the view that follows.</summary>
public static class PlayerFigure
{
    [JoinsGame]
    private static void AddTo(Scene scene)
    {
        var start = WorldMap.Plan.SpotOf("player_start");
        // Friends who begin together would stand in each other.
        var aside = ServerLink.IsOwnServer ? default : new Vector3(Chance.Range(-1.2f, 1.2f), 0, Chance.Range(-2f, 2f));
        var place = start.Position + Vector3.Transform(aside, start.Rotation);
        var player = scene.Add("Player");
        (player.Tag, player.Layer) = ("Player", Layers.Named("Player"));
        player.SetPlace(Land.On(place.X, place.Z), start.Rotation);
        var view = new Node("PlayerCameraRoot", player) { LocalPosition = new(0, 1.5f, 0) };
        AddBody(player);
        player.Add<Walker>();
        AddHands(player);
        player.Add<PlayerInput>();
        player.Add<CharacterInputs>();
        player.Add<ThirdPersonController>(c =>
        {
            (c.CameraTarget, c.CameraAngleOverride) = (view, 3);
            c.GroundLayers = Physics.AllLayers & ~(1 << player.Layer);
        });
        player.Add<StepSounds>();
        player.Add<EmoteController>();
        player.Add<CharacterSkinController>();
        player.Add<HeadOutOfView>();
        player.Add<PlayerConsumeAnimator>();
        player.Add<PlayerItemUseHandler>();
        AddCamera(scene, view);
        scene.Add("PlayerSpawnNormalizer").Add<PlayerSpawnNormalizer>();
    }

    private static void AddHands(Node player)
    {
        player.Add<CarryGrip>();
        player.Add<PlayerCarry>(c =>
        {
            // Until the skin brings its sockets.
            c.carrySocket = player;
            c.animator = player.Get<Animator>();
            c.carryCanisterBoolParameter = "IsCarryingCanister";
        });
        player.Add<PlayerInteraction>();
        player.Add<PlayerChopTool>(ToolModels.Equip);
    }

    private static void AddBody(Node player)
    {
        player.Add<Animator>(a =>
        {
            a.Controller = Resources.Load<AnimatorController>("Animators/People");
            a.GroundLayers = Physics.AllLayers & ~(1 << player.Layer);
        });
        player.Add<DriverIKController>(static d => d.drivingController = Resources.Load<AnimatorController>("Animators/Driver"));
    }

    private static void AddCamera(Scene scene, Node target)
    {
        scene
            .Add("PlayerFollowCamera")
            .Add<VirtualCamera>(v =>
            {
                (v.Priority, v.Follow, v.FieldOfView) = (100, target, 50);
                v.Body = new()
                {
                    Distance = 4.2f,
                    Shoulder = new(0.75f, 0, 0),
                    Arm = 0.25f,
                    Lift = 0.65f,
                    Damping = new(0.1f, 0.2f, 0.1f),
                    Obstacles = Physics.AllLayers & ~(1 << target.Parent!.Layer) & ~(1 << RemoteAvatarView.GhostVehicleBodyLayer),
                    Hollows = Layers.Mask(VehicleModel.HoldLayer),
                };
            });
    }
}
