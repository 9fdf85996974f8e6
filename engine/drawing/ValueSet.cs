namespace Quarnby.Engine;

/// <summary>
/// Values by name for a shader, such as "_Color" or "_EmissionColor". A material has one, and a renderer may have one of
/// its own that goes before it. Names that the shader doesn't know are kept for whoever reads them.
/// </summary>
public sealed class ValueSet
{
    private readonly Dictionary<string, Vector4[]> _values = new(StringComparer.Ordinal);

    /// <summary>Grows with every change.</summary>
    internal int Version { get; private set; }

    public bool IsEmpty => _values.Count == 0;

    public bool Has(string name) => _values.ContainsKey(name);

    public float Float(string name, float otherwise = 0) => _values.TryGetValue(name, out var v) ? v[0].X : otherwise;

    public Vector4 Vector(string name) => _values.TryGetValue(name, out var v) ? v[0] : default;

    public Color Color(string name) => Vector(name) is var v ? new(v.X, v.Y, v.Z, v.W) : default;

    internal ReadOnlySpan<Vector4> Array(string name) => _values.GetValueOrDefault(name);

    public void Set(string name, float value) => Set(name, new Vector4(value, 0, 0, 0));

    public void Set(string name, Color value) => Set(name, new Vector4(value.R, value.G, value.B, value.A));

    public void Set(string name, Vector4 value) => Set(name, [value]);

    public void Set(string name, params ReadOnlySpan<Vector4> values)
    {
        if (!_values.TryGetValue(name, out var known) || known.Length != values.Length)
            _values[name] = known = new Vector4[values.Length];
        values.CopyTo(known);
        Version++;
    }

    internal ValueSet Copy()
    {
        var copy = new ValueSet();
        foreach (var (name, values) in _values)
            copy.Set(name, values);
        return copy;
    }
}
