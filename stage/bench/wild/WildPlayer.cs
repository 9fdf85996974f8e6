using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>Plays round after round, each of which begins somewhere else.</summary>
internal abstract class WildPlayer(Stage stage, int seed)
{
    private readonly HashSet<string> _toldInRound = [];
    private int _round;

    protected Stage Stage { get; } = stage;
    protected Random Dice { get; } = new(seed);

    public void Play(int rounds)
    {
        for (_round = 1; _round <= rounds; _round++)
        {
            _toldInRound.Clear();
            Console.WriteLine($"#{_round} {Begin()}");
            PlayRound();
        }
    }

    /// <summary>Answers where, for whoever reads the whole game.</summary>
    protected abstract string Begin();

    protected abstract void PlayRound();

    /// <summary>Plays one frame, and looks what has come of it.</summary>
    protected virtual void Watch() => Stage.RunFrames(1);

    protected void Hold(double seconds, params Key[] keys)
    {
        foreach (var key in keys)
            Input.FeedKey(key, down: true);
        for (var end = Time.Now + seconds; Time.Now < end; )
            Watch();
        foreach (var key in keys)
            Input.FeedKey(key, down: false);
    }

    /// <summary>Once a round.</summary>
    protected void Tell(string what, string details)
    {
        if (_toldInRound.Add(what))
            Console.WriteLine($"!! {_round} {what}: {details}");
    }
}
