/*
 * Checks how the main camera picks, blends and follows a view, without drawing anything. The tests
 * of following call Follow for a player, a main camera and one virtual camera; they then move the
 * player or put box colliders around it, run frames and read where the main node ended up. The
 * player looks along +Z unless turned, so a camera behind it has a negative Z. A frame lasts 0.02
 * s here, so 50 of them make a second.
 */
namespace Quarnby.Tests;

/// <summary>What needs no graphics: which camera is live, and what a view holds.</summary>
public class ViewTests
{
    /// <summary>
    /// Without shoulder and arm the camera stands 5 straight behind the player, so distances can be
    /// reckoned along one line. Each use builds a new one, so tests share no settings.
    /// </summary>
    private static FollowBody StraightBehind =>
        new()
        {
            Shoulder = default,
            Arm = 0,
            Distance = 5,
        };

    [Fact]
    public void Among_equal_virtual_cameras_the_last_raised_is_live()
    {
        using var run = new Run();
        var first = run.Scene.Add("first").Add<VirtualCamera>();
        var second = run.Scene.Add("second").Add<VirtualCamera>();
        Assert.Same(second, VirtualCamera.Shown);
        first.Priority = 10;
        Assert.Same(first, VirtualCamera.Shown);
        second.Priority = 11;
        Assert.Same(second, VirtualCamera.Shown);
        second.Node.IsActive = false;
        Assert.Same(first, VirtualCamera.Shown);
    }

    [Fact]
    public void The_picture_glides_to_the_next_camera_or_cuts()
    {
        using var run = new Run();
        var main = run.Scene.Add("main");
        main.Add<Camera>();
        var brain = main.Add<CameraBrain>(b => b.DefaultBlend = new(BlendStyle.EaseInOut, 1));
        run.Scene.Add("near").Add<VirtualCamera>();
        Run.Frames(1);
        var far = run.Scene.Add("far").Add<VirtualCamera>();
        far.Node.Position = new(10, 0, 0);
        // 25 frames are half of the one-second blend, where easing in and out is halfway too: 5 of
        // 10. The next 30 carry it past the end.
        Run.Frames(25);
        Assert.Equal(5, main.Position.X, 0.5f);
        Run.Frames(30);
        Assert.Equal(10, main.Position.X, 0.001f);
        brain.DefaultBlend = CameraBlend.Cut;
        // Lowering far hands the picture back to near, and with a cut one frame has to be enough.
        far.Priority = 0;
        Run.Frames(1);
        Assert.Equal(0, main.Position.X, 0.001f);
    }

    [Fact]
    public void The_horizon_stays_level_on_the_way_from_a_view_from_above()
    {
        using var run = new Run();
        var main = run.Scene.Add("main");
        main.Add<CameraBrain>(static b => b.DefaultBlend = new(BlendStyle.EaseInOut, 1));
        run.Scene.Add("above").Add<VirtualCamera>().Node.Rotation = Maths.FromAngles(new(90, 0, 0));
        Run.Frames(1);
        run.Scene.Add("behind").Add<VirtualCamera>().Node.Rotation = Maths.FromAngles(new(10, 115, 0));
        // 55 frames outlast the one-second blend. Looking straight down leaves the heading open,
        // so a plain turn between the two rotations could roll the picture on the way; the height
        // of the right axis shows that in any frame.
        for (var i = 0; i < 55; i++)
        {
            Run.Frames(1);
            Assert.Equal(0, main.Right.Y, 0.001f);
        }
        Assert.Equal(10, main.Angles.X, 0.01f);
    }

    [Fact]
    public void A_follow_camera_stays_behind_its_target_and_draws_in_before_a_wall()
    {
        using var run = new Run();
        var main = Follow(run, StraightBehind);
        Run.Frames(3);
        Assert.Equal(-5, main.Position.Z, 0.01f);

        // The wall fills Z from -3.5 to -2.5, between player and camera. After one frame the
        // camera is still on its way; after seven it must stand before the near face at -2.5.
        run.Scene.Add("wall").Add<BoxCollider>(b => b.Size = new(10, 10, 1)).Node.Position = new(0, 0, -3);
        Run.Frames(1);
        Assert.InRange(main.Position.Z, -4.7f, -4);
        Run.Frames(6);
        Assert.InRange(main.Position.Z, -2.5f, -2);
    }

    [Theory]
    [InlineData(4)]
    [InlineData(12)]
    [InlineData(45)]
    public void Who_turns_in_a_corner_never_sees_what_is_behind_its_walls(float step)
    {
        using var run = new Run();
        var main = Follow(run, StraightBehind);
        run.Scene.Add("wall").Add<BoxCollider>(static b => b.Size = new(1, 10, 20)).Node.Position = new(-1.5f, 0, 0);
        run.Scene.Add("other wall").Add<BoxCollider>(static b => b.Size = new(20, 10, 1)).Node.Position = new(0, 0, -1.5f);
        var player = Scenes.FindAll<VirtualCamera>()[0].Follow!;
        // The near faces lie at X = -1 and Z = -1. At 225° the player looks into the corner and
        // the camera has room; two full turns then sweep it past the corner by 4, 12 or 45° a
        // frame.
        for (var turn = 225f; turn < 945; turn += step)
        {
            player.Rotation = Maths.Yaw(turn);
            Run.Frames(1);
            Assert.True(MathF.Min(main.Position.X, main.Position.Z) > -1, $"turned to {turn}°: {main.Position}");
        }
    }

    [Fact]
    public void Who_turns_past_the_end_of_a_wall_sees_no_jump()
    {
        using var run = new Run();
        var main = Follow(run, StraightBehind);
        run.Scene.Add("wall").Add<BoxCollider>(static b => b.Size = new(0.4f, 10, 3)).Node.Position = new(-0.8f, 0, 2);
        var player = Scenes.FindAll<VirtualCamera>()[0].Follow!;
        Run.Frames(3);
        for (var turn = 720f; turn > 0; turn -= 8)
        {
            var before = main.Position;
            player.Rotation = Maths.Yaw(turn);
            Run.Frames(1);
            // At a distance of 5, a turn of 8° alone moves the camera by 2 × 5 × sin 4° ≈ 0.7, so
            // the limit leaves about 0.1 for drawing in or out.
            Assert.True(Vector3.Distance(before, main.Position) < 0.8f, $"turned to {turn}°: from {before} to {main.Position}");
        }
    }

    [Fact]
    public void Who_walks_past_a_wall_sees_no_jump_aside()
    {
        using var run = new Run();
        var main = Follow(run, StraightBehind);
        run.Scene.Add("wall").Add<BoxCollider>(static b => b.Size = new(0.4f, 10, 4)).Node.Position = new(-0.6f, 0, 0);
        var player = Scenes.FindAll<VirtualCamera>()[0].Follow!;
        // Turned by 10°, the player has the camera at X = -5 × sin 10° ≈ -0.87, beyond the wall
        // that spans X from -0.8 to -0.4. So the wall comes between the two on the way.
        player.SetPlace(new(0, 0, -8), Maths.Yaw(10));
        Run.Frames(3);
        for (; player.Position.Z < 8; player.Position += new Vector3(0, 0, 0.05f))
        {
            var before = main.Position;
            Run.Frames(1);
            Assert.True(MathF.Abs(main.Position.X - before.X) < 0.15f, $"walked to {player.Position}: from {before} to {main.Position}");
        }
    }

    [Fact]
    public void Who_is_put_elsewhere_is_seen_from_there_at_once()
    {
        using var run = new Run();
        var main = Follow(run, StraightBehind);
        Run.Frames(3);
        Scenes.FindAll<VirtualCamera>()[0].Follow!.Position = new(0, 4, 0);
        Run.Frames(1);
        Assert.Equal(4, main.Position.Y, 0.01f);
    }

    [Theory]
    [InlineData(1, 5)]
    [InlineData(3, 5)]
    [InlineData(4.9f, 4.6f)]
    public void A_post_pushes_it_only_from_where_it_would_stand_before_the_eye(float behind, float distance)
    {
        using var run = new Run();
        var main = Follow(run, StraightBehind);
        // Posts 1 and 3 behind must be ignored, though they stand in the line of sight. At 4.9 the
        // post spans 4.775 to 5.025, so a camera at 5 would be inside it and has to come forward.
        run.Scene.Add("lamp post").Add<BoxCollider>(static b => b.Size = new(0.25f, 3, 0.25f)).Node.Position = new(0, 0, -behind);
        Run.Frames(3);
        Assert.Equal(-distance, main.Position.Z, 0.1f);
    }

    [Theory]
    [InlineData(90)]
    [InlineData(100)]
    [InlineData(130)]
    [InlineData(160)]
    public void Over_the_shoulder_it_stays_on_the_players_side_of_a_wall(float bearing)
    {
        const float away = 0.5f;
        using var run = new Run();
        var main = Follow(run, new() { Shoulder = new(0.75f, 0, 0) });
        var towardWall = Vector3.Transform(Vector3.UnitZ, Maths.Yaw(bearing));
        var wall = run.Scene.Add("wall").Add<BoxCollider>(static b => b.Size = new(20, 20, 1)).Node;
        // The box is 1 thick, so its centre lies half a unit beyond the near face. At 90° that
        // face, 0.5 away, is closer than the shoulder at 0.75, so an unhindered camera would be in
        // the wall.
        wall.SetPlace(towardWall * (away + 0.5f), Maths.Yaw(bearing));
        Run.Frames(3);
        Assert.InRange(Vector3.Dot(main.Position, towardWall), -1, away);
    }

    [Fact]
    public void Beside_a_truck_it_looks_over_the_shoulder_that_has_room_behind_it_and_then_over_the_usual_one()
    {
        using var run = new Run();
        var main = Follow(run, new() { Shoulder = new(0.75f, 0, 0) });
        var tank = run.Scene.Add("tank").Add<BoxCollider>(static b => b.Size = new(2, 2, 2)).Node;
        // Spans X from 0.2 to 2.2, which blocks the view over the right shoulder at 0.75 but not
        // over the left one at -0.75.
        tank.Position = new(1.2f, 0, -2);
        Run.Frames(3);
        Assert.InRange(main.Position.X, -0.8f, -0.7f);
        Assert.Equal(-4, main.Position.Z, 0.01f);

        tank.Position = new(50, 0, 0);
        Run.Frames(100);
        Assert.InRange(main.Position.X, 0.7f, 0.8f);
    }

    [Theory]
    [InlineData(0, 4)]
    [InlineData(0.6f, 0.8f)]
    [InlineData(0.9f, 0.8f)]
    public void It_has_room_only_where_it_sees_the_target_over_a_shoulder(float aside, float room)
    {
        using var run = new Run();
        Follow(run, new() { Shoulder = new(0.75f, 0, 0) });
        // Boxes at 0.6 leave a gap of 0.2 between them, at 0.9 one of 0.8. Either way they cover
        // the shoulders at ±0.75, so the free middle must not count as room. Their near faces are
        // 1 behind the player, hence 0.8.
        if (aside > 0)
            foreach (var x in (float[])[-aside, aside])
                run.Scene.Add("truck").Add<BoxCollider>(static b => b.Size = new(1, 3, 2)).Node.Position = new(x, 0, -2);
        var camera = Scenes.FindAll<VirtualCamera>()[0];
        Assert.Equal(room, camera.RoomBehind(0), 0.1f);
        Assert.Equal(4, camera.RoomBehind(180), 0.01f);
    }

    [Fact]
    public void A_copied_renderer_changes_only_its_own_values()
    {
        using var run = new Run();
        var template = new Node("truck");
        template.Add<ModelRenderer>().OwnValues.Set("_VehicleDirt", 0.5f);
        template.Add<VirtualCamera>(c => c.Priority = 40);
        var (clean, dirty) = (template.Copy(), template.Copy());
        // Both copies start with the template's values but must not share them with each other.
        clean.Get<ModelRenderer>()!.OwnValues.Set("_VehicleDirt", 0);
        Assert.Equal(0.5f, dirty.Get<ModelRenderer>()!.OwnValues.Float("_VehicleDirt"));
        Assert.Equal(40, dirty.Get<VirtualCamera>()!.Priority);
    }

    /// <returns>The main camera, which looks at a player in the origin.</returns>
    private static Node Follow(Run run, FollowBody body)
    {
        var player = run.Scene.Add("player");
        var main = run.Scene.Add("main");
        main.Add<Camera>();
        main.Add<CameraBrain>();
        // This is the one virtual camera in the scene, so tests reach the player through the first
        // that FindAll gives.
        run.Scene.Add("follow").Add<VirtualCamera>(c => (c.Follow, c.Body) = (player, body));
        return main;
    }
}
