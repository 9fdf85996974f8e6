using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>A new game, played without a gift along the spine of the missions to the last league.</summary>
internal static class CareerBench
{
    /// <param name="worksOn">While money is short he works, instead of leaving the rigs to earn it.</param>
    public static void Play(bool worksOn)
    {
        using var stage = Stage.NewGame(online: true);
        var diary = new CareerDiary(hour => CareerSaves.KeepAt(hour, stage));
        var player = new CareerPlayer(stage, diary, worksOn);
        try
        {
            player.Play();
            Console.WriteLine("The spine is played to its end, and the last league is reached.");
        }
        catch (StageException obstacle)
        {
            Console.WriteLine($"The career STOPS at {player.Goal}: {obstacle.Message}");
            Environment.ExitCode = 1;
        }
        diary.PrintTotals();
    }
}
