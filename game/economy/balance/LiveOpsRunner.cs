namespace Quarnby;

/// <summary>Fetches the live values from the server.</summary>
[Pending]
public static class LiveOpsRunner
{
    public static string StateLine => "—";

    public static void RequestFetch() { }
}
