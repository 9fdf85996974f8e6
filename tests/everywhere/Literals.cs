using Mono.Cecil;
using Mono.Cecil.Cil;
using Mono.Cecil.Rocks;

namespace Quarnby.Tests;

/// <summary>
/// Follows the strings in the code through variables, fields, arrays, parameters and results, as long as they stay whole.
/// So a new method that hands a key on to <see cref="Loc"/> is covered without being named anywhere.
/// </summary>
internal static class Literals
{
    // A holder is a field, a variable, a parameter, a method (for its result) or the instruction that made an array.
    // A source is a holder or a literal.
    private static readonly Dictionary<object, List<object>> SourcesOfHolder = [];
    private static readonly List<(object[] One, object[] Other)> Comparisons = [];

    static Literals()
    {
        foreach (var method in CompiledGame.Methods.Where(static m => m.HasBody))
            new Reader(method).Read();
    }

    /// <summary>All that can arrive at the first string parameter of the methods with these names. A setter is "set_Name".</summary>
    public static List<Literal> PassedTo(Type type, params string[] methods) =>
        Behind(
            methods
                .SelectMany(name => MethodsOf(type, name))
                .Select(static m => m.Parameters.FirstOrDefault(p => HoldsText(p.ParameterType)))
                .OfType<object>()
        );

    /// <summary>All that can arrive at one parameter of a method.</summary>
    public static List<Literal> PassedAs(Type type, string method, string parameter) =>
        Behind(MethodsOf(type, method).SelectMany(static m => m.Parameters).Where(p => p.Name == parameter));

    /// <summary>All that a property's value is compared with, or searched for.</summary>
    public static List<Literal> ComparedWith(Type type, string property)
    {
        var getter = MethodsOf(type, $"get_{property}").Single();
        return Behind(
            Comparisons.SelectMany(c =>
                c.One.Contains(getter) ? c.Other
                : c.Other.Contains(getter) ? c.One
                : []
            ),
            except: getter
        );
    }

    /// <summary>Those that the code writes one right after the other, as a key and its text.</summary>
    public static IEnumerable<(Literal First, Literal Second)> InPairs() =>
        from method in CompiledGame.Methods
        where method.HasBody
        from one in method.Body.Instructions
        where one.OpCode.Code == Code.Ldstr && one.Next?.OpCode.Code == Code.Ldstr
        select (new Literal(method, one), new Literal(method, one.Next));

    private static MethodDefinition[] MethodsOf(Type type, string name) =>
        CompiledGame.Types.Single(t => t.FullName == type.FullName).Methods.Where(m => m.Name == name).ToArray() is { Length: > 0 } found
            ? found
            : throw new ArgumentException($"{type.Name} has no method {name} any more: name its successor in this check.");

    private static List<Literal> Behind(IEnumerable<object> holders, object? except = null)
    {
        var seen = holders.Where(h => h != except).ToHashSet();
        var open = new Stack<object>(seen);
        while (open.TryPop(out var holder))
            foreach (var source in SourcesOfHolder.GetValueOrDefault(holder) ?? [])
                if (source != except && seen.Add(source))
                    open.Push(source);
        return [.. seen.OfType<Literal>().Where(static l => l.Text.Length > 0)];
    }

    private static bool HoldsText(TypeReference type) => type.GetElementType().MetadataType == MetadataType.String;

    private static void Put(object? holder, object[] sources)
    {
        if (holder is null || sources.Length == 0)
            return;
        if (!SourcesOfHolder.TryGetValue(holder, out var known))
            SourcesOfHolder[holder] = known = [];
        known.AddRange(sources);
    }

    /// <summary>Goes through a method once, and keeps for each value on its stack where it may have come from.</summary>
    private sealed class Reader(MethodDefinition method)
    {
        private readonly Dictionary<Instruction, List<object[]>> _stackAtJumpsEnd = [];
        private List<object[]> _stack = [];

        public void Read()
        {
            foreach (var instruction in method.Body.Instructions)
            {
                if (_stackAtJumpsEnd.Remove(instruction, out var arriving))
                    _stack = Join(arriving, _stack);
                Follow(instruction);
                if (instruction.Operand is Instruction target)
                    JumpTo(target);
                else if (instruction.Operand is Instruction[] targets)
                    Array.ForEach(targets, JumpTo);
                if (instruction.OpCode.FlowControl is FlowControl.Branch or FlowControl.Return or FlowControl.Throw)
                    _stack.Clear();
            }
        }

        private void Follow(Instruction instruction)
        {
            var (code, operand) = (instruction.OpCode.Code, instruction.Operand);
            switch (code)
            {
                case Code.Ldstr:
                    _stack.Add([new Literal(method, instruction)]);
                    break;
                case Code.Dup:
                    var top = Pop();
                    _stack.AddRange(top, top);
                    break;
                case >= Code.Ldarg_0 and <= Code.Ldarg_3:
                    Push(method.Parameters.ElementAtOrDefault(code - Code.Ldarg_0 - (method.HasThis ? 1 : 0)));
                    break;
                case >= Code.Ldloc_0 and <= Code.Ldloc_3:
                    Push(method.Body.Variables[code - Code.Ldloc_0]);
                    break;
                case >= Code.Stloc_0 and <= Code.Stloc_3:
                    Put(HolderOf(method.Body.Variables[code - Code.Stloc_0]), Pop());
                    break;
                case Code.Ldarg or Code.Ldarg_S or Code.Ldloc or Code.Ldloc_S or Code.Ldsfld or Code.Ldfld:
                    Drop(code == Code.Ldfld ? 1 : 0);
                    Push(operand);
                    break;
                case Code.Starg or Code.Starg_S or Code.Stloc or Code.Stloc_S or Code.Stsfld or Code.Stfld:
                    Put(HolderOf(operand), Pop());
                    Drop(code == Code.Stfld ? 1 : 0);
                    break;
                case Code.Newarr:
                    Drop(1);
                    _stack.Add(HoldsText((TypeReference)operand) ? [instruction] : []);
                    break;
                case Code.Stelem_Ref:
                    var element = Pop();
                    Drop(1);
                    foreach (var array in Pop())
                        Put(array, element);
                    break;
                case Code.Ldelem_Ref:
                    // The array stands for its elements.
                    Drop(1);
                    break;
                case Code.Ret:
                    if (HoldsText(method.ReturnType))
                        Return(Pop());
                    break;
                case Code.Call or Code.Callvirt or Code.Newobj:
                    Call((MethodReference)operand, makes: code == Code.Newobj);
                    break;
                default:
                    Drop(CountOf(instruction.OpCode.StackBehaviourPop));
                    if (instruction.OpCode.StackBehaviourPush != StackBehaviour.Push0)
                        _stack.Add([]);
                    break;
            }
        }

        private void Call(MethodReference called, bool makes)
        {
            var own = CompiledGame.Own(called);
            var arguments = new object[called.Parameters.Count + (called.HasThis && !makes ? 1 : 0)][];
            for (var i = arguments.Length - 1; i >= 0; i--)
                arguments[i] = Pop();
            foreach (var parameter in own?.Parameters ?? [])
                Put(HolderOf(parameter), arguments[arguments.Length - called.Parameters.Count + parameter.Index]);
            if (
                own is null
                && called.Name is "op_Equality" or "op_Inequality" or "Equals" or "Contains" or "StartsWith"
                && arguments is [{ Length: > 0 } one, { Length: > 0 } other, ..]
            )
                Comparisons.Add((one, other));
            if (makes || called.ReturnType.GetElementType().MetadataType != MetadataType.Void || called.ReturnType.IsPointer)
                Push(makes ? null : own);
        }

        private void Return(object[] result)
        {
            Put(method, result);
            if (method is { IsVirtual: true, IsNewSlot: false, Name: not nameof(ToString) })
                Put(method.GetOriginalBaseMethod(), result);
        }

        private static object? HolderOf(object? operand) =>
            operand switch
            {
                VariableDefinition variable when HoldsText(variable.VariableType) => variable,
                ParameterDefinition parameter when HoldsText(parameter.ParameterType) => parameter,
                FieldReference field when HoldsText(field.FieldType) => CompiledGame.Own(field),
                MethodDefinition result when HoldsText(result.ReturnType) => result,
                _ => null,
            };

        private void Push(object? operand) => _stack.Add(HolderOf(operand) is { } holder ? [holder] : []);

        private object[] Pop()
        {
            // A handler begins with its exception, which nobody pushed.
            if (_stack is not [.., var top])
                return [];
            _stack.RemoveAt(_stack.Count - 1);
            return top;
        }

        private void Drop(int count)
        {
            for (var i = 0; i < count; i++)
                Pop();
        }

        private void JumpTo(Instruction target) =>
            _stackAtJumpsEnd[target] = Join(_stack, _stackAtJumpsEnd.GetValueOrDefault(target) ?? []);

        private static List<object[]> Join(List<object[]> one, List<object[]> other) =>
            one.Count == other.Count ? [.. one.Zip(other, static (a, b) => a.Union(b).ToArray())] : [.. one];

        private static int CountOf(StackBehaviour pops) =>
            pops switch
            {
                StackBehaviour.Pop0 or StackBehaviour.PopAll or StackBehaviour.Varpop => 0,
                StackBehaviour.Pop1 or StackBehaviour.Popi or StackBehaviour.Popref => 1,
                StackBehaviour.Popi_popi_popi or (>= StackBehaviour.Popref_popi_popi and <= StackBehaviour.Popref_popi_popref) => 3,
                _ => 2,
            };
    }
}
