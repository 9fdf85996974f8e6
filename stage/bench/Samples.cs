using System.Diagnostics;

namespace Quarnby.Bench;

/// <summary>Times by name. Other work on the machine only ever adds time, so the lower quartile tells the most.</summary>
internal sealed class Samples
{
    private readonly Dictionary<string, List<double>> _times = [];

    public void Add(string name, double milliseconds)
    {
        if (!_times.TryGetValue(name, out var all)) _times[name] = all = [];
        all.Add(milliseconds);
    }

    public void Measure(string name, Action action)
    {
        var start = Stopwatch.GetTimestamp();
        action();
        Add(name, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
    }

    public void Print()
    {
        foreach (var (name, all) in _times)
        {
            all.Sort();
            Console.WriteLine($"{name,-14}{all[all.Count / 4],8:0.00} ms");
        }
    }
}
