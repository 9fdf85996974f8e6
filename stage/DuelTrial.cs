using static Quarnby.FistFightManager;

namespace Quarnby.Staging;

/// <summary>Duels between two real games, each with a mishap, and the sum of their money before and after.</summary>
public sealed class DuelTrial(Stage stage, OtherPlayer challenged, int seed)
{
    /// <param name="Moved">What the challenger has more than before.</param>
    /// <param name="Gain">What the two have more than before; below 0 it was lost.</param>
    public readonly record struct Outcome(Mishap Mishap, int Moved, int Gain);

    private const int Purse = 20_000;
    private const int CountdownFrames = 170;

    private readonly Random _chance = new(seed);

    private static FistFightManager Fights => FistFightManager.Instance!;
    private static int Money => PlayerWallet.Instance!.Money;
    private static bool IsSettled => !Settlements.Instance!.HasOpen;

    /// <summary>Beside the place where everybody begins, with this much money on the disk.</summary>
    public static void StandReady(float aside, int money)
    {
        var start = Content.WorldMap.Plan.SpotOf("player_start").Position;
        LocalPlayerRig.PlayerTransform!.Position = Content.Land.On(start.X + aside, start.Z);
        PlayerWallet.Instance!.SetMoney(money);
        SaveManager.Instance!.QuickSave();
    }

    public Outcome Play(Mishap mishap)
    {
        Prepare();
        // Half of the mishaps strike while the two agree. Who gives up does so around then, so that endings cross.
        var struckAt = _chance.Next(2) == 0 ? _chance.Next(8) : CountdownFrames + _chance.Next(120);
        var (givesUpAt, theyGiveUpAt) = (ForfeitFrame(struckAt), ForfeitFrame(struckAt));
        var (strikesChallenger, frames) = (_chance.Next(2) == 0, _chance.Next(10, 400));
        if (!Fights.TryChallenge(challenged.ActorNumber, Fights.Config.stakes[_chance.Next(1, 5)], out var error))
            throw new StageException($"The challenge wasn't sent: {error}");
        var calmAt = struckAt + (mishap.IsDelay() ? frames : 0) + 10;
        for (var frame = 0; frame < calmAt || Fights.IsBusy || challenged.Ask(static () => Fights.IsBusy); frame++)
        {
            if (frame == struckAt)
                stage.Strike(mishap, strikesChallenger ? null : challenged, frames);
            var punches = _chance.Next(8) == 0;
            var theyPunch = _chance.Next(8) == 0;
            var theyGiveUp = frame >= theyGiveUpAt;
            Act(punches, frame >= givesUpAt);
            challenged.Do(() => Act(theyPunch, theyGiveUp));
            stage.RunFrames(1);
        }
        stage.Run(0.2);
        stage.RunUntil(() => IsSettled && challenged.Ask(static () => IsSettled));
        return new(mishap, Money - Purse, Money + challenged.Ask(static () => Money) - (2 * Purse));
    }

    private static void Act(bool punches, bool givesUp)
    {
        Fights.AcceptIncoming();
        if (givesUp)
            Fights.Forfeit();
        else if (punches)
            FistFighter.Local?.PressLight();
    }

    private int ForfeitFrame(int struckAt) => _chance.Next(3) == 0 ? struckAt + _chance.Next(-5, 30) : int.MaxValue;

    private void Prepare()
    {
        stage.AwaitRoomWith(challenged);
        stage.RunUntil(() =>
            FistFighter.Local is not { IsLocked: true } && challenged.Ask(static () => FistFighter.Local is not { IsLocked: true })
        );
        StandReady(0, Purse);
        challenged.Do(static () => StandReady(2, Purse));
        stage.Run(0.5);
        stage.RunUntil(() => Fights.CanChallenge(challenged.ActorNumber));
    }
}
