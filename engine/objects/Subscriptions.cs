namespace Quarnby.Engine;

/// <summary>Events that were joined together and are left together.</summary>
public sealed class Subscriptions
{
    private Action? _leave;

    /// <summary>Joins an event of one who may be absent.</summary>
    public void Listen<T>(T? source, Action<T> join, Action<T> leave)
        where T : class
    {
        if (source is not null)
            Listen(() => join(source), () => leave(source));
    }

    /// <summary>Joins a static event.</summary>
    public void Listen(Action join, Action leave)
    {
        join();
        _leave += leave;
    }

    /// <summary>A group that is left with this one, or earlier by itself.</summary>
    internal Subscriptions NewGroup()
    {
        var group = new Subscriptions();
        _leave += group.LeaveAll;
        return group;
    }

    public void LeaveAll()
    {
        var leave = _leave;
        _leave = null;
        leave.Raise();
    }
}
