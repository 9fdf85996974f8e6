namespace Quarnby;

/// <summary>
/// Shows a duel from the side, for from behind the player hides the opponent. It turns with the player's own view, and stays until
/// the loser is up again or the player walks off.
/// </summary>
// After the walking view has turned, and before the picture is taken.
[CallOrder(500)]
public sealed class FistFightCamera : Component
{
    private const float Distance = 3.9f,
        SideDegrees = 58,
        DownDegrees = 10;
    private const float AboveHips = 0.3f;
    private const float WalkedOff = 0.2f,
        InTheWay = 3;

    private FistFighter _fighter = null!;
    private VirtualCamera _camera = null!;
    private Animator? _opponent;
    private Vector3 _spot;
    private int _side;

    private bool IsNeeded =>
        _fighter.Live is not null
        && (_fighter.IsLocked || (_opponent.Live is { IsEnabled: false } && Maths.FlatDistance(_fighter.Node.Position, _spot) < WalkedOff));

    protected override void LateFrame()
    {
        if (!IsNeeded || _fighter.Get<ThirdPersonController>() is not { } view)
        {
            Node.Destroy();
            return;
        }
        var own = HipsOf(_fighter.Get<Animator>()) ?? _fighter.Node.Position;
        var other = HipsOf(_opponent.Live) is { } hips && Vector3.Distance(own, hips) < Distance ? hips : own;
        var middle = ((own + other) / 2) + new Vector3(0, AboveHips, 0);
        _camera.Follow!.SetPlace(middle, Maths.FromAngles(view.CameraPitch + DownDegrees, view.CameraYaw - (_side * SideDegrees), 0));
    }

    public static void Show(FistFighter fighter, Animator? opponent)
    {
        Scenes.Find<FistFightCamera>()?.Node.Destroy();
        if (WalkingView.Find(fighter.Node) is not { Body: { } behind } walking)
            return;
        var root = fighter.Node.Scene!.Add("FistFightView");
        var camera = new Node("FistFightCamera", root).Add<VirtualCamera>(camera =>
        {
            (camera.Priority, camera.FieldOfView) = (walking.Priority + 1, walking.FieldOfView);
            camera.Follow = new("Middle", root);
            camera.Body = new()
            {
                Distance = Distance,
                Shoulder = default,
                Arm = 0,
                Damping = new(0.8f),
                Obstacles = behind.Obstacles,
            };
        });
        root.Add<FistFightCamera>(view =>
        {
            (view._fighter, view._opponent) = (fighter, opponent);
            (view._camera, view._spot) = (camera, fighter.Node.Position);
            view._side = ClearerSide(fighter);
        });
    }

    /// <summary>Friends gather around a duel, dogs sit down near their owners, and one right before the camera would hide it.</summary>
    private static int ClearerSide(FistFighter fighter)
    {
        List<Vector3> watchers =
        [
            .. Scenes.FindAll<PetFollower>().Select(static dog => dog.Node.Position),
            .. RemoteAvatarView.Active.Where(static view => view.IsWalkingVisible).Select(static view => view.Node.Position),
        ];
        var yaw = fighter.Get<ThirdPersonController>()?.CameraYaw ?? 0;
        return NearestWatcher(1) < InTheWay && NearestWatcher(-1) > NearestWatcher(1) ? -1 : 1;

        float NearestWatcher(int side)
        {
            var ahead = Vector3.Transform(Vector3.UnitZ, Maths.Yaw(yaw - (side * SideDegrees)));
            var seat = fighter.Node.Position - (ahead * Distance);
            return watchers.Select(watcher => Maths.FlatDistance(watcher, seat)).DefaultIfEmpty(float.MaxValue).Min();
        }
    }

    private static Vector3? HipsOf(Animator? figure) => figure?.Bone("Hips")?.Position;
}
