namespace Quarnby;

[Pending]
public readonly record struct AnalyticsParam(string Name, string Value)
{
    public static AnalyticsParam Of(string name, string value) => new(name, value);

    public static AnalyticsParam Of(string name, int value) => new(name, value.ToString(System.Globalization.CultureInfo.InvariantCulture));
}
