namespace Quarnby.Engine;

public enum OrderState
{
    /// <summary>Paid, and not yet answered as complete.</summary>
    Pending,
    Confirmed,

    /// <summary>Its payment waits for somebody's approval.</summary>
    Deferred,
    Failed,
}
