using System.Reflection;
using System.Runtime.CompilerServices;

namespace Quarnby.Engine;

/// <summary>Finds what the game's assemblies offer: scenes, resources and start-up hooks. Each assembly is read once a process.</summary>
internal static class Discovery
{
    private static readonly Dictionary<Assembly, Found> Known = [];

    private sealed record Found(
        List<Type> Scenes,
        List<(string Name, MethodInfo Make)> Resources,
        List<(StartStage Stage, Action Call)> Hooks
    );

    public static void Register(IEnumerable<Assembly> assemblies)
    {
        foreach (var assembly in assemblies)
        {
            var found = Read(assembly);
            foreach (var scene in found.Scenes)
                Scenes.Register((SceneRecipe)Activator.CreateInstance(scene)!);
            foreach (var (name, make) in found.Resources)
                Resources.Add(name, () => make.Invoke(null, BindingFlags.DoNotWrapExceptions, null, null, null));
            Resources.AddFiles(assembly);
        }
    }

    public static void RunHooks(IEnumerable<Assembly> assemblies, StartStage stage)
    {
        foreach (var assembly in assemblies)
        foreach (var hook in Read(assembly).Hooks)
            if (hook.Stage == stage)
                Guard.Call(hook.Call, hook.Call.Method);
    }

    /// <summary>
    /// All but generic code, which is translated for each type that it is used with, and functions of other systems, which this one
    /// may lack. Takes some seconds.
    /// </summary>
    public static void TranslateCode()
    {
        const BindingFlags own =
            BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;
        foreach (var type in Known.Keys.SelectMany(static assembly => assembly.GetTypes()))
        {
            if (type.IsSubclassOf(typeof(Delegate)))
                continue;
            foreach (var method in type.GetMembers(own).OfType<MethodBase>())
                if (!method.IsAbstract && !method.ContainsGenericParameters && !method.Attributes.HasFlag(MethodAttributes.PinvokeImpl))
                    RuntimeHelpers.PrepareMethod(method.MethodHandle);
        }
    }

    private static Found Read(Assembly assembly)
    {
        if (Known.TryGetValue(assembly, out var found))
            return found;
        Known[assembly] = found = new([], [], []);
        foreach (var type in assembly.GetTypes())
        {
            if (type.IsSubclassOf(typeof(SceneRecipe)) && !type.IsAbstract && type.GetConstructor([]) is not null)
                found.Scenes.Add(type);
        }
        foreach (var method in MarkedMethods.In(assembly, typeof(ResourceAttribute), typeof(AtStartAttribute)))
        {
            foreach (var resource in method.GetCustomAttributes<ResourceAttribute>())
                found.Resources.Add((resource.Name, method));
            if (method.GetCustomAttribute<AtStartAttribute>() is { } hook)
                found.Hooks.Add((hook.Stage, method.CreateDelegate<Action>()));
        }
        return found;
    }
}
