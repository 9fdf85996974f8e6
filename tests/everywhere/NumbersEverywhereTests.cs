using Mono.Cecil;

namespace Quarnby.Tests;

/// <summary>In German, "1.5" reads as fifteen, and "12/31/2026" is no day.</summary>
public class NumbersEverywhereTests
{
    private static readonly HashSet<string> WrittenByLanguage =
    [
        nameof(Half),
        nameof(Single),
        nameof(Double),
        nameof(Decimal),
        nameof(DateTime),
        nameof(DateTimeOffset),
        nameof(DateOnly),
        nameof(TimeOnly),
    ];

    [Fact]
    public void No_decimal_or_date_is_read_by_the_language_of_the_game_or_the_computer() =>
        Findings.None(
            from method in CompiledGame.Methods.Concat(CompiledGame.MethodsOfServer)
            where method.HasBody
            from instruction in method.Body.Instructions
            where instruction.Operand is MethodReference called && ReadsByLanguage(called)
            select CompiledGame.PlaceOf(method, instruction),
            "name the invariant culture."
        );

    private static bool ReadsByLanguage(MethodReference called) =>
        called.DeclaringType.Namespace == nameof(System)
        && !called.Parameters.Any(static p => p.ParameterType.Name == nameof(IFormatProvider))
        && (
            called.Name is "Parse" or "TryParse"
                ? WrittenByLanguage.Contains(called.DeclaringType.Name)
                : called.DeclaringType.Name == nameof(Convert)
                    && WrittenByLanguage.Contains(called.ReturnType.Name)
                    && called.Parameters[0].ParameterType.Name is nameof(String) or nameof(Object)
        );
}
