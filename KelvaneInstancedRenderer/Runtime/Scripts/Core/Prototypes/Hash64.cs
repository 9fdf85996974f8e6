namespace Quarnby;

/// <summary>Builds a 64-bit key that holds for one run of the program.</summary>
public struct Hash64
{
    private HashCode _a,
        _b;
    private int _i;

    public void Add<T>(T value)
        where T : struct
    {
        if (_i++ % 2 == 0)
            _a.Add(value);
        else
            _b.Add(value);
    }

    /// <summary>The length, −1 for none, and then each value.</summary>
    public void AddAll<T>(T[]? values)
        where T : struct
    {
        Add(values?.Length ?? -1);
        foreach (var value in values ?? [])
            Add(value);
    }

    /// <summary>The same for the identities of objects.</summary>
    public void AddIdentities(object?[]? things)
    {
        Add(things?.Length ?? -1);
        foreach (var thing in things ?? [])
            Add(KelvaneHelpers.IdentityHash(thing));
    }

    public long ToHashCode() => ((long)_a.ToHashCode() << 32) | (uint)_b.ToHashCode();
}
