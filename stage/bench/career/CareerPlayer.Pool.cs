namespace Quarnby.Bench;

// A game for a stake at the pool hall, by mouse. He has a fair eye.
internal partial class CareerPlayer
{
    private const int PoolStake = 1000;

    private void PlayPool()
    {
        DriveTo("pool_hall");
        var match = Scenes.FindAll<BilliardMatch>().First(static one => one.Get<BilliardTableInteractable>()?.npcOpponent is not null);
        WalkTo(match.Node.Position + new Vector3(0, 0, -1.5f));
        Use(match.Get<BilliardTableInteractable>()!);
        stage.Run(2.2);
        Tap($"${PoolStake:N0}");
        Tap("Play");
        var (before, eye) = (Wallet.Money, new BilliardAiPlanner(match.Table.Geometry));
        for (var shot = 1u; match.IsRunning; shot++)
        {
            eye.Begin(match.Table.Sim, match.State, BilliardAiSkill.Medium, shot);
            while (!eye.Tick(100)) { }
            Shoot(match.Table, eye.Result);
            WaitFor(() => match.IsLocalTurn || !match.IsRunning, 200, "the balls and the opponent are done");
            stage.RunFrames(2);
        }
        diary.Count("money from pool", Wallet.Money - before - PoolStake);
        Tap("Leave");
        CloseWindows();
    }

    private void Shoot(BilliardTable table, ShotInput shot)
    {
        if (shot.hasCuePos)
            stage.Drag(PixelOf(table.Sim.GetBall(0).pos), PixelOf(shot.cuePos));
        var cue = table.Sim.GetBall(0).pos;
        stage.Click(PixelOf(cue + (shot.Direction * 0.1f)));
        stage.Drag(PixelOf(cue), PixelOf(cue - (shot.Direction * (0.5f * shot.power))), Key.MouseRight);

        Vector2 PixelOf(Vector2 point) => Camera.Main!.ToScreen(table.TableToWorld(point)).AsVector2();
    }
}
