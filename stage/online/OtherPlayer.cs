using Quarnby.Wire;

namespace Quarnby.Staging;

/// <summary>
/// A second real game in the same process, with statics of its own. A lambda given to <see cref="Do(Action)"/> or
/// <see cref="Ask{T}(Func{T})"/> runs in that game, with copies of what it has captured. Numbers, texts, vectors, enums and lists
/// of such cross over, in both directions; objects of the game don't, and are null there.
/// </summary>
public sealed class OtherPlayer : IDisposable
{
    // Set only in the copies of this class that the other games have.
    private static Stage? s_stage;

    private readonly GameContext _context = GameContext.Rent();
    private readonly List<Attendance> _games;
    private readonly Attendance _attendance;
    private bool _hasLeft;

    internal OtherPlayer(List<Attendance> games)
    {
        var (runFrame, takeHasStirred, settle) = Ask(static () =>
            (Attendance.OfThisGame.RunFrame, Attendance.OfThisGame.TakeHasStirred, Attendance.OfThisGame.Settle)
        );
        (_games, _attendance) = (games, new(runFrame, takeHasStirred, settle));
    }

    /// <summary>0 outside a room.</summary>
    public int ActorNumber => Ask(static () => Rooms.LocalPlayer?.ActorNumber ?? 0);

    public void Do(Action action) => Run(action);

    /// <summary>With that game's stage, for its input. Time that passes there passes for all.</summary>
    public void Do(Action<Stage> action) => Run(() => action(s_stage!));

    public T Ask<T>(Func<T> question) => (T)Twins.Answer(Run(question), typeof(T))!;

    public T Ask<T>(Func<Stage, T> question) => (T)Twins.Answer(Run(question, Run(static () => s_stage)), typeof(T))!;

    /// <summary>Quits, as a player would. The meeting's end does it too.</summary>
    public void Dispose()
    {
        if (_hasLeft)
            return;
        try
        {
            Do(static () => Interlocked.Exchange(ref s_stage, null)?.Dispose());
        }
        finally
        {
            _hasLeft = true;
            // The others hear of it in their next frame.
            _games.Remove(_attendance);
            _games.ForEach(game => game.Settle());
            _context.Return();
        }
    }

    internal void Begin(Venue venue, int seed, string? scene)
    {
        _games.Add(_attendance);
        Run(
            (ServerAddress address, bool isElsewhere, Func<DateTime> now, Action<TimeSpan> pass, Action<double> step) =>
            {
                s_stage = Stage.Attend(new(address, isElsewhere, now, pass, step), seed, scene);
            },
            venue.Address,
            venue.IsElsewhere,
            venue.Now,
            venue.Pass,
            venue.Step
        );
    }

    /// <summary>The arguments are handed over as they are.</summary>
    private object? Run(Delegate call, params object?[] arguments) =>
        _hasLeft ? throw new StageException("That player has left.") : new Twins(_context).Run(call, arguments);
}
