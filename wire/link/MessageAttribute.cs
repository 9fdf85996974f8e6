namespace Quarnby.Wire;

/// <summary>
/// Gives a message its number on the wire. Each service has a hundred: 1 the link, 100 rooms, 200 voice, 300 records,
/// 400 accounts, 500 boards, 600 the device store.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
internal sealed class MessageAttribute(ushort code) : Attribute
{
    public ushort Code { get; } = code;
}
