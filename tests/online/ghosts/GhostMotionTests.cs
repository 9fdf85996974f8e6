namespace Quarnby.Tests;

public sealed class GhostMotionTests : GhostPlay
{
    [Fact]
    public void A_ghost_starts_at_its_first_sample_and_runs_on_for_a_quarter_second_after_its_last()
    {
        var ghost = new Puppet(2).Send(Road, yaw: 350, speed: 8);
        Assert.Equal(Road, ghost.Node.Position);
        Stage.Run(0.1);
        ghost.Send(Road + new Vector3(0.8f, 1, 0), yaw: 10, speed: 8);
        Stage.Run(0.06);
        Assert.InRange(Maths.HeadingOf(ghost.Node.Forward), -9, 9);
        Stage.Run(2);

        Assert.Equal(Road.X + 0.8f + 2, ghost.Node.Position.X, 0.02f);
        Assert.Equal(Ground(ghost.Node.Position.X, Road.Z).Y, ghost.Node.Position.Y, 0.02f);
        Assert.Equal((6, "Run"), (MathF.Round(ghost.View.CharacterAnimator!.GetFloat("Pace")), ghost.View.CharacterAnimator.StateOf(0)));
    }

    [Fact]
    public void Numbers_that_are_none_and_values_of_other_types_harm_nothing()
    {
        var ghost = new Puppet(2).Drive("pickup", Road);
        ghost.Send(new(float.NaN)).Send(new(1e9f)).Send(default, yaw: float.PositiveInfinity).Send(default, speed: float.NaN);
        ghost.Publish(
            ("ct", new[] { 999, 1, -5, -3, 0, int.MaxValue, 7 }),
            ("vp", 400),
            ("lv", "x"),
            ("tl", "none"),
            ("pt", 3),
            ("ps", "x")
        );
        ghost.Publish(("sk", "../x"), ("ch", "nobody"), ("pk", new object[] { "jeep", float.NaN, 0f, 0f, 0f }));
        ghost.View.OnCarryState(3, 250);
        Stage.Run(0.5);

        Assert.True(Vector3.Distance(Road, ghost.Node.Position) < 0.1f);
        Assert.False(ghost.View.HasParkedVisible);
        Assert.Single(Shown(ghost.Node, "GhostSkin_worker"));
    }

    [Fact]
    public void A_far_ghost_sleeps_with_trailer_and_dog_and_comes_back_without_sliding()
    {
        var ghost = new Puppet(2)
            .Drive("truck_mack", Road + new Vector3(400, 0, 0))
            .Publish(("tl", "trailer_plane"), ("pt", "dog_steppe|Rex"));
        Stage.Run(0.5);
        Assert.Empty(ghost.Node.GetAllInChildren<ModelRenderer>());
        Assert.Null(Scenes.FindNamed("NetTrailer_2") ?? Scenes.FindNamed("NetPet_2"));

        ghost.Send(Road, teleport: true);
        Stage.Run(0.24);
        Assert.True(Vector3.Distance(Road, ghost.Node.Position) < 0.1f);
        Assert.NotNull(Scenes.FindNamed("NetTrailer_2"));
        Assert.NotNull(Scenes.FindNamed("NetPet_2"));

        ghost.Park("truck_mack", Road).Send(Road).Node.Destroy();
        Stage.RunFrames(2);
        Assert.Null(Scenes.FindNode(static node => node.Name.StartsWith("Net") || node.Name.StartsWith("GhostTemplate")));
        Assert.Empty(RemoteAvatarView.Active);
    }

    [Fact]
    public void A_trailer_stays_on_its_hitch_and_follows_the_angle_that_is_sent_or_else_trails()
    {
        var ghost = new Puppet(2).Drive("truck_mack", Road).Publish(("tl", "trailer_plane"));
        var trailer = Scenes.FindNamed("NetTrailer_2")!;
        ghost.View.OnTrailerArticulation(30, valid: true);
        Stage.RunFrames(1);
        Assert.Equal(30, Bend(), 0.3f);
        ghost.View.OnTrailerArticulation(40, valid: true);
        Stage.Run(0.1);
        Assert.Equal(36.3f, Bend(), 0.3f);

        ghost.View.OnTrailerArticulation(0, valid: false);
        for (var yaw = 0; yaw < 720; yaw += 10)
        {
            ghost.Send(Road + Vector3.Transform(new(-3, 0, 0), Maths.Yaw(yaw)) + new Vector3(3, 0, 0), yaw, 5);
            Stage.Run(0.1);
            Assert.InRange(Bend(), -75.5f, 75.5f);
            var pin = trailer.ToWorld(trailer.GetInChildren<GhostTrailerRig>()!.hitchLocalPos);
            Assert.True(Vector3.Distance(pin, ghost.Node.GetInChildren<GhostHitch>()!.Node.Position) < 0.01f);
        }
        Assert.True(Bend() < -60);
        Assert.Contains(ghost.Node.GetAllInChildren<GhostWheel>(), static wheel => wheel.isFront && wheel.Node.LocalRotation.Y != 0);

        float Bend() => Maths.DeltaAngle(Maths.HeadingOf(ghost.Node.Forward), Maths.HeadingOf(trailer.Forward));
    }

    [Fact]
    public void A_predicted_low_block_outlasts_the_samples_that_were_under_way()
    {
        var view = new Puppet(2).Send(Road).View;
        view.PredictBlockLow(true);
        Stage.Run(0.5);
        view.OnFightState(fighting: true, blocking: true, blockLow: false);
        Assert.True(view.IsBlockLow);
        Stage.Run(0.2);
        view.OnFightState(fighting: true, blocking: true, blockLow: false);
        Assert.False(view.IsBlockLow);
    }
}
