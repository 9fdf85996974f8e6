using Mono.Cecil;
using Mono.Cecil.Cil;

namespace Quarnby.Tests;

/// <summary>Engine, instanced renderer, game and content as they were compiled, read once a process: it also shows what no test happens to run.</summary>
internal static class CompiledGame
{
    private static readonly ModuleDefinition[] Modules = Read(
        typeof(Node),
        typeof(KelvaneRegisterer),
        typeof(Loc),
        typeof(Content.Balance)
    );
    private static readonly Dictionary<MemberReference, IMemberDefinition?> Resolved = [];
    private static readonly string[] Prefixes = ["Quarnby", "Kelvane"];

    public static IReadOnlyList<TypeDefinition> Types { get; } = [.. Modules.SelectMany(static m => m.GetTypes())];
    public static IEnumerable<MethodDefinition> Methods => Types.SelectMany(static t => t.Methods);

    /// <summary>Also of what it shares with the game.</summary>
    public static IEnumerable<MethodDefinition> MethodsOfServer =>
        Read(typeof(Server.Operator), typeof(Wire.Messages)).SelectMany(static m => m.GetTypes()).SelectMany(static t => t.Methods);

    /// <summary>Of the engine or the instanced renderer, which offer more than this game uses.</summary>
    public static bool IsLibrary(TypeDefinition type) => type.Module == Modules[0] || type.Module == Modules[1];

    /// <summary>Null for what belongs to a library.</summary>
    public static TypeDefinition? Own(TypeReference? type) =>
        type is null or { IsGenericParameter: true } or { IsArray: true } ? null : (TypeDefinition?)Resolve(type, type);

    public static MethodDefinition? Own(MethodReference method) => (MethodDefinition?)Resolve(method, method.DeclaringType);

    public static FieldDefinition? Own(FieldReference field) => (FieldDefinition?)Resolve(field, field.DeclaringType);

    /// <summary>The class and those that it is derived from.</summary>
    public static IEnumerable<TypeDefinition> Lineage(TypeDefinition? type)
    {
        for (; type is not null; type = Own(type.BaseType))
            yield return type;
    }

    public static bool Has<T>(this ICustomAttributeProvider member)
        where T : Attribute =>
        member.HasCustomAttributes && member.CustomAttributes.Any(static a => a.AttributeType.Name == typeof(T).Name);

    /// <summary>File and line.</summary>
    public static string PlaceOf(MethodDefinition method, Instruction instruction)
    {
        var point = method.DebugInformation.SequencePoints.LastOrDefault(p => !p.IsHidden && p.Offset <= instruction.Offset);
        return point is null ? method.FullName : $"{point.Document.Url}:{point.StartLine}";
    }

    private static IMemberDefinition? Resolve(MemberReference member, TypeReference owner)
    {
        if (member is IMemberDefinition itself)
            return itself;
        if (!Resolved.TryGetValue(member, out var found))
            Resolved[member] = found =
                owner is { IsArray: false, Scope.Name: var scope } && Prefixes.Any(scope.StartsWith) ? member.Resolve() : null;
        return found;
    }

    private static ModuleDefinition[] Read(params Type[] oneOfEach)
    {
        var resolver = new Resolver();
        return [.. oneOfEach.Select(type => resolver.Read(type.Assembly.Location))];
    }

    private sealed class Resolver : DefaultAssemblyResolver
    {
        public ModuleDefinition Read(string path)
        {
            var assembly = AssemblyDefinition.ReadAssembly(
                path,
                new()
                {
                    AssemblyResolver = this,
                    ReadSymbols = true,
                    InMemory = true,
                }
            );
            RegisterAssembly(assembly);
            return assembly.MainModule;
        }
    }
}
