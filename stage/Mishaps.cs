namespace Quarnby.Staging;

public static class Mishaps
{
    /// <summary>For those that last a while.</summary>
    public static bool IsDelay(this Mishap mishap) => mishap is Mishap.SendingLags or Mishap.HearingLags or Mishap.Stalls;

    /// <param name="victim">Null for the stage's own player.</param>
    public static void Strike(this Stage stage, Mishap mishap, OtherPlayer? victim, int frames)
    {
        if (mishap == Mishap.ServerRestarts)
        {
            stage.Meeting.Server.Stop();
            stage.Meeting.Server.Start();
            return;
        }
        Action<Stage> strike = mishap switch
        {
            Mishap.SendingLags => _ => ServerLink.Faults.Hold(frames, incoming: false),
            Mishap.HearingLags => _ => ServerLink.Faults.Hold(frames, outgoing: false),
            Mishap.Stalls => _ => ServerLink.Faults.Hold(frames),
            Mishap.IsCut => _ => ServerLink.Faults.Cut(frames / 4),
            Mishap.IsKilled => static game => game.Kill(),
            Mishap.Quits => static game => game.Restart(),
            Mishap.LosesPower => game =>
            {
                game.FailPowerAfter(frames % 4);
                game.RunFrames(1);
                game.Kill();
            },
            _ => static _ => { },
        };
        if (victim is null)
            strike(stage);
        else
            victim.Do(strike);
    }
}
