using System.Globalization;

namespace Quarnby;

/// <summary>
/// What a text was last written for, so that it is put together again only when that changes, or the language. The default has
/// shown nothing.
/// </summary>
internal struct Shown<T>
{
    private T _value;
    private CultureInfo? _language;

    /// <summary>Remembers the value, and says whether the text for it is still to be written.</summary>
    public bool Changes(T value)
    {
        var language = CultureInfo.CurrentCulture;
        if (_language == language && EqualityComparer<T>.Default.Equals(_value, value))
            return false;
        (_value, _language) = (value, language);
        return true;
    }
}
