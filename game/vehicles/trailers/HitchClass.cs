namespace Quarnby;

/// <summary>Only trailers of the same class fit on a hitch.</summary>
public enum HitchClass
{
    FifthWheel,
    Drawbar,
}
