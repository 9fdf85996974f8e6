using System.Runtime.InteropServices;

namespace Quarnby.Server;

/// <summary>Rates that outlast a link: counted for a user or an address, by each server for itself.</summary>
public sealed class Throttle(ServerClock clock)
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
    public bool TryTake(Rate rate, params ReadOnlySpan<string> whose)
    {
        var now = clock.UtcNow;
        lock (_lock)
        {
            if (!Allows(rate, whose, now))
                return false;
            foreach (var one in whose)
                CollectionsMarshal.GetValueRefOrAddDefault(_allowances, (rate, one), out _).TryTake(rate, now);
            if (_allowances.Count >= _sweepAt)
                Sweep(now);
            return true;
        }
    }

    /// <summary>Refuses as <see cref="Take"/> would, but counts nothing.</summary>
    public void Check(Rate rate, params ReadOnlySpan<string> whose)
    {
        lock (_lock)
            if (!Allows(rate, whose, clock.UtcNow))
                throw RefusedException.TooFast();
    }

    private bool Allows(Rate rate, ReadOnlySpan<string> whose, DateTime now)
    {
        foreach (var one in whose)
            if (!_allowances.GetValueOrDefault((rate, one)).TryTake(rate, now))
                return false;
        return true;
    }

    private void Sweep(DateTime now)
    {
        foreach (var (key, allowance) in _allowances)
            if (allowance.IsWhole(now))
                _allowances.Remove(key);
        _sweepAt = Math.Max(FewestToSweep, 2 * _allowances.Count);
    }
}
