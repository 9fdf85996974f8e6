using static Quarnby.Tests.BilliardScenes;

namespace Quarnby.Tests;

/// <summary>The balls against the textbook.</summary>
public class BilliardBallsTests
{
    private const float R = 0.028575f;

    [Fact]
    public void A_ball_struck_in_the_centre_rolls_at_five_sevenths_of_its_speed()
    {
        var sim = TableWith((0, -0.9f, 0));
        sim.Strike(new() { power = 0.7f / 6.7f });
        StepUntil(sim, () => sim.GetBall(0).motion == BallMotion.Rolling);
        Assert.Equal(5 / 7f, sim.GetBall(0).vel.X, 0.001f);
        Assert.Equal(0.125f, sim.GetBall(0).pos.X + 0.9f, 0.005f);
    }

    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.3f)]
    [InlineData(0.45f)]
    [InlineData(1)]
    public void The_ball_leaves_along_the_aiming_line_at_every_power(float power)
    {
        var sim = TableWith((0, -0.5f, 0), (1, 0, R));
        Assert.True(sim.SweepCircle(new(-0.5f, 0), Vector2.UnitX, 3, 0, out var hit));
        sim.Strike(new() { power = power });
        StepUntil(sim, () => sim.GetBall(1).IsMoving);
        Assert.Equal(30, Degrees(-hit.normal), 0.01f);
        Assert.Equal(30, Degrees(sim.GetBall(1).vel), 0.1f);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(5)]
    public void The_aiming_line_into_a_pocket_ends_there(int pocket)
    {
        var sim = TableWith((0, 0.1f, 0.05f));
        var way = sim.GetPocketCenter(pocket) - new Vector2(0.1f, 0.05f);
        Assert.Equal(way.Length() - sim.GetPocketRadius(pocket), sim.DistanceToPocket(new(0.1f, 0.05f), Vector2.Normalize(way)), 0.001f);
        Assert.Equal(float.PositiveInfinity, sim.DistanceToPocket(new(0.1f, 0.05f), Vector2.Normalize(new(1, 0.2f))));
    }

    [Fact]
    public void A_rolling_half_ball_hit_turns_the_cue_ball_by_about_thirty_three_degrees()
    {
        var sim = TableWith((0, -0.8f, 0), (1, -0.5f, R));
        sim.Strike(new() { power = 0.1f, spinY = 0.8f });
        StepUntil(sim, () => sim.GetBall(1).IsMoving);
        StepUntil(sim, () => sim.GetBall(0).motion == BallMotion.Rolling);
        Assert.InRange(-Degrees(sim.GetBall(0).vel), 32, 34);
    }

    [Fact]
    public void After_a_stun_shot_the_balls_part_at_nearly_a_right_angle()
    {
        var sim = TableWith((0, -0.06f, 0), (1, 0, R));
        sim.Strike(new() { power = 0.5f });
        StepUntil(sim, () => sim.GetBall(1).IsMoving);
        Assert.InRange(Degrees(sim.GetBall(1).vel) - Degrees(sim.GetBall(0).vel), 87, 90);
    }

    [Theory]
    [InlineData(-0.7f, 1)]
    [InlineData(-1, -1)]
    public void Far_below_the_centre_the_cue_ball_jumps_over_what_is_in_its_way(float spinY, int firstContact)
    {
        var sim = TableWith((0, -0.5f, 0), (1, -0.25f, 0));
        sim.Strike(new() { power = 0.45f, spinY = spinY });
        StepUntil(sim, () => sim.GetBall(0).pos.X > 0 || sim.GetBall(1).IsMoving);
        Assert.Equal(firstContact, sim.Summary.firstContact);
    }

    [Fact]
    public void A_copy_plays_a_break_exactly_as_the_table_does_at_any_frame_rate_and_without_garbage()
    {
        var (table, copy) = (new BilliardSim(new(), 64), new BilliardSim(new()));
        var shot = new ShotInput
        {
            angle = 0.003f,
            power = 1,
            spinX = 0.3f,
        };
        table.RackEightBall(7);
        copy.CopyFrom(table);
        table.Strike(shot);
        for (var frame = 0; table.IsMoving; frame++)
            table.Advance(frame % 7 == 0 ? 1 : 0.011f);

        var before = GC.GetAllocatedBytesForCurrentThread();
        copy.Strike(shot);
        copy.SimulateToRest(10_000);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        Assert.All(Enumerable.Range(0, 16), i => Assert.Equal(table.GetBall(i), copy.GetBall(i)));
        Assert.True(table.Summary.ObjectBallsToRail >= Rules8Ball.BreakRailBalls);
    }

    [Theory]
    [InlineData(0u)]
    [InlineData(5u)]
    [InlineData(123456u)]
    public void A_rack_has_the_eight_in_its_middle_and_one_of_each_group_in_its_corners(uint seed)
    {
        var sim = new BilliardSim(new());
        sim.RackEightBall(seed);
        Assert.Equal((0.595f, 0), (MathF.Round(sim.GetBall(8).pos.X, 3), sim.GetBall(8).pos.Y));
        Assert.Equal((0.69436f, 0.1151f), (MathF.Round(sim.GetBall(1).pos.X, 5), MathF.Round(MathF.Abs(sim.GetBall(1).pos.Y), 4)));
        Assert.Equal(sim.GetBall(1).pos * new Vector2(1, -1), sim.GetBall(9).pos);
        Assert.All(Enumerable.Range(0, 16), i => Assert.True(sim.IsValidPlacement(i, sim.GetBall(i).pos, false)));
    }

    [Theory]
    [InlineData(0.3f, 0.3f, true)]
    [InlineData(0.05f, 0, false)]
    [InlineData(0.97f, 0, false)]
    [InlineData(0.961f, 0.466f, false)]
    [InlineData(float.NaN, 0, false)]
    public void A_ball_in_hand_goes_on_the_cloth_but_not_into_a_ball_or_a_pocket(float x, float y, bool fits) =>
        Assert.Equal(fits, TableWith((1, 0, 0)).TryPlaceBall(0, new(x, y), false));

    private static void StepUntil(BilliardSim sim, Func<bool> condition)
    {
        while (sim.IsMoving && !condition())
            sim.Step();
    }
}
