using Quarnby.Wire;

namespace Quarnby.Staging;

/// <summary>What a game's stage needs of its meeting, in types that all games share.</summary>
/// <param name="IsElsewhere">The game is to take the server for another computer's.</param>
/// <param name="Step">Runs one frame of every game, of so many seconds.</param>
internal sealed record Venue(ServerAddress Address, bool IsElsewhere, Func<DateTime> Now, Action<TimeSpan> Pass, Action<double> Step)
{
    /// <summary>Shows this process's game the way, as the app does; or, for null, takes it back.</summary>
    public static void Announce(Venue? venue)
    {
        ServerLink.OwnServer = venue is { IsElsewhere: false } ? () => Task.FromResult<ServerAddress?>(venue.Address) : null;
        ServerLink.Override = venue is { IsElsewhere: true } ? venue.Address.ToString() : null;
    }
}
