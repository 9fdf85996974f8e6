namespace Quarnby.Engine;

/// <summary>
/// What a figure does and when: layers of states, and the rules that lead from one to the next by the animator's
/// parameters. One serves any number of figures.
/// </summary>
public sealed class AnimatorController(string name)
{
    private readonly Dictionary<string, int> _parameters = new(StringComparer.Ordinal);
    private readonly List<float> _firstValues = [];
    private readonly Dictionary<Clip, Clip> _replacements = new(ReferenceEqualityComparer.Instance);
    private List<AnimatorLayer> _layers = [];

    public string Name { get; } = name;
    public IReadOnlyList<AnimatorLayer> Layers => _layers;

    /// <summary>The controller whose clips this one replaces; none for an original.</summary>
    public AnimatorController? Original { get; private init; }

    /// <summary>The same states, to play with other clips.</summary>
    public AnimatorController WithOwnClips(string name)
    {
        var own = new AnimatorController(name) { Original = Original ?? this, _layers = _layers };
        foreach (var (parameter, place) in _parameters)
            own.Declare(parameter, _firstValues[place]);
        return own;
    }

    public AnimatorLayer AddLayer(string name)
    {
        var layer = new AnimatorLayer(this, name);
        _layers.Add(layer);
        return layer;
    }

    internal int FindLayer(string name) => _layers.FindIndex(l => l.Name == name);

    internal bool Has(string parameter) => _parameters.ContainsKey(parameter);

    internal int Find(string parameter) => _parameters.GetValueOrDefault(parameter, -1);

    internal IEnumerable<string> Parameters => _parameters.Keys;
    internal IReadOnlyList<float> FirstValues => _firstValues;

    /// <summary>Makes the parameter known, so that setting it has a meaning. Rules and speeds do so by themselves.</summary>
    public int Declare(string parameter, float firstValue = 0)
    {
        if (_parameters.TryGetValue(parameter, out var place))
            return place;
        _parameters[parameter] = place = _parameters.Count;
        _firstValues.Add(firstValue);
        return place;
    }

    /// <summary>A clip by name that its states play, such as "Walk".</summary>
    public Clip? FindClip(string name)
    {
        foreach (var layer in _layers)
        foreach (var state in layer.States)
            if (state.Clip?.Name == name)
                return state.Clip;
        return null;
    }

    /// <summary>Plays another clip wherever a state has this one; none brings the original back.</summary>
    public void Replace(Clip original, Clip? replacement)
    {
        if (replacement is null)
            _replacements.Remove(original);
        else
            _replacements[original] = replacement;
    }

    internal Clip? ClipOf(AnimatorState state) =>
        state.Clip is { } clip && _replacements.Count > 0 && _replacements.TryGetValue(clip, out var own) ? own : state.Clip;
}
