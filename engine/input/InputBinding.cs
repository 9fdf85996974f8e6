using System.Globalization;

namespace Quarnby.Engine;

/// <summary>
/// Joins an action to a control. Several bindings with <see cref="Part"/> names make one value: "negative" and "positive",
/// or "up", "down", "left" and "right".
/// </summary>
public sealed class InputBinding
{
    private ControlPath _control;
    private float _scale = 1;

    public Guid Id { get; init; }
    public string Path { get; init; } = "";
    public string Part { get; init; } = "";
    internal string Processors { get; init; } = "";

    /// <summary>The player's own choice; null keeps the game's.</summary>
    internal string? OverridePath { get; private set; }
    internal string? OverrideInteractions { get; private set; }
    internal string? OverrideProcessors { get; private set; }

    internal bool HasOverride => OverridePath is not null || OverrideInteractions is not null || OverrideProcessors is not null;
    public string EffectivePath => OverridePath ?? Path;
    public ControlPath Control => _control;

    public void Override(string? path, string? interactions = null, string? processors = null)
    {
        OverridePath = path;
        OverrideInteractions = interactions;
        OverrideProcessors = processors;
        Resolve();
    }

    internal void Resolve()
    {
        _control = ControlPath.Parse(EffectivePath);
        _scale = ScaleOf(OverrideProcessors ?? Processors);
    }

    internal float Read() => _control.IsNone ? 0 : _control.Read() * _scale;

    private static float ScaleOf(string processors)
    {
        var scale = processors.Contains("invert", StringComparison.OrdinalIgnoreCase) ? -1f : 1f;
        var at = processors.IndexOf("scale(factor=", StringComparison.OrdinalIgnoreCase);
        if (at < 0)
            return scale;
        var number = processors.AsSpan(at + 13);
        var end = number.IndexOf(')');
        return end > 0 && float.TryParse(number[..end], CultureInfo.InvariantCulture, out var factor) ? scale * factor : scale;
    }
}
