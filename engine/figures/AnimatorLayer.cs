namespace Quarnby.Engine;

/// <summary>One thing that a figure does at a time, on top of what the layers below do. It drives only the channels of its clips.</summary>
public sealed class AnimatorLayer(AnimatorController controller, string name)
{
    private readonly List<AnimatorState> _states = [];
    private readonly List<AnimatorRule> _rules = [];

    internal string Name { get; } = name;
    public IReadOnlyList<AnimatorState> States => _states;
    internal List<AnimatorRule> Rules => _rules;

    /// <summary>Channels that the layer leaves alone while the figure walks.</summary>
    public ulong StandingOnly { get; set; }

    /// <summary>The first state is the one that the layer begins in. Without a clip it shows the layers below.</summary>
    public AnimatorState Add(string name, Clip? clip = null, string? speedParameter = null)
    {
        if (_states.Count == 64)
            throw new InvalidOperationException($"The layer \"{Name}\" is full.");
        var state = new AnimatorState(
            name,
            _states.Count,
            clip,
            speedParameter is null ? -1 : controller.Declare(speedParameter, firstValue: 1)
        );
        _states.Add(state);
        return state;
    }

    internal AnimatorState? Find(string state)
    {
        foreach (var one in _states)
            if (one.Name == state)
                return one;
        return null;
    }

    /// <summary>
    /// A rule that leads to a state within some seconds, from the states given or from any other. Rules are tried in the
    /// order in which they were added.
    /// </summary>
    public AnimatorRule To(AnimatorState target, float fade, params ReadOnlySpan<AnimatorState> from)
    {
        var sources = from.Length == 0 ? ~(1ul << target.Number) : 0;
        foreach (var state in from)
            sources |= 1ul << state.Number;
        var rule = new AnimatorRule(controller, target, fade, sources);
        _rules.Add(rule);
        return rule;
    }
}
