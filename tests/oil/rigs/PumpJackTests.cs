using Quarnby.Content;

namespace Quarnby.Tests;

public sealed class PumpJackTests
{
    [Fact]
    public void The_parts_stay_jointed_through_a_whole_turn()
    {
        using var run = new Run();
        var pump = PumpJackModel.MakeTemplate().Copy().Get<PumpJack>()!;
        var (lowest, highest) = (float.MaxValue, float.MinValue);
        for (var second = 0; second < 20; second++)
        {
            Run.Frames(25, 0.04);
            var pin = pump.Crank!.ToWorld(new(0, PumpJackModel.CrankRadius, 0));
            Assert.Equal(0, Vector3.Distance(pin, pump.Arms!.ToWorld(new(0, -PumpJackModel.ArmLength, 0))), 0.01f);
            Assert.Equal(0, Vector3.Distance(pump.Beam!.ToWorld(new(0, 0, -PumpJackModel.TailLength)), pump.Arms.Position), 0.01f);
            lowest = MathF.Min(lowest, pump.Rod!.Position.Y);
            highest = MathF.Max(highest, pump.Rod.Position.Y);
        }
        Assert.InRange(highest - lowest, 1.5f, 2.5f);
        Assert.True(lowest > 1.2f, "The carrier must stay above the wellhead.");

        pump.IsPumping = false;
        Run.Frames(100, 0.04);
        var angle = pump.CrankAngle;
        Run.Frames(10, 0.04);
        Assert.Equal(angle, pump.CrankAngle);
    }
}
