using System.Buffers;
using System.Collections.Frozen;
using System.Reflection;

namespace Quarnby.Wire;

/// <summary>Knows every message of this assembly by its number, and turns it into bytes and back.</summary>
public static class Messages
{
    /// <summary>Rises whenever a message changes its meaning. Only equals talk to each other.</summary>
    public const int Version = 1;

    private static readonly MessagePackSerializerOptions Options = MessagePackSerializerOptions.Standard.WithSecurity(
        MessagePackSecurity.UntrustedData.WithMaximumObjectGraphDepth(16)
    );

    private static readonly FrozenDictionary<Type, ushort> Codes = typeof(Messages)
        .Assembly.GetTypes()
        .Where(type => type.IsDefined(typeof(MessageAttribute)))
        .ToFrozenDictionary(type => type, type => type.GetCustomAttribute<MessageAttribute>()!.Code);

    private static readonly FrozenDictionary<ushort, Kind> Kinds = Codes
        .ToDictionary(known => known.Value, known => new Kind(known.Key, RequiredFieldsOf(known.Key)))
        .ToFrozenDictionary();

    public static ushort CodeOf<T>()
        where T : IMessage => Codes[typeof(T)];

    public static ushort CodeOf(IMessage message) => Codes[message.GetType()];

    internal static void Write(IBufferWriter<byte> into, IMessage message) =>
        MessagePackSerializer.Serialize(message.GetType(), into, message, Options);

    internal static IMessage Read(ushort code, ReadOnlyMemory<byte> body)
    {
        if (!Kinds.TryGetValue(code, out var kind))
            throw new WireException(Farewell.Malformed, $"There is no message {code}.");
        try
        {
            if (MessagePackSerializer.Deserialize(kind.Type, body, Options) is IMessage message && kind.Accepts(message))
                return message;
        }
        catch (MessagePackSerializationException)
        {
            // Told below, like every other flaw.
        }
        throw new WireException(Farewell.Malformed, $"A {kind.Type.Name} is malformed.");
    }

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

    private sealed record Kind(Type Type, PropertyInfo[] RequiredFields)
    {
        public bool Accepts(IMessage message)
        {
            foreach (var field in RequiredFields)
                if (field.GetValue(message) is null)
                    return false;
            return message.IsWellFormed();
        }
    }
}
