using Mono.Cecil;
using Mono.Cecil.Cil;

namespace Quarnby.Tests;

/// <summary>There is one way to hear what happens elsewhere: see <see cref="Signal"/>.</summary>
public class SignalsEverywhereTests
{
    [Fact]
    public void What_happens_is_told_by_signals() =>
        Findings.None(
            CompiledGame.Types.SelectMany(static type => type.Events).Select(static e => e.FullName),
            "write \"public Signal<int> OnChanged { get; } = new();\" instead of an event."
        );

    [Fact]
    public void Nobody_else_keeps_listeners() =>
        Findings.None(
            CompiledGame.Methods.Where(static m => !IsSignal(m.DeclaringType) && AddsToKeptCallback(m)).Select(static m => m.FullName),
            "make a signal of the Action that \"+=\" adds to; what its class alone adds can be a list."
        );

    [Fact]
    public void Only_its_owner_raises_a_signal() =>
        Findings.None(
            CompiledGame.Methods.Where(RaisesAnothers).Select(static m => m.FullName),
            "call a method of the signal's owner, and let him raise it."
        );

    [Fact]
    public void Components_join_by_listening() =>
        Findings.None(
            CompiledGame
                .Methods.Where(static m => Calls(m, "Join").Any())
                .Where(static m => IsPartOfComponent(m))
                .Where(static m => !LeavesByItself(m.DeclaringType))
                .Select(static m => m.FullName),
            "join with Listen(signal, Handle), which also leaves it, or leave it yourself."
        );

    /// <summary>"+=" on a field or property. Two callbacks that are passed on as one are no listeners.</summary>
    private static bool AddsToKeptCallback(MethodDefinition method) =>
        method.HasBody
        && method.Body.Instructions.Any(static i =>
            i.Operand is MethodReference { Name: nameof(Delegate.Combine), DeclaringType.Name: nameof(Delegate) }
            && i.Next is { OpCode.Code: Code.Castclass, Next: var kept }
            && (
                kept.OpCode.Code is Code.Stfld or Code.Stsfld
                || kept.Operand is MethodReference { Name: var setter } && setter.StartsWith("set_", StringComparison.Ordinal)
            )
        );

    private static bool RaisesAnothers(MethodDefinition method)
    {
        var raised = Calls(method, "Raise").Count() + Calls(method, "RaiseOnce").Count();
        if (raised == 0 || IsSignal(method.DeclaringType))
            return false;
        var own = Called(method).Count(called => IsSignal(called.ReturnType) && Owns(method.DeclaringType, called.DeclaringType));
        return raised > own + method.Parameters.Count(static p => IsSignal(p.ParameterType));
    }

    /// <summary>Also a lambda that knows it; those of static methods don't.</summary>
    private static bool IsPartOfComponent(MethodDefinition method) =>
        !method.IsStatic
        && (IsComponent(method.DeclaringType) || method.DeclaringType.Fields.Any(static f => f.Name.EndsWith("__this") && IsComponent(f)));

    private static bool LeavesByItself(TypeDefinition type) =>
        Owners(type).SelectMany(static t => t.Methods).Any(static m => Calls(m, "Leave").Any());

    private static bool Owns(TypeDefinition type, TypeReference signals) =>
        Owners(type).SelectMany(CompiledGame.Lineage).Any(t => t == CompiledGame.Own(signals));

    /// <summary>The class itself and those around it, for lambdas and routines have a class of their own.</summary>
    private static IEnumerable<TypeDefinition> Owners(TypeDefinition? type)
    {
        for (; type is not null; type = type.DeclaringType)
            yield return type;
    }

    private static bool IsComponent(FieldDefinition field) => CompiledGame.Own(field.FieldType) is { } type && IsComponent(type);

    private static bool IsComponent(TypeDefinition type) => CompiledGame.Lineage(type).Any(static t => t.Name == nameof(Component));

    private static bool IsSignal(TypeReference type) =>
        type.Namespace == typeof(Signal).Namespace && type.Name.Split('`')[0] is nameof(Signal) or "SignalFor";

    private static IEnumerable<MethodReference> Calls(MethodDefinition method, string name) =>
        Called(method).Where(called => called.Name == name && IsSignal(called.DeclaringType));

    private static IEnumerable<MethodReference> Called(MethodDefinition method) =>
        method.HasBody ? method.Body.Instructions.Select(static i => i.Operand).OfType<MethodReference>() : [];
}
