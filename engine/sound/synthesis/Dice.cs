namespace Quarnby.Engine;

/// <summary>Random numbers that are the same on every machine and in every version, so that a recipe always gives the same sound.</summary>
internal sealed class Dice
{
    private ulong _state;

    /// <summary>Another row of numbers for each name and number.</summary>
    public Dice(string name, int take = 0, int layer = 0)
    {
        _state = 14695981039346656037;
        foreach (var letter in name)
            _state = (_state ^ letter) * 1099511628211;
        _state = (_state ^ (ulong)((take * 1000) + layer + 1)) * 1099511628211;
        Next();
        Next();
    }

    /// <summary>−1 to 1.</summary>
    public float Even => (Next() * (2f / 16777216)) - 1;

    /// <summary>0 to 1.</summary>
    public float Share => Next() * (1f / 16777216);

    /// <summary>Around 0, mostly within ±1.</summary>
    public float Bell => (Even + Even + Even);

    public int Below(int count) => (int)(Share * count) % count;

    private uint Next()
    {
        _state += 0x9E3779B97F4A7C15;
        var z = _state;
        z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9;
        z = (z ^ (z >> 27)) * 0x94D049BB133111EB;
        return (uint)((z ^ (z >> 31)) >> 40);
    }
}
