using System.Runtime.InteropServices;

namespace Quarnby.Server;

/// <summary>Rates that outlast a link: counted for a user or an address, by each server for itself.</summary>
internal sealed class Throttle(ServerClock clock)
{
    private const int FewestToSweep = 1024;

    private readonly Lock _lock = new();
    private readonly Dictionary<(Rate, string), Allowance> _allowances = [];
    private int _sweepAt = FewestToSweep;

    /// <summary>Counts one against each of those named, or refuses as too fast and counts nothing.</summary>
    public void Take(Rate rate, params ReadOnlySpan<string> whose)
    {
        if (!TryTake(rate, whose))
            throw RefusedException.TooFast();
    }

    /// <summary>As <see cref="Take"/>, with a false in place of the refusal.</summary>
    public bool TryTake(Rate rate, params ReadOnlySpan<string> whose) => TryTake(rate, 1, whose);

    /// <param name="count">Below zero, it is given back.</param>
    public bool TryTake(Rate rate, int count, params ReadOnlySpan<string> whose)
    {
        var now = clock.UtcNow;
        lock (_lock)
        {
            foreach (var one in whose)
                if (!_allowances.GetValueOrDefault((rate, one)).TryTake(rate, now, count))
                    return false;
            foreach (var one in whose)
                CollectionsMarshal.GetValueRefOrAddDefault(_allowances, (rate, one), out _).TryTake(rate, now, count);
            if (_allowances.Count >= _sweepAt)
                Sweep(now);
            return true;
        }
    }

    private void Sweep(DateTime now)
    {
        foreach (var (key, allowance) in _allowances)
            if (allowance.IsWhole(now))
                _allowances.Remove(key);
        _sweepAt = Math.Max(FewestToSweep, 2 * _allowances.Count);
    }
}
