namespace Quarnby;

/// <summary>What a text was last written for, so that it is put together again only when that changes. The default has shown nothing.</summary>
internal struct Shown<T>
{
    private T _value;
    private bool _isSet;

    /// <summary>Remembers the value, and says whether it is a new one.</summary>
    public bool Changes(T value)
    {
        if (_isSet && EqualityComparer<T>.Default.Equals(_value, value))
            return false;
        (_value, _isSet) = (value, true);
        return true;
    }
}
