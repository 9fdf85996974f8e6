using Mono.Cecil;
using Mono.Cecil.Cil;

namespace Quarnby.Tests;

/// <summary>A component counts as placed when code that the game can reach makes one. What only tests call is not reached.</summary>
public class ComponentsEverywhereTests
{
    private readonly HashSet<TypeDefinition> _made = [];
    private readonly HashSet<MethodDefinition> _reached = [];
    private readonly Stack<MethodDefinition> _open = [];

    [Fact]
    public void Every_component_stands_somewhere_or_says_why_not()
    {
        foreach (var method in CompiledGame.Methods.Where(IsCalledFromOutside))
            Reach(method);
        while (_open.TryPop(out var method))
            ReadCalls(method);

        var components = CompiledGame.Types.Where(static t => !CompiledGame.IsLibrary(t) && !t.IsAbstract && IsComponent(t)).ToList();
        Findings.None(
            components.Where(t => !_made.Contains(t) && !t.Has<UnplacedAttribute>()).Select(static t => $"{t.Name} stands nowhere"),
            "add the component in content/ ([JoinsGame], [JoinsScreen], [BuildsPlace], a template) or in code that the game calls; "
                + "else mark its class [Unplaced(\"why\")]."
        );
        Findings.None(
            components.Where(t => _made.Contains(t) && t.Has<UnplacedAttribute>()).Select(static t => $"{t.Name} is placed now"),
            "take the mark [Unplaced] off the class."
        );
    }

    private static bool IsComponent(TypeDefinition type) => CompiledGame.Lineage(type).Any(static t => t.Name == nameof(Component));

    /// <summary>What is found by one of our attributes or called through a base type, and all of the libraries.</summary>
    private static bool IsCalledFromOutside(MethodDefinition method) =>
        CompiledGame.IsLibrary(method.DeclaringType)
        || method is { IsConstructor: true, IsStatic: true }
        || (method.IsVirtual && !IsComponent(method.DeclaringType))
        || method.CustomAttributes.Any(static a => CompiledGame.Own(a.AttributeType) is { Name: not nameof(UnplacedAttribute) });

    private void Reach(MethodDefinition? method)
    {
        if (method is { HasBody: true } && _reached.Add(method))
            _open.Push(method);
    }

    private void ReadCalls(MethodDefinition method)
    {
        foreach (var instruction in method.Body.Instructions)
        {
            if (instruction.Operand is not MethodReference called || CompiledGame.Own(called) is not { } own)
                continue;
            Reach(own);
            if (instruction.OpCode.Code == Code.Newobj)
                Make(own.DeclaringType);
            // Add<T>() and all that forward to it ask for "new()".
            if (called is GenericInstanceMethod generic)
                MakeArguments(own, generic);
            if (called.DeclaringType is GenericInstanceType owner)
                MakeArguments(own.DeclaringType, owner);
        }
    }

    private void MakeArguments(IGenericParameterProvider declared, IGenericInstance used)
    {
        foreach (var parameter in declared.GenericParameters.Where(static p => p.HasDefaultConstructorConstraint))
            Make(CompiledGame.Own(used.GenericArguments[parameter.Position]));
    }

    private void Make(TypeDefinition? made)
    {
        foreach (var type in CompiledGame.Lineage(made).Where(_made.Add))
        foreach (var method in type.Methods.Where(static m => m.IsVirtual || m.IsConstructor))
            Reach(method);
    }
}
