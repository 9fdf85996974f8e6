using System.Text.Json;

namespace Quarnby;

/// <summary>
/// Stands in for a provider of analytics: a line of JSON for each event in the data folder. Nothing leaves the machine. A
/// full file takes the place of the one older file.
/// </summary>
public sealed class AnalyticsFile : IAnalyticsService
{
    public const string FileName = "analytics.jsonl";
    public const string OlderFileName = "analytics.old.jsonl";
    public const int MaxBytes = 1_000_000;

    private bool _isCollecting;

    /// <summary>For tests of a provider that is slow, fails or refuses.</summary>
    public Task<int> Check { get; init; } = Task.FromResult(0);

    public Task<int> CheckDependencies() => Check;

    public void EnableCollection() => _isCollecting = true;

    public void LogEvent(string name, ReadOnlySpan<AnalyticsParam> parameters)
    {
        var values = new Dictionary<string, object>();
        foreach (var parameter in parameters)
            values[parameter.Name] = parameter.Value;
        Append(
            new
            {
                time = GameClock.UtcNow,
                @event = name,
                @params = values,
            }
        );
    }

    public void SetUserProperty(string name, string? value) =>
        Append(
            new
            {
                time = GameClock.UtcNow,
                property = name,
                value,
            }
        );

    private void Append<T>(T entry)
    {
        if (!_isCollecting)
            return;
        byte[] line = [.. JsonSerializer.SerializeToUtf8Bytes(entry), (byte)'\n'];
        var file = new FileInfo(DataFolder.PathOf(FileName));
        if (file.Exists && file.Length + line.Length > MaxBytes)
            File.Move(file.FullName, DataFolder.PathOf(OlderFileName), overwrite: true);
        File.AppendAllBytes(file.FullName, line);
    }
}
