using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.Loader;

namespace Quarnby.Staging;

/// <summary>
/// A further copy of the engine and of all that stands on it, tests included. Wire, server and packages are shared. Compiling a
/// copy takes seconds, so each is kept for the next test.
/// </summary>
internal sealed class GameContext() : AssemblyLoadContext("Other player")
{
    private static readonly string?[] Roots = [typeof(GameLoop).Assembly.GetName().Name, typeof(GameContext).Assembly.GetName().Name];
    private static readonly Stack<GameContext> Idle = [];
    private static readonly ConcurrentDictionary<Assembly, bool> Copied = [];

    public static GameContext Rent() => Idle.TryPop(out var idle) ? idle : new();

    public void Return() => Idle.Push(this);

    public static bool IsCopied(Assembly assembly) =>
        Copied.GetOrAdd(
            assembly,
            static one => one.GetReferencedAssemblies().Append(one.GetName()).Any(static name => Roots.Contains(name.Name))
        );

    protected override Assembly? Load(AssemblyName name)
    {
        var path = Path.Combine(AppContext.BaseDirectory, name.Name + ".dll");
        return File.Exists(path) && IsCopied(Default.LoadFromAssemblyName(name)) ? LoadFromAssemblyPath(path) : null;
    }
}
