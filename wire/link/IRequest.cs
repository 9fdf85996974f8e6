namespace Quarnby.Wire;

/// <summary>A message that gets exactly one answer: a <typeparamref name="TAnswer"/> or a <see cref="Refusal"/>.</summary>
public interface IRequest<TAnswer> : IMessage
    where TAnswer : IMessage;
