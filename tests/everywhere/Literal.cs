using Mono.Cecil;
using Mono.Cecil.Cil;

namespace Quarnby.Tests;

/// <summary>A string that is written out in the code.</summary>
internal sealed record Literal(MethodDefinition Method, Instruction Instruction)
{
    public string Text => (string)Instruction.Operand;

    /// <summary>It stands in a member that is marked [Unplaced].</summary>
    public bool IsExcused
    {
        get
        {
            var owner = Method.DeclaringType;
            IEnumerable<ICustomAttributeProvider> members =
            [
                Method,
                .. owner.Properties.Where(p => p.GetMethod == Method),
                .. owner.Fields.Where(f => Text.Equals(f.Constant) || f == StoredIn),
            ];
            return members.Any(static m => m.Has<UnplacedAttribute>());
        }
    }

    /// <summary>Of a field's first value, also within an array.</summary>
    private object? StoredIn =>
        Method.IsConstructor
            ? Method
                .Body.Instructions.FirstOrDefault(i => i.Offset > Instruction.Offset && i.OpCode.Code is Code.Stfld or Code.Stsfld)
                ?.Operand
            : null;

    public override string ToString() => $"\"{Text}\" at {CompiledGame.PlaceOf(Method, Instruction)}";
}
