namespace Quarnby.Content;

/// <summary>Lets a table be heard: each touch as loud as it was hard.</summary>
internal sealed class PoolTableSounds : Component
{
    /// <summary>A break has dozens.</summary>
    private const int MostClicksInFrame = 4;
    private const float FullWithin = 4,
        HeardWithin = 22;

    public BilliardTable table = null!;

    private long _frame;
    private int _clicks;

    protected override void Started()
    {
        Listen(table.OnSimEvent, Hear);
        Listen(table.OnShotStarted, HearStroke);
        Listen(Get<BilliardMatch>()?.OnTurnStarted, HearRack);
    }

    private void HearRack(int player)
    {
        if (Get<BilliardMatch>() is { State.IsBreak: true })
            GameSfx.Play3D("pool_rack", table.TableToWorld(table.Sim.FootSpot), 0.8f, FullWithin, HeardWithin);
    }

    private void HearStroke() =>
        Play("pool_cue", BilliardSim.CueBall, table.Sim.GetBall(BilliardSim.CueBall).vel.Length() / table.Sim.MaxShotSpeed);

    private void Hear(BilliardSim.Event touch)
    {
        if (_frame != Time.FrameNumber)
            (_frame, _clicks) = (Time.FrameNumber, 0);
        switch (touch.type)
        {
            case BilliardSim.EventType.BallBall when touch.speed > 0.02f && _clicks++ < MostClicksInFrame:
                Play("pool_ball", touch.a, touch.speed / 4);
                break;
            case BilliardSim.EventType.Cushion when touch.speed > 0.05f:
                Play("pool_cushion", touch.a, touch.speed / 4);
                break;
            case BilliardSim.EventType.Potted:
                Play("pool_pocket", touch.a, 0.5f + (touch.speed / 4));
                break;
            case BilliardSim.EventType.Landed:
                Play("pool_land", touch.a, touch.speed / 1.5f);
                break;
        }
    }

    private void Play(string sound, int ball, float hardness) =>
        GameSfx.Play3D(
            sound,
            table.TableToWorld(table.Sim.GetBall(ball).pos),
            MathF.Sqrt(Maths.Clamp01(hardness)),
            FullWithin,
            HeardWithin
        );
}
