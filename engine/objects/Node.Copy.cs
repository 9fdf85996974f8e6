using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Quarnby.Engine;

// Copies of templates and of living nodes.
public sealed partial class Node
{
    /// <summary>What is copied of the records inside components; none for those that copies share.</summary>
    private static readonly ConcurrentDictionary<Type, FieldInfo[]?> RecordSettings = new();

    /// <summary>
    /// A living copy with all settings, named with "(Clone)" behind, at a place in the world or where the original sits locally. References inside the tree point into the copy;
    /// what came up while the original ran, such as listeners and timers, stays behind.
    /// </summary>
    /// <param name="isAsleep">It can be completed before its components begin: they do when it is switched on.</param>
    public Node Copy(Node? parent = null, Vector3? position = null, Quaternion? rotation = null, Scene? scene = null, bool isAsleep = false)
    {
        var twins = new Dictionary<object, object>(ReferenceEqualityComparer.Instance);
        var copy = CopyTree(this, twins);
        copy.Name = Name + "(Clone)";
        CopySettings(twins);
        if (isAsleep)
            copy._isActive = false;
        if (position is { } p)
            copy._localPosition = parent?.ToLocal(p) ?? p;
        if (rotation is { } r)
            copy._localRotation = parent is null ? r : Maths.Then(r, Quaternion.Inverse(parent.Rotation));
        copy.MoveTo(parent is not null ? parent.Scene : scene ?? Scenes.Active, parent, -1);
        return copy;
    }

    /// <summary>A copy that is a template itself.</summary>
    public Node CopyAsTemplate(string name)
    {
        var twins = new Dictionary<object, object>(ReferenceEqualityComparer.Instance);
        var copy = CopyTree(this, twins);
        copy.Name = name;
        CopySettings(twins);
        return copy;
    }

    private static Node CopyTree(Node source, Dictionary<object, object> twins)
    {
        var copy = new Node(source.Name)
        {
            Tag = source.Tag,
            Layer = source.Layer,
            OutlivesParent = source.OutlivesParent,
            _isActive = source._isActive,
            _localPosition = source._localPosition,
            _localRotation = source._localRotation,
            _localScale = source._localScale,
        };
        twins[source] = copy;
        foreach (var component in source._components)
        {
            if (component.IsDestroyed)
                continue;
            var twin = (Component)Activator.CreateInstance(component.Kind.Type)!;
            copy.Attach(twin);
            twin.IsEnabled = component.IsEnabled;
            twins[component] = twin;
        }
        foreach (var child in source._children)
        {
            if (child.IsDestroyed)
                continue;
            var twin = CopyTree(child, twins);
            twin.Parent = copy;
            copy._children.Add(twin);
        }
        return copy;
    }

    private static void CopySettings(Dictionary<object, object> twins)
    {
        // Records inside the components join the twins on the way.
        foreach (var (source, twin) in twins.ToArray())
            if (source is Component component)
                CopySettings(component.Kind.Settings, component, twin, twins);
    }

    private static void CopySettings(FieldInfo[] settings, object source, object twin, Dictionary<object, object> twins)
    {
        foreach (var field in settings)
            field.SetValue(twin, CopyValue(field.GetValue(source), twins));
    }

    private static object? CopyValue(object? value, Dictionary<object, object> twins)
    {
        switch (value)
        {
            case null or string or Type:
                return value;
            case Node or Component:
                return twins.GetValueOrDefault(value, value);
            case Delegate call:
                return CopyDelegate(call, twins);
            case Array array:
                var newArray = (Array)array.Clone();
                if (!array.GetType().GetElementType()!.IsPrimitive && array.Rank == 1)
                    for (var i = 0; i < array.Length; i++)
                        newArray.SetValue(CopyValue(array.GetValue(i), twins), i);
                return newArray;
            case IList list when value.GetType() is { IsGenericType: true } type && type.GetGenericTypeDefinition() == typeof(List<>):
                var newList = (IList)Activator.CreateInstance(type)!;
                foreach (var item in list)
                    newList.Add(CopyValue(item, twins));
                return newList;
            default:
                return CopyRecord(value, twins);
        }
    }

    private static object CopyRecord(object value, Dictionary<object, object> twins)
    {
        if (RecordSettings.GetOrAdd(value.GetType(), FindRecordSettings) is not { } settings)
            return value;
        if (twins.TryGetValue(value, out var known))
            return known;
        var record = RuntimeHelpers.GetUninitializedObject(value.GetType());
        twins[value] = record;
        CopySettings(settings, value, record, twins);
        return record;
    }

    private static FieldInfo[]? FindRecordSettings(Type type)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        if (!type.IsDefined(typeof(AuthoredAttribute)))
            return null;
        var settings = new List<FieldInfo>();
        for (var t = type; t is not null && t != typeof(object); t = t.BaseType)
            settings.AddRange(t.GetFields(own));
        return [.. settings];
    }

    /// <summary>Keeps the wirings between components of the tree; a closure belongs to the original.</summary>
    private static Delegate? CopyDelegate(Delegate call, Dictionary<object, object> twins)
    {
        Delegate? copied = null;
        foreach (var one in call.GetInvocationList())
        {
            if (one.Target is null)
                copied = Delegate.Combine(copied, one);
            else if (twins.TryGetValue(one.Target, out var target))
                copied = Delegate.Combine(copied, Delegate.CreateDelegate(one.GetType(), target, one.Method));
        }
        return copied;
    }
}
