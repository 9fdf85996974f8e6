namespace Quarnby.Server;

/// <summary>
/// What stands behind the gate: rooms, records, boards. One instance serves all connections of a server; it joins by
/// <c>services.AddService&lt;T&gt;()</c>. Calls for one connection never overlap.
/// </summary>
internal interface IService
{
    /// <summary>Says which messages it takes.</summary>
    void AddRoutes(Routes routes);

    /// <summary>Before the welcome. A <see cref="RefusedException"/> turns the connection away.</summary>
    Task Admit(Connection connection) => Task.CompletedTask;

    /// <summary>Ends when all that is under way to this connection lies in its queue. A pong waits for it.</summary>
    Task Drain(Connection connection) => Task.CompletedTask;

    /// <summary>The link has ended, for whatever reason.</summary>
    Task Release(Connection connection) => Task.CompletedTask;
}
