using System.Collections.Concurrent;
using System.Reflection;

namespace Quarnby.Engine;

/// <summary>What the engine knows of a component class: its call order, the steps it overrides, and what a copy takes over.</summary>
internal sealed class ComponentKind
{
    private static readonly ConcurrentDictionary<Type, ComponentKind> Kinds = new();
    private static int s_count;

    private bool? _hearsGame;

    public Type Type { get; }

    /// <summary>Kept, for the type forgets its name at every collection and makes it anew.</summary>
    public string Name { get; }
    public int Order { get; }
    public CallPhases Phases { get; }
    public bool HearsStart { get; }
    public bool HearsTriggers { get; }
    public bool HearsTriggerStays { get; }
    public bool HearsCollisions { get; }
    public bool HearsCollisionStays { get; }

    /// <summary>Whether it wants to know that the game pauses, loses the focus or ends. Few do.</summary>
    public bool HearsGame =>
        _hearsGame ??=
            Overrides(nameof(Component.AppPaused)) || Overrides(nameof(Component.AppFocused)) || Overrides(nameof(Component.AppQuitting));
    public FieldInfo[] Settings { get; }
    public int Number { get; } = Interlocked.Increment(ref s_count);

    private ComponentKind(Type type)
    {
        (Type, Name) = (type, type.Name);
        Order = type.GetCustomAttribute<CallOrderAttribute>(inherit: true)?.Order ?? 0;
        Phases =
            (Overrides(nameof(Component.PhysicsStep)) ? CallPhases.Physics : 0)
            | (Overrides(nameof(Component.Frame)) ? CallPhases.Frame : 0)
            | (Overrides(nameof(Component.LateFrame)) ? CallPhases.Late : 0);
        HearsStart = Overrides(nameof(Component.Started));
        HearsTriggerStays = Overrides(nameof(Component.TriggerStayed));
        HearsTriggers = HearsTriggerStays || Overrides(nameof(Component.TriggerEntered)) || Overrides(nameof(Component.TriggerLeft));
        HearsCollisionStays = Overrides(nameof(Component.CollisionStayed));
        HearsCollisions = HearsCollisionStays || Overrides(nameof(Component.CollisionBegan)) || Overrides(nameof(Component.CollisionEnded));
        Settings = FindSettings(type);
    }

    public static ComponentKind Of(Type type) => Kinds.GetOrAdd(type, static t => new ComponentKind(t));

    private bool Overrides(string step)
    {
        const BindingFlags any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        return Type.GetMethod(step, any)!.DeclaringType != typeof(Component);
    }

    private static FieldInfo[] FindSettings(Type type)
    {
        var found = new List<FieldInfo>();
        for (var t = type; t is not null && t != typeof(Component); t = t.BaseType)
        {
            foreach (
                var field in t.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            )
                if (IsSetting(t, field))
                    found.Add(field);
        }
        return [.. found];
    }

    private static bool IsSetting(Type type, FieldInfo field)
    {
        if (field.IsPublic || field.IsDefined(typeof(AuthoredAttribute)))
            return true;
        if (!field.Name.EndsWith(">k__BackingField", StringComparison.Ordinal))
            return false;
        var name = field.Name[1..field.Name.IndexOf('>')];
        return type.GetProperty(name, BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)?.SetMethod
            is { IsPublic: true };
    }
}
