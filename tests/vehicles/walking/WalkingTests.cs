using Quarnby.Content;

namespace Quarnby.Tests;

public sealed class WalkingTests : IDisposable
{
    private readonly Run _run = new(withGame: true);
    private readonly Node _player;
    private readonly CharacterInputs _inputs;
    private readonly ThirdPersonController _controller;

    public WalkingTests()
    {
        var scene = _run.Scene;
        scene.Add("floor").Add<BoxCollider>(b => (b.Centre, b.Size) = (new(0, -0.5f, 0), new(200, 1, 200)));
        _player = scene.Add("Player");
        _player.Layer = Layers.Named("Player");
        var view = new Node("view", _player) { LocalPosition = new(0, 1.5f, 0) };
        _player.Add<Walker>();
        _inputs = _player.Add<CharacterInputs>();
        _controller = _player.Add<ThirdPersonController>(c => (c.CameraTarget, c.GroundLayers) = (view, ~(1 << _player.Layer)));
        Run.Frames(30);
    }

    public void Dispose() => _run.Dispose();

    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 5.335f)]
    public void Walks_where_the_stick_points_and_stops(bool sprint, float speed)
    {
        (_inputs.move, _inputs.sprint) = (new(1, 0), sprint);
        Run.Frames(50);
        var from = _player.Position;
        Run.Frames(50);
        Assert.Equal(speed, _player.Position.X - from.X, 0.02f);
        Assert.Equal(0, _player.Position.Z - from.Z, 0.02f);
        Assert.Equal(90, _player.Angles.Y, 0.5f);
        Assert.Equal(0, _player.Position.Y, 0.03f);
        _inputs.move = default;
        Run.Frames(50);
        from = _player.Position;
        Run.Frames(5);
        Assert.Equal(from, _player.Position);
    }

    [Fact]
    public void Who_sits_down_at_a_run_stays_seated_and_gets_up_standing_still()
    {
        var bench = _run.Scene.Add("bench");
        bench.Position = new(3, 0.4f, 0);
        bench.Add<BoxCollider>(static box => box.Size = new(1, 0.8f, 1));
        (_inputs.move, _inputs.sprint) = (new(1, 0), true);
        Run.Frames(20);
        Seating.SitDown(_player, bench);
        _inputs.move = new(1, 0);
        Run.Frames(50);
        Assert.Equal(bench.Position, _player.Position);

        _inputs.move = default;
        Seating.StandUp(_player, new(3, 0, 2), 90);
        Run.Frames(20);
        Assert.Equal(0, Vector3.Distance(new(3, 0, 2), _player.Position), 0.03f);
    }

    [Fact]
    public void Locked_on_an_opponent_the_body_keeps_its_heading()
    {
        _controller.LockOnActive = true;
        _controller.LockOnYaw = 30;
        _inputs.move = new(0, 1);
        Run.Frames(50);
        Assert.Equal(30, Maths.HeadingOf(_player.Position), 0.5f);
        Assert.Equal(0, _player.Angles.Y, 0.01f);
    }

    [Fact]
    public void Jumps_as_high_as_told_and_not_again_in_the_air()
    {
        var highest = 0f;
        _inputs.jump = true;
        for (var i = 0; i < 100; i++)
        {
            Run.Frames(1);
            highest = MathF.Max(highest, _player.Position.Y);
            if (_player.Position.Y > 0.5f)
                Assert.False(_inputs.jump);
            if (i == 20)
                _inputs.jump = true;
        }
        Assert.Equal(1.2f, highest, 0.12f);
        Assert.True(_controller.Grounded);
        Assert.Equal(0, _player.Position.Y, 0.03f);
    }

    [Fact]
    public void The_view_turns_with_the_drag_within_its_limits_and_rests_a_moment()
    {
        _inputs.LookDeltaInput(new(200, 0));
        Run.Frames(1);
        Assert.Equal(35, _controller.CameraYaw, 0.01f);
        _controller.SetCameraOrientation(0, 100);
        Assert.Equal(70, _controller.CameraPitch);
        _controller.SetCameraOrientation(0, -400);
        Assert.Equal(-30, _controller.CameraPitch);

        // Walking across the view swings it, but not right after a look and not after a teleport.
        _inputs.move = new(1, 0);
        _inputs.LookDeltaInput(new(1, 0));
        Run.Frames(28);
        Assert.Equal(0.35f, _controller.CameraYaw, 0.01f);
        Run.Frames(30);
        Assert.True(_controller.CameraYaw > 3);
        var yaw = _controller.CameraYaw;
        _inputs.move = new(0, 1e-4f);
        _player.Position += new Vector3(50, 0, 0);
        Run.Frames(1);
        Assert.Equal(yaw, _controller.CameraYaw, 0.5f);
    }

    [Fact]
    public void Keys_and_mouse_walk_through_the_real_world()
    {
        using var stage = Staging.Stage.NewGame(scene: "Game");
        var player = Scenes.FindTagged("Player")!;
        var start = player.Position;
        stage.WalkTo(start.X - 12, start.Z + 6);
        Assert.Equal(Land.Heights.HeightAt(player.Position.X, player.Position.Z), player.Position.Y, 0.1f);
        Assert.True(Input.IsCursorLocked);
        Input.FeedKey(Key.LeftAlt, down: true);
        stage.RunFrames(1);
        Assert.False(Input.IsCursorLocked);
        Input.FeedKey(Key.LeftAlt, down: false);
        stage.RunFrames(1);
        Assert.True(Input.IsCursorLocked);
        stage.Press(Key.Space);
        stage.Run(0.2);
        Assert.True(player.Position.Y > Land.Heights.HeightAt(player.Position.X, player.Position.Z) + 0.5f);
    }

    [Fact]
    public void After_a_load_the_player_stands_upright_before_the_own_camera()
    {
        using var stage = Staging.Stage.NewGame(scene: "Game");
        var player = Scenes.FindTagged("Player")!;
        var brain = Scenes.Find<CameraBrain>()!;
        var usual = brain.DefaultBlend;
        var other = player.Scene!.Add("Other").Add<VirtualCamera>(c => c.Priority = 500);
        player.SetParent(player.Scene.Add("DRIVERplace"));
        player.Angles = new(20, 130, 10);
        SaveManager.Instance!.ApplyLoadedData();
        SaveManager.Instance.ApplyLoadedData();
        stage.RunFrames(3);
        Assert.Null(player.Parent);
        Assert.Equal(130, player.Angles.Y, 1f);
        Assert.True(player.Up.Y > 0.999f);
        Assert.Equal("PlayerFollowCamera", brain.Shown?.Node.Name);
        Assert.Equal(0, other.Priority);
        Assert.Equal(130, Scenes.FindTagged("MainCamera")!.Angles.Y, 1f);
        stage.RunFrames(3);
        Assert.Equal(usual, brain.DefaultBlend);
    }
}
