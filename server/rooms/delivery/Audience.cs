namespace Quarnby.Server;

/// <summary>The connections that a grain talks to, on whichever servers they are.</summary>
/// <param name="lost">Told of each that can't be reached any more, after it was taken out.</param>
internal sealed class Audience(Action<Guid>? lost = null)
{
    private readonly Dictionary<IDoorway, Outbox> _outboxes = [];
    private readonly Dictionary<Guid, Outbox> _members = [];

    public int Count => _members.Count;

    public bool Contains(Guid ticket) => _members.ContainsKey(ticket);

    public void Add(Addressee addressee)
    {
        var (doorway, ticket) = addressee;
        if (!_outboxes.TryGetValue(doorway, out var outbox))
            _outboxes[doorway] = outbox = new(doorway, tickets => Lose(tickets ?? TicketsBehind(doorway)));
        _members[ticket] = outbox;
    }

    public void Remove(Guid ticket) => _members.Remove(ticket);

    /// <summary>Takes one out who doesn't know it yet.</summary>
    public void Dismiss(Guid ticket)
    {
        if (_members.Remove(ticket, out var outbox))
            outbox.Add(new(ticket, Envelope: null));
    }

    public void Send(Guid ticket, byte[] envelope) => _members.GetValueOrDefault(ticket)?.Add(new(ticket, envelope));

    public void SendToAll(IMessage message, Guid except = default) => SendToAll(Envelope.Seal(message), except);

    /// <summary>Sends nothing to everybody, which finds those who are gone even where nobody talks.</summary>
    public void CallRoll() => SendToAll([], except: default);

    public Task Drain(Guid ticket) => _members.GetValueOrDefault(ticket)?.Drain() ?? Task.CompletedTask;

    private void SendToAll(byte[] envelope, Guid except)
    {
        foreach (var (ticket, outbox) in _members)
            if (ticket != except)
                outbox.Add(new(ticket, envelope));
    }

    private Guid[] TicketsBehind(IDoorway doorway) =>
        [.. from member in _members where member.Value == _outboxes[doorway] select member.Key];

    private void Lose(Guid[] tickets)
    {
        foreach (var ticket in tickets.Where(_members.Remove).ToArray())
            lost?.Invoke(ticket);
    }
}
