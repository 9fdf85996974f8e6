namespace Quarnby;

/// <summary>Where events end. Each call may throw.</summary>
public interface IAnalyticsService
{
    /// <summary>Answers 0 when the service can be used; any other status says why not.</summary>
    Task<int> CheckDependencies();

    void EnableCollection();

    void LogEvent(string name, ReadOnlySpan<AnalyticsParam> parameters);

    void SetUserProperty(string name, string? value);
}
