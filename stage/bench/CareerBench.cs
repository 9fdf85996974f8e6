using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>A new game, played without a gift along the spine of the missions to the last league.</summary>
internal static class CareerBench
{
    public static void Run()
    {
        using var stage = Stage.NewGame(online: true);
        var diary = new CareerDiary();
        var player = new CareerPlayer(stage, diary);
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
