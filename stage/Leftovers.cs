using System.Reflection;

namespace Quarnby.Staging;

/// <summary>
/// Finds components that ended without leaving a static signal, which would be called in the next game, and memory of the graphics
/// device that nobody gave back.
/// </summary>
internal static class Leftovers
{
    private static readonly Dictionary<Assembly, (string Name, ISignal Signal)[]> Known = [];

    public static void Check(IEnumerable<Assembly> assemblies)
    {
        var found = new List<string>();
        foreach (var (name, signal) in assemblies.Append(typeof(GameLoop).Assembly).SelectMany(SignalsOf))
        foreach (var one in signal.Heard)
            if (one.Target is IAlive { IsDestroyed: true } gone)
                found.Add($"{gone} still listens to {name}");
        if (GraphicsSettings.CanDraw)
            found.AddRange(ForgottenMemory.Find().Select(static what => $"Nobody disposed of {what}"));
        if (found.Count > 0)
            throw new StageException(string.Join("\n", found));
    }

    private static (string Name, ISignal Signal)[] SignalsOf(Assembly assembly)
    {
        if (Known.TryGetValue(assembly, out var signals))
            return signals;
        const BindingFlags own = BindingFlags.Static | BindingFlags.NonPublic | BindingFlags.Public | BindingFlags.DeclaredOnly;
        return Known[assembly] = [
            .. from type in assembly.GetTypes()
            where !type.ContainsGenericParameters
            from property in type.GetProperties(own)
            where typeof(ISignal).IsAssignableFrom(property.PropertyType)
            select ($"{type.Name}.{property.Name}", (ISignal)property.GetValue(null)!),
        ];
    }
}
