using Quarnby.Wire;

namespace Quarnby.Staging;

/// <summary>
/// An online stage's server and everybody on it. Whichever game lets time pass, all run one frame each, in turn, and the server's
/// clock with them. Time never passes while a message is under way: what one frame sends, the others hear in their next.
/// </summary>
public sealed class Meeting : IDisposable
{
    /// <summary>The version with which the game connects to the rooms.</summary>
    public const string GameVersion = "1.4";

    private readonly List<Attendance> _games = [];
    private readonly List<IDisposable> _guests = [];
    private bool _isStirred;

    internal Meeting(bool isElsewhere)
    {
        Server.Stirred += () => _isStirred = true;
        Venue = new(Server.Address, isElsewhere, () => Server.Now, away => Server.Now += away, Step);
        _games.Add(Attendance.OfThisGame);
    }

    public StageServer Server { get; } = new();
    internal Venue Venue { get; }

    /// <summary>Another real game, begun like <see cref="Stage.NewGame"/>, with a data folder of its own. It never draws.</summary>
    public OtherPlayer AddPlayer(int? seed = null, string? scene = null)
    {
        var other = new OtherPlayer(_games);
        _guests.Add(other);
        other.Begin(Venue, seed ?? _guests.Count + 1, scene);
        return other;
    }

    /// <summary>It joins the room that this stage's game is in, if that is in one.</summary>
    public ScriptedPlayer AddScripted(string nickname, string version = GameVersion)
    {
        var scripted = new ScriptedPlayer(Server.Address, nickname, version);
        scripted.Stirred += () => _isStirred = true;
        _guests.Add(scripted);
        if (Rooms.CurrentRoom is { } room)
            scripted.Join(room.Name, mode: JoinMode.Join);
        return scripted;
    }

    /// <summary>A link that isn't in the rooms, whose requests the games hear of in their next frame.</summary>
    public BareLink AddLink(byte[]? secret = null)
    {
        var link = Server.Link(secret);
        link.Stirred += () => _isStirred = true;
        _guests.Add(link);
        return link;
    }

    /// <summary>Ends everybody, even if one of them has logged an error, and then fails with that.</summary>
    public void Dispose()
    {
        var failures = new List<Exception>();
        foreach (var part in _guests.Append(Server))
            try
            {
                part.Dispose();
            }
            catch (Exception failure)
            {
                failures.Add(failure);
            }
        if (failures.Count > 0)
            throw new AggregateException(failures);
    }

    private void Step(double seconds)
    {
        Settle();
        Server.Now += TimeSpan.FromSeconds(seconds);
        foreach (var game in _games)
        {
            game.RunFrame(seconds);
            Settle();
        }
    }

    /// <summary>A pong queues behind all else. After the senders', all is passed on; after everybody's, all has arrived.</summary>
    private void Settle()
    {
        Attendance? last = null;
        foreach (var game in _games)
            if (game.TakeHasStirred())
                (last = game).Settle();
        if (last is null && !_isStirred)
            return;
        _isStirred = false;
        foreach (var game in _games)
            if (!ReferenceEquals(game, last))
                game.Settle();
    }
}
