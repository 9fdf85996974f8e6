namespace Quarnby.Engine;

/// <summary>Turns a key that is held into presses: one at once, and after a pause one after the other.</summary>
public struct KeyRepeat
{
    private const float First = 0.4f,
        Next = 0.12f;

    private double _nextAt;

    /// <summary>Asked once in every frame.</summary>
    public bool Fires(bool isHeld)
    {
        if (!isHeld)
            _nextAt = 0;
        if (!isHeld || Time.RealNow < _nextAt)
            return false;
        _nextAt = Time.RealNow + (_nextAt == 0 ? First : Next);
        return true;
    }
}
