/*
 * Invokes a delegate in another loaded copy of the game's assemblies. Run finds the same method
 * there by its metadata token and gives it a target whose captured fields Copy and Carry have
 * translated. Answer is the way back: shared types pass unchanged, enums become the caller's own,
 * and other game types are refused. Copies are remembered for the life of the instance, so a
 * closure that several lambdas share stays one object, also over several runs.
 */
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Quarnby.Staging;

/// <summary>Runs a lambda in another <see cref="GameContext"/>: the same method of that copy, on a copy of its closure.</summary>
internal sealed class Twins(GameContext context)
{
    /// <summary>
    /// DeclaredOnly matters to the search by token: an inherited method from another module can
    /// have the same token, and Single would then throw.
    /// </summary>
    private const BindingFlags Declared =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    private const BindingFlags Fields = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance;

    private readonly Dictionary<object, object> _closures = new(ReferenceEqualityComparer.Instance);

    /// <summary>
    /// The arguments go in untranslated. DoNotWrapExceptions lets a failure in the lambda arrive as
    /// it was thrown, not inside a TargetInvocationException.
    /// </summary>
    public object? Run(Delegate call, object?[] arguments) =>
        TwinOf(call.Method).Invoke(TargetOf(call), BindingFlags.DoNotWrapExceptions, null, arguments, null);

    /// <summary>What the twin has answered, as the type that the caller knows.</summary>
    public static object? Answer(object? value, Type expected)
    {
        if (value is null || !IsCopied(value.GetType()))
            return value;
        expected = Nullable.GetUnderlyingType(expected) ?? expected;
        return expected.IsEnum
            ? Enum.ToObject(expected, value)
            : throw new StageException($"A {value.GetType().Name} can't leave its game. Ask for its numbers and texts.");
    }

    /// <summary>
    /// A shared generic counts as copied if an argument is: a List of a game's enum differs between
    /// contexts.
    /// </summary>
    private static bool IsCopied(Type type) =>
        type.HasElementType
            ? IsCopied(type.GetElementType()!)
            : GameContext.IsCopied(type.Assembly) || type.GenericTypeArguments.Any(IsCopied);

    private object? TargetOf(Delegate call) => call.Target is { } target && IsCopied(target.GetType()) ? Copy(target) : call.Target;

    /// <summary>
    /// Delegates come before the check for shared types, since an Action is shared while its method
    /// may belong to the game.
    /// </summary>
    private object? Carry(object? value) =>
        value switch
        {
            null => null,
            Delegate call => Delegate.CreateDelegate(TwinOf(call.GetType()), TargetOf(call), TwinOf(call.Method)),
            _ when !IsCopied(value.GetType()) => value,
            Enum => Enum.ToObject(TwinOf(value.GetType()), value),
            _ when value.GetType().IsDefined(typeof(CompilerGeneratedAttribute)) => Copy(value),
            // Lambdas share their closure, so it holds much that this one never touches.
            _ => null,
        };

    private object Copy(object closure)
    {
        if (_closures.TryGetValue(closure, out var twin))
            return twin;
        var twinType = TwinOf(closure.GetType());
        // Registered before its fields are filled, so that closures which refer to each other end
        // here and not in endless recursion.
        _closures[closure] = twin = RuntimeHelpers.GetUninitializedObject(twinType);
        foreach (var field in closure.GetType().GetFields(Fields))
        {
            var value = field.GetValue(closure);
            // A captured "this" is copied whatever its class, where Carry would turn an ordinary
            // game object into null.
            var isCapturedThis = field.Name.EndsWith("__this", StringComparison.Ordinal) && value is not null;
            twinType.GetField(field.Name, Fields)!.SetValue(twin, isCapturedThis ? Copy(value!) : Carry(value));
        }
        return twin;
    }

    private Type TwinOf(Type type) =>
        !IsCopied(type) ? type
        : type.IsArray ? TwinOf(type.GetElementType()!).MakeArrayType()
        : type.IsConstructedGenericType
            ? TwinOf(type.GetGenericTypeDefinition()).MakeGenericType([.. type.GenericTypeArguments.Select(TwinOf)])
        : context.LoadFromAssemblyName(type.Assembly.GetName()).ManifestModule.ResolveType(type.MetadataToken);

    private MethodInfo TwinOf(MethodInfo method)
    {
        if (!IsCopied(method.DeclaringType!))
            return method;
        var twin = TwinOf(method.DeclaringType!).GetMethods(Declared).Single(one => one.MetadataToken == method.MetadataToken);
        return method.IsGenericMethod ? twin.MakeGenericMethod([.. method.GetGenericArguments().Select(TwinOf)]) : twin;
    }
}
