using System.Diagnostics;

namespace Quarnby.Bench;

/// <summary>Times by name. Other work on the machine only ever adds time, so the lower quartile tells the most.</summary>
internal sealed class Samples
{
    private readonly Dictionary<string, List<double>> _times = [];

    public void Add(string name, double milliseconds)
    {
        if (!_times.TryGetValue(name, out var all))
            _times[name] = all = [];
        all.Add(milliseconds);
    }

    public void Measure(string name, Action action)
    {
        var start = Stopwatch.GetTimestamp();
        action();
        Add(name, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
    }

    public double Of(string name)
    {
        var all = _times[name];
        all.Sort();
        return all[all.Count / 4];
    }

    public void Print()
    {
        foreach (var name in _times.Keys)
            Console.WriteLine($"{name, -14}{Of(name), 8:0.00} ms");
    }
}
