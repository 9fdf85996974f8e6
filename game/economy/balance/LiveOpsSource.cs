namespace Quarnby;

/// <summary>Where the live values in effect came from.</summary>
public enum LiveOpsSource
{
    Defaults = 0,
    Cache = 1,
    Server = 2,
}
