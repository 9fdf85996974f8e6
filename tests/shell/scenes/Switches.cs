using System.Collections;
using System.Reflection;

namespace Quarnby.Tests;

/// <summary>
/// All that is on or off outside the scenes: what static fields hold, and the objects that hang on them, such as the keys of driving. Nodes
/// and components come and go with their scene, and are left out.
/// </summary>
internal static class Switches
{
    private const BindingFlags Own =
        BindingFlags.Static | BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
    private const int Depth = 9,
        LongestList = 300;

    /// <summary>Which sound a voice plays, what has just touched, and whether something waits for the disk, changes all the time.</summary>
    private static readonly string[] Busy = ["Voices", "Contacts", "Prefs"];

    private static readonly Assembly[] Assemblies = [typeof(Component).Assembly, typeof(SaveManager).Assembly];

    public static Dictionary<string, bool> Read()
    {
        var found = new Dictionary<string, bool>();
        var seen = new HashSet<object>(ReferenceEqualityComparer.Instance);
        // Resources first: elsewhere they stand in lists, whose places change.
        var types = Assemblies.SelectMany(static assembly => assembly.GetTypes()).OrderBy(static type => type != typeof(Resources));
        foreach (var type in types.Where(static type => !Busy.Contains(type.Name)))
        foreach (var field in type.GetFields(Own).Where(static f => f is { IsStatic: true, IsLiteral: false } && CanBeRead(f)))
            Follow($"{type.Name}.{field.Name}", field.GetValue(null), Depth);
        return found;

        void Follow(string path, object? value, int depth)
        {
            if (value is bool isOn)
                found[path] = isOn;
            if (depth == 0 || value is null or Component or Node or string or Delegate or Task || value.GetType().IsPrimitive)
                return;
            if (!value.GetType().IsValueType && !seen.Add(value))
                return;
            if (value is ICollection list)
                FollowAll(path, list, depth);
            else if (Assemblies.Contains(value.GetType().Assembly))
                for (var type = value.GetType(); type is not null && type != typeof(object); type = type.BaseType)
                    foreach (var field in type.GetFields(Own).Where(static f => !f.IsStatic && CanBeRead(f)))
                        Follow($"{path}.{field.Name}", field.GetValue(value), depth - 1);
        }

        void FollowAll(string path, ICollection list, int depth)
        {
            if (list.Count > LongestList)
                return;
            if (list is IDictionary byKey)
            {
                foreach (DictionaryEntry entry in byKey)
                    if (entry.Key is string or Type)
                        Follow($"{path}[{entry.Key}]", entry.Value, depth - 1);
                return;
            }
            var place = 0;
            foreach (var item in list)
                Follow($"{path}[{place++}]", item, depth - 1);
        }
    }

    private static bool CanBeRead(FieldInfo field) =>
        field is { DeclaringType.ContainsGenericParameters: false, FieldType: { IsPointer: false, IsByRefLike: false } };
}
