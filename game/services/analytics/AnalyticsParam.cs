using static System.FormattableString;

namespace Quarnby;

/// <summary>One named value of an event: a <see cref="long"/>, a <see cref="double"/> or a short text.</summary>
public readonly record struct AnalyticsParam
{
    public const int MaxStringValueLength = 100;

    private AnalyticsParam(string name, object value) => (Name, Value) = (name, value);

    public string Name { get; }
    public object Value { get; }

    public static AnalyticsParam Of(string name, long value) => new(name, value);

    public static AnalyticsParam Of(string name, double value) => new(name, value);

    public static AnalyticsParam Of(string name, bool value) => Of(name, value ? 1 : 0);

    public static AnalyticsParam Of(string name, string? value) =>
        new(name, value is { Length: > MaxStringValueLength } ? value[..MaxStringValueLength] : value ?? "");

    public override string ToString() => Value is string ? $"{Name}=\"{Value}\"" : Invariant($"{Name}={Value:0.##}");
}
