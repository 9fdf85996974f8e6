namespace Quarnby.Server;

/// <summary>
/// Which handler takes which message; any other closes the link. A handler refuses by throwing a <see cref="RefusedException"/>.
/// The connection's next message waits until it has ended.
/// </summary>
internal sealed class Routes
{
    private readonly Dictionary<ushort, Route> _routes = [];

    /// <param name="rate">Shared by all routes that name the same; <see cref="Limits.Requests"/> by default.</param>
    public void Answer<TRequest, TAnswer>(Func<Connection, TRequest, Task<TAnswer>> handle, Rate? rate = null)
        where TRequest : IRequest<TAnswer>
        where TAnswer : IMessage => Add<TRequest>(rate, async (from, request) => await handle(from, (TRequest)request));

    /// <summary>For a request whose answer is <see cref="Done"/>.</summary>
    public void Do<TRequest>(Func<Connection, TRequest, Task> handle, Rate? rate = null)
        where TRequest : IRequest<Done> => Hear(handle, rate);

    /// <summary>For a message that wants no answer. Refused, it is dropped.</summary>
    public void Hear<TMessage>(Func<Connection, TMessage, Task> handle, Rate? rate = null)
        where TMessage : IMessage =>
        Add<TMessage>(
            rate,
            async (from, message) =>
            {
                await handle(from, (TMessage)message);
                return Done.Answer;
            }
        );

    internal Route Find(ushort code) =>
        _routes.GetValueOrDefault(code) ?? throw new WireException(Farewell.Malformed, $"The server takes no message {code}.");

    private void Add<TMessage>(Rate? rate, Func<Connection, IMessage, ValueTask<IMessage>> handle)
        where TMessage : IMessage => _routes.Add(Messages.CodeOf<TMessage>(), new(rate ?? Limits.Requests, handle));

    internal sealed record Route(Rate Rate, Func<Connection, IMessage, ValueTask<IMessage>> Handle);
}
