using System.Reflection;

namespace Quarnby.Staging;

/// <summary>Finds components that ended without leaving a static event: they would be called in the next game.</summary>
internal static class Leftovers
{
    private static readonly Dictionary<Assembly, FieldInfo[]> Known = [];

    public static void Check(IEnumerable<Assembly> assemblies)
    {
        var found = new List<string>();
        foreach (var field in assemblies.Append(typeof(GameLoop).Assembly).SelectMany(FieldsOf))
        {
            if (field.GetValue(null) is not Delegate call)
                continue;
            foreach (var one in call.GetInvocationList())
                if (one.Target is IAlive { IsDestroyed: true } gone)
                    found.Add($"{gone} still listens to {field.DeclaringType!.Name}.{field.Name}");
        }
        if (found.Count > 0)
            throw new StageException(string.Join("\n", found));
    }

    private static FieldInfo[] FieldsOf(Assembly assembly)
    {
        if (Known.TryGetValue(assembly, out var fields))
            return fields;
        const BindingFlags own = BindingFlags.Static | BindingFlags.NonPublic | BindingFlags.Public | BindingFlags.DeclaredOnly;
        return Known[assembly] = [
            .. from type in assembly.GetTypes()
            where !type.ContainsGenericParameters
            from field in type.GetFields(own)
            where typeof(Delegate).IsAssignableFrom(field.FieldType) && type.GetEvent(field.Name, own) is not null
            select field,
        ];
    }
}
