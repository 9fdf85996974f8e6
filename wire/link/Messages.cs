/*
 * Turns messages into MessagePack bodies and back through tables that are built once by
 * reflection. Writing finds its kind by the message's runtime type, reading by the number from the
 * envelope's header. What was read must then pass the kind's own checks, and an unknown number or
 * a rejected body ends as a WireException with Malformed. The static fields are filled from top to
 * bottom, so ByType must stay above ByCode.
 */
using System.Buffers;
using System.Collections.Frozen;
using System.Reflection;

namespace Quarnby.Wire;

/// <summary>Knows every message of this assembly by its number, and turns it into bytes and back.</summary>
public static class Messages
{
    /// <summary>Rises whenever a message changes its meaning. Only equals talk to each other.</summary>
    public const int Version = 1;

    /// <summary>
    /// Bodies come from the other side of the link, so hashing resists forced collisions and
    /// objects may nest only 16 deep.
    /// </summary>
    private static readonly MessagePackSerializerOptions Options = MessagePackSerializerOptions.Standard.WithSecurity(
        MessagePackSecurity.UntrustedData.WithMaximumObjectGraphDepth(16)
    );

    /// <summary>
    /// A marked type must also implement IMessage, or Kind&lt;&gt; can't be made for it.
    /// </summary>
    private static readonly FrozenDictionary<Type, Kind> ByType = typeof(Messages)
        .Assembly.GetTypes()
        .Where(type => type.IsDefined(typeof(MessageAttribute)))
        .ToFrozenDictionary(type => type, type => (Kind)Activator.CreateInstance(typeof(Kind<>).MakeGenericType(type))!);

    private static readonly FrozenDictionary<ushort, Kind> ByCode = ByType.Values.ToFrozenDictionary(kind => kind.Code);

    public static ushort CodeOf<T>()
        where T : IMessage => ByType[typeof(T)].Code;

    internal static ushort CodeOf(IMessage message) => ByType[message.GetType()].Code;

    internal static void Write(IBufferWriter<byte> into, IMessage message) => ByType[message.GetType()].Write(into, message);

    internal static IMessage Read(ushort code, ReadOnlyMemory<byte> body)
    {
        if (!ByCode.TryGetValue(code, out var kind))
            throw new WireException(Farewell.Malformed, $"There is no message {code}.");
        try
        {
            // A body that is just nil gives null, which is refused like a failed check.
            if (kind.Read(body) is { } message && kind.Accepts(message))
                return message;
        }
        catch (MessagePackSerializationException)
        {
            // Told below, like every other flaw.
        }
        throw new WireException(Farewell.Malformed, $"A {kind.Name} is malformed.");
    }

    /// <summary>
    /// The compiler's nullability annotations decide: a string is required, a string? isn't. Value
    /// types are skipped.
    /// </summary>
    private static PropertyInfo[] RequiredFieldsOf(Type type)
    {
        var nullability = new NullabilityInfoContext();
        return
        [
            .. from field in type.GetProperties()
            where field.IsDefined(typeof(KeyAttribute)) && !field.PropertyType.IsValueType
            where nullability.Create(field).ReadState == NullabilityState.NotNull
            select field,
        ];
    }

    private abstract class Kind(Type type)
    {
        private readonly PropertyInfo[] _requiredFields = RequiredFieldsOf(type);

        public ushort Code { get; } = type.GetCustomAttribute<MessageAttribute>()!.Code;
        public string Name => type.Name;

        public abstract void Write(IBufferWriter<byte> into, IMessage message);
        public abstract IMessage? Read(ReadOnlyMemory<byte> body);

        public bool Accepts(IMessage message)
        {
            // Must come before IsWellFormed, which relies on it: a Hello sent without its second
            // field has a null Secret, and reading Secret.Length would throw.
            foreach (var field in _requiredFields)
                if (field.GetValue(message) is null)
                    return false;
            return message.IsWellFormed();
        }
    }

    /// <summary>Told only by a Type, the serializer would compile code for each kind, at its first message in the middle of the game.</summary>
    private sealed class Kind<T>() : Kind(typeof(T))
        where T : IMessage
    {
        public override void Write(IBufferWriter<byte> into, IMessage message) =>
            MessagePackSerializer.Serialize(into, (T)message, Options);

        public override IMessage? Read(ReadOnlyMemory<byte> body) => MessagePackSerializer.Deserialize<T>(body, Options);
    }
}
