using Quarnby.Staging;

namespace Quarnby.Tests;

internal static class BilliardScenes
{
    public static BilliardMatch MatchAt(int table) => Scenes.FindAll<BilliardMatch>().Single(match => match.Table.TableIndex == table);

    /// <summary>Only these balls are on it.</summary>
    public static BallState[] Lying(params (int Ball, float X, float Y)[] balls)
    {
        var states = new BallState[BilliardSim.BallCount];
        foreach (var (ball, x, y) in balls)
            states[ball] = BallState.AtRest(new(x, y));
        return states;
    }

    public static BilliardSim TableWith(params (int Ball, float X, float Y)[] balls)
    {
        var sim = new BilliardSim(new(), eventCapacity: 64);
        sim.SetBalls(Lying(balls));
        return sim;
    }

    public static float Degrees(Vector2 direction) => ShotInput.AngleOf(direction) * Maths.ToDegrees;

    public static Vector2 PixelOf(this BilliardTable table, Vector2 point) => Camera.Main!.ToScreen(table.TableToWorld(point)).AsVector2();

    /// <summary>At the trucker's stake screen, once the camera has arrived.</summary>
    public static BilliardMatch SitDown(this Stage stage)
    {
        var match = MatchAt(0);
        BilliardPanelUI.ShowVsNpc(match.Table, match.Get<BilliardTableInteractable>()!.npcOpponent!);
        stage.Run(2.2);
        return match;
    }

    /// <summary>From the street through the door to the trucker's table.</summary>
    public static void WalkIntoPoolHall(this Stage stage)
    {
        var walker = PlayerInteraction.Local!.Body!;
        walker.IsEnabled = false;
        walker.Node.Position = new(614.5f, 8.6f, 316);
        walker.IsEnabled = true;
        stage.Run(0.5);
        stage.WalkTo(614.5f, 310);
        stage.WalkTo(612.6f, 308);
        stage.Run(0.3);
    }
}
